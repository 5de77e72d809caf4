// The last three steps: a selfie, an identity document and a proof of address.
import type { DocumentKind } from '../../data/calls/account-calls';
import { rememberPage, returnTo, useParams } from '../../foundation/navigation/navigation';
import { operate, useStore } from '../../foundation/store/use-store';
import type { DocumentRow } from '../../models/document';
import { LoadingState } from '../../ui/kit/states';
import { DocumentChoiceCard } from './document-choice-card';
import { documentRules } from './document-rules';
import { sentPictures } from './pictures';
import { PreviewCard } from './preview-card';
import { StepCard } from './step-card';
import { openStep, steps } from './steps';
import { UploadCard } from './upload-card';
import { useDocumentChoice } from './use-document-choice';
import { usePictures } from './use-pictures';

/**
 * The step waits for the stored documents because its first card depends on them: with a front
 * picture from an earlier visit it opens the preview, otherwise the choice of a document.
 */
export function DocumentPage() {
  const kind = useParams().documentType as DocumentKind;
  const { rows, status } = useStore('accountDocuments', null);
  // Each status but 'loading' goes on with the rows at hand. The key remounts the step when the
  // kind changes, so the pictures and choices of the selfie don't carry over to the identity
  // document.
  if (status !== 'loading')
    return <DocumentStep key={kind} kind={kind} documents={rows.filter((document) => document.kind === kind)} />;
  return (
    <StepCard step={documentRules[kind].step}>
      <LoadingState />
    </StepCard>
  );
}

function DocumentStep({ kind, documents }: { kind: DocumentKind; documents: readonly DocumentRow[] }) {
  const { chosenDocument, ...choice } = useDocumentChoice(kind, documents);
  const flow = usePictures(chosenDocument, sentPictures(documents), () => leaveStep(documentRules[kind].step));
  // This check comes first because a picture that is being sent is already in `flow.pictures`: the
  // preview would hide its progress.
  if (flow.progress !== undefined || flow.isChoosingFile)
    return <UploadCard chosenDocument={chosenDocument} flow={flow} />;
  if (flow.pictures.front) return <PreviewCard chosenDocument={chosenDocument} flow={flow} />;
  return <DocumentChoiceCard chosenDocument={chosenDocument} choice={choice} flow={flow} />;
}

/** Opens the next step, or submits the documents after the last one. */
async function leaveStep(step: number) {
  // Steps 3 and 4 open the next one, while step 5 equals `steps.length` and goes on to submit.
  if (step < steps.length) return openStep(step + 1);
  // Taken before the wait, so that a user who has left meanwhile isn't pulled back.
  const isStillHere = rememberPage();
  await operate('submitVerification', null);
  if (isStillHere()) await returnTo('zk/get-verified');
}
