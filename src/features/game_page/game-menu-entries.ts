/*
 * Decides which actions the menu of a game offers, from the game and what is known of the viewer.
 * It reads no store and no browser state, so the same input gives the same menu. Entries are
 * collected in groups, a group whose conditions fail stays empty, and those left are joined with
 * dividers. Each choice's value is a key that `runGameAction` can run. `shareChoices` is also used
 * alone, for a button that just shares.
 */
import { type AppText, gameKindNoun } from '../../l10n';
import { isWebAddress } from '../../platform/external-link';
import { isCreatedBy } from '../../shared/games';
import type { KitMenuChoice, KitMenuEntry } from '../../ui/kit/kit-menu';
import type { GameMenuAction, PageGame } from './game-actions';
import { isSystemLeague, shareNetworks } from './share-links';

/**
 * Ties the values to `GameMenuAction`, so an entry without a matching action doesn't compile.
 */
type Choice = KitMenuChoice<GameMenuAction>;

interface Viewer {
  userId: string | null | undefined;
  /** The season and the game still let users enter and leave. */
  canEnter: boolean;
  /**
   * Chooses between one `share` entry and the list of `shareChoices` under a heading.
   */
  hasShareSheet: boolean;
}

/** For browsers without a share sheet. */
export const shareChoices = (t: AppText): Choice[] => [
  { value: 'copyLink', label: t('copyLink'), icon: 'copy' },
  { ...shareNetworks.email, value: 'shareEmail' },
  { ...shareNetworks.facebook, value: 'shareFacebook' },
  { ...shareNetworks.x, value: 'shareX' },
  { ...shareNetworks.whatsapp, value: 'shareWhatsApp' },
];

export function gameMenuEntries(
  t: AppText,
  game: PageGame,
  { userId, canEnter, hasShareSheet }: Viewer,
): KitMenuEntry<GameMenuAction>[] {
  const { type, teamId, countryId, entrantsCount } = game;
  const noun = gameKindNoun(t, type);
  const isLeague = type === 'league';
  const isOwn = isCreatedBy(game, userId);
  // Such a league gets no `rosters`, `copyCode` or `report`. Users switch with `changeCountry` or
  // `changeTeam` instead, if it has a country or team.
  const isSystem = isSystemLeague(game);
  const shareLabel = t(isLeague ? 'shareLeague' : 'share');
  // Returns an empty array if the condition fails, so the result can be a group of its own or be
  // spread into a larger one.
  const only = (condition: boolean, ...choices: Choice[]) => (condition ? choices : []);
  // The order here is the order in the menu. `delete` comes last and needs two things: the viewer
  // created the game, and at most one entrant is in it.
  const groups: KitMenuEntry<GameMenuAction>[][] = [
    only(isOwn, { value: 'settings', label: t('gameSettingsOf', { game: noun }), icon: 'settings' }),
    [
      ...only(canEnter && !isSystem, { value: 'rosters', label: t('joinUnjoin'), icon: 'swap' }),
      ...only(canEnter && Boolean(countryId), { value: 'changeCountry', label: t('changeCountry'), icon: 'swap' }),
      ...only(canEnter && Boolean(teamId), { value: 'changeTeam', label: t('changeFavouriteTeam'), icon: 'swap' }),
    ],
    only(isWebAddress(game.externalUrl), { value: 'openExternalUrl', label: t('visitSite'), icon: 'website' }),
    hasShareSheet
      ? [{ value: 'share', label: shareLabel, icon: 'share' }]
      : [{ heading: shareLabel }, ...shareChoices(t)],
    only(!isSystem && Boolean(game.code), {
      value: 'copyCode',
      label: t(isLeague ? 'copyLeagueCode' : 'copyCode'),
      icon: 'copy',
    }),
    only(!isSystem, { value: 'report', label: t('report'), icon: 'flag' }),
    only(isOwn && entrantsCount <= 1, {
      value: 'delete',
      label: t('deleteGame', { game: noun }),
      icon: 'delete',
      destructive: true,
    }),
  ];
  // Empty groups go first, so that `index` counts just the visible ones. With groups [],
  // [rosters], [], [share] the result is rosters, divider, share: none at the top and no two in a
  // row.
  return groups.filter((group) => group.length > 0).flatMap((group, index) => (index ? ['divider', ...group] : group));
}
