// `PageScaffold` begins a page in an `AppFrame`. Title, actions and the rows under them stand in the frame's header, which stays from page
// to page.
//
//   <PageScaffold title={t('portfolio')} actions={<SearchButton />} rows={<HeaderTabs … />}> … </PageScaffold>
import { type ReactNode, use } from 'react';
import { createPortal } from 'react-dom';
import { usePageTitle } from '../../foundation/navigation/page-title';
import { AppBar, type ParentPage } from './app-bar';
import { FrameContext } from './frame-context';
import styles from './page-scaffold.module.css';

interface PageScaffoldProps {
  title: string;
  /** For the browser's tab. By default, `title`. */
  documentTitle?: string;
  actions?: ReactNode;
  /** Where "back" leads if the app was opened on this page. By default, the page around this one. */
  parent?: ParentPage;
  /** `HeaderTabs`, `HeaderRow`s or a `PeriodSelectorBar`, each of its own height. */
  rows?: ReactNode;
  children: ReactNode;
}

export function PageScaffold({ title, documentTitle = title, actions, parent, rows, children }: PageScaffoldProps) {
  const { headerElement } = use(FrameContext);
  usePageTitle(documentTitle);
  const header = (
    <>
      <AppBar title={title} actions={actions} parent={parent} />
      {rows}
    </>
  );
  return (
    <>
      {headerElement && createPortal(header, headerElement)}
      {children}
    </>
  );
}

/** A line under the title bar, as high as the window allows. */
export const HeaderRow = ({ children }: { children: ReactNode }) => <div className={styles.row}>{children}</div>;
