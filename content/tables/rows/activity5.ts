/*
 * Lays out newcomers' tasks by day and flattens them into rows. Each task has a condition, a
 * reward and a rule, and the rule either names a notification or gives the camp of a room. The day
 * and the id come from the position in the nested lists, so the order there matters.
 */
import { RoleType } from '#common/define/Enums'
import { sample } from '../sample'
import { freeLevelFrom } from './star_2'

const { HUMAN, GHOST } = RoleType

/**
 * Without a parameter the key `notifyParam` is left out altogether, not set to undefined.
 */
const opening = (notifyName: string, notifyParam?: object) => ({ rule: { notifyName, ...(notifyParam && { notifyParam }) } })
const playing = (camp: RoleType) => ({ rule: { camp_room: camp } })

const days = [
  [
    { desc: '完成一场自由赛', condition: { type: 'modeData', field: 'completeGameCnt' }, bonus: { money: 300 }, ...playing(HUMAN) },
    { desc: '关注一位灯客', condition: { type: 'followNum' }, bonus: { money: 300 }, ...opening('Friend') },
    { desc: '答对攻略里的有奖问答', condition: { type: 'townWiki' }, bonus: { smoney: 20 }, ...opening('FAQ') },
  ],
  [
    { desc: `五行者达到${freeLevelFrom(2)}`, condition: { type: 'humanStar', num: 2 }, bonus: { smoney: 30 }, ...playing(HUMAN) },
    { desc: '一名审判者达到2级', condition: { type: 'campMaxRoleLevel', roleType: GHOST, num: 2 }, bonus: { money: 600 }, ...playing(GHOST) },
  ],
  [
    { desc: '拥有4名五行者', condition: { type: 'ownHero', roleType: HUMAN, num: 4 }, bonus: { smoney: 60 }, ...opening('RoleBook') },
    {
      desc: '领取一次角色故事的奖励',
      condition: { type: 'EVENT_GET_ROLE_STORY_AWARD' },
      bonus: { money: 800 },
      isSee: 1,
      ...opening('RoleBook', { roleID: 105, selectType: 3 }),
    },
  ],
]

/**
 * Ids are given after the days are joined, so that they run on: day 1 has 1 to 3, and day 2 starts
 * at 4. A task put in the middle shifts all later ids.
 */
export default sample(
  'activity5',
  days.flatMap((tasks, day) => tasks.map((task) => ({ ...task, days: day + 1 }))).map((task, i) => ({ ...task, id: i + 1 })),
)
