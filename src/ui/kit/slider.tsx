// `Slider` chooses a number, or with two thumbs a range of them: prices, game periods, thresholds.
import { type ChangeEvent, type PointerEvent, type RefObject, useRef } from 'react';
import { useSlider, useSliderThumb } from 'react-aria/useSlider';
import { type SliderState, useSliderState } from 'react-stately/useSliderState';
import { useKitText } from '../../l10n';
import { classNames } from './class-names';
import styles from './slider.module.css';
import { sliderScale } from './slider-scale';

export type SliderRange = readonly [start: number, end: number];

type SliderProps<Value extends number | SliderRange> = {
  /** What is chosen, for screen readers. */
  label: string;
  /** Two numbers have a thumb each. */
  value: Value;
  /** Both ends can be chosen exactly; between them, values are whole steps. */
  min: number;
  max: number;
  step?: number;
  /** Called at each move. A list that depends on it should render deferred, or the thumb lags behind the finger. */
  onChange: (value: Value) => void;
  onChangeEnd?: (value: Value) => void;
  /** The text for a value, beside the slider and for screen readers. */
  format: (value: number) => string;
  enabled?: boolean;
  className?: string;
};

export function Slider<Value extends number | SliderRange>(props: SliderProps<Value>) {
  const { label, value, min, max, step = 1, onChange, onChangeEnd, format, enabled = true, className } = props;
  const scale = sliderScale(min, max, step);
  const values: readonly number[] = typeof value === 'number' ? [value] : value;
  const chosenAt = (positions: number[]) => {
    const chosen = positions.map(scale.valueAt);
    return (typeof value === 'number' ? chosen[0] : chosen) as Value;
  };
  const options = {
    'aria-label': label,
    minValue: 0,
    maxValue: scale.lastPosition,
    value: values.map(scale.positionOf),
    isDisabled: !enabled,
    onChange: (positions: number[]) => onChange(chosenAt(positions)),
    onChangeEnd: (positions: number[]) => onChangeEnd?.(chosenAt(positions)),
  };
  const state = useSliderState({
    ...options,
    numberFormatter: { format: (position: number) => format(scale.valueAt(position)) } as Intl.NumberFormat,
  });
  const track = useRef<HTMLDivElement>(null);
  const { groupProps, trackProps, outputProps } = useSlider(options, state, track);
  const percents = values.map((_, index) => `${state.getThumbPercent(index) * 100}%`);

  return (
    <div {...groupProps} className={classNames(styles.slider, className)} data-disabled={!enabled || undefined}>
      <div {...trackProps} {...forTouch(trackProps)} ref={track} className={styles.track}>
        <div
          className={styles.chosen}
          style={{ left: percents.length > 1 ? percents[0] : undefined, right: `calc(100% - ${percents.at(-1)})` }}
        />
        {values.map((_, index) => (
          <Thumb
            // biome-ignore lint/suspicious/noArrayIndexKey: the first thumb stays the first
            key={index}
            index={index}
            state={state}
            track={track}
            side={values.length > 1 ? (index ? 'end' : 'start') : undefined}
          />
        ))}
      </div>
      <output {...outputProps} className={styles.values} data-count={values.length}>
        {values.map((_, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the first value stays the first
          <span key={index}>{state.getThumbValueLabel(index)}</span>
        ))}
      </output>
    </div>
  );
}

type TrackProps = ReturnType<typeof useSlider>['trackProps'];

/** A finger on the track may be about to scroll, so only a tap moves the thumb: after one, the browser also sends mouse events. */
const forTouch = ({ onPointerDown }: TrackProps): TrackProps => ({
  onTouchStart: undefined,
  onPointerDown: (event: PointerEvent<HTMLElement>) => {
    if (event.pointerType !== 'touch') onPointerDown?.(event);
  },
  style: { touchAction: 'pan-y' },
});

type ThumbProps = { index: number; state: SliderState; track: RefObject<HTMLElement | null>; side?: 'start' | 'end' };

function Thumb({ index, state, track, side }: ThumbProps) {
  const kit = useKitText();
  const input = useRef<HTMLInputElement>(null);
  const options = {
    index,
    trackRef: track,
    inputRef: input,
    'aria-label': side && kit(side === 'start' ? 'rangeStart' : 'rangeEnd'),
  };
  const { thumbProps, inputProps, isDragging } = useSliderThumb(options, state);
  /** A screen reader moves the thumb without a drag, but only the end of a drag calls `onChangeEnd`. */
  const moveAndLetGo = (event: ChangeEvent<HTMLInputElement>) => {
    state.setThumbDragging(index, true);
    inputProps.onChange?.(event);
    state.setThumbDragging(index, false);
  };
  return (
    <div
      {...thumbProps}
      className={styles.thumb}
      data-side={side}
      data-dragging={isDragging || undefined}
      style={{ ...thumbProps.style, transform: undefined, touchAction: 'pan-y' }}
    >
      <input {...inputProps} ref={input} className={styles.input} onChange={moveAndLetGo} />
    </div>
  );
}
