/** The privileges' icons, and the cells that show them in lists. */
import { Privilege } from '#common/define/Enums'
import { cellFloor, cellFrame } from '../kit/cells'
import { bare, chosen, holder, icon, named, text, use } from '../kit/index'
import { face } from '../kit/pictures'
import type { Box } from '../kit/types'
import { dataOf, hexOf, LEVELS, SCROLL_PAGES, scrollFaces, valuesOf } from './privilegeData'

/**
 * The side of the privilege cells, from which the notices also work out their scale.
 */
export const BOX = 96

/**
 * Six qualities give twelve faces, a floor and then a frame for each, of which the page shows one
 * pair. The holder comes last, so the icon lies over them.
 */
const PrivBox = bare(
  BOX,
  BOX,
  { controllers: { quality: 6 } },
  ...[0, 1, 2, 3, 4, 5].flatMap((quality) => [cellFloor, cellFrame].map((draw) => face(draw(quality, BOX), { show: { quality } }))),
  holder('comIcon', BOX, BOX),
)

const sign = (name: string) => bare(BOX, BOX, {}, icon(name, 56, undefined, { at: 'center' }))

/** A letter in the colour of each of the privilege's decorations, on pages named by them. */
function word(letter: string, privilege: Privilege): Box {
  // The ids serve twice, as page names and as the source of the colours. Both uses turn them into
  // strings, so that a page is found by its id and not by its position.
  const frames = valuesOf(privilege)
  const letters = frames.map((id) => text('', letter, { ...LETTER, color: hexOf(id), show: { frameid: String(id) } }))
  return bare(BOX, BOX, { on: 'night', controllers: { frameid: named(...frames.map(String)) } }, ...letters)
}
/**
 * Stands below `word`, which is fine only because the functions that use it are first called
 * further down, in `icons`. A call above this line would throw.
 */
const LETTER = { style: 'title', size: 48, at: 'center', w: BOX, align: 'center' } as const

/**
 * Draws one letter for each different colour, not for each level. With the colours A, A, B for
 * levels 1 to 3, A shows on pages 1 and 2 and B on page 3.
 */
function nameIcon(): Box {
  const colors = dataOf(Privilege.NAME_COLOR).map(hexOf)
  const letters = [...new Set(colors)].map((color) => {
    // The index counts from 0 and the levels from 1, hence i + 1.
    const levels = colors.flatMap((one, i) => (one === color ? [i + 1] : []))
    return text('', '名', { ...LETTER, color, show: { lv: levels } })
  })
  // One page more than there are levels, because page 0 stands for no level and shows no letter.
  return bare(BOX, BOX, { on: 'night', controllers: { lv: LEVELS + 1 } }, ...letters)
}

/**
 * Each share is its own page name, so a share of 10 would show '+10%' on the page '10'.
 */
function expIcon(): Box {
  const shares = valuesOf(Privilege.EXP).map(String)
  const words = shares.map((share) => text('', `+${share}%`, { style: 'label', y: 60, w: BOX, align: 'center', show: { exp: share } }))
  return bare(BOX, BOX, { controllers: { exp: named(...shares) } }, icon('exp', 44, undefined, { at: 'top', y: 12 }), ...words)
}

const icons = {
  ChatColorIcon: word('聊', Privilege.CHAT_COLOR),
  BarrageIcon: word('弹', Privilege.BARRAGE_COLOR),
  NameIcon: nameIcon(),
  ExpIcon: expIcon(),
  ChatIcon: bare(BOX, BOX, {}, holder('icoCom', 76, 52, { at: 'center' })),
  HeadFrameIcon: holder('', 68, 68),
  ZanIcon: sign('like'),
  BagIcon: sign('bag'),
  paintIcon: bare(BOX, BOX, { controllers: { frameId: SCROLL_PAGES } }, ...scrollFaces('frameId', 72, { at: 'center' })),
}

/**
 * The cell is centred, 14 + 96 + 14 = 124. The name of the cell differs by list, so it is a
 * parameter.
 */
const iconAndName = (box: string, optional = false) => [
  use(box, PrivBox, { x: 14, y: 8 }),
  text('labName', '', { style: 'label', y: 110, w: 124, align: 'center', optional }),
]
/**
 * A radio, so that its 'selected' page can show the frame, which stands 5 outside the cell on each
 * side: 9 against 14, 3 against 8.
 */
const privilegeItem = bare(124, 142, { as: 'radio' }, ...iconAndName('icoCom', true), chosen({ x: 9, y: 3, w: 106, h: 106, show: { button: 'selected' } }))
const vipUpPrivItem = bare(124, 142, {}, ...iconAndName('box'))
const vipBox2 = bare(124, 142, { on: 'paper' }, ...iconAndName('privBox'))

export const items = { PrivBox, ...icons, privilegeItem, vipUpPrivItem, vipBox2 }
