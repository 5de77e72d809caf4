/*
 * Shows the kit's content parts with made-up texts, one row for each group and several states side
 * by side. The list rows cover one that can be pressed, a selected one, a disabled one and one
 * without `onPress`; the handlers do nothing. The "Rank" value is left out on purpose of the row's
 * other values, to show a label alone. No state is kept here, so nothing changes when a sample is
 * pressed.
 */
import { Icon, type IconName, VelmoraIcons } from './icon';
import { InfoBox } from './info-box';
import { LabelledValue } from './labelled-value';
import { laterIcons } from './later-icons';
import { ListRow } from './list-row';
import { Panel } from './panel';
import { ProgressBar } from './progress-bar';
import type { Samples } from './samples';
import { Skeleton } from './skeleton';
import { Tooltip } from './tooltip';
import { TwoStateIcon } from './two-state-icon';

/**
 * The icon row is built from the keys of both icon tables, so an icon added to either appears
 * without a change here, and a name in both appears once. The cast is needed because `Object.keys`
 * returns plain strings.
 */
export default {
  title: 'Content',
  ground: 'canvas',
  rows: [
    [
      'Panel with rows',
      <Panel key="panel" title="Your leagues" padded={false} action={<TwoStateIcon active label="Joined" />}>
        <ListRow icon="league" title="Sunday League" subtitle="128 entries" trailing="4th" onPress={() => {}} />
        <ListRow icon="contest" title="Night race contest" subtitle="Starts in 2 hours" selected onPress={() => {}} />
        <ListRow icon="lock" title="Paddock Club" subtitle="Private" enabled={false} onPress={() => {}} />
        <ListRow icon="price" title="Entry fee" trailing="$10.00" />
      </Panel>,
      'wide',
    ],
    [
      'Labelled values',
      <>
        <LabelledValue label="Points" value="1,284" />
        <LabelledValue label="Budget" value="$3.4m" leading={<Icon name="budget" size={24} />} />
        <LabelledValue label="Rank" align="end" />
      </>,
    ],
    [
      'Info boxes',
      <>
        <InfoBox>Prices change after every race.</InfoBox>
        <InfoBox tone="positive">Your account is verified.</InfoBox>
        <InfoBox tone="warning">Twenty minutes to the deadline.</InfoBox>
        <InfoBox tone="negative">Your team is over budget.</InfoBox>
      </>,
      'wide',
    ],
    [
      'Two-state icons and tooltip',
      <>
        <TwoStateIcon active label="Chosen" />
        <TwoStateIcon active={false} label="Not chosen" />
        <TwoStateIcon active on="portfolio" label="Followed" />
        <TwoStateIcon active={false} on="portfolio" label="Not followed" />
        <Tooltip text="This game has prizes">
          <Icon name="prize" size={20} />
        </Tooltip>
      </>,
    ],
    ['Progress', <ProgressBar key="progress" label="Drivers picked" count={3} total={5} />],
    [
      'Loading shapes',
      <>
        <Skeleton width={44} height={44} />
        <Skeleton width="60%" height={16} />
      </>,
    ],
    [
      'Icons',
      (Object.keys({ ...VelmoraIcons, ...laterIcons }) as IconName[]).map((name) => (
        <Icon key={name} name={name} size={24} label={name} />
      )),
    ],
  ],
} satisfies Samples;
