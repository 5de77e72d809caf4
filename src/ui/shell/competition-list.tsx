// What the competition picker offers: the user's favourites first. A star adds a competition to them, or takes it away.
import { type CSSProperties, useLayoutEffect, useRef } from 'react';
import { ListStates } from '../../foundation/season/list-states';
import { useCompetition, useSeasonScope } from '../../foundation/season/scope';
import { operate, useModel, useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import type { Competition } from '../../models/competition';
import { classNames } from '../kit/class-names';
import { Icon } from '../kit/icon';
import { RowTarget, rowWithTarget } from '../kit/row-target';
import { StarButton } from '../kit/star-button';
import { CompetitionBadge } from './competition-badge';
import styles from './competition-list.module.css';
import { competitionPopoverHeight } from './competition-popover-height';

/** Reads the competitions itself, since they may load only after the list was opened. */
export function CompetitionList({ onChoose }: { onChoose: (competition: Competition) => void }) {
  // Passes the rows on through a function, so `Competitions` gets its array from `ListStates` and
  // has no loading or error case of its own.
  return (
    <ListStates list={useStore('competitions', null)} resetKey="competitions">
      {(competitions) => <Competitions competitions={competitions} onChoose={onChoose} />}
    </ListStates>
  );
}

interface CompetitionsProps {
  competitions: readonly Competition[];
  onChoose: (competition: Competition) => void;
}

/**
 * Splits one array by `isFavourite` and draws both sections with the same `row` function, so a
 * competition is in exactly one of them. A star has no local state: the row moves once
 * `favouriteCompetitions` of the user changes.
 */
function Competitions({ competitions, onChoose }: CompetitionsProps) {
  const t = useText();
  const current = useCompetition();
  const { model: user } = useModel('gameUser', useSeasonScope());
  // While there is no user, this is false for all competitions: they stand in the lower section,
  // and their stars are disabled.
  const isFavourite = ({ uuid }: Competition) => user?.favouriteCompetitions.includes(uuid) ?? false;
  // Filtering keeps the order of `competitions`, not the order in which the user added stars. A
  // favourite that isn't among the loaded competitions gets no row.
  const favourites = competitions.filter(isFavourite);
  const { list, focusAfterMove } = useFocusOnStarred(user?.favouriteCompetitions);
  // Takes the count of all competitions, since the two sections together show each of them once.
  // Two competitions without a favourite give 2 × 44 + 60 + 20 + 110 = 278 pixels.
  const height = competitionPopoverHeight(competitions.length, favourites.length > 0);
  const row = (competition: Competition) => (
    <li key={competition.uuid} id={rowIdOf(competition.uuid)} className={classNames(styles.row, rowWithTarget)}>
      <CompetitionBadge competition={competition} />
      <span className={styles.name}>
        <RowTarget selected={competition.uuid === current?.uuid} onPress={() => onChoose(competition)}>
          {competition.name}
        </RowTarget>
      </span>
      <StarButton
        label={t('favouriteCompetition', { name: competition.name })}
        selected={isFavourite(competition)}
        size={24}
        enabled={user !== undefined}
        onChange={(isChosen) => {
          // Has to be noted before the operation starts, because the layout effect reads it as
          // soon as the favourites change.
          focusAfterMove(competition.uuid);
          return operate('markCompetition', { uuid: competition.uuid, isFavourite: isChosen });
        }}
      />
    </li>
  );
  return (
    <div ref={list} className={styles.list} style={{ '--height': `${height}px` } as CSSProperties}>
      <h3 className={styles.title}>{t('favourite')}</h3>
      {favourites.length ? (
        <ul>{favourites.map(row)}</ul>
      ) : (
        <p className={styles.noFavourites}>
          <Icon name="portfolio" size={32} />
          {t('noFavouriteCompetitions')}
        </p>
      )}
      <hr className={styles.line} />
      <h3 className={styles.title}>{t('competitions')}</h3>
      <ul>{competitions.filter((one) => !isFavourite(one)).map(row)}</ul>
    </div>
  );
}

/**
 * Shared by the rows and the focus lookup, which finds a row by this id after React has built it
 * anew in the other section.
 */
const rowIdOf = (uuid: string) => `competition-${uuid}`;

/** A starred row moves to the other section, and keeps the focus. */
function useFocusOnStarred(favourites: readonly string[] | undefined) {
  const list = useRef<HTMLDivElement>(null);
  const starredUuid = useRef<string>(undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a change of the favourites moves rows
  useLayoutEffect(() => {
    // A row that changes its `ul` is mounted anew, so its focused button leaves the document and
    // the focus with it. Nothing is done before the first star, or while something in the list
    // still has the focus.
    if (!starredUuid.current || list.current?.contains(document.activeElement)) return;
    // The child combinator picks the star: the button that chooses the competition sits deeper,
    // inside the name's `span`.
    document.getElementById(rowIdOf(starredUuid.current))?.querySelector<HTMLElement>(':scope > button')?.focus();
  }, [favourites]);
  const focusAfterMove = (uuid: string) => {
    starredUuid.current = uuid;
  };
  return { list, focusAfterMove };
}
