import { activityPage, BESIDE, panelHeading, sentence, underTitle } from './kit/activity'
import { banner, button, icon, panel, text, uiPackage, well } from './kit/index'

const camp = (name: string, words: string, sign: string, x: number) => [
  well({ x, y: 124, w: 270, h: 364 }, icon(sign, 112, undefined, { x: 79, y: 28 }), text('', words, { style: 'heading', y: 152, w: 270, align: 'center' })),
  button(`btnBox${name}`, '领取宝箱', { style: 'primary', icon: 'coffer', x: x + 25, y: 328, w: 220 }),
  button(`btnEnter${name}`, '前往探险', { x: x + 25, y: 404, w: 220 }),
]

const MainUI = activityPage(
  {},
  banner(
    { accent: 'jade', emblem: 'map', title: '新图探险', sentence: '没走过的路，提灯去看看', seed: 10, tall: true },
    underTitle(['labMS'], '月', ['labDS'], '日 至', ['labME'], '月', ['labDE'], '日'),
  ),
  panel(
    BESIDE,
    panelHeading('每个阵营各完成一场'),
    sentence({ x: 32, y: 72 }, { color: 'dim' }, '各得一只宝箱，内有', ['labGold', '1500'], '铜钱'),
    ...camp('Man', '五行者', 'human', 32),
    ...camp('Ghost', '审判者', 'ghost', 318),
    button('btnSuggest', '对新地图有话说？告诉我们', { style: 'link', at: 'bottom', y: -28 }),
  ),
)

uiPackage('Activity10', { MainUI })
