/*
 * Describes the kinds of looks that a player can put on, one row for each kind, with what it is
 * used on and how that is divided further.
 */
import { CustomizeType, CustomizeUseSubType, CustomizeUseType } from '#common/define/Enums'
import { sample } from '../sample'

const { ROLE, PLAYER } = CustomizeUseType
const { COMM, ITEM, POS, ROLE_TYPE } = CustomizeUseSubType

const kinds = [
  { id: CustomizeType.moveFx, name: '移动特效', useType: ROLE, useSubType: COMM },
  { id: CustomizeType.itemFx, name: '道具特效', useType: PLAYER, useSubType: ITEM },
  { id: CustomizeType.hallwayFx, name: '玄关幻影', useType: PLAYER, useSubType: COMM },
  { id: CustomizeType.honorTip, name: '荣耀播报', useType: PLAYER, useSubType: COMM },
  { id: CustomizeType.sticker, name: '比赛表情', useType: PLAYER, useSubType: ROLE_TYPE },
  { id: CustomizeType.reviveFx, name: '重生特效', useType: PLAYER, useSubType: COMM, allowRandom: true },
  { id: CustomizeType.knockoutFx, name: '淘汰特效', useType: PLAYER, useSubType: COMM, allowRandom: true },
  { id: CustomizeType.sprayPaint, name: '个性喷漆', useType: PLAYER, useSubType: POS },
]

/**
 * Looking up a numeric enum by its value gives the member's name: the row of
 * `CustomizeType.moveFx` gets the `tableName` 'moveFx'. Renaming a member therefore changes this
 * cell too.
 */
export default sample(
  'customize',
  kinds.map((kind) => ({ ...kind, tableName: CustomizeType[kind.id] })),
)
