/** How the entries of the mode selection look, by their id. */
import { SelectModeID } from '#common/define/Enums'
import { FREE_MATCH } from './tables/rows/selectMode'
import type { accents } from './ui/kit/theme'

interface ModeLook {
  name: string
  sentence: string
  /**
   * A key of the theme's accents, so a misspelt one fails the type check.
   */
  accent: keyof typeof accents
  icon: string
  /** Those who stand in its picture. */
  skins: number[]
}

/**
 * Typed by any number, so the compiler won't notice a mode without an entry; looking one up yields
 * undefined. `FREE_MATCH` comes from the table's rows, not from the enum: if it equalled one of
 * the enum's ids, the later entry here would replace the earlier one.
 */
export const modeLooks: Record<number, ModeLook> = {
  [SelectModeID.match5v1]: { name: '段位赛', sentence: '每一局都算数，一步步走到长明王者', accent: 'gold', icon: 'rank', skins: [10101, 10501, 30801] },
  [SelectModeID.placeGameHuman]: { name: '训练馆', sentence: '送角色去修行，回来时更有本事', accent: 'jade', icon: 'gym', skins: [10201, 10501] },
  [SelectModeID.battlegroundHuman]: { name: '菁英选拔', sentence: '两人一队，留到最后的灯才算赢', accent: 'teal', icon: 'achieve', skins: [10301, 10401] },
  [SelectModeID.custom]: { name: '自定义', sentence: '自己选地图、排座位，和朋友开一局', accent: 'violet', icon: 'friends', skins: [10201, 10301, 30201] },
  [SelectModeID.hunting]: { name: '幽分狩猎', sentence: '轮流躲藏与狩猎，总分高的队伍获胜', accent: 'moon', icon: 'ghost', skins: [30101, 30801] },
  [FREE_MATCH]: { name: '自由赛', sentence: '五盏灯找钥匙出镇，一位审判者来追', accent: 'ember', icon: 'human', skins: [10401, 10101, 30101] },
}
