import { feetHolder, sentence } from './kit/activity'
import { campSkinPage, goalTick } from './kit/activityFamilies'
import { icon, part, text, uiPackage, well } from './kit/index'

const goal = (camp: string, name: string, sign: string, y: number) =>
  well(
    { x: 32, y, w: 556, h: 120 },
    goalTick(`cbox${camp}`, { x: 20, y: 28 }),
    icon(sign, 56, undefined, { x: 72, y: 32 }),
    sentence({ x: 144, y: 43 }, {}, `作为${name}获胜`, [`txt${camp}WinCnt`, '5/5'], '场'),
    part(
      `lbl${camp}WinCnt`,
      { as: 'label', x: 456, y: 36, w: 80, h: 48, controllers: { finished: 2 } },
      text('title', '0', { style: 'title', w: 80, align: 'center', color: 'dim', looks: { finished: { 1: { color: '#7FD79A' } } } }),
    ),
  )

const ActivityUI = campSkinPage(
  { accent: 'gold', title: '新秀之礼', sentence: '两边都赢几场，秋山归你', seed: 15 },
  [feetHolder('dbContainer')],
  goal('Human', '五行者', 'human', 76),
  goal('Ghost', '审判者', 'ghost', 208),
)

uiPackage('Activity15', { ActivityUI })
