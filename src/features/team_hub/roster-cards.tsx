// The user's teams of a game period side by side, a card each.
import type { Roster } from '../../data/reads';
import { useCurrentPrices } from '../../foundation/season/current-prices';
import { ListStates } from '../../foundation/season/list-states';
import { usePeriodText } from '../../foundation/season/period-text';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useLiveScores } from '../../foundation/season/use-live-scores';
import { useStore } from '../../foundation/store/use-store';
import { gameKindLabel, useFormat, useText } from '../../l10n';
import { OVERALL } from '../../shared/rosters';
import { Carousel } from '../../ui/kit/carousel';
import { EmptyState } from '../../ui/kit/states';
import { type CardPeriod, isOpen, showsPoints, teamsPeriodId } from './card-period';
import { FreeSlotCard } from './free-slot-card';
import { RosterCard } from './roster-card';
import styles from './roster-cards.module.css';
import { slotCount, slotsWith } from './roster-slots';

interface RosterCardsProps {
  type: 'team' | 'lineup';
  /** Undefined while it loads. */
  period: CardPeriod | undefined;
  /** Shows only the slots that are in this game. One may have no team yet, after the creator has moved the game. */
  game?: { id: string; entries: readonly { slot: number }[] };
}

/**
 * Everything hangs on `teams`: `ListStates` passes the loaded rosters to `cards`, and `slotsWith`
 * turns them into slots with or without a team. With a `game` the store is asked for that game's
 * teams only, and the carousel gets no storage key.
 */
export function RosterCards({ type, period, game }: RosterCardsProps) {
  const t = useText();
  const scope = useSeasonScope();
  const season = useSeason();
  const gamePeriodId = teamsPeriodId(period, season);
  useLiveScores(period);
  // Until both the season scope and the period id are known, the arguments are undefined, so the
  // store never gets a key with a part left out.
  const teams = useStore(
    'rosters',
    scope && gamePeriodId ? { ...scope, type, gamePeriodId, gameId: game?.id } : undefined,
  );
  // Also true while the teams load, so the prices are asked for alongside them. The status
  // `empty`, or a period that shows points, turns this off.
  const hasPrices = period && !showsPoints(period) && teams.status !== 'empty';
  useCurrentPrices(hasPrices && gamePeriodId ? { type, gamePeriodId } : undefined);
  const label = t(`${type}s`);
  const count = slotCount(season);
  const cards = (rosters: readonly Roster[]) => {
    // With three slots and a single team in slot 2, `freeSlot` is 1, so card 1 is the next one and
    // card 3 isn't. In a game each free card counts as next, because the game's entry has already
    // fixed its slot.
    const { slots, freeSlot } = slotsWith(rosters, count);
    // A slot without a team stays in a game's list only while the period is open. After that the
    // filter keeps just the slots that have a team.
    const isInGame = (slot: number) => isOpen(period) && game?.entries.some((entry) => entry.slot === slot);
    return (
      <Carousel
        label={label}
        storageKey={game ? undefined : `rosters-${type}`}
        items={game ? slots.filter(({ slot, team }) => team || isInGame(slot)) : slots}
        className={styles.cards}
      >
        {({ slot, team }) =>
          !period ? null : team ? (
            <RosterCard type={type} team={team} period={period} />
          ) : (
            <FreeSlotCard
              type={type}
              slot={slot}
              slotCount={count}
              period={period}
              isNext={game !== undefined || slot === freeSlot}
            />
          )
        }
      </Carousel>
    );
  };
  return (
    <ListStates
      list={teams}
      resetKey={gamePeriodId}
      loading={
        <Carousel label={label} className={styles.cards}>
          {() => null}
        </Carousel>
      }
      empty={isOpen(period) ? cards([]) : <NoTeams type={type} period={period} />}
    >
      {cards}
    </ListStates>
  );
}

/**
 * `OVERALL` is an id and not a game period to name, so the text is asked for with `'season'` in
 * its place.
 */
function NoTeams({ type, period }: Pick<RosterCardsProps, 'type' | 'period'>) {
  const t = useText();
  const { formatNoun } = useFormat();
  const periodText = usePeriodText();
  return (
    <EmptyState
      icon={`${type}s`}
      title={periodText('noTeamHere', period?.id === OVERALL ? 'season' : period, formatNoun(gameKindLabel(t, type)))}
    />
  );
}
