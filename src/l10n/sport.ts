// The words that differ between sports: `const sport = useSportRules(competition)`, then `sport.boosterName('mega')` or
// `sport.gamePeriodWord`.
import { useMemo } from 'react';
import type { Fixture } from '../models/fixture';
import type { GamePeriodSummary } from '../models/game-period-summary';
import type { PitchPosition } from '../models/pitch-position';
import type { Season } from '../models/season';
import type { BoosterKind } from '../shared/boosters';
import { codeLabel } from '../shared/names';
import { appText, type Language } from './catalogues';
import { useLanguage } from './language';
import { type CompetitionOfSport, sportWords, type Word } from './sport-words';

type Position = Pick<PitchPosition, 'slug' | 'name' | 'abbreviation'>;
type Report = Pick<GamePeriodSummary, 'type' | 'title' | 'isOverall'>;
/**
 * A team may be missing or null; `fixtureLabel` then shows the fixture's name.
 */
type ShownFixture = Pick<Fixture, 'name' | 'type' | 'homeTeamScore' | 'awayTeamScore'> & {
  homeTeam?: { abbreviation: string } | null;
  awayTeam?: { abbreviation: string } | null;
};

// "constructor" is a position, and also something that every object has.
const entryOf = <Found>(words: Record<string, Found> | undefined, code: string): Found | undefined =>
  words && Object.hasOwn(words, code) ? words[code] : undefined;

/**
 * Derived from the returned object, so a word added there is part of the type at once.
 */
export type SportRules = ReturnType<typeof sportRulesFor>;

/**
 * The rules are kept by the two ids, not by the competition object, so a new object with the same
 * ids doesn't build them again. If either id is missing, the shared words are used.
 */
export function useSportRules(competition?: CompetitionOfSport): SportRules {
  const { language } = useLanguage();
  const { uuid, sportUuid } = competition ?? {};
  return useMemo(
    () => sportRulesFor(language, uuid && sportUuid ? { uuid, sportUuid } : undefined),
    [language, uuid, sportUuid],
  );
}

/**
 * Looks up the sport's record once and turns its words into text. A string is a key of the
 * catalogue; an object holds its own texts, with English where the language has none: the fixture
 * word of cars is "Session" in German, as only `en`, `es` and `it` are given. Codes from the
 * server may be unknown, so each lookup by code has a fallback.
 */
export function sportRulesFor(language: Language, competition?: CompetitionOfSport) {
  const t = appText(language);
  const words = sportWords(competition);
  const textOf = (word: Word) => (typeof word === 'string' ? t(word) : (word[language] ?? word.en));
  const textOr = (word: Word | undefined, fallback: string) => (word ? textOf(word) : fallback);

  const boosterName = (kind: BoosterKind, { plural = false } = {}) =>
    textOf(words.boosters[kind][plural ? 'many' : 'one']);

  // The sport's word wins over the server's name. Only if there is none does "all" get its text
  // from the catalogue; other slugs keep the name as sent.
  const positionLabel = ({ slug, name }: Position) =>
    textOr(entryOf(words.positions, slug)?.one ?? (slug === 'all' ? 'allPositions' : undefined), name);

  // A round without a session name is returned as its bare code, except "gameweek", which becomes
  // the sport's own period: "Spielwoche" for football in German.
  const sessionName = (round: string) =>
    textOr(entryOf(words.sessions, round), round === 'gameweek' ? textOf(words.period.one) : round);

  // The plain words are fixed when the rules are built, so another language needs a new object,
  // which `useSportRules` makes.
  return {
    gamePeriodWord: textOf(words.period.one),
    gamePeriodsWord: textOf(words.period.many),
    playerWord: textOf(words.player.one),
    playersWord: textOf(words.player.many),
    /** What a game period consists of: "Session", "Match" or "Fixture". */
    fixtureWord: textOf(words.fixture),
    fixturesWord: textOf(words.fixtures),
    /** True if fixtures are sessions of one event, not matches of two teams. */
    hasSessions: words.sessions !== undefined,

    boosterName,
    boosterAbbreviation: (kind: BoosterKind) => textOf(words.boosters[kind].short),

    /** What a booster does; `substitutions` is how many a wildcard makes free. */
    boosterTooltip(kind: BoosterKind, substitutions = 0) {
      const name = boosterName(kind);
      // The record's type demands a text for each kind of booster. All are built before one is
      // picked, so `count` is 0 unless the caller gives `substitutions`.
      const tooltips: Record<BoosterKind, string> = {
        turbo: name + t('scoresTwoTimesPoints'),
        mega: name + t('scoresThreeTimesPoints'),
        wildcard: t('kestrumOfChanges', { label: name, count: substitutions }),
      };
      return tooltips[kind];
    },

    positionLabel,
    // "All" has no short form here: it gets the full text, even if the server sends an
    // abbreviation.
    positionAbbreviation: (position: Position) =>
      textOr(
        entryOf(words.positions, position.slug)?.short,
        position.slug === 'all' ? t('allPositions') : position.abbreviation,
      ),
    /** A position that stands for its players: "Riders", "Teams". */
    positionFilterName: (position: Position) =>
      textOr(entryOf(words.positions, position.slug)?.many, positionLabel(position)),

    sessionName,

    /** What counts for a streak: "Race", "Clean Sheet". */
    scoringKindLabel: (kind: string) => textOr(entryOf(words.streaks, kind)?.event, codeLabel(kind)),
    // For "fast_lap", football gives "Fast Lap" and cars give "Fast Lap Streak".
    streakName: (kind: string) =>
      textOr(entryOf(words.streaks, kind)?.name, words.hasPlainStreaks ? codeLabel(kind) : `${codeLabel(kind)} Streak`),
    // The first two letters of the code stand in for a missing abbreviation: "fast_lap" becomes
    // "FA". With plain streaks it is the whole name.
    streakAbbreviation: (kind: string) =>
      textOr(
        entryOf(words.streaks, kind)?.short,
        words.hasPlainStreaks ? codeLabel(kind) : kind.slice(0, 2).toUpperCase(),
      ),
    /** "Tirrel® progress", or for a complete streak "Upcoming Tirrel®". */
    streakProgressLabel: (kind: string, isComplete: boolean) =>
      textOr(entryOf(words.streaks, kind)?.[isComplete ? 'upcoming' : 'progress'], codeLabel(kind)),

    // Titles that name a booster are composed, so that they follow the sport; the others come from
    // its reports, or else from the server. The composed parts are joined as they are, so the
    // catalogue's texts must bring their own space: "Team of the Season with " and "Super
    // Captain".
    summaryReportTitle({ type, title, isOverall }: Report) {
      const mega = boosterName('mega');
      switch (type) {
        case 'mega_player_boosters_played':
          return boosterName('mega', { plural: true }) + t('playedSuffix');
        case 'team_of_the_week_with_mega_player_booster':
          return t(isOverall ? 'teamOfTheSeasonWith' : 'teamOfTheWeekWith') + mega;
        case 'team_of_the_week_without_mega_player_booster':
          return t(isOverall ? 'teamOfTheSeasonWithout' : 'teamOfTheWeekWithout') + mega;
        case 'top_boosted':
          return t('mostPlays', { item: boosterName('turbo') });
        case 'top_mega_boosted':
          return t('mostPlays', { item: mega });
        default:
          return textOr(entryOf(words.reports, type), title);
      }
    },

    /** A session by its kind; a match by its teams and scores, in the order of the season. */
    fixtureLabel(fixture: ShownFixture, season: Pick<Season, 'showAwayTeamFirst'>) {
      const { homeTeam, awayTeam, homeTeamScore, awayTeamScore } = fixture;
      // Comes first, because a sport with sessions has a label for each type, "overall" included,
      // and needs no teams.
      if (words.sessions) return sessionName(fixture.type);
      if (fixture.type === 'overall') return t('overall');
      if (!homeTeam || !awayTeam) return fixture.name;
      // Decimals are cut off, not rounded: 99.7 is shown as 99.
      const home = [homeTeam.abbreviation, Math.trunc(homeTeamScore)];
      const away = [awayTeam.abbreviation, Math.trunc(awayTeamScore)];
      const [first, second] = season.showAwayTeamFirst ? [away, home] : [home, away];
      // Reversing the second pair puts its score next to the "v": with the away team first, A, 99
      // and H, 102 become "A 99 v 102 H". The pairs are made anew on each call, so reversing in
      // place changes nothing else.
      return [...first, 'v', ...second.reverse()].join(' ');
    },
  };
}
