/*
 * Flattens the phases of player comments into rows, followed by one settings row that takes its
 * phase number from the same list.
 */
import { sample } from '../sample'
import { avatarOf } from './avatar'

/** By phase: whose picture, what they wrote, and the reply. */
const phases: [skin: number, comment: string, reply: string][][] = [
  [
    [10201, '倒地以后只能干等着，有点无聊。', '现在倒地也能爬动和发信号了。'],
    [30101, '审判者总是找不到人！', '加入了足迹，留心地面吧。'],
  ],
  [
    [10101, '想给角色换衣服。<br>灯会那天要穿红的！', '“上元红妆”已经上架，谢谢你的点子。'],
    [10301, '和朋友组队不太方便。', '房间里多了“召集”，一点就能喊人。'],
    [10401, '宝箱开得太慢啦。', '想马上打开，每张秒开券能抵一个小时。<br>每日任务里就有。'],
    [10501, '想看看高手是怎么玩的。', '观战频道开播了，快去看看。'],
  ],
]

/**
 * The third entry of phase 2 gets id "203" and `bit` 3. Inserting an entry shifts the later ones
 * of its phase, and more than 99 would run into the next phase's ids.
 */
export default sample('thanks', [
  ...phases.flatMap((entries, i) =>
    entries.map(([skin, comment, reply], place) => ({
      id: String(100 * (i + 1) + place + 1),
      phase: i + 1,
      bit: place + 1,
      avatar: avatarOf(skin),
      comment,
      reply,
    })),
  ),
  { id: 'config', args: { phase: phases.length, activityID: 17 } },
])
