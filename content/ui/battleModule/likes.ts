/** Likes at a portrait: the invitation on it, and the count below it. */
import { hudDisc, hudText } from '../kit/hud'
import { bare, glow, icon, loop, part, pop, pulse, steps, theme } from '../kit/index'

/**
 * The track names the part `bubble` of BattleLikeCom, so the two names must stay equal. It ends
 * with the bubble at alpha 0, and its first key sets scale and alpha back to 1 for the next play.
 */
const answer = steps({
  bubble: [
    [0, { scale: 1, alpha: 1 }],
    [0.2, { scale: 1.35, alpha: 1, ease: 'backOut' }],
    [0.7, { scale: 1.5, alpha: 0 }],
  ],
})

/**
 * The bubble is shown by page numbers, 1 to 4, which is every page but `none`, while the icons go
 * by page names. Reordering the pages of `c1` would therefore upset the bubble alone.
 */
const BattleLikeCom = bare(
  72,
  72,
  { opaque: false, controllers: { c1: ['none', 'like', 'thanks', 'liked', 'thanked'] }, transitions: { t0: pop('in', 'bubble'), t1: answer } },
  part(
    'bubble',
    { at: 'center', w: 52, h: 52, pivot: [0.5, 0.5], show: { c1: [1, 2, 3, 4] }, transitions: { call: loop(pulse('light')) }, auto: ['call'] },
    glow(110, { at: 'center', alpha: 0.9, pivot: [0.5, 0.5] }, theme.lamp[1], 'light'),
    hudDisc(52, 'amber'),
  ),
  icon('like', 30, theme.inkOnLamp, { at: 'center', show: { c1: 'like' } }),
  icon('charm', 30, theme.inkOnLamp, { at: 'center', show: { c1: 'thanks' } }),
  icon('confirm', 30, theme.inkOnLamp, { at: 'center', show: { c1: ['liked', 'thanked'] } }),
)

/**
 * The pages `none`, `like` and `reply` share one sign, and `thanks` puts another in the same
 * place. Number, sign and count stand in fixed columns from x 6, 28 and 50.
 */
const countLine = (color: string) =>
  bare(
    90,
    25,
    { opaque: false, controllers: { typeC: ['none', 'like', 'thanks', 'reply'] } },
    hudText('txtNum', '', { x: 6, w: 20, h: 25, align: 'center', color }),
    icon('like', 20, color, { x: 28, y: 2, show: { typeC: ['none', 'like', 'reply'] } }),
    icon('charm', 20, color, { x: 28, y: 2, show: { typeC: 'thanks' } }),
    hudText('txtCount', '', { x: 50, w: 38, h: 25, color }),
  )

/**
 * BattleLikeCountCom is empty: its height of 50 is room for two count lines of 25.
 */
export const items = {
  BattleLikeCom,
  BattleLikeCountCom: bare(90, 50, { opaque: false }),
  BattleLikeCountItem: countLine('main'),
  BattleLikeCountNobleItem: countLine('accent'),
}
