// Labels for the back end's codes, and for teams and points.
import { rosterName } from '../../shared/rosters';
import type { AppText, AppTextKey } from './index';

const gameKindNouns = new Map<string, AppTextKey>([
  ['league', 'league'],
  ['leagues', 'league'],
  ['contest', 'contest'],
  ['contests', 'contest'],
]);

const gameKindAbbreviations = new Map<string, AppTextKey>([
  ['lineup', 'lineupShort'],
  ['lineups', 'lineupShort'],
  ['pick', 'pickShort'],
  ['picks', 'pickShort'],
  ['pickem', 'pickShort'],
  ['prediction', 'predictionShort'],
  ['predictions', 'predictionShort'],
  ['predictor', 'predictionShort'],
]);

const entryKinds = new Map<string, AppTextKey>([
  ['team', 'team'],
  ['lineup', 'lineup'],
  ['pick', 'pick'],
  ['prediction', 'prediction'],
]);

/** "League", "Contest" or "Game". */
export const gameKindNoun = (t: AppText, gameType: string) => t(gameKindNouns.get(gameType) ?? 'game');

/** What users enter a game with: "Team", "Lineup", "Pick" or "Prediction". */
export function gameKindLabel(t: AppText, kind: string): string {
  const key = entryKinds.get(kind);
  return key ? t(key) : kind;
}

/** The team's name, or "Team 1" if it has none. */
export const rosterLabel = (t: AppText, roster: Parameters<typeof rosterName>[0] & { slot: number }) =>
  rosterName(roster) || `${gameKindLabel(t, roster.type)} ${roster.slot}`;

/** The two letters before a team's number: "LI", "PI", "PR" or "TE". */
export const gameKindAbbreviation = (t: AppText, kind: string) =>
  t(gameKindAbbreviations.get(kind) ?? 'teamShort').toUpperCase();

/** "Raceweek Points"; in French, "Points de semaine de course". */
export function pointsLabel(t: AppText, word: string): string {
  const text = t('pointsSuffix');
  return text.startsWith(' ') ? word + text : text + word.toLowerCase();
}

/** "pt" for 1 and -1, else "pts". */
export const pointsUnit = (t: AppText, points: number) =>
  t(Math.abs(points) === 1 ? 'pointAbbreviation' : 'ptsAbbreviation');
