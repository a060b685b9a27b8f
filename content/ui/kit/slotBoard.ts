/** The twelve slots of a role, for `SlotBoard`: eight on a ring, and those for the role's own skills inside it. */
import { SKILL_SLOTS } from '#content/tables/equipSlots'
import { tile } from './buttons'
import { CHOSEN_LINE, chosen } from './cells'
import { steps } from './motion'
import { glow } from './panels'
import { bare, holder, SELECTED, use } from './parts'
import { area, drawing, face, icon, loader, picture } from './pictures'
import { box, disc, mark, marks, path } from './svg'
import { theme } from './theme'
import type { Box, Part } from './types'
import { text } from './words'

/**
 * Tall enough for the labels under the lowest slot: its box ends at 276 + 222 + 48 = 546, and a
 * label strip reaches 22 units further, to 568.
 */
const BOARD = { w: 560, h: 580 }
const MIDDLE = { x: 280, y: 276 }
const SIDE = 96
const RING = 222
const INNER = [
  [-62, -68],
  [62, -68],
  [62, 68],
  [-62, 68],
]

const edge = { line: theme.night[5], width: 3 }
const SIX_SIDED = 'M48 5L86 27V69L48 91L10 69V27Z'
const round = drawing(SIDE, SIDE, disc(48, 48, 42, theme.night[1], edge), { name: 'slot.round' })
const sixSided = drawing(SIDE, SIDE, path(SIX_SIDED, theme.night[1], edge), { name: 'slot.sixSided' })
const plus = drawing(32, 32, mark(marks.plus, 0, 0, 32, theme.brass[1]), { name: 'slot.plus' })
const spoke = drawing(64, 4, box(0, 0, 64, 4, 0, theme.brass[2]), { name: 'slot.spoke' })

/**
 * Label strip under a slot, 8 units wider than the slot on both sides.
 */
const below = { x: -8, y: SIDE - 2, w: SIDE + 16 }
const shown = (...ctrlState: string[]) => ({ show: { ctrlState, hideC: 0 } })

/**
 * The order must match `ctrlTypeC`: page 1 is the round slot and page 2 the six-sided one, as with
 * the faces in `equipSlot`.
 */
const CHOSEN = [disc(48, 48, 45, 'none', CHOSEN_LINE), path(SIX_SIDED, 'none', CHOSEN_LINE)].map((line, i) =>
  chosen({ w: SIDE, h: SIDE, shape: [`slot${i}.`, line], show: { ...SELECTED, ctrlTypeC: i + 1 } }),
)

/** The piece in a slot. The square frame of its cell lies outside. */
export function equipItem(): Box {
  // The holder is 12 units larger than the clipped box and starts at -6, so 6 units are cut from
  // every side.
  return bare(92, 92, { clip: true, opaque: false }, holder('iconContainer', 104, 104, { x: -6, y: -6 }))
}

/** `item` is the package's `equipItem`. Slots that can be chosen are a "check". */
export function equipSlot(item: Box, as: Part['as'] = 'button'): Box {
  // Finds its target by name, so the key must stay equal to the name given to `use` below; the
  // pivot there lets the piece shrink around its centre.
  const putIn = steps({
    equipItem: [
      [0, { scale: 1.5, alpha: 0 }],
      [0.3, { scale: 1, alpha: 1, ease: 'backOut' }],
    ],
  })
  return tile(
    '',
    { w: SIDE, h: SIDE, as, controllers: { ctrlState: ['locked', 'empty', 'used'], ctrlTypeC: 3, roleTypeC: 3, hideC: 2 }, transitions: { t0: putIn } },
    face(round, { show: { ctrlTypeC: 1 } }),
    face(sixSided, { show: { ctrlTypeC: 2 } }),
    icon('lock', 30, 'off', { at: 'center', ...shown('locked') }),
    face(plus, { at: 'center', ...shown('empty') }),
    use('equipItem', item, { x: 2, y: 2, pivot: [0.5, 0.5], touch: false, ...shown('used') }),
    ...(as === 'check' ? CHOSEN : []),
    area('textBg', { ...below, h: 24, touch: false }),
    text('txtName', '', { style: 'label', size: 18, outline: true, ...below, align: 'center', touch: false, ...shown('used') }),
    text('nextOpenLevel', '', { style: 'hint', outline: true, ...below, align: 'center', touch: false }),
  )
}

/**
 * Offset of a slot's centre from `MIDDLE`. `INNER` needs an entry for each of `SKILL_SLOTS`, or
 * unpacking the offset in `places` throws.
 */
function offsetOf(pos: number): number[] {
  if (SKILL_SLOTS.includes(pos)) return INNER[SKILL_SLOTS.indexOf(pos)]
  // Leaving out the lower skill slots closes the gaps they would make on the ring. With two of
  // them below it, slot 5 takes step 2, which is 90 degrees and gives (222, 0).
  const angle = ((pos - 1 - SKILL_SLOTS.filter((inner) => inner < pos).length) * Math.PI) / 4
  // Step 0 is at the top and the steps run clockwise, since y grows downwards.
  return [Math.round(RING * Math.sin(angle)), Math.round(-RING * Math.cos(angle))]
}

const places = Array.from({ length: 12 }, (_, i) => ({ pos: i + 1, offset: offsetOf(i + 1) }))

/** The package's item "SlotLines": a line from the middle to each slot. */
export function slotLines(): Box {
  // The 4 spare units on each side keep the stroke from being cut off.
  const ring = drawing(2 * RING + 8, 2 * RING + 8, disc(RING + 4, RING + 4, RING, 'none', { line: theme.night[5], width: 2 }), { name: 'slot.ring' })
  // Each spoke starts at `MIDDLE`, turns about its left end and is as long as the offset: 222 on
  // the ring, 92 for an inner slot.
  return bare(
    BOARD.w,
    BOARD.h,
    { opaque: false },
    face(ring, { x: MIDDLE.x - RING - 4, y: MIDDLE.y - RING - 4 }),
    ...places.map(({ pos, offset: [x, y] }) =>
      picture(`line${pos}`, spoke, {
        ...MIDDLE,
        w: Math.round(Math.hypot(x, y)),
        h: 3,
        alpha: 0.5,
        pivot: [0, 0.5, 1],
        turn: (Math.atan2(y, x) * 180) / Math.PI,
      }),
    ),
  )
}

/** `slot` is the package's `equipSlot`. */
export function slotBoard(slot: Box): Box {
  // Slots come after the lines and so cover their ends. Half of `SIDE` turns a centre into a
  // corner: the top slot lands at (232, 6).
  return bare(
    BOARD.w,
    BOARD.h,
    { opaque: false, controllers: { ctrlPage: 3 } },
    ...[theme.camp.human, theme.camp.ghost].map((color, i) => glow(520, { x: 20, y: 16, alpha: 0.22, touch: false, show: { ctrlPage: i + 1 } }, color)),
    loader('bg', { ...BOARD, touch: false, url: 'SlotLines' }),
    ...places.map(({ pos, offset: [x, y] }) => use(`slot${pos}`, slot, { x: MIDDLE.x + x - SIDE / 2, y: MIDDLE.y + y - SIDE / 2 })),
  )
}
