import { expect, it } from 'vitest'
import type { Bitmap } from './image'
import { layOut } from './pack'

const filled = (width: number, height: number, value: number): Bitmap => ({ width, height, data: new Uint8Array(width * height * 4).fill(value) })

it('pictures do not overlap, and a copy of its edge surrounds each', () => {
  const pictures = [filled(30, 8, 1), filled(5, 61, 2), filled(12, 12, 3), filled(80, 3, 4), filled(1, 1, 5), filled(12, 60, 6)]
  const { positions, pages } = layOut(pictures, 96)
  for (const [i, { width, height }] of pictures.entries()) {
    const { page, x, y } = positions[i]
    expect([x % 2, y % 2]).toEqual([0, 0])
    const { data, width: row } = pages[page]
    for (let dy = -1; dy <= height; dy++) for (let dx = -1; dx <= width; dx++) expect(data[((y + dy) * row + x + dx) * 4]).toBe(i + 1)
  }
  expect(pages.every((page) => page.width <= 96 && page.height <= 96)).toBe(true)
})
