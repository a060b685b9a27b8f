/** The service buttons around the screen's edge, and the six doors to the player's own things. */
import type { Box, Part } from '../kit/index'
import { bare, dotPlace, icon, iconButton, panel, redDot, row, rule, screen, tag, text, tile, use } from '../kit/index'
import { lobbyDot } from '../kit/lobbyIcon'
import { entry, leftColumn, topRight } from './edges'

/**
 * HudMainUI stretches this over the whole screen, so the places count from the screen's edges. The
 * entries take rows 0 to 2 of the left column, at y 110, 195 and 280; HudMainUI puts another one
 * on row 3.
 */
export const HudCtrlCom = screen(
  { opaque: false },
  row(
    { name: 'btnGroup', live: true, gap: 17, ...topRight(24, 16) },
    iconButton('btnRank', 'rank', ''),
    iconButton('btnMail', 'mail', '', { parts: [dotPlace(41, -7)] }),
    iconButton('btnSetting', 'settings', ''),
  ),
  entry(
    'btnFAQ',
    'story',
    '攻略',
    { ...leftColumn(0), controllers: { type: ['plain', 'news'] } },
    lobbyDot(),
    tag('', '新', 'time', { x: 4, y: -4, show: { type: 'news' } }),
  ),
  entry('btnFeedback', 'service', '反馈', leftColumn(1)),
  entry('btnThanks', 'charm', '鸣谢', leftColumn(2)),
)

const DOOR = { w: 108, h: 86 }
const DOOR_WORDS = { style: 'label', at: 'top', y: 52, w: 100, align: 'center' } as const

/**
 * A door with a "time" controller shows its title on the page "none" alone, which frees the place
 * for a countdown; other doors get no condition and keep their title. So 宝箱 gives way on
 * "running", where labTime has the same place.
 */
const door = (name: string, sign: string, title: string, details: Part = {}, ...boxes: Box[]) =>
  tile(
    name,
    { ...DOOR, ...details },
    icon(sign, 44, undefined, { at: 'top', y: 8 }),
    text('', title, { ...DOOR_WORDS, show: details.controllers?.time ? { time: 'none' } : {} }),
    ...boxes,
  )

/**
 * The keys become names in the package, as HudMain spreads them there. The doors have no name of
 * their own, since the bar names them where it uses them, such as btnRole.
 */
export const doors = {
  btn_bottom_char: door('', 'role', '角色', {}, dotPlace(67, -1)),
  btn_bottom_customize: door('', 'customize', '定制', {}, dotPlace(67, -1)),
  btn_bottom_box: door(
    '',
    'box',
    '宝箱',
    { controllers: { time: ['none', 'running'] } },
    text('labTime', '', { ...DOOR_WORDS, color: 'accent', hidden: true }),
    dotPlace(67, -1),
  ),
  btn_bottom_shop: door('', 'shop', '商店', { controllers: { free: ['no', 'yes'] } }, redDot({ x: 70, y: 2, show: { free: 'yes' } })),
}

/**
 * Six doors of 108 make a bar of 648, with five lines between them. Each line is 1.5 wide and
 * starts 0.75 before a door's edge, the first at 107.25, so it lies across the edge; a gap in the
 * row would break this.
 */
export const HudBottomCom = bare(
  6 * DOOR.w,
  DOOR.h,
  {},
  panel({ at: 'fill' }),
  ...[1, 2, 3, 4, 5].map((i) => rule(1.5, { x: i * DOOR.w - 0.75, y: 18, h: 50 })),
  row(
    { gap: 0 },
    use('btnRole', doors.btn_bottom_char),
    door('btnEquip', 'equip', '装备'),
    door('btnBag', 'bag', '背包'),
    use('btnCustomize', doors.btn_bottom_customize),
    use('btnBox', doors.btn_bottom_box),
    use('btnShop', doors.btn_bottom_shop),
  ),
)
