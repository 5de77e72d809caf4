// The texts about a swap: what it will do, and what prevents it.
import { useSport } from '../../foundation/season/sport';
import { gameKindAbbreviation, gameKindLabel, useFormat, useText } from '../../l10n';
import type { Season } from '../../models/season';
import type { MultiplierKind } from '../../shared/boosters';
import { playerName } from '../../shared/players';
import type { IconName } from '../../ui/kit/icon';
import {
  affectedTeams,
  canSwap,
  type QuickSwapConflict,
  type QuickSwapModel,
  swappableSlots,
} from './quick-swap-model';

/**
 * Typed as a record over the conflict types, so a new type doesn't compile until it has an icon.
 */
const icons: Record<QuickSwapConflict['type'], IconName> = {
  pitchPosition: 'info',
  budget: 'info',
  turboBooster: 'boosters',
  megaBooster: 'topPoints',
  substitutionPenalty: 'swap',
  substitutionLimit: 'lock',
  hasPlayer: 'lock',
};

export function useSwapWords(type: 'team' | 'lineup') {
  const t = useText();
  const sport = useSport();
  const { formatNames, formatNoun } = useFormat();

  /** "team", or "teams" of several. */
  const item = (count: number) => formatNoun(count === 1 ? gameKindLabel(t, type) : t(`${type}s`));
  /** "teams TE1 and TE3". */
  const teamsOf = (slots: readonly number[]) =>
    `${item(slots.length)} ${formatNames(slots.map((slot) => gameKindAbbreviation(t, type) + slot))}`;

  const namesOf = ({ players }: QuickSwapModel) => {
    const [out = '', into = ''] = players.map((player) => (player ? playerName(player) : ''));
    return { out, into };
  };

  return {
    item,

    // The order of the checks matters. Without a player to replace there is no text; if he is in
    // none of the teams, that is told before anything about the replacement; `swapUnable` needs
    // both players.
    summary(model: QuickSwapModel): string | undefined {
      const [out, into] = model.players;
      if (!out) return undefined;
      if (!affectedTeams(model).length) return t('swapPlayerGone', { out: playerName(out), item: item(2) });
      if (into && !canSwap(model)) return t('swapUnable');
      // Until a replacement is chosen, no team can be ruled out, so all teams with the player are
      // named. If he is in teams 1, 2 and 3 but the swap fails for 2, the text names all three at
      // first, then only 1 and 3.
      const slots = into ? swappableSlots(model) : affectedTeams(model).map(({ slot }) => slot);
      const values = { ...namesOf(model), teams: teamsOf(slots) };
      return into ? t('swapPlayers', values) : t('swapPlayerOut', values);
    },

    note(
      { type: kind, level, slots }: QuickSwapConflict,
      model: QuickSwapModel,
      { substitutionCost }: Pick<Season, 'substitutionCost'>,
    ): { icon: IconName; title: string; text: string } {
      // These are the teams of this conflict, which can differ from those in the summary.
      const teams = teamsOf(slots);
      const values = { ...namesOf(model), teams, item: item(slots.length), count: slots.length };
      const note = (title: string, text: string) => ({ icon: icons[kind], title, text });
      // Both boosters share their wording, with the booster's name as title. The level decides the
      // text: an error says that the booster is not handed on, any other level that it is.
      const boosterNote = (boosterKind: MultiplierKind) => {
        const booster = sport.boosterName(boosterKind);
        return note(booster, t(level === 'error' ? 'boosterNotHandedOn' : 'boosterHandedOn', { ...values, booster }));
      };
      // There is no default case. Under strict null checks, a new kind without its own case is a
      // compile error, as the function must return a note.
      switch (kind) {
        case 'pitchPosition':
          return note(t('conflict'), t('swapOtherPosition', values));
        case 'budget':
          return note(t('conflict'), t('swapTooExpensive', values));
        case 'substitutionPenalty':
          // The only text that needs the season: it shows `substitutionCost` as it is, not
          // multiplied by the number of teams.
          return note(t('substitutionPenalties'), t('substitutionPenalty', { teams, points: substitutionCost }));
        case 'substitutionLimit':
          return note(t('substitutionLimit'), t('substitutionLimitReached', values));
        case 'hasPlayer':
          return note(t('playerAlreadyOnYour', values), t('substitutionNotCarriedOut', values));
        case 'turboBooster':
          return boosterNote('turbo');
        case 'megaBooster':
          return boosterNote('mega');
      }
    },
  };
}
