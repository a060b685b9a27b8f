/*
 * Describes a thank-you popup for test feedback, with a list of rewards, the days left and a claim
 * button. The list sits in the part com because the fade belongs to that part and leaves the rest
 * still.
 */
import { popup, rewardList, sentence } from './kit/activity'
import { button, fade, part, rewardCell, text, uiPackage } from './kit/index'

const MainUI = popup(
  '测试反馈奖励',
  { icon: 'gift', w: 720, h: 480 },
  text('', '谢谢你的每一条意见，小镇因此更亮了', { y: 118, w: 720, align: 'center' }),
  part('com', { y: 176, transitions: { t0: fade(0, 1, 0.5) } }, rewardList('lstBonus', 'RewardCell', 120, { w: 720 })),
  sentence({ at: 'top', y: 316 }, { size: 20 }, '还剩', ['txtDay', '0'], '天'),
  button('btnGet', '领取', { style: 'primary', x: 250, y: 376, w: 220 }),
)

uiPackage('Activity28', { MainUI, RewardCell: rewardCell(120) })
