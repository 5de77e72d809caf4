/*
 * Checks the rules behind the document steps without rendering a page: which action follows from
 * the pictures at hand, which files are accepted and under what name they are sent, where the
 * camera's frame lies, and how document types are named. Most cases are tables of input and
 * expected result, and the frame that `frameIn` computes is passed on to `cropArea` as it is in
 * use.
 */
import { expect, test } from 'vitest';
import { accountText, loadLanguage } from '../../l10n';
import { documentTypeDisplayName } from './document-name';
import { cropArea, frameIn } from './frame';
import { fileFault, nextAction, type Picture, type Pictures, sentName, sentPictures } from './pictures';

/**
 * All pictures can share one id, because `nextAction` looks only at the source and at whether they
 * are sent.
 */
const pictureFrom = (source: Picture['source'], isSent = false): Picture => ({ id: '1', source, isSent });
const [photo, sentPhoto, sentFile] = [pictureFrom('camera'), pictureFrom('camera', true), pictureFrom('file', true)];

// Each row gives the pictures, whether a back side is needed, and the next action. The source of
// the front decides how the back is requested.
test.each<[string, Pictures, boolean, object]>([
  ['a new photo is sent', { front: photo }, true, { do: 'send', side: 'front' }],
  [
    'after a photo of the front, the camera takes the back',
    { front: sentPhoto },
    true,
    { do: 'add', source: 'camera' },
  ],
  [
    'after a file of the front, a file of the back is requested',
    { front: sentFile },
    true,
    { do: 'add', source: 'file' },
  ],
  ['a new photo of the back is sent, too', { front: sentPhoto, back: photo }, true, { do: 'send', side: 'back' }],
  ['once both sides are sent, the step is done', { front: sentFile, back: sentFile }, true, { do: 'finish' }],
  ['a passport needs only the front', { front: sentFile }, false, { do: 'finish' }],
])('%s', (_, pictures, needsBack, next) => {
  expect(nextAction(pictures, needsBack)).toEqual(next);
});

// The type of the front decides which pictures belong together, so the same back is kept beside a
// card and dropped beside a passport.
test('a passport that has replaced a card is shown without the back side of the card', () => {
  const sent = (type: string, side: string) => ({ id: type, url: '', type, side });
  const back = sent('card_id', 'back');
  expect(sentPictures([back, sent('card_id', 'front')])).toHaveProperty('back');
  expect(sentPictures([back, sent('passport', 'front')])).toEqual({
    front: expect.objectContaining({ id: 'passport' }),
  });
});

// The limit is 10 * 1024 * 1024 = 10,485,760 bytes and is itself accepted. One byte more is
// refused, although rounding to two decimals still shows 10.00MB.
test.each([
  ['photo.jpeg', 10_485_760, undefined],
  ['photo.jpeg', 10_485_761, 'Your file size is 10.00MB. The file size must be 10MB or less.'],
  ['scan.PDF', 1, 'Your file scan.PDF has a not supported type. You only can send images JPG, GIF and PNG.'],
  ['photo.JPG', 1, undefined],
])('a file %s of %i bytes is accepted, or refused with a reason', (name, size, fault) => {
  expect(fileFault(accountText('en'), { name, size })).toBe(fault);
});

test('a file is sent with its extension in lower case', () => {
  // Only the part after the last dot changes: "My.Photo" keeps its capitals.
  expect(['IMG_1.JPG', 'My.Photo.Png'].map(sentName)).toEqual(['IMG_1.jpg', 'My.Photo.png']);
});

// On the first phone the frame is 390 - 40 = 350 wide and 350 * 0.6 = 210 high. The picture is
// scaled by 844 / 1920, about 0.44, to cover the page, so the frame spans 350 / 0.4396 = 796 of
// its pixels. The narrow phone shows the least width of 300, and the tablet the greatest of 620.
test.each([
  ['a phone', [390, 844], [1080, 1920], false, [350, 210], [796, 478]],
  ['a narrow phone', [320, 844], [1080, 1920], false, [300, 180], [682, 409]],
  ['a tablet', [800, 1000], [3840, 2160], false, [620, 372], [1339, 804]],
  ['a phone, for a face', [390, 844], [1080, 1920], true, [300, 400], [682, 910]],
])('on %s, the photo is cropped to the frame in full resolution', (_, page, picture, isFace, size, croppedSize) => {
  const sizeOf = ([width = 0, height = 0]: number[]) => ({ width, height });
  const frame = frameIn(sizeOf(page), isFace);
  expect(frame).toMatchObject(sizeOf(size));
  const area = cropArea(frame, sizeOf(page), sizeOf(picture));
  expect(area).toMatchObject(sizeOf(croppedSize));
  const { width, height } = sizeOf(picture);
  // A precision of -1 allows a difference of less than 5 pixels, which leaves room for the
  // rounding in `cropArea`.
  expect(area.x + area.width / 2).toBeCloseTo(width / 2, -1);
  expect(area.y).toBeGreaterThan(0);
  expect(area.y + area.height).toBeLessThan(height);
});

test('on a phone in landscape, the whole frame fits on the page', () => {
  // The height left is the larger of 360 - 56 - 200 = 104 and 360 / 2 = 180, so the frame of 400
  // shrinks to 180. The free space is then -76, which moves the top from 56 up to 37, and the
  // frame ends at 217.
  const { y, height } = frameIn({ width: 740, height: 360 }, true);
  expect(y).toBeGreaterThan(0);
  expect(y + height).toBeLessThan(360);
});

test('a document type is translated, and an unknown one is shown as it was sent', async () => {
  await loadLanguage('es');
  expect(documentTypeDisplayName(accountText('es'), 'passport')).toBe('Pasaporte');
  expect(documentTypeDisplayName(accountText('es'), 'library_card')).toBe('library_card');
});
