// Shows samples of the controls, on light and dark ground: /#/kit.
import { useEffect, useState } from 'react';
import styles from './kit-page.module.css';
import { OverlayHost } from './overlay-host';
import type { Samples } from './samples';
import { SegmentedSwitch } from './segmented-switch';
import { SnackHost } from './snack-host';
import { showSnackMessage } from './snacks';

/**
 * Vite resolves the patterns at build time, relative to this folder, so they must be literals.
 * With `eager` the modules are imported along with this one, and the sections below can be built
 * without waiting.
 */
const files = import.meta.glob<{ default: Samples }>(['../**/*.samples.tsx', '../../features/**/*.samples.tsx'], {
  eager: true,
});
const sections = Object.values(files)
  .map((file) => file.default)
  .sort((a, b) => a.title.localeCompare(b.title));

/**
 * The switch shows these labels and `chosen` is an index into them, while `useTheme` compares
 * their text: a renamed label must be changed there too.
 */
const themes = ['Light', 'Dark', 'Account'];

/** Set on the document, so that the theme also applies to overlays. */
function useTheme(theme: string | undefined) {
  useEffect(() => {
    // Each run sets or clears both marks, so going from Dark to Account removes `data-theme` as
    // well as adding the class. Light matches neither test and clears both.
    const { classList, dataset } = document.documentElement;
    classList.toggle('account-theme', theme === 'Account');
    if (theme === 'Dark') dataset.theme = 'dark';
    else delete dataset.theme;
  }, [theme]);
}

export function KitPage() {
  const [chosen, setChosen] = useState(0);
  useTheme(themes[chosen]);
  return (
    <>
      <header className={styles.hero} data-theme="dark">
        <h1 className={styles.title}>The kit</h1>
        <p className={styles.lead}>Every control, in every state.</p>
        <SegmentedSwitch label="Theme" labels={themes} selected={chosen} onTap={setChosen} />
      </header>
      <main className={styles.sections}>
        {sections.map((section) => (
          <Section key={section.title} {...section} />
        ))}
      </main>
      <OverlayHost onLog={(event, { modal }) => showSnackMessage(`${event}: ${modal}`)} />
      <SnackHost />
    </>
  );
}

/**
 * Without a `layout` in the row, React leaves the `data-layout` attribute out.
 */
const Section = ({ title, ground = 'surface', rows }: Samples) => (
  <section className={styles.section} data-ground={ground}>
    <h2 className={styles.heading}>{title}</h2>
    {rows.map(([name, sample, layout]) => (
      <div key={name} className={styles.row}>
        <h3 className={styles.name}>{name}</h3>
        <div className={styles.sample} data-layout={layout}>
          {sample}
        </div>
      </div>
    ))}
  </section>
);
