// The logos of the companies behind the app, mostly in the text colour around them: `BrandWordmark` and `BrandRoundMark` for account and
// wallet, `MakerLogo` for the app's maker. `AppLogo` is the game's own.
import { appSettings } from '../../foundation/app-settings';
import { BrandMark } from '../kit/brand-mark';
import styles from './logos.module.css';

interface LogoProps {
  /** In pixels; the height follows. */
  width: number;
  className?: string;
}

const letters =
  'M3 5h24M15 5v23M59 5H40v23h19M40 16h15M91 8c-6-5-20-4-20 3 0 8 21 3 21 11 0 7-15 8-22 2M124 8c-6-5-20-4-20 3 0 8 21 3 21 11 0 7-15 8-22 2M136 29l12-24 12 24M141 21h14M173 29V5h12c10 0 10 13 0 13h-12M185 18l9 11M205 4l12 13 12-13M217 17v12';

export const BrandWordmark = ({ width, className }: LogoProps) => (
  <svg width={width} viewBox="0 0 242 32" role="img" aria-label="Tessary" className={className}>
    <path d={letters} transform="translate(4)" fill="none" stroke="currentColor" strokeWidth="5.5" />
  </svg>
);

/** The disc has the text colour, the glyph that of the background. */
export const BrandRoundMark = ({ width, className }: LogoProps) => (
  <svg width={width} viewBox="0 0 60 60" role="img" aria-label="Tessary" className={className}>
    <circle cx="30" cy="30" r="30" fill="currentColor" />
    <path d="M15 16h9v9h-9zM26 16h8v9h-8zM36 16h9v9h-9zM26 27h8v8h-8zM26 37h8v9h-8z" className={styles.glyph} />
  </svg>
);

const makerLetters =
  'M26 5l4 12 4-12M46 5h-6v12h6M40 11h5M51 5v12h6M62 18V6l5 7 5-7v12M82 5c-7 0-7 12 0 12s7-12 0-12zM93 18V5h4c5 0 5 6 0 6h-4M97 11l4 7M105 18l4-13 4 13M106 14h6';

export const MakerLogo = ({ width, className }: LogoProps) => (
  <svg width={width} viewBox="0 0 116 22" role="img" aria-label="Velmora" className={className}>
    <path d={makerLetters} fill="none" stroke="currentColor" strokeWidth="2.6" />
    <path d="M0 4h5l6 7-6 7H0l6-7zM10 4h5l6 7-6 7h-5l6-7z" className={styles.highlight} />
  </svg>
);

/** The sign alone, or with the name beside it. */
export const AppLogo = ({ size = 32, isNamed = true }: { size?: number; isNamed?: boolean }) => (
  <span className={styles.app} role="img" aria-label={appSettings.get('name', 'text')}>
    <BrandMark size={size} className={styles.sign} />
    {isNamed && <span className={styles.name}>{appSettings.get('name', 'text')}</span>}
  </span>
);
