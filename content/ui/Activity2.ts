import { activityPage, BELOW, taskItems, taskList, testerButtons, timeTag } from './kit/activity'
import { banner, holder, part, uiPackage, use } from './kit/index'

const QUESTS = ['夜幕之约：累计登录{req}天', '完成{req}场对战{progress}', '赢下{req}场对战{progress}', '给灯友送出{req}份礼物{progress}']

const ActivityUI = activityPage(
  { cut: { y: 480 } },
  banner(
    { accent: 'violet', emblem: 'lamp', title: '夜幕有礼', sentence: '天黑以后，镇上处处有礼', seed: 2 },
    timeTag('txtActivityTime', 240, '{startTime}～{endTime}'),
  ),
  use('quest0Com', 'TaskListItem', { y: BELOW.y }),
  taskList({ ...BELOW, y: BELOW.y + 104, h: BELOW.h - 104 }),
  part('comSentences', { touch: false }, ...QUESTS.map((data) => holder('', 1, 1, { data }))),
  testerButtons({ dbgAddCnts: '加一', dbgReset: '重置' }),
)

uiPackage('Activity2', { ActivityUI, ...taskItems() })
