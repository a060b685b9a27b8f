/*
 * Describes a growth page with a list of tasks under a banner that holds the one-key button. Its
 * rows are the usual taskRow with a specReward controller added, whose page 1 brings up a tag and
 * the places for a special reward.
 */
import { activityPage, BELOW, oneKeyButton, testerButtons } from './kit/activity'
import { banner, holder, list, rewardPlace, tag, taskRow, uiPackage } from './kit/index'

/**
 * Shared by the tag and both holders, so that they come and go together. The holders lie on the
 * same spot at (570, 10), and only specRewardBox is optional.
 */
const special = { show: { specReward: 1 } }

const MainUI = activityPage(
  { cut: { y: 480 } },
  banner({ accent: 'lake', emblem: 'kite', title: '成长之路', sentence: '升角色，打对局，每一步都有奖励', seed: 3 }, oneKeyButton()),
  list('taskList', 'TaskListItem', { select: 'none', ...BELOW }),
  testerButtons({ dbgReset: '重置' }),
)

uiPackage('Activity3', {
  MainUI,
  ItemBox: rewardPlace(),
  TaskListItem: taskRow('ItemBox', BELOW.w, {
    cells: 2,
    controllers: { specReward: 2 },
    more: [
      tag('', '特别奖励', 'news', { x: 466, y: 34, ...special }),
      ...['specRewardBox', 'specRewardCom'].map((name) => holder(name, 76, 76, { optional: name === 'specRewardBox', x: 570, y: 10, ...special })),
    ],
  }),
})
