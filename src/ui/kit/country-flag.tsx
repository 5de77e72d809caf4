// `CountryFlag` shows the flag of a country by its two letters: 16 wide, it is 12 high.
import { useEffect, useState } from 'react';
import { loadSettings } from '../../shared/environment';
import { classNames } from './class-names';
import styles from './country-flag.module.css';
import { RemoteImage } from './remote-image';

export type CountryFlagProps = {
  code: string | null | undefined;
  /** Its width in pixels. */
  size?: number;
  height?: number;
  shape?: 'rectangle' | 'circle';
  border?: boolean;
  className?: string;
};

export function CountryFlag({ code, size = 16, height, shape = 'rectangle', border, className }: CountryFlagProps) {
  const isRound = shape === 'circle';
  return (
    <RemoteImage
      src={useFlag(code)}
      width={size}
      height={height ?? (isRound ? size : size * 0.75)}
      fit="cover"
      className={classNames(styles.flag, isRound && styles.circle, border && styles.border, className)}
    />
  );
}

/** Countries whose flag the operator doesn't show. */
const banned = loadSettings().get('options.bannedCountries', 'list', []);

let flagAddress: ((code: string) => string | undefined) | undefined;

function useFlag(code: string | null | undefined) {
  const [, setLoaded] = useState(flagAddress !== undefined);
  const isShown = Boolean(code) && !banned.includes(code);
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
  return isShown && code ? flagAddress?.(code) : undefined;
}
