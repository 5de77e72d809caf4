// The device's camera, for a picture that is taken within the app.

export type CameraFault = 'CameraAccessDenied' | 'cameraNotFound' | 'Error';

const faults = new Map<string, CameraFault>([
  ['NotAllowedError', 'CameraAccessDenied'],
  ['SecurityError', 'CameraAccessDenied'],
  ['NotFoundError', 'cameraNotFound'],
  ['OverconstrainedError', 'cameraNotFound'],
]);

export const cameraFaultOf = (error: unknown): CameraFault =>
  (error instanceof Error ? faults.get(error.name) : undefined) ?? 'Error';

/** Opens the front or back camera, else any. The caller closes it. Small print needs full resolution, which takes longer to start. */
export function openCamera(subject: 'face' | 'document'): Promise<MediaStream> {
  const devices = navigator.mediaDevices as MediaDevices | undefined; // undefined without HTTPS
  if (!devices) return Promise.reject(new DOMException('No camera', 'NotFoundError'));
  const video =
    subject === 'face'
      ? { facingMode: 'user', width: { ideal: 1920 }, height: { ideal: 1080 } }
      : { facingMode: 'environment', width: { ideal: 3840 }, height: { ideal: 2160 } };
  return devices.getUserMedia({ audio: false, video });
}

export function closeCamera(stream: MediaStream | undefined) {
  for (const track of stream?.getTracks() ?? []) track.stop();
}
