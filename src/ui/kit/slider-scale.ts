// The positions of a slider's thumb, counted from 0: its two ends, and all whole steps between them.

export function sliderScale(min: number, max: number, step: number) {
  const first = Math.floor(min / step);
  const last = Math.max(1, Math.ceil(max / step) - first);
  const within = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most);
  return {
    last,
    valueAt: (position: number) => within((first + position) * step, min, max),
    positionOf: (value: number) => (value >= max ? last : within(Math.round(value / step) - first, 0, last)),
  };
}
