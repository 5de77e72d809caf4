// Actions for a game: `runGameAction('copyCode', game)`.
import type { ReadRow } from '../../data/reads';
import { goBack } from '../../foundation/navigation/back';
import { gamePage, goTo } from '../../foundation/navigation/destinations';
import { currentLocation, rememberPage } from '../../foundation/navigation/navigation';
import { operate, readOnce } from '../../foundation/store/use-store';
import { appText, currentLanguage, formatsOf, gameKindNoun, kitText } from '../../l10n';
import { logEvent } from '../../platform/analytics';
import { isWebAddress, openExternalLink } from '../../platform/external-link';
import { AdapterError, firstErrorMessage, isSignedOut } from '../../shared/errors';
import { showConfirmDialog, showInfoDialog } from '../../ui/kit/confirm-dialog';
import { showSnackMessage } from '../../ui/kit/snacks';
import { changeCountryLeague, changeTeamLeague, openGameEntry } from '../game_entry';
import { openGameImagePicker } from './open-image-picker';
import {
  mailLink,
  networkLink,
  reportAddress,
  type ShareNetworkId,
  shareIdOf,
  shareText,
  shareUrl,
} from './share-links';

export type PageGame = ReadRow<'game'>;

/**
 * Pairs the translator with the noun for the game's kind, already formatted for use inside a
 * sentence. Both are looked up at each call, so a message uses the language that is current when
 * it is shown.
 */
const textsFor = ({ type }: PageGame) => {
  const t = appText(currentLanguage());
  return { t, game: formatsOf(currentLanguage()).formatNoun(gameKindNoun(t, type)) };
};

/**
 * Analytics entry shared by the ways of sharing. They differ in `method`: 'copy', 'share' or the
 * id of a network.
 */
const logShare = (game: PageGame, method: string) =>
  logEvent('share', { content_type: game.type, item_id: shareIdOf(game), method });

/**
 * The message and the log entry wait for the clipboard. If the browser refuses the write, both are
 * skipped and the rejection goes to the caller, which for a menu action is `runGameAction`.
 */
async function copyLink(game: PageGame) {
  await navigator.clipboard.writeText(shareUrl(game));
  showSnackMessage(textsFor(game).t('linkCopied'));
  logShare(game, 'copy');
}

/** Phones have a share sheet. Many desktop browsers don't. */
export const hasShareSheet = () => 'share' in navigator;

async function share(game: PageGame) {
  try {
    // The promise settles once the sheet is finished with, so a share that was dismissed isn't
    // logged.
    await navigator.share({ text: shareText(currentLanguage(), game) });
    logShare(game, 'share');
  } catch (error) {
    // Dismissed, or tapped twice: the sheet is open already.
    const isHandled = error instanceof DOMException && ['AbortError', 'InvalidStateError'].includes(error.name);
    // After this fallback the log entry says 'copy', not 'share', since `copyLink` does its own
    // logging. If copying fails too, the error leaves `share`.
    if (!isHandled) await copyLink(game); // the browser has a share sheet, but not for this page
  }
}

/**
 * Takes the network first and returns an action for a game, so that `shareOn('email')` fits into
 * `actions` like the other functions.
 */
const shareOn = (network: ShareNetworkId) => (game: PageGame) => {
  openExternalLink(networkLink(currentLanguage(), game, network));
  logShare(game, network);
};

/**
 * The menu offers this for a game with a code, so the empty text is a fallback for the type. Noun
 * and `codeCopied` are joined as they are: a space between them has to come from the texts
 * themselves.
 */
async function copyCode(game: PageGame) {
  logEvent('game_code_copied', { id: shareIdOf(game) });
  await navigator.clipboard.writeText(game.code ?? '');
  const { t } = textsFor(game);
  showSnackMessage(gameKindNoun(t, game.type) + t('codeCopied'));
}

async function report({ competitionUuid, seasonUuid, name: gameName }: PageGame) {
  const t = appText(currentLanguage());
  // Reads what the app already holds and sends no request. With no user in it, `user` is
  // undefined, and the greeting falls back from first name to username to an empty name.
  const [user] = (await readOnce('gameUser', { competitionUuid, seasonUuid }, 'localDataOnly')).rows;
  const text = t('reportGameGreeting', { userName: user?.firstName || user?.username || '', gameName });
  openExternalLink(mailLink(reportAddress(), { subject: t('fantasyGameReport'), text }));
}

function openWebsite(game: PageGame) {
  const { externalUrl: target, name, type } = game;
  // `gameMenuEntries` makes the same check before it offers the entry. Repeating it here covers
  // callers that run the action without that menu, and it keeps a target that isn't opened out of
  // the log.
  if (!isWebAddress(target)) return;
  const item = { content_type: 'game', item_id: shareIdOf(game), item_name: name, item_category: type };
  logEvent('open_external_url', { ...item, target });
  openExternalLink(target);
}

/**
 * Asks, deletes, then tells the user. Nothing is sent before the confirmation, and the snack, the
 * log entry and the step back happen only after the back end has accepted the deletion.
 */
async function remove(game: PageGame) {
  const { t, game: noun } = textsFor(game);
  const { competitionUuid, seasonUuid, id: gameId } = game;
  const isSure = await showConfirmDialog({
    title: t('gameWillBeDeleted', { game: noun }),
    message: t('wantToDeleteGame', { game: noun }),
    confirmLabel: t('deleteGame', { game: gameKindNoun(t, game.type) }),
    cancelLabel: t('cancel'),
  });
  if (!isSure) return;
  // Has to be taken before the request: the user can move to another page while it runs, and
  // `goBack` would then close the wrong one.
  const isStillHere = rememberPage();
  try {
    await operate('deleteGame', { competitionUuid, seasonUuid, gameId });
  } catch (error) {
    // An error with a message of its own is explained in a dialog, and the action then counts as
    // handled. One without a message is thrown on to `runGameAction`, which shows the general
    // text.
    const message = firstErrorMessage(error);
    if (!message) throw error;
    return void showInfoDialog({ title: t('errorDeletingGame', { game: noun }), message });
  }
  showSnackMessage(t('gameDeleted', { game: noun }));
  logEvent('game_deleted', { item_id: shareIdOf(game) });
  if (isStillHere() && currentLocation()?.name.endsWith('/game')) goBack('index-lobby'); // the game's own page closes, a list stays
}

/**
 * Maps each menu value to its function. `satisfies` checks the signatures but keeps the exact
 * keys, from which `GameMenuAction` is derived: a new key here is at once a valid menu value, and
 * a removed one breaks the menus that use it at compile time.
 */
const actions = {
  avatar: (game) => openGameImagePicker(game, 'avatar'),
  changeCountry: changeCountryLeague,
  changeTeam: changeTeamLeague,
  copyCode,
  copyLink,
  cover: (game) => openGameImagePicker(game, 'cover'),
  delete: remove,
  openExternalUrl: openWebsite,
  report,
  rosters: (game) => openGameEntry(game, { stayOnPage: true }),
  settings: (game) => goTo(gamePage('edit', game)),
  share,
  shareEmail: shareOn('email'),
  shareFacebook: shareOn('facebook'),
  shareX: shareOn('x'),
  shareWhatsApp: shareOn('whatsapp'),
} satisfies Record<string, (game: PageGame) => unknown>;

export type GameMenuAction = keyof typeof actions;

/** Shows a message if the action fails. */
export async function runGameAction(action: GameMenuAction, game: PageGame): Promise<void> {
  // `await` inside the `try` catches rejected promises as well as errors thrown at once, so
  // callers can drop the returned promise.
  try {
    await actions[action](game);
  } catch (error) {
    // A lost session gets no failure message here.
    if (isSignedOut(error)) return;
    // `reportError` is the browser's global function, not the `report` action above. It passes
    // unexpected errors to the page's error handlers, while an `AdapterError` is just shown to the
    // user.
    if (!(error instanceof AdapterError)) reportError(error);
    showSnackMessage(firstErrorMessage(error) ?? kitText(currentLanguage())('somethingWentWrong'), 'failure');
  }
}
