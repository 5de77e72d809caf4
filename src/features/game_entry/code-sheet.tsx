// The sheet in which a user types the code of a shared game.
import { type FormEvent, useEffect, useRef, useState } from 'react';
import { Heading } from 'react-aria-components/Heading';
import type { OperationResult } from '../../data/operations';
import { knownScope } from '../../foundation/season/scope';
import { operate } from '../../foundation/store/use-store';
import { type AppTextKey, useKitText, useText } from '../../l10n';
import { firstErrorMessage } from '../../shared/errors';
import { BarButton } from '../../ui/kit/bar-button';
import { KitButton } from '../../ui/kit/kit-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { TextField } from '../../ui/kit/text-field';
import styles from './code-sheet.module.css';

/**
 * The operation answers with either a game or a string that says why the code was refused. The two
 * types below split that union, and `typeof answer === 'string'` tells them apart at run time.
 */
type Answer = OperationResult<'findGameByCode'>;
type CodeRefusal = Extract<Answer, string>;
export type GameWithCode = Exclude<Answer, string>;

const MIN_LENGTH = 3;
const MAX_LENGTH = 20;

/**
 * The `Record` needs a key for each refusal, so a new one in the operation's result fails to
 * compile until it has a text here.
 */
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
  const { form, typedText, setTypedText, isFetching, failure, submit } = useCode(onFound);
  // Validation and the request use the trimmed code, while the field keeps the text as typed: " AB
  // " counts as 2 characters and is too short.
  const code = typedText?.trim() ?? '';
  const isTooLong = code.length > MAX_LENGTH;
  const lengthError = isTooLong
    ? t('gameCodeMaxLength', { max: MAX_LENGTH })
    : t('gameCodeMinLength', { min: MIN_LENGTH });
  const isValid = !isTooLong && code.length >= MIN_LENGTH;
  // The failure of a request comes before the length error. `typedText` is undefined until the
  // first input, so an untouched field shows no error, but one that has been typed in and emptied
  // does.
  const error = failure?.text ?? (isValid || typedText === undefined ? undefined : lengthError);
  // A final failure blocks the same code until the text changes, which clears the failure. Any
  // other failure leaves the button enabled for a retry.
  const canSubmit = isValid && !failure?.isFinal;
  const handleSubmit = (event: FormEvent) => {
    event.preventDefault();
    // Checked here too, so that a submit event from the form itself can't start a second request
    // or send an invalid code. `preventDefault` above keeps the browser from submitting the form
    // and loading a page.
    if (canSubmit && !isFetching) void submit(code);
  };
  return (
    <form ref={form} onSubmit={handleSubmit}>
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
            value={typedText ?? ''}
            onChange={setTypedText}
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
            enabled={canSubmit}
            busy={isFetching}
            className={styles.button}
          />
        </div>
      </ModalPanel>
    </form>
  );
}

/** The typed code, and the state of the request for its game. Typing discards that request, or its failure. */
function useCode(onFound: (game: GameWithCode) => void) {
  const t = useText();
  const kit = useKitText();
  const form = useRef<HTMLFormElement>(null);
  // Number of the latest request. It is a ref so that a request still waiting reads the current
  // number, not the one from its own render.
  const lastRequest = useRef(0);
  const [typedText, setTypedText] = useState<string>();
  const [isFetching, setFetching] = useState(false);
  const [failure, setFailure] = useState<Failure>();

  useEffect(() => form.current?.querySelector('input')?.focus(), []);

  const end = (newFailure?: Failure) => {
    setFetching(false);
    setFailure(newFailure);
  };
  const submit = async (code: string) => {
    lastRequest.current += 1;
    const request = lastRequest.current;
    // Drops the outcome of a request that is no longer the latest. If `submit` sets the number to
    // 1 and typing raises it to 2, the answer to request 1 changes nothing.
    const endIfLatest = (newFailure: Failure) => request === lastRequest.current && end(newFailure);
    setFailure(undefined);
    setFetching(true);
    try {
      // The scope is awaited inside the `try`, so a failure to get it is shown like a failure of
      // the request.
      const answer = await operate('findGameByCode', { ...(await knownScope()), code });
      // A found game is passed on without calling `end`, so the button stays busy while the caller
      // closes the sheet.
      if (typeof answer === 'string') endIfLatest({ text: t(refusals[answer]), isFinal: true });
      else if (request === lastRequest.current) onFound(answer);
    } catch (error) {
      endIfLatest({ text: firstErrorMessage(error) ?? kit('couldNotLoad'), isFinal: false });
    }
  };
  return {
    form,
    typedText,
    setTypedText: (text: string) => {
      // Raising the number disowns a pending request. `end` then clears the busy state and the
      // failure, since the old request no longer will.
      lastRequest.current += 1;
      setTypedText(text);
      end();
    },
    isFetching,
    failure,
    submit,
  };
}
