/** What the paid offers have in common. */

import { list } from './controls'
import { bare, holder } from './parts'
import { numberFont } from './pictures'
import { theme } from './theme'
import type { Box, Controllers, Ground, Place } from './types'
import { text } from './words'

const CELL = 110

/** For an item cell that the code makes `scale` times its full size, whatever the holder's: it is shown in this size. */
export function cellHolder(name: string, size: number, scale: number, place: Place = {}): Box {
  return holder(name, CELL * scale, CELL * scale, { ...place, scale: size / (CELL * scale) })
}

interface RewardWords {
  /** Child names: of the number in the cell, if the cell doesn't write its own, and of the name below it. */
  count?: string
  name: string
  /** The code does without the name. */
  optional?: boolean
  /** The code does without the number's child, and writes it into the cell. */
  isCountOptional?: boolean
  on?: Ground
  controllers?: Controllers
}

/** The row of a list of rewards. `box`: a holder of that size, or one by `cellHolder`. */
export function namedReward(box: Box, size: number, { count, name, optional, isCountOptional, on = 'night', controllers }: RewardWords): Box {
  const w = size + 16
  const number = { style: 'label', color: theme.words.main, outline: true, x: 3, y: size - 30, w: size, align: 'right', touch: false } as const
  return bare(
    w,
    size + 36,
    { on, controllers },
    box,
    ...(count ? [text(count, '', { ...number, optional: isCountOptional })] : []),
    text(name, '', { style: 'label', size: 18, y: size + 8, w, align: 'center', optional }),
  )
}

/** `cell` names a `namedReward` of that size. */
export function namedRewards(name: string, cell: string, size: number, place: Place & { gap?: number; align?: 'center' | 'right' }): Box {
  return list(name, cell, { axis: 'x', align: 'center', h: size + 36, gap: 0, select: 'none', scroll: false, ...place })
}

/** The item "Digits" of a package that writes sums on paper, with "Y" for yuan. */
export const yuanFont = () => numberFont({ '.': '.', Y: '元' }, 32, theme.seal[1])
