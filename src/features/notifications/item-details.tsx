// How often messages of one kind are sent: from which percentages on, and how many a day.
import { useFormat, useText } from '../../l10n';
import { UNLIMITED } from '../../shared/notifications';
import { KitButton } from '../../ui/kit/kit-button';
import { Slider } from '../../ui/kit/slider';
import { LabelledSettingRow } from './labelled-setting-row';
import styles from './notifications.module.css';
import { MAX_THRESHOLD, OFF, thresholdFrom, thresholdToStore } from './thresholds';

/**
 * `data` comes with unknown values, so each one passes through `thresholdFrom` before the slider
 * gets it. `onChange` hands over only the threshold that moved, such as `threshold_2`, and the
 * receiver has to merge it with the others.
 */
interface ThresholdsProps {
  data: Record<string, unknown> | null;
  count: number;
  onChange: (data: Record<string, number>) => void;
  onChangeEnd: () => void;
}

export function Thresholds({ data, count, onChange, onChangeEnd }: ThresholdsProps) {
  const [t, { formatPercent }] = [useText(), useFormat()];
  // `OFF` is the lowest position of the slider and reads as a word instead of a percentage.
  const format = (value: number) => (value === OFF ? t('thresholdOff') : formatPercent(value));
  return Array.from({ length: count }, (_, index) => {
    // The stored keys count from 1: a `count` of 3 gives `threshold_1` to `threshold_3`.
    const key = `threshold_${index + 1}`;
    const title = t('thresholdNumber', { number: index + 1 });
    const slider = (
      <Slider
        className={styles.slider}
        label={title}
        min={OFF}
        max={MAX_THRESHOLD}
        value={thresholdFrom(data?.[key])}
        onChange={(value) => onChange({ [key]: thresholdToStore(value) })}
        onChangeEnd={onChangeEnd}
        format={format}
      />
    );
    // Index 0 is falsy, so only the first slider gets the text for the first threshold.
    const description = t(index ? 'furtherThresholdAbout' : 'firstThresholdAbout');
    return <LabelledSettingRow key={key} title={title} description={description} control={slider} />;
  });
}

/**
 * The choices in the order of the menu, with no limit at the top.
 */
const limits = [UNLIMITED, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10];

interface DailyLimitProps {
  limit: number;
  /** What is counted. Undefined if the text of the kind explains that already. */
  description?: string;
  onChange: (limit: number) => void;
}

/**
 * The button names the current limit even if it isn't among the choices: a limit of 15 reads "15",
 * and no entry is marked as selected.
 */
export function DailyLimit({ limit, description, onChange }: DailyLimitProps) {
  const t = useText();
  const nameOf = (value: number) => (value === UNLIMITED ? t('unlimited') : String(value));
  const button = (
    <KitButton
      kind="outlined"
      variant="dark"
      icon="chevronDown"
      iconPlacement="end"
      label={nameOf(limit)}
      aria-label={`${t('dailyLimit')}: ${nameOf(limit)}`}
      menu={{
        entries: limits.map((value) => ({ value: String(value), label: nameOf(value), selected: value === limit })),
        // Menu values are strings, so the limit is turned into text for the entries and back into
        // a number here: 3 becomes "3" and then 3 again.
        onSelected: (value) => onChange(Number(value)),
      }}
    />
  );
  return (
    <LabelledSettingRow title={t('dailyLimit')} description={description} direction="horizontal" control={button} />
  );
}
