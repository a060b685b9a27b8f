import { sample } from '../sample'

const [ELSEWHERE, HERE] = [1, 2]
/** The guide's own entry 1 counts only battles as a human, but its role is earned with both camps, so it isn't listed. */
const FIRST_ID = 2

/** `icon` is drawn by `pictures/rewardGuideImg.ts`, and so is `textIcon`, the reward's name. */
function entry(icon: string, textIcon: string, title: string, content0: string, content = content0) {
  return { icon, textIcon, title, content0, content, btn: ELSEWHERE }
}

/** An entry that brings a role. The server gives `arg.bonus`. */
function role(id: number, name: string, title: string, deed: string, num: number) {
  const bonus = { money: 500, roleList: [{ id, forever: 1 }] }
  return { ...entry(`skin${id}01`, name, title, `${deed}${num}场`, `${deed}%s场`), btn: HERE, condition: { num }, arg: { bonus } }
}

const entries = [
  role(302, '冷烛', '审判者<br>胜场奖励', '审判者获胜', 3),
  role(103, '听澜', '任意阵营<br>对战奖励', '完成对战', 10),
  role(104, '小焰', '自由赛<br>对战奖励', '完成自由赛', 20),
  entry('skin10901', '祁翔', '新手任务<br>首日奖励', '完成首日任务', '完成首日任务%s'),
  { ...entry('skin10201', '角色二选一', '第2、3日<br>登录奖励', '登录即可领取'), id: 8 },
  { ...entry('skin30102', '青磷', '第8日<br>登录奖励', '累计登录8天'), id: 10 },
]

export default sample(
  'rewardGuide',
  entries.map((row, i) => ({ id: i + FIRST_ID, ...row, order: i + 1 })),
)
