/*
 * Lays out six pictures of very different shapes on small pages and checks the positions against
 * the page edges and each other.
 */
import { expect, it } from 'vitest'
import { layOut } from './pack'

it('pictures lie inside the pages at even positions, and none touches another', () => {
  const sizes = [30, 8, 5, 61, 12, 12, 80, 3, 1, 1, 12, 60].flatMap((width, i, all) => (i % 2 === 0 ? [{ width, height: all[i + 1] }] : []))
  const { positions, pages } = layOut(sizes, 96)
  const boxes = sizes.map(({ width, height }, i) => {
    const { page, x, y } = positions[i]
    expect([x % 2, y % 2]).toEqual([0, 0])
    expect(x > 0 && y > 0 && x + width < pages[page].width && y + height < pages[page].height).toBe(true)
    // Each box is a pixel larger on every side, so two pictures count as touching unless at least
    // 2 pixels lie between them.
    return { page, left: x - 1, top: y - 1, right: x + width + 1, bottom: y + height + 1 }
  })
  const touching = boxes.filter((a, i) =>
    boxes.slice(i + 1).some((b) => a.page === b.page && a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom),
  )
  expect(touching).toEqual([])
  // The widest picture takes 80 + 4 = 84 pixels, so the limit of 96 can be kept.
  expect(pages.every((page) => page.width <= 96 && page.height <= 96)).toBe(true)
})
