/*
 * Shows both season notices, the launch card with a countdown of a little over two days, counted
 * from when this module loads.
 */
import type { Samples } from '../kit/samples';
import { DynamicPricingLaunchCard, SeasonFinishedMessage } from './season-notices';

export default {
  title: 'Season notices',
  ground: 'surface',
  rows: [
    ['Prices will move', <DynamicPricingLaunchCard key="launch" launchesAt={new Date(Date.now() + 200_000_000)} />],
    ['The season is over', <SeasonFinishedMessage key="finished" season={{ name: '2026', uuid: '2026' }} />],
  ],
} satisfies Samples;
