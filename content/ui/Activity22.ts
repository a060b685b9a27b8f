/*
 * Describes a page with two strength packs and a table of the values they raise. part1 holds the
 * banner and the cards, and part2 holds the table, whose rows come from values. Under both lies
 * bgCom, which takes no touches.
 */
import { activityPage, PAGE } from './kit/activity'
import { PACK_CELL, packCard } from './kit/activityFamilies'
import { area, banner, panel, part, rewardCell, slide, text, uiPackage } from './kit/index'

const CARD = { y: 184, w: 510, h: 280 }

/**
 * The argument first keeps the element names unique over both rows: the first camp gets comProp0
 * to comProp3 and the second, which starts at 4, gets comProp4 to comProp7. With a fifth name in
 * the first row, the second would have to start at 5. Columns are 216 apart, so the last one
 * stands at 168 + 648 = 816.
 */
const values = (camp: string, y: number, first: number, names: string[]) => [
  text('', camp, { style: 'heading', x: 28, y: y - 2 }),
  ...names.map((name, i) =>
    part(
      `comProp${first + i}`,
      { x: 168 + 216 * i, y, w: 200, h: 36, transitions: { t0: slide('bottom', 0.5, 12) } },
      text('', name, { color: 'dim' }),
      text(`txtProp${first + i}`, '', { style: 'number', color: 'good', x: 104, w: 80 }),
    ),
  ),
]

/** The code places both parts one below the other, on "bgCom". */
const MainUI = activityPage(
  { cut: { y: 300 } },
  area('bgCom', { ...PAGE, touch: false }),
  part(
    'part1',
    { w: PAGE.w, h: 480, opaque: false, cut: { x: 'even', y: 300 } },
    banner({ accent: 'ember', emblem: 'levelUp', title: '变强礼包', sentence: '两个阵营各一份，各限购一次', seed: 22 }),
    packCard(1, '五行变强礼包', CARD),
    packCard(2, '审判变强礼包', { ...CARD, x: 526 }),
  ),
  part(
    'part2',
    { y: 480, w: PAGE.w, h: 112, opaque: false, cut: { x: 'even' } },
    panel(
      { w: PAGE.w, h: 112 },
      ...values('五行者', 12, 0, ['移动速度', '灯光范围', '救援速度', '开箱速度']),
      ...values('审判者', 62, 4, ['移动速度', '灯光范围', '挥袖加快', '技能加快']),
    ),
  ),
)

uiPackage('Activity22', { MainUI, RewardCell: rewardCell(PACK_CELL) })
