// The boosters with which a game period was played, beside its points.
import { useSport } from '../../foundation/season/sport';
import type { OptionalBoosterKind } from '../../shared/boosters';
import { BoosterBadge } from '../../ui/kit/booster-badge';

export function BoosterMarks({ played }: { played: readonly OptionalBoosterKind[] }) {
  const sport = useSport();
  return played.map((kind) => (
    <BoosterBadge
      key={kind}
      kind={kind}
      sport={sport}
      label={sport.boosterName(kind)}
      display={kind === 'wildcard' ? 'image' : 'text'}
    />
  ));
}
