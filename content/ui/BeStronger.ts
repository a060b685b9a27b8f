/*
 * Builds an activity page with a banner, a claim-all button and a task list whose rows come from
 * taskItems.
 */
import { activityPage, BELOW, taskItems } from './kit/activity'
import { banner, button, holder, list, part, uiPackage } from './kit/index'
import { pageGround } from './kit/pageGround'

const MainUI = activityPage(
  { cut: { y: 480 } },
  pageGround(),
  banner(
    { accent: 'teal', emblem: 'equip', title: '我要变强', sentence: '穿好装备，夜路也走得稳', seed: 20 },
    part('chartCom', { x: 572, y: 84, opaque: false }, button('btnOneKey', '一键领取', { w: 168 })),
  ),
  list('taskList', 'TaskListItem', { select: 'none', ...BELOW }),
)

const names = { btnGet: 'btnCom', state: 'stateC', taskBar: 'taskBar', txtProgress: 'txtProgress' }
/**
 * With touch off, this empty holder takes no taps from what lies under it at the row's right edge.
 */
const fingerBox = holder('fingerBox', 40, 40, { at: 'right', x: -20, touch: false })

uiPackage('BeStronger', { MainUI, ...taskItems(1036, { names, more: [fingerBox] }) })
