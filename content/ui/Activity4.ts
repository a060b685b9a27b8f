import { activityPage, taskItems, taskList } from './kit/activity'
import type { Place } from './kit/index'
import { banner, holder, progress, text, uiPackage } from './kit/index'

const ofRole: Place = { at: 'top-left', show: { roleType: ['1', '2'] } }

const count = (n: number, y: number) => [
  text(`labDesc${n}`, '', { style: 'label', x: 200, y, w: 250, ...ofRole }),
  progress(`prog${n}`, { x: 456, y: y + 7, w: 130, ...ofRole }),
  text(`labNum${n}`, '', { style: 'hint', x: 596, y, w: 50, ...ofRole }),
]

const MainUI = activityPage(
  { cut: { y: 480 } },
  banner({ accent: 'ember', emblem: 'call', title: '悬赏任务', sentence: '镇口的告示，点名要你来办', seed: 6 }),
  taskList(),
)

uiPackage('Activity4', {
  MainUI,
  ...taskItems(1036, {
    cells: 2,
    controllers: { roleType: ['0', '1', '2'] },
    more: [
      holder('roleImg', 320, 268, { x: 6, y: 2, scale: 0.34, ...ofRole }),
      holder('roleName', 96, 48, { x: 110, y: 28, scale: 0.8, ...ofRole }),
      ...count(1, 14),
      ...count(2, 54),
    ],
  }),
})
