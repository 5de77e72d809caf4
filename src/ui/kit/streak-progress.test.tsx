/*
 * Renders streaks to static markup, then reads the labels and the state of the event marks back
 * out of that string.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { sportRulesFor } from '../../l10n';
import { PlayerStreaksList, StreakProgressRow } from './streak-progress';

const sport = sportRulesFor('en', { uuid: 'motorsport', sportUuid: 'motorsport' });
const streak = (count: number, id = 'race', pitchPositionUuid = 'dr') => ({
  type: { id, fixtureType: id, targets: { dr: 5 }, order: 0 },
  count,
  pitchPositionUuid,
});

/**
 * Finds the first match only. `role="img"` must come directly before the label, since a tooltip's
 * button has an `aria-label` too.
 */
const label = (markup: string) => /role="img" aria-label="([^"]+)"/.exec(markup)?.[1];
const eventsIn = (markup: string) => [...markup.matchAll(/data-event="(\w+)"/g)].map(([, state]) => state).join(' ');

// The target is 5 for `dr`. A count of 6 is complete and shows a flame, so it has no event marks;
// 9 isn't, and is capped at 5/5.
test.each([
  [streak(2), 'Tirrel® progress: 2/5', 'done done open open open'],
  [streak(5), 'Tirrel® progress: 5/5', 'done done done done done'],
  [streak(6), 'Upcoming Tirrel®', ''],
  [streak(9), 'Tirrel® progress: 5/5', 'done done done done done'],
  [streak(1, 'race', 'unknown'), 'Tirrel® progress: 0/0', ''],
])('a streak is labelled $1', (progress, text, events) => {
  const markup = renderToStaticMarkup(<StreakProgressRow streak={progress} sport={sport} />);
  expect([label(markup), eventsIn(markup)]).toEqual([text, events]);
});

test('the mode "incoming" shows only complete streaks', () => {
  const streaks = [streak(2), streak(6, 'qualifying'), streak(0, 'sprint')];
  const shown = (mode: 'progress' | 'incoming') =>
    renderToStaticMarkup(<PlayerStreaksList streaks={streaks} sport={sport} mode={mode} showLetters />);
  // Without the tags only the abbreviations are left, in the order of the streaks.
  expect(shown('progress').replace(/<[^>]+>/g, '')).toBe('RQS');
  expect(label(shown('incoming'))).toBe('Upcoming Quendle®');
});
