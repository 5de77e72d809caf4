/*
 * Exports samples of the four logos: the game's with and without its name, both brand marks, and
 * the maker's, at fixed widths.
 */
import type { Samples } from '../kit/samples';
import { AppLogo, BrandRoundMark, BrandWordmark, MakerLogo } from './logos';

export default {
  title: 'Logos',
  rows: [
    [
      'The game',
      <>
        <AppLogo />
        <AppLogo isNamed={false} />
      </>,
    ],
    [
      'Account and wallet',
      <>
        <BrandWordmark width={180} />
        <BrandRoundMark width={40} />
      </>,
    ],
    ['The maker', <MakerLogo key="maker" width={100} />],
  ],
} satisfies Samples;
