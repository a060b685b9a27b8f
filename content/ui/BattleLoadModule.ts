/*
 * Builds the battle loading screen, where the scrolls of five humans and a ghost hang from a
 * curved string, and registers it with its related parts. One formula, stringAt, gives the height
 * for the drawn hooks and for the scrolls, so the two stay together when it changes.
 */
import { GhostRules, HandMoveAni, HumanRules, SpecialLoadUI } from './BattleLoadModule/rules'
import { GhostItem, LoadImgItem, LoadTxtItem, SEAT } from './BattleLoadModule/seats'
import { bare, brush, drawing, face, group, page, part, progress, screen, sealWord, steps, text, theme, uiPackage, use, veil } from './kit/index'
import { loadingScreen, refreshPanel } from './kit/loading'

const PITCH = 188
const TEAM = { x: 24, w: 4 * PITCH + SEAT.human }
const GHOST_X = 1040
/** Distance from the string down to a scroll. */
const DROP = 28

/** Height of the string at `x`; it hangs lower in the middle. */
const stringAt = (x: number) => Math.round(58 - 40 * ((x - 640) / 640) ** 2)
/**
 * Measured at the middle of a seat: the first human's is x 112, where the string is at 31, so the
 * scroll starts at 59; the third's is 488, which gives 56 + 28 = 84.
 */
const topOf = (x: number, w: number) => stringAt(x + w / 2) + DROP
const humanX = [0, 1, 2, 3, 4].map((i) => TEAM.x + i * PITCH)

function hanger(x: number, w: number): string {
  const [middle, y] = [x + w / 2, stringAt(x + w / 2)]
  const cord = `<path d="M${middle - w * 0.3} ${y + DROP}L${middle} ${y}L${middle + w * 0.3} ${y + DROP}" fill="none" stroke="${theme.brass[2]}" stroke-width="2"/>`
  return `${cord}<circle cx="${middle}" cy="${y}" r="4.5" fill="${theme.brass[1]}"/>`
}

/** By this much the string is longer than the smallest window on both sides. */
const BEYOND = 140
/**
 * The control point makes the curve match stringAt: with both ends at -1 it lies at 117, and the
 * middle of the curve at (-1 + 2 * 117 - 1) / 4 = 58.
 */
const string = drawing(
  1280 + 2 * BEYOND,
  96,
  `<g transform="translate(${BEYOND} 0)"><path d="M${-BEYOND} ${stringAt(-BEYOND)}Q640 ${116 - stringAt(-BEYOND)} ${1280 + BEYOND} ${stringAt(-BEYOND)}" fill="none" stroke="${theme.brass[3]}" stroke-width="3"/>${humanX.map((x) => hanger(x, SEAT.human)).join('')}${hanger(GHOST_X, SEAT.ghost)}</g>`,
  { density: 1 },
)

const stamp = steps({
  word: [
    [0, { scale: 2, alpha: 0 }],
    [0.35, { scale: 1, alpha: 1, ease: 'backOut' }],
  ],
})

/**
 * The string is shifted left by BEYOND and its content back by as much, so hooks and seats use the
 * same coordinates. Seats inside the group subtract TEAM.x for that reason.
 */
const UISkin = loadingScreen(
  {},
  face(string, { x: -BEYOND }),
  group('humanGroup', { x: TEAM.x, w: TEAM.w }, ...humanX.map((x, i) => use(`imgItem${i}`, 'LoadImgItem', { x: x - TEAM.x, y: topOf(x, SEAT.human) }))),
  part('vsCom', { x: 966, y: 270, w: 60, h: 60, transitions: { t0: stamp } }, part('word', { w: 60, h: 60, pivot: [0.5, 0.5] }, sealWord('战', 60))),
  use('ghostItem0', 'GhostItem', { x: GHOST_X, y: topOf(GHOST_X, SEAT.ghost) }),
  refreshPanel(),
)

/**
 * Fully visible from 0.3 to 2.4 seconds and gone at 2.9, which uncovers the seats again.
 */
const flourish = steps({
  '': [
    [0, { alpha: 0 }],
    [0.3, { alpha: 1 }],
    [2.4, { alpha: 1 }],
    [2.9, { alpha: 0 }],
  ],
})

/** Covers the seats of five players who have come together. */
const FiveBlackAni = bare(TEAM.w, 120, { opaque: false, transitions: { t0: flourish } }, veil(theme.night[0], 0.7), brush('五灯同明', 80, { at: 'center' }))

const SingleLoadUI = screen(
  {},
  page(),
  progress('bar', { at: 'bottom', y: -104, w: 680, h: 26 }),
  text('title', '加载中0%', { style: 'label', size: 22, at: 'bottom', y: -64, w: 680, align: 'center' }),
)

uiPackage('BattleLoadModule', { UISkin, LoadImgItem, LoadTxtItem, GhostItem, FiveBlackAni, HumanRules, GhostRules, SpecialLoadUI, HandMoveAni, SingleLoadUI })
