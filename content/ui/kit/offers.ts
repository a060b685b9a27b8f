/** What the paid offers have in common. */
import { list } from './controls'
import { bare, holder } from './parts'
import type { Box, Ground, Place } from './types'
import { text } from './words'

const ROOM = 16

/** The row of a list that `showNamedRewards` fills. */
export function namedReward(size: number, on: Ground = 'night'): Box {
  const w = size + ROOM
  return bare(
    w,
    size + 36,
    { on },
    holder('box', size, size, { x: ROOM / 2 }),
    text('txtItem', '', { style: 'label', size: 18, y: size + 8, w, align: 'center' }),
  )
}

/** `cell` names a `namedReward` of that size. */
export function namedRewards(name: string, cell: string, size: number, place: Place & { gap?: number }): Box {
  return list(name, cell, { axis: 'x', align: 'center', h: size + 36, gap: 0, select: 'none', scroll: false, ...place })
}
