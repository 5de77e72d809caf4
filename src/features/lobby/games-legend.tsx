// `GamesLegend` explains the icons and words in lists of games.

import { appSettings } from '../../foundation/app-settings';
import { useSport } from '../../foundation/season/sport';
import { type AppText, type SportRules, useFormat, useText } from '../../l10n';
import { FormatBadge, GameMark, gameFormats, InPlayBadge, SlateBadge, slateTypes } from '../../ui/kit/game-marks';
import { Icon, type IconName } from '../../ui/kit/icon';
import { Legend, type LegendRow, type LegendSection } from '../../ui/kit/legend';
import { gamesLabel } from './labels';

/**
 * What `sectionsOf` needs from hooks. It is passed in as one object, since `sectionsOf` is a plain
 * function and can't call hooks itself.
 */
interface Words {
  t: AppText;
  /**
   * Gives the sport's own words for fixtures and game periods, so that the explanations of leagues
   * and contests fit the current sport.
   */
  sport: SportRules;
  /** Changes a label for use inside a sentence. */
  noun: (label: string) => string;
}

const sign = (name: IconName) => <Icon name={name} size={18} />;

/** What can enter a game, and the icon for the user's own entries. */
const entryKinds = [
  ['teams', 'teams'],
  ['lineups', 'lineups'],
  ['predictions', 'predictions'],
  ['picks', 'picks'],
] as const;

/**
 * Builds the sections in the order in which they are shown. The formats and slate types are read
 * from the same tables that give their labels elsewhere, so an entry added to `gameFormats` or
 * `slateTypes` gets its row without a change here.
 */
function sectionsOf({ t, sport, noun }: Words): LegendSection[] {
  // Makes one row for each entry kind. `title` is also the start of the key of the explanation:
  // 'myEntered' leads to 'myEnteredExplanation', so a new title needs both texts. A given `icon`
  // replaces the icon of each kind, which is how all the 'totalEntered' rows get 'entrants'.
  const entries = (title: 'myEntered' | 'totalEntered', icon?: IconName): LegendRow[] =>
    entryKinds.map(([kind, ownIcon]) => ({
      title: t(title, { entries: t(kind) }),
      text: t(`${title}Explanation`, { entries: noun(t(kind)) }),
      sign: sign(icon ?? ownIcon),
    }));
  // Where `appSettings.isFree` is set, the entry fee row and the payout section are left out.
  // Spreading an empty array adds nothing, so no gaps remain in the lists.
  return [
    {
      title: t('gameTypes'),
      rows: [
        {
          title: gamesLabel(t, 'league'),
          text: t('leaguesExplanation', { periods: noun(sport.gamePeriodsWord) }),
          sign: <GameMark name="league" size={20} isUnlabelled />,
        },
        {
          title: gamesLabel(t, 'contest'),
          text: t('contestsExplanation', { fixture: noun(sport.fixtureWord), period: noun(sport.gamePeriodWord) }),
          sign: <GameMark name="contest" size={20} isUnlabelled />,
        },
      ],
    },
    {
      title: t('gameFormats'),
      rows: [
        ...Object.entries(gameFormats).map(([format, { label, explanation }]) => ({
          title: t(label),
          text: t(explanation),
          sign: <FormatBadge format={format} />,
        })),
        { title: t('inPlay'), text: t('inPlayExplanation'), sign: <InPlayBadge /> },
      ],
    },
    {
      title: t('gameCategories'),
      rows: [
        { title: t('featured'), sign: <GameMark name="featured" size={20} isUnlabelled /> },
        { title: t('trending'), sign: <GameMark name="trending" size={20} isUnlabelled /> },
        { title: t('prize'), text: t('prizeExplanation'), sign: <GameMark name="prizes" size={20} isUnlabelled /> },
        { title: t('privateGame'), sign: <GameMark name="private" size={20} isUnlabelled /> },
      ],
    },
    {
      title: t('entries'),
      rows: [
        ...(appSettings.isFree
          ? []
          : [{ title: t('entryFee'), text: t('entryFeeExplanation'), sign: sign('entryFee') }]),
        ...entries('myEntered'),
        ...entries('totalEntered', 'entrants'),
      ],
    },
    {
      title: t('myGamesLegend'),
      rows: [
        { title: t('rank'), text: t('rankExplanation'), sign: sign('rank') },
        { title: t('copies'), text: t('copiesExplanation'), sign: sign('copy') },
      ],
    },
    {
      title: t('slateType'),
      rows: Object.entries(slateTypes).map(([slate, { label, explanation }]) => ({
        title: t(label),
        text: t(explanation),
        sign: <SlateBadge slate={slate} />,
      })),
    },
    ...(appSettings.isFree ? [] : [{ title: t('payoutStructure'), rows: [] }]),
  ];
}

/**
 * Collects the texts, the noun format and the sport through hooks, and leaves the content to
 * `sectionsOf`. The sections are built anew on each render, so they follow a change of any of
 * these.
 */
export function GamesLegend() {
  const t = useText();
  const { formatNoun } = useFormat();
  const sport = useSport();
  return <Legend sections={sectionsOf({ t, sport, noun: formatNoun })} />;
}
