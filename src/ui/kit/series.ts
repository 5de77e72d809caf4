// Cuts the values of a chart where they cross a threshold, so that each part can have its own colour.

/** 5, 8, 12, 15, 9 at 10 give [5, 8, 10], [10, 12, 15, 10], [10, 9]: parts that stay below the threshold, or don't, and meet on it. */
export function splitSeriesAtThreshold(values: readonly number[], threshold: number): number[][] {
  const parts: number[][] = [];
  for (const value of values) {
    const part = parts.at(-1);
    if (!part) parts.push([value]);
    else if ((part.at(-1) as number) < threshold === value < threshold) part.push(value);
    else {
      part.push(threshold);
      parts.push([threshold, value]);
    }
  }
  return parts;
}
