/*
 * Builds one row each for the segmented switch, choice chips, label chips, tabs and accordion.
 * Only the choice chips have their state here, in `Chips`; the other controls get fixed props and
 * no change handler.
 */
import { useState } from 'react';
import { AccordionGroup } from './accordion';
import { LabelChip } from './chip';
import { ChoiceChip } from './choice-chip';
import type { Samples } from './samples';
import { SegmentedSwitch } from './segmented-switch';
import { Tabs } from './tabs';

/**
 * One string holds the choice, so no two chips are selected together: with "Leagues" chosen, a
 * press on "Contests" stores that label, and the next render switches "Leagues" off.
 */
function Chips() {
  const [chosen, setChosen] = useState('Leagues');
  return ['Leagues', 'Contests', 'Private'].map((label) => (
    <ChoiceChip key={label} label={label} selected={label === chosen} onChange={(on) => setChosen(on ? label : '')} />
  ));
}

/**
 * `as const` keeps the literal types that the `tone` of `LabelChip` accepts. A tone added there
 * appears here only once it is listed.
 */
const tones = ['neutral', 'primary', 'positive', 'warning', 'negative', 'info'] as const;

export default {
  title: 'Choices and tabs',
  rows: [
    [
      'Segmented switch',
      <SegmentedSwitch key="segments" label="Time" labels={['This race', 'Season', 'Last 5 races']} />,
    ],
    ['Choice chips', <Chips key="chips" />],
    [
      'Label chips',
      tones.map((tone) => (
        <LabelChip key={tone} tone={tone}>
          {tone.toUpperCase()}
        </LabelChip>
      )),
    ],
    [
      'Tabs',
      <Tabs
        key="tabs"
        label="Player"
        tabs={[
          { id: 'profile', label: 'Profile', content: <p>Starts from pole, ends in the gravel.</p> },
          { id: 'points', label: 'Points', icon: 'points', content: <p>218 points this season.</p> },
          { id: 'prices', label: 'Prices', icon: 'price', content: <p>Up by 0.4 since Friday.</p> },
        ]}
      />,
      'wide',
    ],
    [
      'Accordion',
      <AccordionGroup
        key="accordion"
        initially="onlyFirstOpen"
        items={[
          { key: 'turbo', header: 'What does a turbo driver do?', body: 'The points of that driver count twice.' },
          { key: 'wildcard', header: 'When may I play a wildcard?', body: 'Once in the first half of the season.' },
        ]}
      />,
      'wide',
    ],
  ],
} satisfies Samples;
