// Asks for the team that the user supports, and whether it may write to him. Loaded with the first team that is created.
import { useState } from 'react';
import type { ReadRow } from '../../data/reads';
import { ListStates } from '../../foundation/list-states';
import { useSeasonScope } from '../../foundation/scope';
import { type StoreList, useStore } from '../../foundation/use-store';
import { useText } from '../../l10n';
import { Checkbox } from '../../ui/kit/checkbox';
import { HtmlText } from '../../ui/kit/html-text';
import { Icon } from '../../ui/kit/icon';
import { KitButton } from '../../ui/kit/kit-button';
import { ListRow } from '../../ui/kit/list-row';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { TeamImage } from '../../ui/kit/team-image';
import styles from './favourite-team-sheet.module.css';

type Team = ReadRow<'teams'>;

/**
 * The consent is for this very team, so the two belong together and are handed over in one object.
 */
export interface FavouriteTeamChoice {
  team: Team;
  /** The team may write to the user. */
  isOptedIn: boolean;
}

/**
 * Keeps the selection to itself until "next" is pressed: tapping a row calls nothing outside. The
 * button is disabled without a team, and its handler checks for one again, which also narrows the
 * type for onChosen.
 */
export function FavouriteTeamSheet({ onChosen }: { onChosen: (choice: FavouriteTeamChoice) => void }) {
  const t = useText();
  const teams: StoreList<Team> = useStore('teams', useSeasonScope());
  // Undefined until the user taps a row, as no team is selected beforehand.
  const [team, setTeam] = useState<Team>();
  // Stays false for a team that has no offer, because the checkbox is only rendered if the opt-in
  // is enabled and there is a message to agree to.
  const [isOptedIn, setOptedIn] = useState(false);
  // Withdraws the consent with each choice, as it was given to another team's message. After
  // agreeing for one team and tapping a second, the user sees the second's text with an empty
  // checkbox. Tapping the selected team again clears it too.
  const choose = (next: Team) => {
    setTeam(next);
    setOptedIn(false);
  };
  return (
    <ModalPanel
      title={t('selectYourFavouriteTeam')}
      padded={false}
      footer={
        <>
          {team?.marketingOptInEnabled && team.marketingOptInMessage && (
            <div className={styles.offer}>
              <HtmlText html={team.marketingOptInMessage} />
              <Checkbox label={t('agreeToAbove')} selected={isOptedIn} onChange={setOptedIn} />
            </div>
          )}
          <KitButton
            expanded
            label={t('next')}
            enabled={team !== undefined}
            onPress={() => team && onChosen({ team, isOptedIn })}
          />
        </>
      }
    >
      <ListStates list={teams} about="">
        {(rows) =>
          rows.map((one) => (
            <ListRow
              key={one.id}
              title={one.name}
              leading={<TeamImage team={one} width={32} />}
              trailing={one.id === team?.id && <Icon name="selected" size={20} />}
              selected={one.id === team?.id}
              onPress={() => choose(one)}
            />
          ))
        }
      </ListStates>
    </ModalPanel>
  );
}
