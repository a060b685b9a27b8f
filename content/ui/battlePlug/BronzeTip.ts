/** One line of advice at the lower edge, for players with few stars. */
import { hudText } from '../kit/hud'
import { bare, icon } from '../kit/index'

const tip = (sign: string, words: string) =>
  bare(
    412,
    720,
    { opaque: false, touch: false },
    icon(sign, 22, 'accent', { at: 'bottom-left', x: 164, y: -17 }),
    hudText('', words, { at: 'bottom-left', x: 190, y: -15, w: 222, color: 'dim' }),
  )

export const items = { HumanTip: tip('key', '找到钥匙，去开同色玄关'), GhostTip: tip('ghost', '跟着脚印，守住玄关') }
