import { activityPage, BELOW, below } from './kit/activity'
import { packCard } from './kit/activityFamilies'
import { banner, grid, part, rewardCell, slide, text, uiPackage } from './kit/index'

const CARD = { w: 510, h: BELOW.h }

/** `first`: the number in the name of the first child. */
const values = (first: number, names: string[]) =>
  grid(
    { columns: 2, x: 56, y: 208, gap: 12 },
    ...names.map((name, i) =>
      part(
        `comProp${first + i}`,
        { w: 196, h: 36, transitions: { t0: slide('bottom', 0.5, 12) } },
        text('', name, { color: 'dim' }),
        text(`txtProp${first + i}`, '', { style: 'number', color: 'good', x: 104, w: 80 }),
      ),
    ),
  )

const MainUI = activityPage(
  { cut: { y: 480 } },
  banner({ accent: 'ember', emblem: 'levelUp', title: '进阶礼包', sentence: '两个阵营各一份，各限购一次', seed: 22 }),
  below(
    packCard(1, '五行变强礼包', CARD, values(0, ['移动速度', '灯光范围', '救援速度', '开箱速度'])),
    packCard(2, '审判变强礼包', { ...CARD, x: 526 }, values(4, ['移动速度', '感知范围', '攻击恢复', '技能范围'])),
  ),
)

uiPackage('Activity22', { MainUI, RewardCell: rewardCell(96) })
