/** What many feature screens show. The classes that fill these stand in `src/widgets/features/`. */
import { button } from './buttons'
import { list, progress } from './controls'
import { row } from './flow'
import { well } from './panels'
import { bare, holder, part } from './parts'
import { drawing, face, picture } from './pictures'
import { rowFace, rowFaceWithGift } from './surfaces'
import { box, mark, marks } from './svg'
import { theme } from './theme'
import type { Box, Controllers, Place } from './types'
import { rich, text } from './words'

/** The row of a list that `RewardRow` fills. */
export function rewardCell(size = 76, ...more: Box[]): Box {
  const ticked = box(0, 0, size, size, size * 0.13, '#070B18', { alpha: 0.62 }) + mark(marks.tick, size * 0.25, size * 0.25, size / 2, theme.words.good)
  return bare(
    size,
    size,
    { controllers: { claimed: ['no', 'yes'] } },
    holder('box', size, size),
    text('amount', '', { style: 'label', outline: true, at: 'bottom-right', x: -5, w: size, align: 'right', touch: false }),
    picture('', drawing(size, size, ticked, { name: `claimed.${size}` }), { touch: false, show: { claimed: 'yes' } }),
    ...more,
  )
}

/** For `ClaimButton`. */
export function claimButton(name: string, place: Place = {}): Box {
  const w = place.w ?? 152
  return part(
    name,
    { ...place, w, h: 64, controllers: { claim: ['unreached', 'claimable', 'claimed', 'go'] } },
    button('btnUnreached', '未达成', { w, show: { claim: 'unreached' } }),
    button('btnClaim', '领取', { w, style: 'primary', show: { claim: 'claimable' } }),
    button('btnGo', '前往', { w, show: { claim: 'go' } }),
    text('', '已领取', { style: 'heading', size: 24, color: 'good', at: 'center', w, align: 'center', show: { claim: 'claimed' } }),
  )
}

interface RowDetails {
  /** Room for so many rewards. */
  cells?: number
  /** For a subclass of `TaskRow` that shows more. */
  controllers?: Controllers
  more?: Box[]
}

/** What stands farther right goes with the rewards in a wider row. */
const BEHIND_COUNT = 412

/** For `TaskRow`. `cell` names the package's `rewardCell`. */
export function taskRow(cell: string, w = 1036, { cells = 4, controllers, more = [] }: RowDetails = {}): Box {
  const rewards = cells * 88
  const bar = Math.min(280, w - rewards - 330)
  return bare(
    w,
    96,
    { cut: { x: BEHIND_COUNT }, controllers: { state: ['unreached', 'claimable', 'claimed'], bar: ['no', 'yes'], ...controllers } },
    face(rowFace(96), { at: 'fill', show: { state: ['unreached', 'claimed'] } }),
    face(rowFaceWithGift(96), { at: 'fill', show: { state: 'claimable' } }),
    rich('txtTask', '', { style: 'number', x: 32, y: 32, w: w - rewards - 252, h: 32, looks: { bar: { yes: { y: 16 } }, state: { claimed: { alpha: 0.6 } } } }),
    progress('barTask', { x: 32, y: 60, w: Math.max(bar, 60), show: { bar: 'yes' } }),
    text('txtProgress', '', { style: 'hint', x: Math.max(bar, 60) + 44, y: 54, w: 84, show: { bar: 'yes' } }),
    list('lstRewards', cell, { axis: 'x', align: 'right', at: 'right', x: -204, w: rewards, h: 76, gap: 12, select: 'none', scroll: false }),
    claimButton('comClaim', { at: 'right', x: -20 }),
    ...more,
  )
}

/** For `AmountStepper`; `most` adds a button for large sums. */
export function stepper(name: string, { most, ...place }: Place & { most?: boolean } = {}): Box {
  return part(
    name,
    place,
    row(
      { gap: 10 },
      button('subBtn', '', { w: 64, mark: 'minus' }),
      well({ w: 100, h: 64 }, text('txtAmount', '1', { style: 'number', color: theme.words.main, at: 'center', w: 92, align: 'center' })),
      button('addBtn', '', { w: 64, mark: 'plus' }),
      ...(most ? [button('maxBtn', '最大', { w: 128 })] : []),
    ),
  )
}
