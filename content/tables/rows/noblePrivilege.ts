/*
 * Defines what the noble levels grant. privilege makes a row and tabulates its value for levels 1
 * to 10, and optional extends such a row with what a switch in the settings needs. For decorations
 * the values are ids, which the link function reports under frame; for the other privileges it
 * reports none.
 */
import { HIDE_TYPE, Privilege } from '#common/define/Enums'
import { sample } from '../sample'

const { CHAT_COLOR, BARRAGE_COLOR, NAME_COLOR, BUBBLE, HEAD_FRAME, PAINT } = Privilege
/** Privileges whose values are ids of decorations. */
const DECORATIONS = [CHAT_COLOR, BARRAGE_COLOR, NAME_COLOR, BUBBLE, HEAD_FRAME, PAINT]
/** A value for each of the ten VIP levels. */
const byLevel = (value: (level: number) => number) => Array.from({ length: 10 }, (_, i) => value(i + 1))

/**
 * data[0] belongs to level 1. Where the value function tests the level, its first threshold
 * repeats openLevel, so change both together: the chat color opens at 2 and gives 401 for level 1
 * and 402 for the other nine.
 */
const privilege = (id: Privilege, name: string, openLevel: number, value: (level: number) => number) => ({
  id,
  name,
  openLevel,
  orderId: id,
  data: byLevel(value),
})

/** A privilege that the player can switch off. */
function optional(row: ReturnType<typeof privilege>, settingSort: number, hideType: HIDE_TYPE) {
  // Both texts are built from the row's name and openLevel, so they follow a change to the
  // arguments of privilege.
  return { ...row, settingSort, hideType, settingName: `显示${row.name}`, tip: `贵族${row.openLevel}级开启<br>${row.name}` }
}

/**
 * The name color has three steps: 601 for levels 1 and 2, 602 for 3 to 6 and 603 from 7 on. EXP,
 * HEAD_FRAME and PAINT are not wrapped in optional and so carry no setting.
 */
export default sample(
  'noblePrivilege',
  [
    optional(
      privilege(Privilege.CHAT_COLOR, '聊天字色', 2, (level) => (level < 2 ? 401 : 402)),
      2,
      HIDE_TYPE.chatColor,
    ),
    optional(
      privilege(Privilege.BARRAGE_COLOR, '弹幕颜色', 4, (level) => (level < 4 ? 301 : 302)),
      5,
      HIDE_TYPE.danMuColor,
    ),
    optional(
      privilege(Privilege.SYMBOL, '贵族标识', 1, (level) => level),
      1,
      HIDE_TYPE.symbol,
    ),
    privilege(Privilege.EXP, '经验上限', 1, (level) => 5 * level),
    optional(
      privilege(Privilege.NAME_COLOR, '名字颜色', 3, (level) => (level < 3 ? 601 : level < 7 ? 602 : 603)),
      3,
      HIDE_TYPE.nameColor,
    ),
    optional(
      privilege(Privilege.BUBBLE, '聊天气泡', 3, (level) => (level < 3 ? 201 : 202)),
      4,
      HIDE_TYPE.chatQipao,
    ),
    optional(
      privilege(Privilege.LIKE, '贵族点赞', 4, () => 1),
      6,
      HIDE_TYPE.like,
    ),
    privilege(Privilege.HEAD_FRAME, '头像框', 5, (level) => (level < 5 ? 1 : 103)),
    privilege(Privilege.PAINT, '绘卷', 6, (level) => (level < 6 ? 12001 : 12004)),
  ],
  { frame: (row) => (DECORATIONS.includes(Number(row.id)) ? row.data : []) },
)
