/** The status bar, and the small things that the HUD root shows by itself. */
import { hudText, plate } from '../kit/hud'
import { bare, icon, list, pill, rich, row, screen, slip, text, theme, use, veil } from '../kit/index'

/**
 * An empty cell as large as one place in the list of BattleStatusUI, which refers to it by its key
 * in items.
 */
const BattleStatusComp = bare(46, 46, {})

/**
 * The name ends at 192, where the countdown begins, and both the countdown and the description end
 * at 284, which leaves the same margin of 16 on either side. A long description shrinks to fit its
 * box.
 */
const BattleStatusTips = bare(
  300,
  132,
  { controllers: { c1: ['lasting', 'timed'] } },
  plate({ at: 'fill' }),
  text('nameTxt', '', { style: 'heading', size: 22, color: 'accent', x: 16, y: 10, w: 176 }),
  text('cdTxt', '', { style: 'hint', x: 192, y: 12, w: 92, align: 'right', show: { c1: 'timed' } }),
  rich('descTxt', '', { size: 18, x: 16, y: 44, w: 268, h: 80, shrink: true }),
)

/**
 * The tips start hidden. Their pivot is the lower right corner, placed at the right end of the
 * first cell.
 */
const BattleStatusUI = bare(
  46,
  46,
  { opaque: false },
  list('list', 'BattleStatusComp', { at: 'fill', w: 46, h: 46, axis: 'x', gap: 0, scroll: false, select: 'none' }),
  use('tips', BattleStatusTips, { x: 46, y: 0, pivot: [1, 1, 1], hidden: true }),
)

/** Placed by the middle of its lower edge, which lies well above the given place. */
const roleTalk = bare(
  0,
  0,
  { opaque: false },
  slip({ x: -120, y: -136, w: 240, h: 72 }),
  text('talkTxt', '', { size: 18, color: theme.ink[0], x: -106, y: -127, w: 212, h: 56, align: 'center', shrink: true }),
)

const BattleHuntingChangeSkinTimeUI = bare(96, 64, { opaque: false }, hudText('numTxt', '', { size: 44, color: 'accent', w: 96, h: 64, align: 'center' }))

/**
 * Makes five texts in a row, named txt0 to txt4 or desc0 to desc4, so that a sentence can be put
 * together from pieces. The gap is 0, so any space between pieces has to be in their texts.
 */
const pieces = (name: string, y: number) => row({ y, gap: 0, live: true }, ...[0, 1, 2, 3, 4].map((i) => hudText(`${name}${i}`)))
const BattlePromptTxt = bare(300, 52, { opaque: false }, pieces('txt', 0), pieces('desc', 26))

/**
 * The veil dims the game behind the notice.
 */
const focusoutUI = screen(
  { opaque: false },
  veil(theme.veil[0], 0.4),
  pill(
    { at: 'center', y: -120, w: 340, h: 64, solid: true },
    icon('use', 32, 'accent', { at: 'left', x: 26 }),
    text('', '点击画面，继续游戏', { size: 24, at: 'left', x: 74 }),
  ),
)

export const items = { BattleStatusUI, BattleStatusComp, BattleStatusTips, roleTalk, BattleHuntingChangeSkinTimeUI, BattlePromptTxt, focusoutUI }
