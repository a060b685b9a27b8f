/*
 * Decides what using an item from the bag does. routeItem looks up the item's sub-type in one
 * table and hands the item to the handler found there. Some handlers open a screen for the item,
 * two show that it belongs in a match, and the rest use the item up, ask a question first or pass
 * on to other models. The table can name handlers that stand below it because function
 * declarations are hoisted.
 */
import { AlertBtnType, EquipTipsScreen, ItemSubType, PersonalTabType, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { useQuan } from '#models/itemUse/coupons'
import { useCustomizeItem } from '#models/itemUse/customizations'
import type { Use } from '#models/itemUse/helpers'
import { consume } from '#models/itemUse/helpers'
import { usePieces } from '#models/itemUse/pieces'
import { useOtherItem } from '#models/itemUse/plainItems'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { isAccepted } from '#net/reply'
import { GiftHandler } from '#session/handlers/GiftHandler'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { RoleConfig } from '#tables/readers/RoleConfig'

/** With fewer recommended players, the list isn't opened. */
const LEAST_RECOMMENDED = 10

/**
 * Being a const, this has to stand above the table, which reads it while the file loads.
 */
const useUpgradeCard: Use = (itemInfo) => ModuleMgr.openModule(UIDefine.EquipTips, true, { itemInfo, type: EquipTipsScreen.UPGRADE_CARD })

/** Other sub-types have no use in the bag. */
const uses: Partial<Record<number, Use>> = {
  [ItemSubType.Dao]: useEquipItem,
  [ItemSubType.ShuFive]: useEquipItem,
  [ItemSubType.Gui]: useEquipItem,
  [ItemSubType.ShuJudge]: useEquipItem,
  [ItemSubType.DaoJu]: () => Toasts.show('该道具需在比赛内使用'),
  [ItemSubType.GuiJu]: () => Toasts.show('该诡具需在比赛内使用'),
  [ItemSubType.Other]: useOtherItem,
  [ItemSubType.SKIN]: useOtherItem,
  [ItemSubType.RoleExperienceCard]: useOtherItem,
  [ItemSubType.SkinExperienceCard]: useOtherItem,
  [ItemSubType.ExclusiveExpBook]: useOtherItem,
  [ItemSubType.LimitCntBag]: useOtherItem,
  [ItemSubType.Customize]: useCustomizeItem,
  [ItemSubType.ShuFiveUpgradeCard]: useUpgradeCard,
  [ItemSubType.ShuJudgeUpgradeCard]: useUpgradeCard,
  [ItemSubType.Gift]: useGift,
  [ItemSubType.DjfzCard]: (itemInfo) => ModuleMgr.openModule(UIDefine.CopyLevel, true, { itemInfo }),
  [ItemSubType.Quan]: useQuan,
  [ItemSubType.MoneyBag]: useMoneyBag,
  [ItemSubType.FlowView]: (item) => useDecoration(item, '流景', PersonalTabType.Decorate_Flow),
  [ItemSubType.HeadFrame]: (item) => useDecoration(item, '头像框', PersonalTabType.Decorate),
  [ItemSubType.ChatBubble]: (item) => useDecoration(item, '聊天气泡', PersonalTabType.Decorate_ChatBubble),
  [ItemSubType.RolePiece]: usePieces,
  [ItemSubType.SkinPiece]: usePieces,
}

/**
 * A sub-type without an entry gives undefined and has no effect. Async handlers give their
 * promise, hence the unknown result.
 */
export function routeItem(item: ItemInfo): unknown {
  return uses[item.itemTypeData.subType]?.(item)
}

/**
 * The page follows the owner's type in the role table. The camp guessed from the sub-type counts
 * only without an owner, or when the owner has no row there.
 */
function useEquipItem({ itemTypeData: { owner, subType } }: ItemInfo): void {
  const camp = subType === ItemSubType.Dao || subType === ItemSubType.ShuFive ? RoleType.HUMAN : RoleType.GHOST
  const params = owner ? { gotoPage: RoleConfig.inst.getTypeData(owner)?.type ?? camp, owner } : { gotoPage: camp }
  ModuleMgr.openModule(UIDefine.RoleEquip, true, params)
}

async function useGift({ id: itemId }: ItemInfo): Promise<void> {
  if (MVCMgr.friendProxy.getFollowDic().size > 0) return ModuleMgr.openModule(UIDefine.UseGift, true, { itemId })
  const reply = await GiftHandler.instance.getRankRecommendFollow()
  // A refused reply also opens the list; the toast needs an accepted one. With 9 recommended
  // players the toast comes, with 10 the list, and missing data counts as 0.
  if (isAccepted(reply) && (reply.data?.length ?? 0) < LEAST_RECOMMENDED) Toasts.show('当前没有关注的人，无法赠送礼物')
  else ModuleMgr.openModule(UIDefine.Recommend, true, { itemId })
}

async function useMoneyBag(item: ItemInfo): Promise<void> {
  const count = MVCMgr.itemProxy.getCanItemTotalAmount(item.id)
  if (count <= 1) {
    await consume(item)
    return
  }
  // The amount is the one counted before the question was asked.
  const useAll = () => ItemHandler.instance.costItem(null, count, null, null, null, item.id)
  // Cancel stands for using one here, so the question gets a close button as well.
  askSure(`你当前拥有${count}个${item.itemTypeData.name}`, useAll, () => consume(item))
    .setBtnText(AlertBtnType.SURE, '全部使用')
    .setBtnText(AlertBtnType.CANCEL, '使用1个')
    .showClose(true)
}

async function useDecoration(item: ItemInfo, word: string, type: PersonalTabType): Promise<void> {
  // No question follows if the item wasn't used up or the personal screen is open already.
  if (!(await consume(item)) || ModuleMgr.moduleIsOpen(UIDefine.PersonalSet)) return
  askSure(`成功激活${word}。\n是否立即前往个人界面设置？`, () => ModuleMgr.openModule(UIDefine.PersonalSet, false, { type }))
}
