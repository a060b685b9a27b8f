/*
 * Builds the screen for raising a role's level, with a list of role cards above three experience
 * books. The books take their quality, picture, name and experience from the item table while the
 * module loads, so a change in the table shows only after it runs again. The cards hold no data:
 * their named children and controllers are there for the client to set.
 */
import { ItemId } from '#common/define/Enums'
import { rowsOf } from '#content/tables/rowsOf'
import type { Picture } from './kit/Book'
import type { Box } from './kit/index'
import {
  bare,
  brush,
  button,
  cellFloor,
  cellFrame,
  drawing,
  face,
  fade,
  glow,
  holder,
  list,
  page,
  panel,
  part,
  pop,
  row,
  screen,
  screenHead,
  slide,
  tag,
  text,
  theme,
  uiPackage,
} from './kit/index'
import { campTabs, daysLabel, levelFont, levelText, roleCardGround } from './kit/roles'
import { sign } from './kit/signs'
import { box } from './kit/svg'

const CARD = { w: 232, h: 420 }
const ROLE = { empty: 0 }

/**
 * The level bar and the tag for a full level overlap, and `full` decides between them.
 * `comUpgrade` comes last, so it lies over the card, and `touch: false` keeps it from taking the
 * clicks meant for the card. It starts hidden, and its animation belongs to the unnamed part
 * inside it.
 */
const card = bare(
  CARD.w,
  CARD.h,
  {
    as: 'button',
    cut: { y: 'even' },
    controllers: { roleType: 3, empty: 2, selected: 2, full: 2, limit: 2 },
    transitions: { t0: fade(0, 1, 0.2), t1: fade(1, 1, 0.1) },
  },
  ...roleCardGround(CARD.w),
  // A little to the left, for what they carry.
  part(
    'figure',
    { x: -8, y: 40, w: CARD.w, h: 240, scale: 1.28, pivot: [0.5, 0.5], show: ROLE },
    holder('roleBox', 320, 268, { at: 'center', pivot: [0.5, 0.5] }),
  ),
  holder('comName', CARD.w, 48, { x: 3, y: 306, show: ROLE }),
  levelText('ExpCard', 'labLv', { y: 336, w: CARD.w, align: 'center', show: ROLE }),
  part('progLv', { x: 28, y: 378, w: 176, h: 14, as: 'progress', controllers: { selected: 2 }, show: { ...ROLE, full: 0 } }),
  part('comFull', { x: 76, y: 372, w: 80, h: 28, pivot: [0.5, 0.5], transitions: { t0: pop('in') }, show: { full: 1 } }, tag('', '已满级', 'done', { w: 80 })),
  tag('', '本周对战经验已满', 'plain', { x: 12, y: 12, show: { limit: 1 } }),
  daysLabel('remainLabel', { x: 134, y: 46, hidden: true }),
  face(drawing(CARD.w, CARD.h, box(0, 0, CARD.w, CARD.h, 18, 'none', { line: theme.lamp[1], width: 4 }), { slice: [24, 24, 24, 24] }), {
    at: 'fill',
    show: { selected: 1 },
  }),
  part(
    'comUpgrade',
    { y: 100, w: CARD.w, h: 120, hidden: true, touch: false },
    part('', { w: CARD.w, h: 120, transitions: { t0: slide('bottom', 0.9, 60) } }, glow(220, { at: 'center' }), brush('升级', 64, { at: 'center' })),
  ),
)

/**
 * The suffix goes into both names, giving labCard and btnUse for the first book and labCard2 and
 * btnUse2 for the second. The picture is centred on 64, the middle of the 88 wide cell at 20, so
 * one 54 wide starts at 37.
 */
function book(suffix: string, quality: number, art: Picture, name: string, exp: number): Box {
  return panel(
    { w: 400, h: 128 },
    face(cellFloor(quality, 88), { x: 20, y: 20 }),
    face(cellFrame(quality, 88), { x: 20, y: 20 }),
    face(art, { x: 64 - art.w / 2, y: 64 - art.h / 2 }),
    text(`labCard${suffix}`, '', { style: 'label', outline: true, x: 24, y: 78, w: 78, align: 'right' }),
    text('', name, { style: 'heading', size: 22, x: 122, y: 30 }),
    text('', `经验+${exp}`, { size: 20, color: 'dim', x: 122, y: 66 }),
    button(`btnUse${suffix}`, '使用', { x: 252, y: 32, w: 128 }),
  )
}

/**
 * The three books must have consecutive ids from EXP_CARD, in the order of the suffixes. If a row
 * is missing, `find` returns undefined and the destructuring throws while the module loads.
 */
const books = ['', '2', '3'].map((suffix, i) => {
  const { quality, icon, name, exp } = rowsOf('item').find(({ id }) => id === ItemId.EXP_CARD + i)!
  return book(suffix, quality, sign(icon, 54), name, exp)
})

/**
 * The list names its item '卡', which must stay the key of the card in the package below.
 */
const MainUI = screen(
  { transitions: { t1: fade(1, 0), show: fade(0, 1) } },
  page(),
  ...screenHead('btnClose', 'levelUp', '角色升级'),
  part('comPage', { at: 'top-right', x: -24, y: 16, controllers: { c1: 3 } }, campTabs('c1', {})),
  list('lstRole', '卡', { axis: 'x', x: 24, y: 108, w: 1232, h: CARD.h + 16, gap: 16, select: 'none', follow: { '': ['width', 'height'] } }),
  row({ at: 'bottom', y: -24, gap: 16 }, ...books),
)

uiPackage('ExpCard', { MainUI, 卡: card, LevelFnt: levelFont() })
