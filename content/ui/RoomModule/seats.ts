/** Seats and what lies on them. */
import type { Box, Part, Place } from '../kit/index'
import { bare, button, chosen, glow, holder, icon, input, part, pill, redDot, rich, ring, steps, tag, text, tile, use, well } from '../kit/index'
import { face } from '../kit/pictures'
import { panelFace } from '../kit/surfaces'

const SEAT_HEIGHT = 400
/** Size of the pictures behind figures. */
const BACKDROP = { w: 246, h: 424 }
const FIGURE = { w: 320, h: 268, feet: 252 }

/** A holder for a skin, whose feet stand on `x`, `y`. Still pictures are drawn at 0.82 of a skeleton's size. */
export function figureBox(scale: number, x: number, y: number): Box {
  const still = scale / 0.82
  const feet = { x: (FIGURE.w / 2) * still, y: FIGURE.feet * still }
  return part(
    'dbBox',
    { x: x - feet.x, y: y - feet.y, w: FIGURE.w * still, h: FIGURE.h * still, opaque: false, touch: false },
    holder('flowBox', 1, 1, feet),
    holder('box', FIGURE.w, FIGURE.h, { scale: still }),
    holder('pos', 1, 1, { ...feet, scale }),
  )
}

const MARKS = { isMe: 2, prepare: 2, owner: 2, close: 2, offLineC: 3 }

function stateWord(words: string, kind: 'time' | 'plain' | 'done', show: Place['show']): Box {
  return tag('', words, kind, { at: 'bottom', y: -12, w: 112, show })
}

function marks(w: number, h: number): Box[] {
  return [
    part('userBox', { x: 16, y: 16, w: 52, h: 52 }),
    icon('owner', 32, undefined, { at: 'top-right', x: -12, y: 16, show: { owner: 1 } }),
    button('closeBtn', '', { style: 'bare', mark: 'close', at: 'top-right', y: 4, w: 56, h: 56, show: { close: 1 } }),
    holder('namePos', 120, 48, { x: w / 2 - 40, y: 18, scale: 0.75 }),
    text('nameTxt', '', { style: 'label', size: 22, at: 'bottom', y: -98, w: w - 16, align: 'center' }),
    holder('starComp', 260, 96, { x: w / 2 - 70, y: h - 100, scale: 0.6, touch: false }),
    stateWord('房主', 'time', { owner: 1, offLineC: 0 }),
    stateWord('已点灯', 'done', { prepare: 1, offLineC: 0 }),
    stateWord('未准备', 'plain', { owner: 0, prepare: 0, offLineC: 0 }),
    stateWord('房主离线', 'plain', { offLineC: 1 }),
    stateWord('离线', 'plain', { offLineC: 2 }),
    chosen({ x: -4, y: -4, w: w + 8, h: h + 8, show: { isMe: 1 }, touch: false }),
  ]
}

function fullCard(w: number, controllers: Part['controllers'], behind: Box[], ...more: Box[]): Box {
  return bare(
    w,
    SEAT_HEIGHT,
    { controllers: { ...MARKS, muYanC: 2, ...controllers } },
    face(panelFace(SEAT_HEIGHT), { at: 'fill' }),
    ...behind,
    figureBox(w > 200 ? 0.72 : 0.66, w / 2 - 8, 270),
    holder('titleIcon', 44, 44, { x: 14, y: 72 }),
    part('muYanLoader', { at: 'top-right', x: -8, y: 64, w: 44, h: 44, show: { muYanC: 1 } }, icon('sense', 32, undefined, { at: 'center' })),
    ...marks(w, SEAT_HEIGHT),
    use('itemIcon', 'RoomItemIcon', { x: 8, y: 208 }),
    ...more,
  )
}

const TEAM = 232
const CUSTOM = 192
const DUO = 232
const DUO_HEIGHT = 200

const RoomItem = fullCard(TEAM, {}, [holder('roleBgBox', BACKDROP.w, BACKDROP.h, { x: 2, y: 2, scale: (TEAM - 4) / BACKDROP.w, alpha: 0.9 })])

const RoomCustomItem = fullCard(
  CUSTOM,
  { isAI: 2, showTitleC: 2, gameStatusC: 2 },
  [glow(CUSTOM, { y: 90, alpha: 0.2 })],
  part(
    'nameLabel',
    { as: 'button', at: 'bottom', y: -86, w: CUSTOM, h: 52, show: { isAI: 1 } },
    text('title', '', { hidden: true }),
    icon('edit', 20, 'accent', { at: 'right', x: -12 }),
  ),
  tag('', '游戏中', 'news', { at: 'top', y: 64, show: { gameStatusC: 1 } }),
)

const DuoItem = bare(
  DUO,
  DUO_HEIGHT,
  { controllers: { ...MARKS, showNameC: 2 } },
  face(panelFace(DUO_HEIGHT), { at: 'fill' }),
  ...marks(DUO, DUO_HEIGHT),
  holder('titleIcon', 36, 36, { x: 8, y: 152 }),
)

function vacancy(w: number, h: number): Box {
  const show = { isNewPlayerC: 0 }
  return bare(
    w,
    h,
    { controllers: { isNewPlayerC: 2 } },
    well({ at: 'fill', w, h }),
    ring(76, { at: 'center', y: -34, alpha: 0.6, show }),
    text('', '+', { style: 'title', size: 44, color: 'accent', at: 'center', y: -37, w: 60, align: 'center', show }),
    text('', '邀请好友', { style: 'heading', size: 22, color: 'accent', at: 'center', y: 30, w: 160, align: 'center', show }),
    text('', '空位', { style: 'hint', at: 'bottom', y: -14, w: 100, align: 'center' }),
  )
}

const RoomCustomItemEmpty = bare(
  CUSTOM,
  SEAT_HEIGHT,
  { controllers: { owner: 2, camp: 2 } },
  well({ at: 'fill', w: CUSTOM, h: SEAT_HEIGHT }),
  icon('human', 64, 'dim', { at: 'top', y: 56, alpha: 0.5, show: { camp: 0 } }),
  icon('ghost', 64, 'dim', { at: 'top', y: 56, alpha: 0.5, show: { camp: 1 } }),
  button('btnBattle', '坐这里', { at: 'top', y: 168, w: 160, h: 56 }),
  button('btnRobot', '加机器人', { at: 'top', y: 240, w: 160, h: 56, show: { owner: 1 } }),
  text('', '五行者', { style: 'hint', at: 'bottom', y: -14, w: 100, align: 'center', show: { camp: 0 } }),
  text('', '审判者', { style: 'hint', at: 'bottom', y: -14, w: 100, align: 'center', show: { camp: 1 } }),
)

function seat(w: number, h: number, card: string, empty: string): Box {
  return bare(w, h, { controllers: { isNoEmpty: 3 } }, use('vacancy', empty, { show: { isNoEmpty: 1 } }), use('card', card, { show: { isNoEmpty: 2 } }))
}

const RoomItemIcon = tile(
  '',
  { w: 60, h: 60, controllers: { empty: 2, isRedC: 2 } },
  well({ at: 'fill', w: 60, h: 60 }),
  icon('bag', 32, 'dim', { at: 'center', show: { empty: 0 } }),
  holder('bgBox', 110, 110, { scale: 60 / 110, show: { empty: 1 } }),
  holder('box', 110, 110, { scale: 60 / 110 }),
  redDot({ at: 'top-right', x: 6, y: -6, show: { isRedC: 1 } }),
)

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

const ChatInput = bare(
  400,
  64,
  {},
  input('inputTxt', '和队友说点什么', { w: 400, size: 22 }),
  rich('title', '', { size: 22, at: 'left', x: 20, w: 360, touch: false }),
)

export const seatItems = {
  RoomItemIcon,
  RoomItem,
  RoomItemEmpty: vacancy(TEAM, SEAT_HEIGHT),
  RoomItemBox: seat(TEAM, SEAT_HEIGHT, 'RoomItem', 'RoomItemEmpty'),
  RoomCustomItem,
  RoomCustomItemEmpty,
  RoomCustomItemBox: seat(CUSTOM, SEAT_HEIGHT, 'RoomCustomItem', 'RoomCustomItemEmpty'),
  DuoItem,
  DuoItemEmpty: vacancy(DUO, DUO_HEIGHT),
  DuoItemBox: seat(DUO, DUO_HEIGHT, 'DuoItem', 'DuoItemEmpty'),
  DuoFigure: bare(320, 360, { opaque: false }, glow(320, { y: 30, alpha: 0.18 }), figureBox(1.15, 140, 346)),
  MaxEquipsValue: badge(CUSTOM, 240, -30),
  MaxEquipsValue1: badge(DUO, DUO_HEIGHT, 0),
  MaxEquipsValue2: badge(CUSTOM, 240, 0),
  ChatInput,
}
