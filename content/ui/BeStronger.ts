import { activityPage, oneKeyButton, taskItems, taskList } from './kit/activity'
import { banner, uiPackage } from './kit/index'

const MainUI = activityPage(
  { cut: { y: 480 } },
  banner({ accent: 'teal', emblem: 'equip', title: '我要变强', sentence: '穿好装备，夜路也走得稳', seed: 20 }, oneKeyButton()),
  taskList(),
)

uiPackage('BeStronger', { MainUI, ...taskItems(1036, { names: { btnGet: 'btnCom', state: 'stateC', taskBar: 'taskBar', txtProgress: 'txtProgress' } }) })
