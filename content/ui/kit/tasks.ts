/** What many feature screens show. The classes that fill these stand in `src/widgets/features/`. */
import { button, tile } from './buttons'
import { list, progress } from './controls'
import { row } from './flow'
import { well } from './panels'
import { bare, holder, part } from './parts'
import { drawing, face, icon } from './pictures'
import { buttonFace, buttonFaces, buttonShade, disabledLabel, rowFace, rowFaceWithGift } from './surfaces'
import { box, mark, marks } from './svg'
import { theme } from './theme'
import type { Box, Controllers, Place, WordStyle } from './types'
import { rich, text } from './words'

/** Lies over a reward that was taken. */
export function claimedMark(size: number, place: Place): Box {
  const ticked = box(0, 0, size, size, size * 0.13, '#070B18', { alpha: 0.62 }) + mark(marks.tick, size * 0.25, size * 0.25, size / 2, theme.words.good)
  return face(drawing(size, size, ticked, { name: `claimed.${size}` }), { touch: false, ...place })
}

/** The row of a list that `RewardRow` fills. */
export function rewardCell(size = 76, ...more: Box[]): Box {
  return cellWith({}, size, more)
}

/** The same for packages whose rows need only have room for a common cell. */
export function rewardPlace(size = 76): Box {
  return cellWith({ optional: true }, size, [])
}

function cellWith(details: Place, size: number, more: Box[]): Box {
  return bare(
    size,
    size,
    { controllers: { claimed: ['no', 'yes'] } },
    holder('box', size, size, details),
    text('amount', '', { ...details, style: 'label', outline: true, at: 'bottom-right', x: -5, w: size, align: 'right', touch: false }),
    claimedMark(size, { show: { claimed: 'yes' } }),
    ...more,
  )
}

const PAGES = ['unreached', 'claimable', 'claimed']

interface ClaimDetails extends Place {
  /** Name of the controller. */
  state?: string
  /** In the order of the package's pages. On "closed" the button shows a padlock. */
  pages?: readonly string[]
  /** Has a further page, on which the button explains the task. */
  explains?: boolean
  /** Code writes the progress on it, and says by the controller "showProgress" whether there is any. */
  counts?: boolean
}

/** For `ClaimButton`: the states of a task, and whether an unreached one leads somewhere. */
export function claimButton(name: string, { state = 'state', pages = PAGES, explains, counts, ...place }: ClaimDetails = {}): Box {
  const w = place.w ?? 152
  const words = (title: string, look: WordStyle, color: string, name = '') =>
    text(name, title, { style: 'heading', size: 26, color, at: 'center', y: -1, w: w - 12, align: 'center', touch: false, ...look })
  const [, claimable, claimed] = PAGES.map((page) => ({ [state]: page }))
  const todo = { [state]: 'unreached' }
  return tile(
    name,
    { ...place, w, h: 64, controllers: { [state]: explains ? [...pages, 'explains'] : [...pages], goes: ['no', 'yes'], ...(counts && { showProgress: 2 }) } },
    ...(pages.includes('closed')
      ? [
          face(buttonFace('disabled', 64), { at: 'fill', show: { [state]: 'closed' } }),
          icon('lock', 30, disabledLabel, { at: 'center', show: { [state]: 'closed' } }),
        ]
      : []),
    face(buttonFace('disabled', 64), { at: 'fill', show: { ...todo, goes: 'no' } }),
    words('未达成', { show: { ...todo, goes: 'no', ...(counts && { showProgress: 0 }) } }, disabledLabel),
    ...(counts ? [words('', { show: { ...todo, showProgress: 1 } }, disabledLabel, 'title')] : []),
    face(buttonFace('plain', 64), { at: 'fill', show: { ...todo, goes: 'yes' } }),
    words('前往', { show: { ...todo, goes: 'yes' } }, buttonFaces.plain.label, '$goes'),
    face(buttonShade('primary'), { at: 'fill', show: claimable }),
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

/** For packages whose button has only the pages "open" and "taken": before its time it is disabled. */
export function takeButton(name: string, place: Place): Box {
  const w = place.w ?? 152
  const [early, due] = ['disabled', ['up', 'down']].map((button) => ({ get: 0, button }))
  const words = (title: string, look: WordStyle, name = '') =>
    text(name, title, { style: 'heading', size: 26, at: 'center', y: -1, w: w - 12, align: 'center', touch: false, ...look })
  return tile(
    name,
    { ...place, w, h: 64, controllers: { get: 2 } },
    face(buttonFace('disabled', 64), { at: 'fill', show: early }),
    words('未达成', { color: disabledLabel, show: early }),
    face(buttonFace('primary', 64), { at: 'fill', show: due }),
    words('领取', { color: buttonFaces.primary.label, show: due }, '$claimable'),
    words('已领取', { size: 24, color: 'good', show: { get: 1 } }),
  )
}

interface RowDetails {
  /** Room for this many rewards. */
  cells?: number
  /** The names in this page's package, as in the row's class. */
  names?: { title?: string; bonusList?: string; btnGet?: string; btnGo?: string; state?: string; taskBar?: string; txtProgress?: string }
  /** The states, in the order of the package's pages. */
  pages?: readonly string[]
  /** For rows whose words stand in the list itself. */
  as?: 'label'
  /** Code may find no place for the words. */
  isTitleOptional?: boolean
  /** For a subclass of `TaskRow` that shows more. */
  controllers?: Controllers
  more?: Box[]
  explains?: boolean
}

/** What stands farther right goes with the rewards in a wider row. */
const BEHIND_COUNT = 412

/** For `TaskRow`. `cell` names the package's `rewardCell`. */
export function taskRow(
  cell: string,
  w = 1036,
  { cells = 4, names = {}, pages = PAGES, as, isTitleOptional: optional, controllers, more = [], explains }: RowDetails = {},
): Box {
  const { title = 'title', bonusList = 'bonusList', btnGet = 'btnGet', state = 'state', taskBar = 'taskBar', txtProgress = 'txtProgress' } = names
  const rewards = cells * 88
  const bar = Math.min(280, w - rewards - 330)
  const whileBar = { show: { bar: 'yes' }, optional: !names.taskBar }
  return bare(
    w,
    96,
    { as, cut: { x: BEHIND_COUNT }, controllers: { [state]: [...pages], bar: ['no', 'yes'], ...controllers } },
    face(rowFace(96), { at: 'fill', show: { [state]: pages.filter((page) => page !== 'claimable') } }),
    face(rowFaceWithGift(96), { at: 'fill', show: { [state]: 'claimable' } }),
    rich(title, '', {
      optional,
      style: 'number',
      x: 32,
      y: 32,
      w: w - rewards - 252,
      h: 32,
      looks: { bar: { yes: { y: 16 } }, [state]: { claimed: { alpha: 0.6 } } },
    }),
    progress(taskBar, { x: 32, y: 60, w: Math.max(bar, 60), ...whileBar }),
    text(txtProgress, '', { style: 'hint', x: Math.max(bar, 60) + 44, y: 54, w: 84, ...whileBar }),
    ...(cells > 0
      ? [list(bonusList, cell, { axis: 'x', align: 'right', at: 'right', x: -204, w: rewards, h: 76, gap: 12, select: 'none', scroll: false })]
      : []),
    claimButton(btnGet, { at: 'right', x: -20, state, pages, explains, ...(names.btnGo && { show: { [state]: ['claimable', 'claimed'] } }) }),
    ...(names.btnGo ? [button(names.btnGo, '前往', { at: 'right', x: -20, w: 152, show: { [state]: 'unreached' } })] : []),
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
