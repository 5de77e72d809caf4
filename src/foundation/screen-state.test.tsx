/*
 * Checks that a screen captured during one render can supply its state to content rendered later
 * in a separate tree, as overlays need.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { type OverlayScreen, useThisScreen } from '../ui/kit/overlays';
import { ScreenScope, screenState, screenStateFrom, useScreen } from './screen-state';

const filters = screenState(() => ({ team: 'Solvaro' }));
const slot = screenStateFrom((number: number) => () => ({ number }));

const Chosen = () => `${useScreen(filters, ({ team }) => team)} in slot ${useScreen(slot, ({ number }) => number)}`;

const screens: (OverlayScreen | undefined)[] = [];
/**
 * Renders nothing; it only records the screen around it.
 */
const Opener = () => void screens.push(useThisScreen());

test('an overlay reads the state of the screen that has opened it, and of the screens around that', () => {
  renderToStaticMarkup(
    <ScreenScope of={filters}>
      {[1, 2].map((number) => (
        <ScreenScope key={number} of={slot} options={number}>
          <Opener />
        </ScreenScope>
      ))}
    </ScreenScope>,
  );
  // The slot's `provide` wraps its content in that of the outer screen, so `Chosen` finds both
  // stores although no `ScreenScope` surrounds it here.
  expect(screens.map((screen) => renderToStaticMarkup(screen?.provide(<Chosen />)))).toEqual([
    'Solvaro in slot 1',
    'Solvaro in slot 2',
  ]);
});
