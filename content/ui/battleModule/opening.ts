/** The opening pass: each side's goal, the curtain, the start sign. The signs have their origin in their middle. */

import { skinLooks } from '#content/skinLooks'
import { BY_CENTRE, hudText, plate } from '../kit/hud'
import type { Box, Place } from '../kit/index'
import { bare, brush, drawing, face, figure, glow, part, screen, steps, theme } from '../kit/index'
import type { Steps } from '../kit/motion'
import { box, disc } from '../kit/svg'

const { night, brass, camp } = theme

/** Appears with a bounce, and disappears after `seconds`. */
const comeAndGo = (child: string, seconds: number, from: number) =>
  steps({
    [child]: [
      [0, { scale: from, alpha: 0 }],
      [0.3, { scale: 1, alpha: 1, ease: 'backOut' }],
      [seconds - 0.2, { alpha: 1 }],
      [seconds, { alpha: 0 }],
    ],
  })

/** Low on the screen, so that the role whom the camera shows stays in view. */
const goal = (side: string, color: string, aim: string, how: string, portrait: Box) =>
  bare(
    0,
    0,
    { touch: false, transitions: { show: comeAndGo('card', 2.65, 0.8) }, auto: ['show'] },
    part(
      'card',
      { ...BY_CENTRE, y: 220, w: 700, h: 160 },
      plate({ w: 700, h: 160 }),
      portrait,
      hudText('', side, { x: 190, y: 16, w: 480, style: 'heading', size: 26, color }),
      hudText('', aim, { x: 190, y: 54, w: 480, style: 'title', size: 36 }),
      hudText('', how, { x: 190, y: 110, w: 490, size: 20, color: 'dim' }),
    ),
  )

const FEET: Place = { x: 84, y: 146 }
const HumanGoalAnim = goal('五行者的目标', camp.human, '开启任意三座玄关', '寻找钥匙，救起倒地的同伴，别被追上', figure(skinLooks[10101], 0.56, FEET))
const GhostGoalAnim = goal('审判者的目标', camp.ghost, '击倒所有五行者', '守住玄关，按金木水火土的顺序处决他们', figure(skinLooks[30101], 0.56, FEET))

// --- the curtain: two leaves of a gate, wide enough for the widest screen

const LEAF = { w: 1600, h: 1080 }
const wood = drawing(8, 8, box(0, 0, 8, 8, 0, `${night[2]} > ${night[0]}`))
const edge = drawing(8, 8, box(0, 0, 8, 8, 0, `${brass[0]} > ${brass[2]}`))
const knocker = drawing(96, 96, disc(48, 48, 46, 'none', { line: `${brass[0]} > ${brass[2]}`, width: 7 }) + disc(48, 14, 13, `${brass[0]} > ${brass[2]}`))

/** A leaf of the curtain; `side` is -1 for the left one. Its origin is the middle of the screen. */
const leaf = (name: string, side: number) =>
  part(
    name,
    { at: 'center', w: 0, h: 0 },
    face(wood, { ...BY_CENTRE, ...LEAF, x: (side * LEAF.w) / 2 }),
    face(edge, { ...BY_CENTRE, w: 4, h: LEAF.h, x: side * 3 }),
    face(knocker, { ...BY_CENTRE, x: side * 84 }),
  )

function swing(from: number, to: number, ease: string) {
  const track = (side: number): Steps => [
    [0, { x: side * from }],
    [0.4, { x: side * to, ease }],
  ]
  return steps({ left: track(-1), right: track(1) })
}

const CurtainAnim = screen(
  { touch: false, transitions: { close: swing(LEAF.w, 0, 'quadOut'), open: swing(0, LEAF.w, 'quadIn') } },
  leaf('left', -1),
  leaf('right', 1),
)

// --- the start sign: a page for each `startMcType` of the instance table

const SIGNS = ['夜行开始', '乱斗开始', '狩猎开始']

const StartMc = bare(
  0,
  0,
  { touch: false, transitions: { show: comeAndGo('startMc', 1, 1.6) }, auto: ['show'] },
  part(
    'startMc',
    { w: 0, h: 0, y: -150, controllers: { type: SIGNS.length } },
    glow(420, { ...BY_CENTRE, alpha: 0.5 }),
    ...SIGNS.map((words, page) => brush(words, 110, { ...BY_CENTRE, show: { type: page } })),
  ),
)

export const items = { HumanGoalAnim, GhostGoalAnim, CurtainAnim, StartMc }
