/*
 * Renders a tour at its first page to static markup and compares the label of its footer button.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { TourPager } from './tour-pager';

const buttonOf = (ids: string[], lastLabel?: string) => {
  const pages = ids.map((id) => ({ id, title: id, text: id, picture: null }));
  const tour = <TourPager name="tour" label="Tour" pages={pages} lastLabel={lastLabel} onFinish={() => undefined} />;
  // The greedy `.*` skips to the last text in the footer, which is the button's label.
  return /<footer.*>(\w[^<]+)</.exec(renderToStaticMarkup(tour))?.[1];
};

test('the last page of a tour has "Close" or a label of its own, not "Next"', () => {
  expect([buttonOf(['a', 'b']), buttonOf(['a']), buttonOf(['a'], 'Start')]).toEqual(['Next', 'Close', 'Start']);
});
