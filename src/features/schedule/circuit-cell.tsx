// `CircuitCell` names the circuit of a game period beside its picture; a tap opens the overview of the period.
import { useText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { RemoteImage } from '../../ui/kit/remote-image';
import styles from './circuit-cell.module.css';
import { CircuitDrawing } from './circuit-drawing';
import { useCircuit } from './circuit-page';
import { showGamePeriodOverviewModal } from './open-overview';
import type { PeriodRef } from './period-ref';

/**
 * Shows a button with the circuit's picture and name, which leads to the overview of the period it
 * was given. Until a circuit is found, the picture has no placeholder and the name falls back to
 * the word for the overview, so the button can be used before the data is there.
 */
export function CircuitCell({ period }: { period: PeriodRef }) {
  const t = useText();
  // The circuit is looked up under the weekend: a day with id "d1" and parentId "w1" asks for
  // "w1", while a period without a parent asks for itself. The tap still passes on the day.
  const [circuit] = useCircuit(period.parentId ?? period.id).rows;
  return (
    <KitButton
      kind="text"
      variant="dark"
      size="custom"
      className={styles.cell}
      label={t('overview')}
      onPress={() => void showGamePeriodOverviewModal(period)}
    >
      <RemoteImage
        src={circuit?.imageUrl}
        width={60}
        height={32}
        placeholder={circuit && <CircuitDrawing name={circuit.name} />}
      />
      <span className={styles.words}>
        <span className={styles.label}>{t('circuit')}</span>
        <span className={styles.name}>{circuit?.name ?? t('overview')}</span>
      </span>
    </KitButton>
  );
}
