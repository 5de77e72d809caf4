// `fitImage` makes an image small enough for the back end: a phone's photo is ten times too large.

export const imageTypes = ['image/jpeg', 'image/png'];
const MAX_BYTES = 512 * 1024;
const qualities = [0.9, 0.75, 0.6, 0.45, 0.3];

/**
 * Resolves to the key of an error text if the file can't be sent. Only a small PNG isn't changed: redrawing a photo removes the data that
 * say where it was taken.
 */
export async function fitImage(file: File, width: number): Promise<File | 'imageWrongType' | 'imageTooLarge'> {
  if (!imageTypes.includes(file.type)) return 'imageWrongType';
  const isSmall = file.size <= MAX_BYTES;
  if (isSmall && file.type === 'image/png') return file;
  const image = await createImageBitmap(file).catch(() => undefined);
  if (!image) return isSmall ? 'imageWrongType' : 'imageTooLarge';
  const canvas = draw(image, Math.min(width, image.width));
  image.close();
  for (const quality of qualities) {
    const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality));
    if (!blob) break;
    if (blob.size <= MAX_BYTES) {
      return new File([blob], file.name.replace(/(\.[^.]*)?$/, '.jpg'), { type: blob.type });
    }
  }
  return 'imageTooLarge';
}

/** Transparent parts become white, as a JPEG can't have any. */
function draw(image: ImageBitmap, width: number): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height: Math.round((image.height * width) / image.width) });
  const context = canvas.getContext('2d');
  if (!context) return canvas;
  context.fillStyle = 'white';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.imageSmoothingQuality = 'high';
  context.drawImage(image, 0, 0, canvas.width, canvas.height);
  return canvas;
}
