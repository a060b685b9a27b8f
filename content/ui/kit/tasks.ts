/** What many feature screens show. The classes that fill these stand in `src/widgets/features/`. */
import { button, tile } from './buttons'
import { list, progress } from './controls'
import { row } from './flow'
import { well } from './panels'
import { bare, holder, part } from './parts'
import { drawing, face, picture } from './pictures'
import { buttonFace, buttonFaces, disabledLabel, rowFace, rowFaceWithGift } from './surfaces'
import { box, mark, marks } from './svg'
import { theme } from './theme'
import type { Box, Controllers, Place, WordStyle } from './types'
import { rich, text } from './words'

/** Lies over a reward that was taken. */
export function claimedMark(size: number, place: Place): Box {
  const ticked = box(0, 0, size, size, size * 0.13, '#070B18', { alpha: 0.62 }) + mark(marks.tick, size * 0.25, size * 0.25, size / 2, theme.words.good)
  return picture('', drawing(size, size, ticked, { name: `claimed.${size}` }), { touch: false, ...place })
}

/** The row of a list that `RewardRow` fills. */
export function rewardCell(size = 76, ...more: Box[]): Box {
  return bare(
    size,
    size,
    { controllers: { claimed: ['no', 'yes'] } },
    holder('box', size, size),
    text('amount', '', { style: 'label', outline: true, at: 'bottom-right', x: -5, w: size, align: 'right', touch: false }),
    claimedMark(size, { show: { claimed: 'yes' } }),
    ...more,
  )
}

const PAGES = ['unreached', 'claimable', 'claimed']

interface ClaimDetails extends Place {
  /** Name of the controller. */
  state?: string
  /** Has a further page, on which the button explains the task. */
  explains?: boolean
}

/** For `ClaimButton`: the states of a task, and whether an unreached one leads somewhere. */
export function claimButton(name: string, { state = 'state', explains, ...place }: ClaimDetails = {}): Box {
  const w = place.w ?? 152
  const words = (title: string, look: WordStyle, color: string, name = '') =>
    text(name, title, { style: 'heading', size: 26, color, at: 'center', y: -1, w: w - 12, align: 'center', touch: false, ...look })
  const [todo, claimable, claimed] = PAGES.map((page) => ({ [state]: page }))
  return tile(
    name,
    { ...place, w, h: 64, controllers: { [state]: explains ? [...PAGES, 'explains'] : PAGES, goes: ['no', 'yes'] } },
    face(buttonFace('disabled', 64), { at: 'fill', show: { ...todo, goes: 'no' } }),
    words('未达成', { show: { ...todo, goes: 'no' } }, disabledLabel),
    face(buttonFace('plain', 64), { at: 'fill', show: { ...todo, goes: 'yes' } }),
    words('前往', { show: { ...todo, goes: 'yes' } }, buttonFaces.plain.label, '$goes'),
    face(buttonFace('primary', 64), { at: 'fill', show: claimable }),
    words('领取', { show: claimable }, buttonFaces.primary.label, '$claimable'),
    words('已领取', { show: claimed, size: 24 }, 'good'),
    ...(explains
      ? [
          face(buttonFace('plain', 64), { at: 'fill', show: { [state]: 'explains' } }),
          words('查看', { show: { [state]: 'explains' } }, buttonFaces.plain.label),
        ]
      : []),
  )
}

interface RowDetails {
  /** Room for so many rewards. */
  cells?: number
  /** The names in this page's package, as in the row's class. */
  names?: { title?: string; bonusList?: string; btnGet?: string; state?: string; taskBar?: string; txtProgress?: string }
  /** For a subclass of `TaskRow` that shows more. */
  controllers?: Controllers
  more?: Box[]
  explains?: boolean
}

/** What stands farther right goes with the rewards in a wider row. */
const BEHIND_COUNT = 412

/** For `TaskRow`. `cell` names the package's `rewardCell`. */
export function taskRow(cell: string, w = 1036, { cells = 4, names = {}, controllers, more = [], explains }: RowDetails = {}): Box {
  const { title = 'title', bonusList = 'bonusList', btnGet = 'btnGet', state = 'state', taskBar = 'taskBar', txtProgress = 'txtProgress' } = names
  const rewards = cells * 88
  const bar = Math.min(280, w - rewards - 330)
  const whileBar = { show: { bar: 'yes' }, optional: !names.taskBar }
  return bare(
    w,
    96,
    { cut: { x: BEHIND_COUNT }, controllers: { [state]: PAGES, bar: ['no', 'yes'], ...controllers } },
    face(rowFace(96), { at: 'fill', show: { [state]: ['unreached', 'claimed'] } }),
    face(rowFaceWithGift(96), { at: 'fill', show: { [state]: 'claimable' } }),
    rich(title, '', { style: 'number', x: 32, y: 32, w: w - rewards - 252, h: 32, looks: { bar: { yes: { y: 16 } }, [state]: { claimed: { alpha: 0.6 } } } }),
    progress(taskBar, { x: 32, y: 60, w: Math.max(bar, 60), ...whileBar }),
    text(txtProgress, '', { style: 'hint', x: Math.max(bar, 60) + 44, y: 54, w: 84, ...whileBar }),
    list(bonusList, cell, { axis: 'x', align: 'right', at: 'right', x: -204, w: rewards, h: 76, gap: 12, select: 'none', scroll: false }),
    claimButton(btnGet, { at: 'right', x: -20, state, explains }),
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
