/** How to read the minimap, for the first seconds of a battle. */
import { hudText, plate } from '../kit/hud'
import { bare, fade, icon } from '../kit/index'

/** Free for the buttons at the screen's edge, where code puts the card. */
const BUTTONS = 76

/** It ends above the things to pick up. */
const card = (...lines: [sign: string, words: string][]) =>
  bare(
    300 + BUTTONS,
    200,
    { opaque: false, touch: false, transitions: { t0: fade(0, 1), t1: fade(1, 0) } },
    plate({ w: 288, h: 128 }),
    hudText('', '看左上角的小地图', { x: 16, y: 6, size: 20, color: 'accent' }),
    ...lines.flatMap(([sign, words], i) => [icon(sign, 22, 'main', { x: 16, y: 39 + 28 * i }), hudText('', words, { x: 50, y: 38 + 28 * i })]),
  )

export const items = {
  humanMapUI: card(['human', '数字是看得见的队友'], ['coffer', '找到的玄关会留在图上'], ['signal', '点一下，给队友发标记']),
  ghostMapUI: card(['human', '看见的五行者会被标出'], ['coffer', '留意正在开启的玄关'], ['exposed', '红色警示处有人暴露']),
}
