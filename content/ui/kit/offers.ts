/** What the paid offers have in common. */

import { list } from './controls'
import { bare, holder } from './parts'
import { font } from './pictures'
import { theme } from './theme'
import type { Box, Ground, Place } from './types'
import { text } from './words'

/** The row of a list that `showNamedRewards` fills. */
export function namedReward(size: number, on: Ground = 'night', w = size + 16): Box {
  const x = (w - size) / 2
  return bare(
    w,
    size + 36,
    { on },
    holder('box', size, size, { x }),
    text('txtCount', '', { style: 'label', color: theme.words.main, outline: true, x: x - 5, y: size - 30, w: size, align: 'right', touch: false }),
    text('txtItem', '', { style: 'label', size: 18, y: size + 8, w, align: 'center' }),
  )
}

/** `cell` names a `namedReward` of that size. */
export function namedRewards(name: string, cell: string, size: number, place: Place & { gap?: number; align?: 'center' | 'right' }): Box {
  return list(name, cell, { axis: 'x', align: 'center', h: size + 36, gap: 0, select: 'none', scroll: false, ...place })
}

/** The item "Digits" of a package that writes sums on paper, with "Y" for yuan. */
export const yuanFont = () => font({ ...Object.fromEntries([...'0123456789.'].map((char) => [char, char])), Y: '元' }, 32, theme.seal[1])
