// `CountryFlag` shows the flag of a country by its two-letter code. Lists show hundreds of flags, so each is a single element, which
// isn't rendered again when its picture has loaded.
import { type SyntheticEvent, useEffect, useState } from 'react';
import { loadSettings } from '../../shared/environment';
import { classNames } from './class-names';
import styles from './country-flag.module.css';

export type CountryFlagProps = {
  code: string | null | undefined;
  /** Width in pixels. By default, a rectangle is three quarters as high. */
  size?: number;
  height?: number;
  shape?: 'rectangle' | 'circle';
  border?: boolean;
  className?: string;
};

/** In pixels. Pictures up to this width, as in long lists, are bitmaps. */
const MAX_SMALL_WIDTH = 20;

export function CountryFlag({ code, size = 16, height, shape = 'rectangle', border, className }: CountryFlagProps) {
  const isRound = shape === 'circle';
  const dimensions = { width: size, height: height ?? (isRound ? size : size * 0.75) };
  const isSmall = Math.max(dimensions.width, dimensions.height * 1.5) <= MAX_SMALL_WIDTH; // a flag is 3:2 and covers the element
  const src = useFlag(code, isSmall);
  const attributes = {
    className: classNames(styles.flag, isRound && styles.circle, border && styles.border, className),
    style: dimensions,
  };
  if (!src) return <span {...attributes} />;
  // Long lists with small flags render only their visible rows. The list of countries has larger flags, and renders all its rows.
  return (
    <img
      key={src}
      {...attributes}
      loading={isSmall ? 'eager' : 'lazy'}
      src={src}
      alt=""
      decoding="async"
      draggable={false}
      onError={retryWhenOnline}
    />
  );
}

/** Replaces a picture that failed to load, for which an iPhone would show a question mark. */
const EMPTY_PICTURE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg"/>';

function retryWhenOnline({ currentTarget: flag }: SyntheticEvent<HTMLImageElement>) {
  const { src } = flag;
  flag.src = EMPTY_PICTURE;
  const retry = () => {
    if (flag.isConnected) flag.src = src;
  };
  addEventListener('online', retry, { once: true });
}

/** Codes of countries that the operator excludes: their flags aren't shown, and users can't choose their leagues. */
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
      // Not loaded, as when offline: the space stays empty.
      () => {},
    );
    return () => {
      current = false;
    };
  }, [isShown]);
  return isShown && code ? flagAddress?.(code, isSmall) : undefined;
}
