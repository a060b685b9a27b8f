/** The hints of a player's first battleground. They are drawn low, where they leave the prompts free. */
import { bare, uiPackage } from './kit/index'
import type { Lesson } from './kit/lessonCard'
import { lessonCard } from './kit/lessonCard'

const HINTS: Lesson[] = [
  ['map', '毒雾快来了', '去小地图上的蓝色战术区'],
  ['relight', '队友倒地了', '走到他身边，把他救起'],
  ['firework', '对手就在附近', '用手里的道具攻击他'],
  ['coffer', '先找件道具', '打开带问号的箱子看看'],
  ['poison', '你在毒雾里', '快进入蓝色战术区'],
]

const UISkin = bare(
  300,
  120,
  { opaque: false, touch: false, controllers: { c1: HINTS.length } },
  ...HINTS.map((hint, page) => lessonCard(hint, { x: 16, y: 98, w: 284, h: 70, show: { c1: page } })),
)

uiPackage('BattlegroundGuide', { UISkin })
