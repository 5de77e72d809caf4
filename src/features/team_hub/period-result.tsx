// `PeriodResult` is a row with a team's result in a game period.
import type { ReactNode } from 'react';
import type { GamePeriod } from '../../models/game-period';
import { CountryFlag } from '../../ui/kit/country-flag';
import { Icon } from '../../ui/kit/icon';
import { ListRow } from '../../ui/kit/list-row';
import { RemoteImage } from '../../ui/kit/remote-image';
import type { RowPress } from '../../ui/kit/row-target';
import styles from './period-result.module.css';

interface PeriodResultProps extends RowPress {
  /**
   * `parent` must be passed even if it is null, since it is the fallback for the country and the
   * picture. `countryId` may be left out entirely.
   */
  period: Pick<GamePeriod, 'name' | 'shortName' | 'imageUrl'> &
    Partial<Pick<GamePeriod, 'countryId'>> & { parent: Pick<GamePeriod, 'countryId' | 'imageUrl'> | null };
  subtitle?: ReactNode;
  /** Figures at the end of the row. */
  values?: ReactNode;
}

/**
 * `enabled` is taken out of the press properties because it also decides on the arrow: a disabled
 * row has none. It is handed to `ListRow` separately for that reason.
 */
export function PeriodResult({ period, subtitle, values, enabled = true, ...press }: PeriodResultProps) {
  // The period's own country wins. A period without one, whose parent has "it", gets the flag for
  // "it"; if neither has one, the flag is left out.
  const country = period.countryId ?? period.parent?.countryId;
  const image = period.imageUrl ?? period.parent?.imageUrl;
  return (
    <ListRow
      title={
        <span className={styles.title}>
          {country && <CountryFlag code={country} size={20} border />}
          {period.shortName ?? period.name}
        </span>
      }
      leading={image && <RemoteImage src={image} width={40} className={styles.picture} />}
      subtitle={subtitle}
      trailing={
        <>
          {values}
          {enabled && <Icon name="chevronRight" size={16} />}
        </>
      }
      enabled={enabled}
      {...press}
    />
  );
}
