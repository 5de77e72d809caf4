// The positions of a slider's thumb, counted from 0: its two ends, and all whole steps between them.

export function sliderScale(min: number, max: number, step: number) {
  const firstStep = Math.floor(min / step);
  const lastPosition = Math.max(1, Math.ceil(max / step) - firstStep);
  const clamp = (value: number, lowest: number, highest: number) => Math.min(Math.max(value, lowest), highest);
  return {
    lastPosition,
    valueAt: (position: number) => clamp((firstStep + position) * step, min, max),
    positionOf: (value: number) =>
      value >= max ? lastPosition : clamp(Math.round(value / step) - firstStep, 0, lastPosition),
  };
}
