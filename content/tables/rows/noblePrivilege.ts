import { HIDE_TYPE } from '#common/define/Enums'
import { sample } from '../sample'

/** Privileges whose values are ids of decorations. */
const DECORATIONS = [1, 2, 5, 7, 9, 11]
/** A value for each of the ten VIP levels. */
const byLevel = (value: (level: number) => number) => Array.from({ length: 10 }, (_, i) => value(i + 1))

const privilege = (id: number, name: string, openLevel: number, value: (level: number) => number) => ({
  id,
  name,
  openLevel,
  orderId: id,
  data: byLevel(value),
})

/** A privilege that the player can switch off. */
function optional(row: ReturnType<typeof privilege>, settingSort: number, hideType: HIDE_TYPE) {
  return { ...row, settingSort, hideType, settingName: `显示${row.name}`, tip: `贵族${row.openLevel}级开启<br>${row.name}` }
}

export default sample(
  'noblePrivilege',
  [
    optional(
      privilege(1, '聊天字色', 2, (level) => (level < 2 ? 401 : 402)),
      2,
      HIDE_TYPE.chatColor,
    ),
    optional(
      privilege(2, '弹幕颜色', 4, (level) => (level < 4 ? 301 : 302)),
      5,
      HIDE_TYPE.danMuColor,
    ),
    optional(
      privilege(3, '贵族标识', 1, (level) => level),
      1,
      HIDE_TYPE.symbol,
    ),
    privilege(4, '经验加成', 1, (level) => 5 * level),
    optional(
      privilege(5, '名字颜色', 3, (level) => (level < 3 ? 601 : level < 7 ? 602 : 603)),
      3,
      HIDE_TYPE.nameColor,
    ),
    optional(
      privilege(7, '聊天气泡', 3, (level) => (level < 3 ? 201 : 202)),
      4,
      HIDE_TYPE.chatQipao,
    ),
    optional(
      privilege(8, '贵族点赞', 4, () => 1),
      6,
      HIDE_TYPE.like,
    ),
    privilege(9, '头像框', 5, (level) => (level < 5 ? 1 : 103)),
    privilege(10, '背包扩容', 2, (level) => level),
    privilege(11, '绘卷', 6, (level) => (level < 6 ? 12001 : 12004)),
  ],
  { frame: (row) => (DECORATIONS.includes(Number(row.id)) ? row.data : []) },
)
