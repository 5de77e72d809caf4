// `takePhoto` shows the camera's picture in the whole window, and takes a photo of what is inside a frame.
import { type RefObject, useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { Heading } from 'react-aria-components/Heading';
import { type AccountTextKey, useAccountText, useText } from '../../l10n';
import { type CameraFault, cameraFaultOf, closeCamera, openCamera } from '../../platform/camera';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';
import { KitButton } from '../../ui/kit/kit-button';
import { showAppModal } from '../../ui/kit/overlays';
import styles from './camera.module.css';
import { type Area, cropArea, frameIn } from './frame';

/**
 * The texts and the mode of one photo. The title also serves as the label of the window.
 */
interface PhotoRequest {
  title: string;
  guidance: string;
  /** Uses the front camera, a mirrored picture and an oval frame. */
  isFace: boolean;
}

/** Resolves to "file" if the user chooses to upload one instead; to undefined if they close the camera. */
export const takePhoto = (request: PhotoRequest) =>
  showAppModal<Blob | 'file'>((close) => <Camera {...request} onClose={close} />, {
    fillsWindow: true,
    label: request.title,
  });

/**
 * Typed as a Record, so a new kind of CameraFault doesn't compile until it has a text here.
 */
const faultTexts: Record<CameraFault, AccountTextKey> = {
  CameraAccessDenied: 'cameraDenied',
  cameraNotFound: 'cameraNotFound',
  Error: 'cameraFailed',
};

/**
 * onClose without an argument means that the user gave up; otherwise it carries the photo, or
 * "file".
 */
type CameraProps = PhotoRequest & { onClose: (result?: Blob | 'file') => void };

/**
 * Shows one of three states: loading, a fault with the upload as a way out, or the live picture
 * with frame and shutter. While a photo is being made, both the shutter and the close button are
 * gone, so onClose can't be called twice.
 */
function Camera({ title, guidance, isFace, onClose }: CameraProps) {
  const t = useAccountText();
  const app = useText();
  const page = useRef<HTMLDivElement>(null);
  const video = useRef<HTMLVideoElement>(null);
  const { isReady, fault } = useCamera(video, isFace);
  const [isCapturing, setCapturing] = useState(false);
  const size = useSize(page);
  // Computed at each render from the measured page, so it follows a turned phone. The same area
  // places the outline and the words below it, and later crops the photo.
  const frame = frameIn(size, isFace);

  const capture = async () => {
    if (!video.current) return;
    setCapturing(true);
    // Freezes the picture, so that the photo shows the moment of the tap.
    video.current.pause();
    try {
      // On success, isCapturing stays true, as the window closes with the photo.
      onClose(await photoOf(video.current, frame, isFace));
    } catch {
      void showInfoDialog({ title: t('error'), message: t('photoFailed') });
      // Undoes the pause, so the user can try again with a live picture.
      void video.current?.play();
      setCapturing(false);
    }
  };

  return (
    <div ref={page} className={styles.page}>
      <video ref={video} className={styles.picture} data-mirrored={isFace || undefined} muted playsInline autoPlay />
      <div className={styles.frame} data-face={isFace || undefined} style={styleOf(frame)} hidden={!isReady} />
      {isReady ? (
        <div className={styles.words} style={{ top: frame.y + frame.height + 25 }}>
          <Heading slot="title" level={2} className={styles.title}>
            {isCapturing ? t('processingPhoto') : title}
          </Heading>
          {!isCapturing && <p>{guidance}</p>}
        </div>
      ) : (
        <div className={styles.state} role={fault ? 'alert' : 'status'}>
          <p>{t(fault ? faultTexts[fault] : 'loadingCamera')}</p>
          {fault && <KitButton icon="upload" label={t('upload')} onPress={() => onClose('file')} />}
        </div>
      )}
      {!isCapturing && (
        <div className={styles.close}>
          <KitButton
            kind="text"
            variant="white"
            size="custom"
            square={44}
            shape="circle"
            icon="close"
            iconSize={24}
            aria-label={app('close')}
            onPress={() => onClose()}
          />
        </div>
      )}
      {isReady && !isCapturing && (
        <button type="button" className={styles.shutter} aria-label={t('takePicture')} onClick={() => void capture()} />
      )}
    </div>
  );
}

const styleOf = ({ x, y, width, height }: Area) => ({ left: x, top: y, width, height });

/**
 * Defined outside the hook to stay the same function: a new one at each render would make React
 * subscribe again each time.
 */
const watchVisibility = (listener: () => void) => {
  document.addEventListener('visibilitychange', listener);
  return () => document.removeEventListener('visibilitychange', listener);
};

/** Opens the camera whenever the page becomes visible: phones take it from an app in the background. */
function useCamera(video: RefObject<HTMLVideoElement | null>, isFace: boolean) {
  const isPageVisible = useSyncExternalStore(watchVisibility, () => document.visibilityState === 'visible');
  const [isReady, setReady] = useState(false);
  const [fault, setFault] = useState<CameraFault>();
  useEffect(() => {
    // When the page is hidden, the cleanup of the previous run has already closed the camera; the
    // next run opens it anew.
    if (!isPageVisible) return;
    setFault(undefined);
    // Belongs to this run of the effect. Opening is asynchronous, so the cleanup may come before
    // the stream does.
    let isOpen = true;
    let stream: MediaStream | undefined;
    // Serves both a rejected promise and a track that ends by itself. After the cleanup it does
    // nothing, so an interrupted play() isn't reported as a fault.
    const fail = (error: unknown) => {
      if (!isOpen) return;
      setReady(false);
      setFault(cameraFaultOf(error));
    };
    openCamera(isFace ? 'face' : 'document')
      .then(async (opened) => {
        // Kept for the cleanup, which has no other way to reach the stream.
        stream = opened;
        // If the cleanup ran while the camera was opening, it had no stream to close yet. It must
        // be closed here, or the camera would stay on.
        if (!isOpen || !video.current) return closeCamera(opened);
        // The track ends when the camera is unplugged or its permission withdrawn, for instance;
        // then the fault replaces the frozen picture.
        for (const track of opened.getTracks()) track.onended = fail;
        video.current.srcObject = opened;
        await video.current.play();
        // Checked again, since the cleanup may have run during play().
        if (isOpen) setReady(true);
      })
      .catch(fail);
    return () => {
      isOpen = false;
      closeCamera(stream);
      setReady(false);
    };
  }, [video, isFace, isPageVisible]);
  return { isReady, fault };
}

function useSize(element: RefObject<HTMLElement | null>) {
  // The window's size is a first guess for the first render, until the observer reports the page's
  // real one.
  const [size, setSize] = useState({ width: innerWidth, height: innerHeight });
  useEffect(() => {
    if (!element.current) return;
    const observer = new ResizeObserver(([entry]) => entry && setSize(entry.contentRect));
    observer.observe(element.current);
    return () => observer.disconnect();
  }, [element]);
  return size;
}

/** Crops the picture to the frame, in the camera's full resolution. */
async function photoOf(video: HTMLVideoElement, frame: Area, isMirrored: boolean): Promise<Blob> {
  // The frame is in the page's CSS pixels, but the photo is cut from the camera's own pixels, so
  // cropArea needs both sizes.
  const page = { width: video.clientWidth, height: video.clientHeight };
  const { x, y, width, height } = cropArea(frame, page, { width: video.videoWidth, height: video.videoHeight });
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  const context = canvas.getContext('2d');
  // Turns the photo as the user saw it on the screen. At a width of 600, x becomes 600 - x: the
  // left edge lands at 600, the right one at 0.
  if (isMirrored) context?.setTransform(-1, 0, 0, 1, width, 0);
  context?.drawImage(video, x, y, width, height, 0, 0, width, height);
  return new Promise((resolve, reject) => {
    // toBlob reports failure as null, not as an error. Rejecting leads to the message in capture.
    canvas.toBlob((photo) => (photo ? resolve(photo) : reject(new Error('No photo'))), 'image/jpeg', 1);
  });
}
