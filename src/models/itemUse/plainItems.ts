/*
 * Maps item ids to what using them does: consume the item, open a module, or check a condition and
 * explain in a toast why nothing happens. `useOtherItem` is the way in; it handles material for
 * titles first, then searches the list `uses`, and falls back to plain consumption. The small
 * functions above the list build its entries, and those below it hold the cases with conditions.
 */
import { above } from '#common/above'
import { ActivityId, BoxScreen, GameModeID, ItemId, ItemSubType, PassCheckTabType, RoleType, StorePage, shopItem } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import type { Use } from '#models/itemUse/helpers'
import { isBatch, SuccessMessage, sendCostItem } from '#models/itemUse/helpers'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { Tagged } from '#platform/ui/text/Tagged'
import { TitleHandler } from '#session/handlers/TitleHandler'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { CommStrConfig } from '#tables/readers/CommStrConfig'
import { PassCheckSeasonConfig } from '#tables/readers/PassCheckSeasonConfig'
import { Star2Config } from '#tables/readers/Star2Config'
import { TitleConfig } from '#tables/readers/TitleConfig'
import { TrainingCampConfig } from '#tables/readers/TrainingCampConfig'

/**
 * From this level on, experience cards for the pass are refused.
 */
const TOP_PASS_LEVEL = 100
/** Goods in the shop that the tickets for equipment open. */
const HUMAN_EQUIP_GOODS = 30001
const GHOST_EQUIP_GOODS = 31001

// `type` of the start parameters: which window of its module opens.
const SKILL_BOOKS = 1
const PROP_BAGS = 5

/**
 * Returns the function that opens the module later. `params` is called at that time, because the
 * item isn't known while the list is built.
 */
const open =
  (module: string, params?: (itemInfo: ItemInfo) => object): Use =>
  (item) =>
    ModuleMgr.openModule(module, false, params?.(item))
/**
 * The window gets the item itself, together with the settings in `more`.
 */
const openWithItem = (module: string, more?: object) => open(module, (itemInfo) => ({ itemInfo, ...more }))
const openPropBags = (shopID: shopItem) => open(UIDefine.BuyGiftBag, () => ({ type: PROP_BAGS, shopID, subID: shopID }))
/**
 * Unlike `open`, it passes true as the second argument. The spread gives the module a new object
 * at each use, so the one kept in the list isn't handed out.
 */
const openStore = (params: object) => () => ModuleMgr.openModule(UIDefine.Store, true, { ...params })

/**
 * Pairs let several ids share one use, and the first pair with the id wins. The helpers above are
 * called while this list is built, so they must stay before it; functions such as `goToGym` are
 * hoisted and may follow.
 */
const uses: readonly [ids: ItemId[], use: Use][] = [
  [[ItemId.RENAME_CARD], open(UIDefine.UserRename, ({ rid }) => ({ itemRid: rid }))],
  [[ItemId.DOUBLE_EXP_COUNT], (item) => sendCostItem(item, '成功使用双倍经验卡(3胜)')],
  [[ItemId.DOUBLE_EXP_TIME], (item) => sendCostItem(item, '成功使用双倍经验卡(30分钟)')],
  [[ItemId.EXP_CARD, ItemId.EXP_CARD2, ItemId.EXP_CARD3], open(UIDefine.ExpCard)],
  [[ItemId.TRAINING_GYM_TICKET, ItemId.TRAINING_GYM_SPEED_UP], goToGym],
  [[ItemId.JUNIOR_EXP_BLESS_BAG, ItemId.MIDDLE_EXP_BLESS_BAG, ItemId.SENIOR_EXP_BLESS_BAG], openWithItem(UIDefine.ExpBookBlessBag)],
  [[ItemId.PASS_CHECK_EXP_CARD], usePassExp],
  [[ItemId.DAO_SHU_2, ItemId.DAO_SHU_3, ItemId.DAO_SHU_4], openWithItem(UIDefine.ExpBookBlessBag, { roleType: RoleType.HUMAN, type: SKILL_BOOKS })],
  [[ItemId.GUI_SHU_2, ItemId.GUI_SHU_3, ItemId.GUI_SHU_4], openWithItem(UIDefine.ExpBookBlessBag, { roleType: RoleType.GHOST, type: SKILL_BOOKS })],
  [[ItemId.TAOWA_KEY], goToNestedBoxes],
  [[ItemId.SIX_SQUARE, ItemId.FIVE_SQUARE, ItemId.FOUR_SQUARE, ItemId.THREE_SQUARE], openWithItem(UIDefine.SixSquare)],
  [[ItemId.BOX_TICKET], open(UIDefine.Box, () => ({ type: BoxScreen.SLOTS }))],
  [[ItemId.DJ_TICKET1, ItemId.DJ_TICKET5], openPropBags(shopItem.daoItemId)],
  [[ItemId.GJ_TICKET1, ItemId.GJ_TICKET5], openPropBags(shopItem.guiItemId)],
  [[ItemId.DS_TICKET1, ItemId.DS_TICKET5], openStore({ gotoPage: StorePage.Item, gotoShopId: HUMAN_EQUIP_GOODS })],
  [[ItemId.GS_TICKET1, ItemId.GS_TICKET5], openStore({ gotoPage: StorePage.Item, gotoShopId: GHOST_EQUIP_GOODS })],
  [[ItemId.JING_CUI], openStore({ gotoPage: StorePage.BinFen })],
  [[ItemId.PASS_CHECK_QUAN], goToPassExchange],
  [[ItemId.SCREEN_EYE], (item) => sendCostItem(item, '成功使用幕眼。\n作为五行者参加5v1比赛时，你将能获取队友发现的玄关位置。', SuccessMessage.ALERT)],
]

/** Uses an item whose id, not its sub-type, decides what happens. */
export function useOtherItem(item: ItemInfo): unknown {
  const { refTitleId, subType } = item.itemTypeData
  // Goes before the list, so a reference to a title outweighs the item's id. Items of sub-type
  // Title are exempt and are looked up by id like the others.
  if (refTitleId && subType !== ItemSubType.Title) return useTitleUpgradeMaterial(item, refTitleId)
  // An id without an entry is no error: such an item is simply consumed, or the player is asked
  // for the amount.
  const use = uses.find(([ids]) => ids.includes(item.id))?.[1] ?? useNowOrAskAmount
  return use(item)
}

/**
 * One item, or one that can't be used in batches, is consumed at once. No text is passed, so
 * success shows no message.
 */
function useNowOrAskAmount(item: ItemInfo): unknown {
  return isBatch(item) ? ModuleMgr.openModule(UIDefine.ItemUse, false, item) : sendCostItem(item)
}

function usePassExp(item: ItemInfo): unknown {
  // The level is checked before the amount is asked, so at level 100 no screen for the amount
  // opens.
  return GlobalValue.userInfo.passCheck.level >= TOP_PASS_LEVEL ? Toasts.show('通行证等级已达上限，不需使用哦') : useNowOrAskAmount(item)
}

function goToGym(): void {
  const { openStar } = TrainingCampConfig.inst
  // The highest number of stars reached counts, and exactly `openStar` is enough. The ticket isn't
  // consumed here; what goes out is the request to open the gym.
  if (GlobalValue.userInfo.getModeData(GameModeID.free).maxStar >= openStar) TrainingCampHandler.instance.openTrainingCamp()
  else Toasts.show(`请努力提升段位至${Star2Config.inst.getInfoByStar(openStar)?.typeData.name ?? ''}开启训练馆哦`)
}

function goToNestedBoxes(): void {
  // Compared with `false` because an activity missing from the table gives undefined, and that
  // must open nothing, just like an expired one.
  if (ActivityConfig.inst.getTypeData(ActivityId.NestingDolls)?.isExpired === false) above.ActivityMgr?.openActivity(ActivityId.NestingDolls)
}

function goToPassExchange(): void {
  const season = GlobalValue.userInfo.passCheck.vs
  // Without a season number the table isn't asked, and the player gets the same toast as after the
  // season's end.
  if (season && PassCheckSeasonConfig.inst.checkIsOpenSeason(season)) ModuleMgr.openModule(UIDefine.PassCheck, false, { type: PassCheckTabType.exchange })
  else Toasts.show('活动已结束，等待下次开放')
}

/** Material for a title at its top level is exchanged for money. */
function useTitleUpgradeMaterial({ rid, amount, itemTypeData }: ItemInfo, titleId: number): void {
  const title = TitleConfig.inst.getTypeData(titleId)
  // Material for a title that the table lacks does nothing.
  if (!title) return
  // A player without the title, or with level 0, counts as level 1. With 12 as the top level,
  // level 11 still opens the upgrade screen, and level 12 leads to the exchange.
  if ((GlobalValue.userInfo.titles?.[titleId]?.lv || 1) < title.maxLv) {
    ModuleMgr.openModule(UIDefine.TitleSetting, false, { upgradeTitleId: titleId })
    return
  }
  // The request names the title and the bag entry but no amount.
  const question = askSure(Tagged.of(CommStrConfig.inst.titleAlreadyLvMaxExchangeMaterialConfirm), () => TitleHandler.instance.exchangeMaterial(titleId, rid))
  // Fills the placeholder in the table's text with the worth of the whole stack: 3 pieces at 50
  // each give '150'.
  question.setContentVars({ exchangeMoney: String(itemTypeData.exchangeMoney * amount) })
}
