/*
 * Checks the computed places with plain values instead of real icons.
 */
import { expect, it } from 'vitest'
import { leftColumn, rightBlock, upRow } from '#widgets/icons/iconLayout'

it('the column and the row show at most five icons', () => {
  const icons = [...'abcdef']
  expect(leftColumn(icons).map(({ icon, y }) => icon + y)).toEqual(['a0', 'b85', 'c170', 'd255', 'e340'])
  expect(upRow(icons).map(({ icon, x }) => icon + x)).toEqual(['a20', 'b105', 'c190', 'd275', 'e360'])
})

it('the right block skips empty rows, has two icons side by side in the third, and shows no more', () => {
  const icon = (name: string, subIndex: number, width = 80, height = 84) => ({ name, subIndex, width, height })
  // "left" starts at 10 - (110 + 90) = -190. The rows start at 0, 84 + 10 = 94 and 94 + 120 + 10 =
  // 224, because the tallest icon sets a row's height.
  const icons = [icon('last', 4), icon('left', 3, 100, 120), icon('right', 3), icon('third', 3), icon('top', 2), icon('second', 2), icon('unplaced', 100_000)]
  expect(rightBlock(icons).map(({ icon, x, y }) => [icon.name, x, y])).toEqual([
    ['top', -80, 0],
    ['left', -190, 94],
    ['right', -80, 94],
    ['last', -80, 224],
  ])
})
