/** Seats and what lies on them. */
import type { Box, Part, Place } from '../kit/index'
import {
  bare,
  button,
  chosen,
  glow,
  group,
  holder,
  icon,
  input,
  loader,
  part,
  pill,
  redDot,
  rich,
  ring,
  steps,
  tag,
  text,
  theme,
  tile,
  use,
  well,
} from '../kit/index'
import { face } from '../kit/pictures'
import { panelFace } from '../kit/surfaces'
import { dusk, endOfCard, footOfCard, hangingLamp, plateOfCard, stageOfCard } from './cards'

/**
 * Height of the tall seats, team and custom, taken or vacant. Duo seats use DUO_HEIGHT instead.
 */
const SEAT_HEIGHT = 424
/** Where the words below the figure begin, and the foot below them. */
const PLATE = 326
/**
 * The words get the 62 units from 326 to here, the foot the last 36 of SEAT_HEIGHT.
 */
const FOOT = 388
/** Size of the pictures behind figures. */
const BACKDROP = { w: 246, h: 424 }
/**
 * Frame of a still picture before scaling. The figure stands in its middle, at 160, with its feet
 * 252 below the top, so 16 units remain beneath them.
 */
const FIGURE = { w: 320, h: 268, feet: 252 }

/** The holders for a skin, whose feet stand on `x`, `y`. Still pictures are drawn at 0.82 of a skeleton's size. */
export function figureHolders(scale: number, x: number, y: number, { still, moving } = { still: 'box', moving: 'pos' }): Box[] {
  // The still holder is moved left and up by the scaled distance to the feet, while the moving one
  // lies right on them. With a scale of 0.74 the picture gets 0.902 and its holder starts 144 left
  // of `x` and 227 above `y`.
  const ofStill = scale / 0.82
  return [
    holder('flowBox', 1, 1, { x, y }),
    holder(still, FIGURE.w, FIGURE.h, { x: x - (FIGURE.w / 2) * ofStill, y: y - FIGURE.feet * ofStill, scale: ofStill }),
    holder(moving, 1, 1, { x, y, scale }),
  ]
}

/** The same on a seat. */
function figureBox(scale: number, x: number, y: number): Box {
  // The box gets exactly the size of the scaled picture, and the holders are placed in its own
  // coordinates, so the still one starts at 0, 0. This needs the same 0.82 as in figureHolders. A
  // scale of 0.66 gives a box of about 258 by 216 with the feet at 129, 203.
  const still = scale / 0.82
  const feet = { x: (FIGURE.w / 2) * still, y: FIGURE.feet * still }
  const size = { w: FIGURE.w * still, h: FIGURE.h * still }
  return part('dbBox', { x: x - feet.x, y: y - feet.y, ...size, opaque: false, touch: false }, ...figureHolders(scale, feet.x, feet.y))
}

/**
 * Counts of pages, which the conditions number from 0: offLineC has pages 0, 1 and 2. Full cards
 * and DuoItem both spread these, so a page added here reaches them all.
 */
const MARKS = { isMe: 2, prepare: 2, owner: 2, close: 2, offLineC: 3, gameStatusC: 2 }

/** Where `NamePlate` puts the noble level. */
const nobleLevel = (x: number, y: number) => holder('noblePos', 52, 41, { x, y, touch: false, optional: true })
/**
 * The place is spread after the size and before the condition: a caller can move or resize the
 * button, but not change when it shows.
 */
const kick = (place: Place) => button('closeBtn', '', { style: 'bare', mark: 'close', w: 52, h: 56, ...place, show: { close: 1 } })
const playing = (place: Place) => tag('', '游戏中', 'news', { ...place, touch: false, show: { gameStatusC: 1 } })
/**
 * The frame stands out by 4 units on each side, so 232 by 424 becomes 240 by 432. It lies over the
 * seat and must let taps through.
 */
const own = (w: number, h: number) => chosen({ x: -4, y: -4, w: w + 8, h: h + 8, show: { isMe: 1 }, touch: false })

/**
 * Builds a tall card, in one of two layouts. Above a width of 200 the name stands beside the
 * avatar and the figure is larger; otherwise the name goes below the avatar, at 70. The backdrop
 * is scaled to leave 2 units at either side: 228 / 246, or 0.93, for a team seat. The two dusks
 * exclude each other, since the first needs offLineC 0 and the second 1 or 2. Controllers passed
 * in come last and would replace a mark of the same name.
 */
function fullCard(w: number, controllers: Part['controllers'], ...more: Box[]): Box {
  const isWide = w > 200
  return bare(
    w,
    SEAT_HEIGHT,
    { controllers: { ...MARKS, muYanC: 2, ...controllers } },
    face(panelFace(SEAT_HEIGHT), { at: 'fill' }),
    part('roleBgBox', { as: 'button', ...BACKDROP, x: 2, y: 2, scale: (w - 4) / BACKDROP.w, touch: false }),
    stageOfCard(w, PLATE),
    figureBox(isWide ? 0.74 : 0.66, w / 2 - 10, 314),
    dusk(w, PLATE, { owner: 0, prepare: 0, offLineC: 0 }),
    dusk(w, PLATE, { offLineC: [1, 2] }),
    plateOfCard(w, PLATE, SEAT_HEIGHT),
    ...footOfCard(w, SEAT_HEIGHT, FOOT),
    part('userBox', { x: 14, y: 14, w: 52, h: 52 }),
    text('nameTxt', '', { style: 'label', ...(isWide ? { x: 76, y: 12, w: 120 } : { x: 14, y: 70, w: w - 28 }) }),
    nobleLevel(70, isWide ? 36 : 20),
    loader('muYanLoader', { x: isWide ? 120 : 14, y: isWide ? 36 : 144, w: 40, h: 40, url: 'MuYanMark', show: { muYanC: 1 } }),
    // In custom rooms a human's badge has 0.6 of its size, a ghost's 0.75.
    isWide ? holder('titleIcon', 40, 40, { x: 14, y: 78 }) : holder('titleIcon', 76, 76, { x: 14, y: 100, scale: 40 / 76 }),
    // A little outside, so that the longest names end before it.
    kick({ at: 'top-right', x: 8 }),
    holder('namePos', 76, 48, { x: 12, y: PLATE - 1, scale: 0.75, touch: false }),
    holder('starComp', 260, 48, { x: 16, y: PLATE + 30, scale: 0.6, touch: false }),
    // Above the grade, whose stars may have four digits.
    use('itemIcon', 'RoomItemIcon', { at: 'top-right', x: -14, y: PLATE - 20 }),
    playing({ at: 'top', y: 292 }),
    own(w, SEAT_HEIGHT),
    ...more,
  )
}

/**
 * Above 200, so fullCard takes its wide layout.
 */
const TEAM = 232
/**
 * Below 200, so fullCard takes its narrow layout. The badges of custom seats share this width.
 */
const CUSTOM = 192
const DUO = 480
const DUO_HEIGHT = 108

/**
 * fullCard loads this by its name as a url, so its key in seatItems has to stay the same.
 */
const MuYanMark = bare(40, 40, {}, icon('sense', 26, `${theme.element.water[0]} > ${theme.element.water[1]}`, { at: 'center' }))

const RoomItem = fullCard(TEAM, {})

/**
 * For isAI 1 a button lies across the whole width over the name, which starts at 70, within the
 * button's 62 to 106. Its own title starts hidden, so that the name isn't written twice.
 */
const RoomCustomItem = fullCard(
  CUSTOM,
  { isAI: 2, showTitleC: 2 },
  part(
    'nameLabel',
    { as: 'button', y: 62, w: CUSTOM, h: 44, show: { isAI: 1 } },
    text('title', '', { hidden: true }),
    icon('edit', 20, 'accent', { at: 'right', x: -14 }),
  ),
)

/** Beside a large figure; the titles stand between the two. */
const DuoItem = bare(
  DUO,
  DUO_HEIGHT,
  { controllers: { ...MARKS, showNameC: 2 } },
  face(panelFace(DUO_HEIGHT), { at: 'fill' }),
  ...endOfCard(DUO, DUO_HEIGHT, 364),
  part('userBox', { x: 16, y: 16, w: 76, h: 76 }),
  playing({ x: 18, y: 76 }),
  holder('namePos', 76, 48, { x: 108, y: 12, scale: 0.85, touch: false }),
  text('nameTxt', '', { style: 'label', x: 182, y: 21, w: 134 }),
  holder('starComp', 260, 48, { x: 112, y: 60, scale: 0.65, touch: false }),
  nobleLevel(266, 54),
  holder('titleIcon', 36, 36, { x: 316, y: 56, hidden: true }),
  kick({ x: 312 }),
  own(DUO, DUO_HEIGHT),
)

/** A place for whoever is invited. */
function vacancy(w: number, h: number, ...inviting: Box[]): Box {
  // Page 1 of isNewPlayerC takes away the whole invitation and leaves the bare well. The caption
  // stands outside that group and stays on both pages, but a seat of 108 is too low for it and
  // goes without.
  return bare(
    w,
    h,
    { controllers: { isNewPlayerC: 2 } },
    well({ at: 'fill', w, h }),
    group('', { w, h, show: { isNewPlayerC: 0 } }, ...inviting),
    ...(h > 200 ? [text('', '空位', { style: 'label', color: 'off', at: 'bottom', y: -6, w: 100, align: 'center' })] : []),
  )
}

/**
 * Takes the middle of the sign, not its corner: half of the width of 60 is taken off `x`, and 33
 * off `y`.
 */
const plus = (x: number, y: number) => text('', '+', { style: 'title', size: 44, x: x - 30, y: y - 33, w: 60, align: 'center' })
/**
 * The plus stands at 116, half of the seat's width.
 */
const RoomItemEmpty = vacancy(
  TEAM,
  SEAT_HEIGHT,
  hangingLamp({ x: 50, y: 2 }),
  plus(116, 176),
  text('', '邀请好友', { style: 'heading', size: 24, y: 272, w: TEAM, align: 'center' }),
)
/**
 * The lamp hangs above the seat, outside its bounds: its box runs from -346 to 2, and its middle,
 * 161 + 79, is that of the seat at 240. It takes no taps, as it covers what lies there. The ring
 * of 64 at 128, 22 has its middle at 160, 54, where the plus is put.
 */
const DuoItemEmpty = vacancy(
  DUO,
  DUO_HEIGHT,
  // Where the figure will stand.
  part('', { x: 161, y: -346, w: 158, h: 348, opaque: false }, hangingLamp({ w: 158, h: 307, touch: false }, true)),
  ring(64, { x: 128, y: 22, alpha: 0.6 }),
  plus(160, 54),
  text('', '邀请好友', { style: 'heading', size: 24, x: 212, y: 36 }),
)

/**
 * Not made by vacancy, since it depends on camp and owner instead of isNewPlayerC. Sign and
 * caption change together with camp. The robot button shows for owner 1 and ends at 320, 10 above
 * the other one, which keeps its place without it.
 */
const RoomCustomItemEmpty = bare(
  CUSTOM,
  SEAT_HEIGHT,
  { controllers: { owner: 2, camp: 2 } },
  well({ at: 'fill', w: CUSTOM, h: SEAT_HEIGHT }),
  hangingLamp({ x: 30, y: 2 }),
  icon('human', 56, 'dim', { x: 68, y: 148, show: { camp: 0 } }),
  icon('ghost', 56, 'dim', { x: 68, y: 148, show: { camp: 1 } }),
  // The levels of robots open above it, for the ghost below it, where they need room.
  button('btnRobot', '加机器人', { x: 16, y: 268, w: 160, h: 52, show: { owner: 1 } }),
  button('btnBattle', '坐这里', { x: 16, y: 330, w: 160, h: 52 }),
  text('', '五行者', { style: 'label', color: 'off', at: 'bottom', y: -6, w: 100, align: 'center', show: { camp: 0 } }),
  text('', '审判者', { style: 'label', color: 'off', at: 'bottom', y: -6, w: 100, align: 'center', show: { camp: 1 } }),
)

/** Shows nothing before the room is known. */
function seat(w: number, h: number, card: string, empty: string): Box {
  // Page 0 of isNoEmpty has no look and thus no url, which keeps the seat blank. Page 1 loads the
  // vacancy and page 2 the member. The names are plain strings, so they must match the keys in
  // seatItems; the type checker won't notice a difference.
  const [ofVacancy, ofMember] = [empty, card].map((item) => ({ url: `ui://RoomModule/${item}` }))
  return bare(
    w,
    h,
    { controllers: { isNoEmpty: 3 } },
    loader('roomItemLoader', { w, h, align: 'top-left', looks: { isNoEmpty: { 1: ofVacancy, 2: ofMember } } }),
  )
}

/**
 * The holders keep the 110 units of their content and are scaled by 48 / 110, about 0.44, to fill
 * the tile. The bag gives way to bgBox on page 1 of `empty`, while `box` has no condition.
 */
const RoomItemIcon = tile(
  '',
  { w: 48, h: 48, controllers: { empty: 2, isRedC: 2 } },
  well({ at: 'fill', w: 48, h: 48 }),
  icon('bag', 26, 'dim', { at: 'center', show: { empty: 0 } }),
  holder('bgBox', 110, 110, { scale: 48 / 110, show: { empty: 1 } }),
  holder('box', 110, 110, { scale: 48 / 110 }),
  redDot({ at: 'top-right', x: 6, y: -6, show: { isRedC: 1 } }),
)

/**
 * t0 brings the plate in from 1.5 times its size, around its middle, and puts out the glow. t1
 * lights the glow at once and fades it together with the plate. As t1 ends with both at alpha 0
 * and t0 sets its own starting values, t0 can be played again afterwards. `y` moves the plate away
 * from the middle of the box.
 */
function badge(w: number, h: number, y: number): Box {
  const plate = { w: 176, h: 72 }
  return bare(
    w,
    h,
    {
      opaque: false,
      transitions: {
        t0: steps({
          com: [
            [0, { alpha: 0, scale: 1.5 }],
            [0.4, { alpha: 1, scale: 1 }],
          ],
          disappearCom: [[0, { alpha: 0 }]],
        }),
        t1: steps({
          com: [
            [0, { alpha: 1 }],
            [0.5, { alpha: 0 }],
          ],
          disappearCom: [
            [0, { alpha: 1 }],
            [0.5, { alpha: 0 }],
          ],
        }),
      },
    },
    part('disappearCom', { w, h, alpha: 0 }, glow(w, { at: 'center' })),
    part(
      'com',
      { at: 'center', y, ...plate, pivot: [0.5, 0.5], controllers: { roleTypeC: 3 } },
      pill({ ...plate, solid: true }),
      text('', '装备最强', { style: 'label', size: 18, at: 'top', y: 6, w: 140, align: 'center', looks: { roleTypeC: { 2: { color: '#C5D2FF' } } } }),
      text('equipValue', '', { style: 'number', color: 'accent', at: 'top', y: 30, w: 140, align: 'center' }),
    ),
  )
}

/**
 * The rich text lies over the input, with 20 units free at either side, and lets taps through, or
 * they wouldn't reach the input.
 */
const ChatInput = bare(
  400,
  64,
  {},
  input('inputTxt', '和队友说点什么', { w: 400, size: 22 }),
  rich('title', '', { size: 22, at: 'left', x: 20, w: 360, touch: false }),
)

/**
 * The keys are names that loaders and `use` look up as strings, so renaming one means changing
 * those too. DuoFigure's still picture is about 421 wide and thus reaches beyond its box of 360.
 */
export const seatItems = {
  MuYanMark,
  RoomItemIcon,
  RoomItem,
  RoomItemEmpty,
  RoomItemBox: seat(TEAM, SEAT_HEIGHT, 'RoomItem', 'RoomItemEmpty'),
  RoomCustomItem,
  RoomCustomItemEmpty,
  RoomCustomItemBox: seat(CUSTOM, SEAT_HEIGHT, 'RoomCustomItem', 'RoomCustomItemEmpty'),
  DuoItem,
  DuoItemEmpty,
  DuoItemBox: seat(DUO, DUO_HEIGHT, 'DuoItem', 'DuoItemEmpty'),
  DuoFigure: bare(360, 400, { opaque: false }, figureBox(1.08, 170, 386)),
  MaxEquipsValue: badge(CUSTOM, 240, -30),
  MaxEquipsValue1: badge(DUO, DUO_HEIGHT, 0),
  MaxEquipsValue2: badge(CUSTOM, 240, 0),
  ChatInput,
}
