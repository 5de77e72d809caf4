// The last three steps: a selfie, an identity document and a proof of address.
import type { DocumentKind } from '../../data/calls/account-calls';
import { notePlace, returnTo, useParams } from '../../foundation/navigation';
import { operate, useStore } from '../../foundation/use-store';
import type { DocumentRow } from '../../models/document';
import { LoadingState } from '../../ui/kit/states';
import { ChoiceCard } from './choice-card';
import { papers } from './papers';
import { sentPictures } from './pictures';
import { PreviewCard } from './preview-card';
import { StepCard } from './step-card';
import { openStep, steps } from './steps';
import { UploadCard } from './upload-card';
import { usePaper } from './use-paper';
import { usePictures } from './use-pictures';

export function DocumentPage() {
  const kind = useParams().documentType as DocumentKind;
  const { rows, status } = useStore('accountDocuments', null);
  if (status !== 'loading')
    return <DocumentStep key={kind} kind={kind} documents={rows.filter((document) => document.kind === kind)} />;
  return (
    <StepCard step={papers[kind].step}>
      <LoadingState />
    </StepCard>
  );
}

function DocumentStep({ kind, documents }: { kind: DocumentKind; documents: readonly DocumentRow[] }) {
  const { paper, ...choice } = usePaper(kind, documents);
  const flow = usePictures(paper, sentPictures(documents), () => leaveStep(papers[kind].step));
  if (flow.progress !== undefined || flow.isChoosingFile) return <UploadCard paper={paper} flow={flow} />;
  if (flow.pictures.front) return <PreviewCard paper={paper} flow={flow} />;
  return <ChoiceCard paper={paper} choice={choice} flow={flow} />;
}

/** Opens the next step, or submits the documents after the last one. */
async function leaveStep(step: number) {
  if (step < steps.length) return openStep(step + 1);
  const isStillHere = notePlace();
  await operate('submitVerification', null);
  if (isStillHere()) await returnTo('zk/get-verified');
}
