// What a section says of itself until it is built.
import type { CSSProperties } from 'react';
import { navigate, usePlace } from '../foundation/navigation';
import { routes } from '../foundation/routes';
import { type AppTextKey, useText } from '../l10n';
import { KitButton } from '../ui/kit/kit-button';
import { PageScaffold } from '../ui/shell/page-scaffold';
import styles from './coming-page.module.css';

/**
 * Both are keys of texts, not the texts themselves: they are translated on each render, and so
 * follow the language.
 */
interface ComingPageProps {
  title: AppTextKey;
  about: AppTextKey;
}

/**
 * The button to the lobby appears only on routes of the main frame. The lights are mere
 * decoration, hidden from screen readers; each passes its number, 0 to 4, to the stylesheet as
 * `--index`.
 */
export function ComingPage({ title, about }: ComingPageProps) {
  const t = useText();
  // Before there is a place, `index` stands in, as the lookup in `routes` below needs a name.
  const name = usePlace((place) => place?.name) ?? 'index';
  return (
    <PageScaffold title={t(title)}>
      <div className={styles.coming}>
        <div className={styles.lights} data-theme="dark" aria-hidden="true">
          {[0, 1, 2, 3, 4].map((index) => (
            <span key={index} className={styles.light} style={{ '--index': index } as CSSProperties} />
          ))}
        </div>
        <h2 className={styles.title}>{t('comingSoon')}</h2>
        <p className={styles.about}>{t(about)}</p>
        {routes[name].frame === 'main' && (
          <KitButton
            kind="outlined"
            variant="dark"
            icon="lobby"
            label={t('lobby')}
            onPress={() => navigate('index-lobby')}
          />
        )}
      </div>
    </PageScaffold>
  );
}
