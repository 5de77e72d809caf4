// `CountryFlag` shows the flag of a country by its two letters: 16 wide, it is 12 high. Lists show hundreds of them, so each is
// one element of the page, which nobody has to draw again when its picture comes.
import { type SyntheticEvent, useEffect, useState } from 'react';
import { loadSettings } from '../../shared/environment';
import { classNames } from './class-names';
import styles from './country-flag.module.css';

export type CountryFlagProps = {
  code: string | null | undefined;
  /** Its width in pixels. */
  size?: number;
  height?: number;
  shape?: 'rectangle' | 'circle';
  border?: boolean;
  className?: string;
};

/** The widest in the app's long lists, in pixels: their flags are bitmaps with three of their own for each. */
const SMALL = 20;

export function CountryFlag({ code, size = 16, height, shape = 'rectangle', border, className }: CountryFlagProps) {
  const isRound = shape === 'circle';
  const dimensions = { width: size, height: height ?? (isRound ? size : size * 0.75) };
  const isSmall = Math.max(dimensions.width, dimensions.height * 1.5) <= SMALL; // a flag fills its place
  const src = useFlag(code, isSmall);
  const look = {
    className: classNames(styles.flag, isRound && styles.circle, border && styles.border, className),
    style: dimensions,
  };
  if (!src) return <span {...look} />;
  return (
    <img
      key={src}
      {...look}
      loading={isSmall ? 'eager' : 'lazy'} // the long tables of small ones hold only rows in sight, the list of countries all
      src={src}
      alt=""
      decoding="async"
      draggable={false}
      onError={retryWhenOnline}
    />
  );
}

/** In place of a picture that didn't come, an iPhone draws a question mark. */
const NOTHING = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg"/>';

/** Until then the place stays as it is without a flag. */
function retryWhenOnline({ currentTarget: flag }: SyntheticEvent<HTMLImageElement>) {
  const { src } = flag;
  flag.src = NOTHING;
  const retry = () => {
    if (flag.isConnected) flag.src = src;
  };
  addEventListener('online', retry, { once: true });
}

/** The operator shows no flags of theirs, and nobody can say that they are from there. */
export const bannedCountries = loadSettings().get('options.bannedCountries', 'list', []);

let flagAddress: ((code: string, isSmall: boolean) => string | undefined) | undefined;

function useFlag(code: string | null | undefined, isSmall: boolean) {
  const [, setLoaded] = useState(flagAddress !== undefined);
  const isShown = Boolean(code) && !bannedCountries.includes(code);
  useEffect(() => {
    if (!isShown || flagAddress) return;
    let current = true;
    import('./flag-files').then(
      (files) => {
        flagAddress = files.flagAddress;
        if (current) setLoaded(true);
      },
      // Offline before any flag was seen: the place stays empty.
      () => {},
    );
    return () => {
      current = false;
    };
  }, [isShown]);
  return isShown && code ? flagAddress?.(code, isSmall) : undefined;
}
