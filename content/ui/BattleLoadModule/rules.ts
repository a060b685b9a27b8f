/** The screen of beginners: the rules of each side on cards. */

import type { Box, Place } from '../kit/index'
import { bare, glow, holder, icon, list, loop, page, part, screen, seal, steps, text, theme } from '../kit/index'
import { exitButton, loadingFoot, refreshPanel, STAGES, scroll } from '../kit/loading'
import { stage } from '../kit/results'
import type { accents } from '../kit/theme'

/**
 * The accent must be a key of accents, which the compiler checks. The sign is any string, so a
 * misspelt icon name passes.
 */
type Rule = [accent: keyof typeof accents, sign: string, title: string, words: string]

/**
 * The words are broken by hand and have 336 - 2 * 16 = 304 units of width on a card. The list
 * order is the order of the cards from left to right.
 */
const HUMAN_RULES: Rule[] = [
  ['gold', 'key', '寻找钥匙', '钥匙藏在镇上的钥匙箱里，\n每把只能开同色的玄关。'],
  ['lake', 'ghost', '躲开审判者', '心跳越急，他离你越近。\n绕过墙角，或藏进草丛。'],
  ['ember', 'relight', '救起队友', '队友的灯灭了？\n靠近他，就能重新点亮。'],
  ['jade', 'coffer', '开启玄关', '带着钥匙开启玄关，\n全队开满三座就能获胜。'],
]
const GHOST_RULES: Rule[] = [
  ['moon', 'track', '循迹追踪', '足迹和开玄关的响动，\n都会暴露五行者。'],
  ['plum', 'attack', '击倒五行者', '贴近再出手，\n打灭他们的灯。'],
  ['violet', 'elementCycle', '认准五行', '处决按金木水火土的顺序，\n先弄清轮到了谁。'],
  ['teal', 'coffer', '守住玄关', '他们开满三座就会逃走，\n别让灯火离开小镇。'],
]

/**
 * The pitch counts from one left edge to the next, which leaves 360 - 336 = 24 between cards.
 */
const CARD = { w: 336, h: 440, pitch: 360 }

function card([accent, sign, title, words]: Rule, i: number): Box {
  const { w, h } = CARD
  return part(
    '',
    { at: 'top-left', x: i * CARD.pitch, w, h },
    scroll(w, h, accent),
    icon(sign, 140, undefined, { at: 'top', y: 96 }),
    text('', title, { style: 'heading', y: 306, w, align: 'center' }),
    text('', words, { size: 20, color: 'dim', x: 16, y: 352, w: w - 32, align: 'center' }),
  )
}

/**
 * The last card adds its width without a gap: four rules give 3 * 360 + 336 = 1416, more than the
 * 1256 of the list, which therefore scrolls.
 */
const cards = (rules: Rule[]) => bare(CARD.pitch * (rules.length - 1) + CARD.w, CARD.h, { opaque: false }, ...rules.map(card))
export const HumanRules = cards(HUMAN_RULES)
export const GhostRules = cards(GHOST_RULES)

/** The cards go on beyond the right edge of a narrow screen, and stand in the middle of a wide one. */
function rules(name: string, item: string, place: Place): Box {
  // The whole set of cards is a single row of the list. The place is spread last, so a caller can
  // override any setting above it.
  return list(name, item, {
    x: 24,
    y: 104,
    w: 1256,
    h: CARD.h,
    axis: 'x',
    align: 'center',
    select: 'none',
    scroll: { bars: 'none' },
    rows: { cards: '' },
    ...place,
  })
}

/**
 * A title and its list must name the same roleTypeC pages. The human pair covers none, human and
 * other, the ghost pair the remaining page, so one pair is shown on each of the four.
 */
export const SpecialLoadUI = screen(
  { cut: { x: 640 }, controllers: { btnC: STAGES, roleTypeC: ['none', 'human', 'ghost', 'other'] } },
  page(),
  seal('rules', 48, { x: 24, y: 24 }),
  text('', '五行者须知', { style: 'title', x: 88, y: 23, show: { roleTypeC: ['none', 'human', 'other'] } }),
  text('', '审判者须知', { style: 'title', x: 88, y: 23, show: { roleTypeC: 'ghost' } }),
  stage(
    rules('imgList', 'HumanRules', { show: { roleTypeC: ['none', 'human', 'other'] } }),
    rules('imgGhostList', 'GhostRules', { show: { roleTypeC: 'ghost' } }),
  ),
  holder('linePos', 520, 110, { at: 'top', y: -32 }),
  ...loadingFoot(),
  exitButton(),
  refreshPanel(),
)

/**
 * The hand travels 200 to the left, from x 200 to the edge of its 320-wide root. It fades out at
 * the end and in at the start, so the jump back in the loop isn't seen.
 */
const swipe = steps({
  hand: [
    [0, { x: 0, alpha: 0 }],
    [0.2, { x: 0, alpha: 1 }],
    [1.1, { x: -200, alpha: 1, ease: 'sineInOut' }],
    [1.4, { x: -200, alpha: 0 }],
  ],
})

export const HandMoveAni = bare(
  320,
  120,
  { opaque: false, transitions: { swipe: loop(swipe) }, auto: ['swipe'] },
  part('hand', { x: 200, w: 120, h: 120 }, glow(120, {}, theme.night[0]), icon('use', 80, theme.paper[0], { at: 'center' })),
)
