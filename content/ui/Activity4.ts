/*
 * Builds a page with a list of bounty tasks and registers two kinds of row for it. The list names
 * no default row, so the choice between LoginCom and TaskCom is left to whoever fills it.
 */
import { activityPage, BELOW } from './kit/activity'
import { banner, holder, list, named, progress, rewardCell, taskRow, text, uiPackage } from './kit/index'

const MainUI = activityPage(
  { cut: { y: 480 } },
  banner({ accent: 'ember', emblem: 'call', title: '悬赏任务', sentence: '镇口的告示，每周一更新', seed: 6 }),
  list('lstTask', '', { select: 'none', ...BELOW }),
)

/**
 * Shared by both rows, so a change here reaches LoginCom and TaskCom alike. The order of pages
 * fixes the page numbers of c1.
 */
const row: Parameters<typeof taskRow>[2] = {
  cells: 2,
  names: { bonusList: 'lstBonus', state: 'c1' },
  pages: ['claimable', 'unreached', 'claimed'],
  isTitleOptional: true,
}

const count = (n: number, y: number) => [
  text(`labDesc${n}`, '', { style: 'label', x: 200, y, w: 250 }),
  progress(`prog${n}`, { x: 456, y: y + 7, w: 130 }),
  text(`labNum${n}`, '', { style: 'hint', x: 596, y, w: 50 }),
]

const TaskCom = taskRow('RewardCell', BELOW.w, {
  ...row,
  controllers: { roleType: named('1', '2') },
  more: [
    holder('roleImg', 224, 188, { x: 6, y: 2, scale: 0.486 }),
    holder('roleName', 96, 48, { x: 110, y: 28, scale: 0.8 }),
    ...count(1, 14),
    ...count(2, 54),
  ],
})

uiPackage('Activity4', { MainUI, LoginCom: taskRow('RewardCell', BELOW.w, row), TaskCom, RewardCell: rewardCell() })
