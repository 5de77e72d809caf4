/*
 * Fixed values drawn as small and large sparklines and as gauges. Among them are a flat line, an
 * empty list, and gauge values below 0 and above 100.
 */
import { Gauge } from './gauge';
import type { Samples } from './samples';
import { Sparkline } from './sparkline';

/**
 * The order counts: the large sparkline takes entry 3, now "Crosses often", so an entry added
 * before it changes that chart.
 */
const moves: [string, number[]][] = [
  ['Rises', [3, 4, 4, 7, 9, 8, 12]],
  ['Falls', [12, 11, 12, 9, 5, 5, 4]],
  ['Rises, then falls', [5, 7, 3]],
  ['Crosses often', [10, 14, 8, 11, 12, 6, 9, 15]],
  ['Stays', [5, 5, 5]],
  ['Unknown', []],
];
const size = { width: 60, height: 24 };

export default {
  title: 'Charts',
  rows: [
    [
      'Sparklines',
      moves.map(([label, values]) => (
        <span key={label} style={size}>
          <Sparkline label={label} values={values} />
        </span>
      )),
    ],
    [
      'Sparkline, large',
      <div key="large" style={{ height: 120 }}>
        <Sparkline label="Price since May" values={moves[3]?.[1] ?? []} />
      </div>,
      'wide',
    ],
    ['Gauges', [-100, -20, 0, 7, 64, 130].map((value) => <Gauge key={value} label={`${value}%`} value={value} />)],
    ['With its value', [-20, 7, 100].map((value) => <Gauge key={value} label={`${value}%`} value={value} showValue />)],
  ],
} satisfies Samples;
