// The pages "Picks" and "Predictions" show a page of the game's web site within the app.
import { useParams } from '../../foundation/navigation/navigation';
import { useText } from '../../l10n';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { SitePage } from '../../ui/shell/site-page';
import styles from './picks-page.module.css';

export function PicksPage() {
  const t = useText();
  const page = useParams().rosterType === 'pick' ? 'picks' : 'predictions';
  return (
    <PageScaffold title={t(page)}>
      <div className={styles.page}>
        <SitePage key={page} title={t(page)} path={`/${page}`} />
      </div>
    </PageScaffold>
  );
}
