// The card at the top of a player's panel: his picture on his team's colours, his name, and the figures that decide whether to buy.
import { type CSSProperties, memo } from 'react';
import { Heading } from 'react-aria-components/Heading';
import { useCompetitionLook } from '../../foundation/season/competition-look';
import { useSport } from '../../foundation/season/sport';
import { useFormat, useText } from '../../l10n';
import { playerName, priceChange } from '../../shared/players';
import { LabelledValue } from '../../ui/kit/labelled-value';
import { PlayerImage } from '../../ui/kit/player-image';
import { PriceChangeLabel, PriceLabel } from '../../ui/kit/price-label';
import { SentimentGauge } from '../../ui/kit/sentiment-gauge';
import { PlayerStreaksList } from '../../ui/kit/streak-progress';
import { TeamChip } from '../../ui/kit/team-image';
import { Tooltip } from '../../ui/kit/tooltip';
import styles from './player-header-card.module.css';
import { isLineupKind } from './roster-kind';
import type { ShownPlayer } from './shown-player';

interface PlayerHeaderCardProps {
  player: ShownPlayer;
  /** What the page is about: "team" or "lineup". */
  kind?: string;
}

/**
 * Memoized, so a new render of the panel skips the card while `player` and `kind` stay the same.
 * That works because `useLatestPlayer` returns the same object until its data changes. For a
 * lineup, points per match take the place of the sentiment, and the change of price is left out.
 */
export const PlayerHeaderCard = memo(function PlayerHeaderCard({ player, kind }: PlayerHeaderCardProps) {
  const t = useText();
  const { formatPoints } = useFormat();
  const { hasBikes } = useCompetitionLook();
  const { team, pitchPosition } = player;
  // 0 stands for "show nothing": the label below is left out for it, so a price that hasn't
  // changed looks the same as one of a lineup.
  const change = isLineupKind(kind) ? 0 : priceChange(player); // earlier prices are those of the season
  // Shown only for a lineup, both as the figure and in its tooltip, which spells out the
  // abbreviated label.
  const pointsPerMatch = formatPoints(player.scorePerGroupingEntity);
  // `|| undefined` removes `data-vehicle` for other positions. React would write false as the text
  // "false", and a style that only asks for the attribute would still match.
  return (
    <header className={styles.card} data-theme="dark" style={{ '--team': team?.primaryColor } as CSSProperties}>
      <div className={styles.player} data-vehicle={pitchPosition?.slug === 'constructor' || undefined}>
        <PlayerImage player={player} kind="slot" hasBikes={hasBikes} className={styles.picture} />
        <div className={styles.words}>
          <PlayerNames player={player} />
          <PlayerTags player={player} />
        </div>
      </div>
      <div className={styles.figures}>
        <LabelledValue
          label={t('price')}
          value={
            <>
              <PriceLabel amount={player.price} />{' '}
              {change !== 0 && <PriceChangeLabel amount={change} isShort className={styles.change} />}
            </>
          }
        />
        {isLineupKind(kind) ? (
          <LabelledValue
            label={t('fppmAbbreviation')}
            value={<Tooltip text={`${t('fantasyPointsPerMatch')}: ${pointsPerMatch}`}>{pointsPerMatch}</Tooltip>}
          />
        ) : (
          <LabelledValue
            label={t('sentiment')}
            value={<SentimentGauge value={player.probabilityPriceWillChange} showValue className={styles.gauge} />}
          />
        )}
        <LabelledValue align="end" label={t('points')} value={formatPoints(player.seasonScore)} />
      </div>
    </header>
  );
});

/** The last name is larger: players are known by it. */
function PlayerNames({ player }: { player: ShownPlayer }) {
  const { firstName, lastName, isBlank } = player;
  // Gives the styles the length of the longest word, plus one, as `--letters`. Names are split at
  // spaces and hyphens, where a line can break: "van den Berg" gives 4, 4 and 5, so 5. If the last
  // name is null, the whole name is measured. Splitting gives at least one word, so the maximum is
  // always a finite number.
  const letters = Math.max(...(lastName ?? playerName(player)).split(/[\s-]/).map((word) => word.length + 1));
  return (
    <Heading slot="title" level={2} className={styles.name} style={{ '--letters': letters } as CSSProperties}>
      {lastName && !isBlank ? (
        <>
          <span className={styles.first}>{firstName}</span> {lastName}
        </>
      ) : (
        playerName(player)
      )}
    </Heading>
  );
}

/** The player's position, team and streaks. */
function PlayerTags({ player: { pitchPosition, team, streaks } }: { player: ShownPlayer }) {
  // Supplies the position's label, where the lists of players use its abbreviation, and is passed
  // on to the streaks.
  const sport = useSport();
  return (
    <p className={styles.tags}>
      {pitchPosition && <span className={styles.position}>{sport.positionLabel(pitchPosition)}</span>}
      <TeamChip team={team} />
      <PlayerStreaksList streaks={streaks} sport={sport} showLetters size={16} />
    </p>
  );
}
