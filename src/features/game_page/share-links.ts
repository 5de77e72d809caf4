// The text and the link to share a game: `shareText('en', game)`, `shareUrl(game)`, and `networkLink(…)` for a network.
import { appSettings } from '../../foundation/app-settings';
import { appText, formatsOf, gameKindNoun, type Language } from '../../l10n';
import type { Game } from '../../models/game';
import type { IconName } from '../../ui/kit/icon';

export type SharedGame = Pick<
  Game,
  'id' | 'slug' | 'type' | 'name' | 'code' | 'isGlobal' | 'teamId' | 'countryId' | 'competitionUuid' | 'seasonUuid'
>;

interface Message {
  subject: string;
  text: string;
  url: string;
}

interface ShareNetwork {
  label: string;
  icon: IconName;
  link: (message: Message) => string;
}

const inUrl = encodeURIComponent;

export const mailLink = (address: string, { subject, text }: Pick<Message, 'subject' | 'text'>) =>
  `mailto:${address}?subject=${inUrl(subject)}&body=${inUrl(text)}`;

export const shareNetworks = {
  whatsapp: {
    label: 'WhatsApp',
    icon: 'whatsApp',
    link: ({ text }) => `https://api.whatsapp.com/send?text=${inUrl(text)}`,
  },
  email: { label: 'Email', icon: 'email', link: (message) => mailLink('', message) },
  facebook: {
    label: 'Facebook',
    icon: 'facebook',
    link: ({ url }) => `https://www.facebook.com/sharer.php?u=${inUrl(url)}`,
  },
  x: { label: 'X', icon: 'xNetwork', link: ({ text }) => `https://x.com/intent/tweet?text=${inUrl(text)}` },
} as const satisfies Record<string, ShareNetwork>;

export type ShareNetworkId = keyof typeof shareNetworks;

/** The email address for reported games. */
export const reportAddress = () => appSettings.find('options.reportEmail', 'text') ?? 'support@example.com';

/** The id of a game in links and events. */
export const shareIdOf = ({ slug, id }: Pick<Game, 'id' | 'slug'>) => slug || id;

/** The global league, and those of a favourite team or a country. They have no creator, and their codes aren't shown. */
export const isSystemLeague = ({ isGlobal, teamId, countryId }: Pick<Game, 'isGlobal' | 'teamId' | 'countryId'>) =>
  isGlobal || Boolean(teamId) || Boolean(countryId);

/** The address of the app. Works whether or not its routes have a "#". */
const appAddress = () => new URL(`${import.meta.env.BASE_URL}#`, location.href).href;

export function shareUrl(game: SharedGame, network?: ShareNetworkId): string {
  const base = appSettings.find('shareUrl', 'text') ?? appSettings.find('url', 'text') ?? appAddress();
  const path = [game.type, game.competitionUuid, game.seasonUuid, shareIdOf(game)].map(inUrl).join('/');
  return `${base}/${path}${network ? `?utm_medium=${network}` : ''}`;
}

/** Placeholder for a missing code. Removed afterwards, with the space before it. */
const NO_CODE = '\u0000';

export function shareText(language: Language, game: SharedGame, network?: ShareNetworkId): string {
  const t = appText(language);
  return t('joinGameShareText', {
    appName: appSettings.get('name', 'text'),
    gameName: game.name,
    inviteText: game.code && !isSystemLeague(game) ? t('withInviteCode') + game.code : NO_CODE,
    url: shareUrl(game, network),
    hashtag: appSettings.get('hashtag', 'text', ''),
  })
    .replace(` ${NO_CODE}`, '')
    .trimEnd();
}

export function networkLink(language: Language, game: SharedGame, network: ShareNetworkId): string {
  const t = appText(language);
  const { formatNoun } = formatsOf(language);
  return shareNetworks[network].link({
    subject: t('invitedToJoin') + formatNoun(gameKindNoun(t, game.type)),
    text: shareText(language, game, network),
    url: shareUrl(game, network),
  });
}
