// `fitImage` makes an image fit to be sent: a photo from a phone is ten times as large as the back end takes.

export const imageTypes = ['image/jpeg', 'image/png'];
const MOST_BYTES = 512 * 1024;
const qualities = [0.9, 0.75, 0.6, 0.45, 0.3];

/** Resolves to what speaks against the file where it can't be sent. A small one goes as it is. */
export async function fitImage(file: File, width: number): Promise<File | 'imageWrongType' | 'imageTooLarge'> {
  if (!imageTypes.includes(file.type)) return 'imageWrongType';
  if (file.size <= MOST_BYTES) return file;
  const image = await createImageBitmap(file).catch(() => undefined);
  if (!image) return 'imageTooLarge';
  const canvas = draw(image, Math.min(width, image.width));
  image.close();
  for (const quality of qualities) {
    const fitting = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality));
    if (!fitting) break;
    if (fitting.size <= MOST_BYTES) {
      return new File([fitting], file.name.replace(/(\.[^.]*)?$/, '.jpg'), { type: fitting.type });
    }
  }
  return 'imageTooLarge';
}

/** What is see-through gets a white ground, as a JPEG has none. */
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
