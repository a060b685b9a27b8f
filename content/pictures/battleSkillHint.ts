/** What the hint card shows: the `url` of the table "skillHint". */
import { iconWithShade } from '#content/ui/kit/iconArt'
import { lettering } from '#content/ui/kit/lettering'
import { sheet } from '#content/ui/kit/signs'
import { theme } from '#content/ui/kit/theme'

/**
 * Lines sit 28 apart from 74, so two end up at 74 and 102; a third, at 130, would fall below the
 * card's 126.
 */
const card = (sign: string, title: string, ...lines: string[]) =>
  sheet(
    300,
    126,
    iconWithShade(sign, 16, 34, 60) +
      lettering(title, 22, 188, 40, theme.words.accent) +
      lines.map((line, i) => lettering(line, 18, 188, 74 + 28 * i, theme.words.main)).join(''),
  )

export default {
  ghost301: card('grasp', '小心残灯', '鬼手会把人定住', '别沿着直线跑'),
  ghost302: card('web', '小心冷烛', '留意脚下和四周', '别在一处久留'),
  ghost308: card('unseen', '小心夜巡', '他会隐身，还能穿门', '看不见也可能在身边'),
}
