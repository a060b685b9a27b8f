import { activityPage, oneKeyButton, taskItems, taskList, testerButtons } from './kit/activity'
import { banner, holder, tag, uiPackage } from './kit/index'

const special = { show: { specReward: 1 } }

const MainUI = activityPage(
  { cut: { y: 480 } },
  banner({ accent: 'lake', emblem: 'kite', title: '成长之路', sentence: '升角色，打对局，每一步都有奖励', seed: 3 }, oneKeyButton()),
  taskList(),
  testerButtons({ dbgReset: '重置' }),
)

uiPackage('Activity3', {
  MainUI,
  ...taskItems(1036, {
    cells: 2,
    controllers: { specReward: 2 },
    more: [tag('', '特别奖励', 'news', { x: 466, y: 34, ...special }), holder('specRewardCom', 76, 76, { x: 570, y: 10, ...special })],
  }),
})
