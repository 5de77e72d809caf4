// The sheet in which a user types the code of a game that somebody has shared.
import { type FormEvent, useEffect, useRef, useState } from 'react';
import { Heading } from 'react-aria-components/Heading';
import type { OperationResult } from '../../data/operations';
import { knownScope } from '../../foundation/scope';
import { operate } from '../../foundation/use-store';
import { type AppTextKey, useKitText, useText } from '../../l10n';
import { firstErrorMessage } from '../../shared/errors';
import { BarButton } from '../../ui/kit/bar-button';
import { KitButton } from '../../ui/kit/kit-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { TextField } from '../../ui/kit/text-field';
import styles from './code-sheet.module.css';

type Answer = OperationResult<'findGameByCode'>;
type CodeRefusal = Extract<Answer, string>;
export type GameWithCode = Exclude<Answer, string>;

const SHORTEST = 3;
const LONGEST = 20;

const refusals: Record<CodeRefusal, AppTextKey> = {
  invalid: 'invalidCode',
  finished: 'leagueFinished',
  restricted: 'leagueRestricted',
};

interface Failure {
  text: string;
  /** The same code would fail again. */
  isFinal: boolean;
}

export function CodeSheet({ onFound, onClose }: { onFound: (game: GameWithCode) => void; onClose: () => void }) {
  const t = useText();
  const { form, typed, setTyped, isAsking, failure, submit } = useCode(onFound);
  const code = typed?.trim() ?? '';
  const isLong = code.length > LONGEST;
  const fault = isLong ? t('gameCodeMaxLength', { max: LONGEST }) : t('gameCodeMinLength', { min: SHORTEST });
  const isValid = !isLong && code.length >= SHORTEST;
  const error = failure?.text ?? (isValid || typed === undefined ? undefined : fault);
  const canAsk = isValid && !failure?.isFinal;
  const ask = (event: FormEvent) => {
    event.preventDefault();
    if (canAsk && !isAsking) void submit(code);
  };
  return (
    <form ref={form} onSubmit={ask}>
      <ModalPanel height="auto" width={420} fullScreen={false}>
        <div className={styles.close}>
          <BarButton icon="close" aria-label={t('close')} onPress={onClose} />
        </div>
        <div className={styles.content}>
          <Heading slot="title" level={2} className={styles.title}>
            {t('joinWithACode')}
          </Heading>
          <p className={styles.prompt}>{t('receivedGameCodePrompt')}</p>
          <TextField
            label={t('gameCode')}
            placeholder={t('enterGameCodeHere')}
            value={typed ?? ''}
            onChange={setTyped}
            error={error}
            autoComplete="off"
            autoCapitalize="characters"
            enterKeyHint="done"
            className={styles.field}
          />
          <KitButton
            type="submit"
            size="lg"
            label={t('enter')}
            enabled={canAsk}
            busy={isAsking}
            className={styles.button}
          />
        </div>
      </ModalPanel>
    </form>
  );
}

/** What is typed, and what became of the last question about it. Typing on makes both the question and its answer void. */
function useCode(onFound: (game: GameWithCode) => void) {
  const t = useText();
  const kit = useKitText();
  const form = useRef<HTMLFormElement>(null);
  const question = useRef(0);
  const [typed, setTyped] = useState<string>();
  const [isAsking, setAsking] = useState(false);
  const [failure, setFailure] = useState<Failure>();

  useEffect(() => form.current?.querySelector('input')?.focus(), []);

  const end = (next?: Failure) => {
    setAsking(false);
    setFailure(next);
  };
  const submit = async (code: string) => {
    question.current += 1;
    const own = question.current;
    const endOwn = (next: Failure) => own === question.current && end(next);
    setFailure(undefined);
    setAsking(true);
    try {
      const answer = await operate('findGameByCode', { ...(await knownScope()), code });
      if (typeof answer === 'string') endOwn({ text: t(refusals[answer]), isFinal: true });
      else if (own === question.current) onFound(answer);
    } catch (error) {
      endOwn({ text: firstErrorMessage(error) ?? kit('couldNotLoad'), isFinal: false });
    }
  };
  return {
    form,
    typed,
    setTyped: (text: string) => {
      question.current += 1;
      setTyped(text);
      end();
    },
    isAsking,
    failure,
    submit,
  };
}
