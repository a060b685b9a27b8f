/*
 * Defines the daily tasks as group 1 and the chests as group 2 of one table. Two task texts name
 * the level that opens a mode, which is looked up from `UNLOCK`, so they follow when that changes.
 */
import { ItemId, ItemSubType, RoleType } from '#common/define/Enums'
import { sample } from '../sample'
import { UNLOCK } from './mode'
import { freeLevelFrom } from './star_2'

/**
 * The money follows from `actNum`: 30 gives 300.
 */
const task = (taskID: number, num: number, actNum: number, desc: string, taskType: string, condition?: object) => ({
  taskID,
  group: 1,
  num,
  actNum,
  desc,
  taskType,
  condition,
  bonusIcon: { money: 10 * actNum },
})
/**
 * The same item serves as tip, bubble and content, so the three cannot differ.
 */
const chest = (taskID: number, num: number, id: number, amount = 1) => ({
  taskID,
  group: 2,
  num,
  tipsID: id,
  bubbleId: id,
  bonusIcon: { itemList: [{ id, amount }] },
})

/**
 * `freeLevelFrom` throws if the unlocking star does not begin a level, so a bad threshold fails as
 * soon as this module loads. Tasks have no `tipsID`, which the links allow.
 */
export default sample(
  'taskDaily',
  [
    task(1, 1, 20, '完成{num}场对战', 'finishCombat'),
    task(2, 3, 30, '救起队友{num}次', 'finishCombat', { recureCnt: 1 }),
    task(3, 5, 20, '开启玄关{num}次', 'finishCombat', { openBoxCnt: 1 }),
    task(4, 1, 30, '作为审判者获胜{num}场', 'finishCombat', { roleType: RoleType.GHOST, result: 1 }),
    task(5, 1, 20, `参加{num}场菁英选拔（${freeLevelFrom(UNLOCK.battleground)}开放）`, 'finishCombat', { modeBattleType: ['4_8'] }),
    task(6, 1, 10, '在商店购物{num}次（缤纷有免费的）', 'shopBuy'),
    task(7, 1, 10, '在好友名片上送出{num}份礼物（可以当场买）', 'sendGift'),
    task(8, 1, 10, '升级道术装备{num}次', 'levelUpEquip', { subType: [ItemSubType.Dao, ItemSubType.ShuFive] }),
    task(9, 1, 10, '邀请好友组队{num}次', 'inviteFriend'),
    task(10, 1, 10, `在训练馆训练{num}次（${freeLevelFrom(UNLOCK.gym)}开放）`, 'startTrainingCamp'),
    task(11, 1, 10, '在缤纷商店购物{num}次', 'shopBFBuy'),
    chest(101, 20, 120),
    chest(102, 50, ItemId.BOX_TICKET),
    chest(103, 80, ItemId.JING_CUI, 5),
    chest(104, 100, ItemId.TREASURE_TICKET),
  ],
  { item: (row) => [row.tipsID] },
)
