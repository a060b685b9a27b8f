/*
 * Checks BitMap byte by byte against a BMP file written out by hand, then by reading back what it
 * encoded.
 */
import { expect, test } from 'vitest'
import { BitMap } from '#widgets/capture/unopened/BitMap'

const base64Of = (picture: BitMap) => picture.toBase64().replace('data:image/bmp;base64,', '')

test('writes a file with padded rows from the bottom, blue first', () => {
  const picture = new BitMap()
  picture.create(1, 2, '#010203')
  picture.setPixel(0, 0, 0xff0000)
  picture.setPixel(1, 0, 0xffffff)
  // 62 bytes in all (3e): 54 of header and two rows of 3 + 1.
  const header = '424d 3e000000 00000000 36000000 28000000 01000000 02000000 0100 1800 00000000 08000000'.replaceAll(' ', '') + '00'.repeat(16)
  expect(Buffer.from(base64Of(picture), 'base64').toString('hex')).toBe(`${header}030201000000ff00`)
})

// These widths need 1, 3, 0 and 1 bytes of padding a row.
test.each([1, 3, 4, 5])('reads back what it wrote, %i wide', (width) => {
  const picture = new BitMap()
  picture.create(width, 3)
  picture.setPixel(width - 1, 1, '0a80ff')
  const copy = new BitMap()
  copy.fromBase64(base64Of(picture))
  expect([copy.width, copy.height, copy.getPixel(width - 1, 1), copy.getPixel(0, 2)]).toEqual([width, 3, [10, 128, 255], [0, 0, 0]])
})
