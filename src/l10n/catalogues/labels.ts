// Labels that are chosen from several texts by what the server calls a thing.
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

/** What somebody enters a game with: "Team", "Lineup", "Pick" or "Prediction". */
export function gameKindLabel(t: AppText, kind: string): string {
  const key = entryKinds.get(kind);
  return key ? t(key) : kind;
}

/** What its user called the team; "Team 1" where it has no name. */
export const rosterLabel = (t: AppText, roster: Parameters<typeof rosterName>[0] & { slot: number }) =>
  rosterName(roster) || `${gameKindLabel(t, roster.type)} ${roster.slot}`;

/** The two letters before a team's number: "Li", "Pi", "Pr" or "Te". */
export const gameKindAbbreviation = (t: AppText, kind: string) => t(gameKindAbbreviations.get(kind) ?? 'teamShort');

/** "Raceweek Points". In French, the text stands before the word. */
export function pointsLabel(t: AppText, word: string): string {
  const text = t('pointsSuffix');
  return text.startsWith(' ') ? word + text : text + word.toLowerCase();
}

/** The unit of points: "pt" for one, gained or lost, else "pts". */
export const pointsUnit = (t: AppText, points: number) =>
  t(Math.abs(points) === 1 ? 'pointAbbreviation' : 'ptsAbbreviation');
