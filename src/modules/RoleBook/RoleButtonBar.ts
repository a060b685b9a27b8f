/*
 * Decides which buttons, price and hints fit the chosen role or skin, and carries out the clicks
 * on them. show is the entry: it looks up the shop goods and the trial card, lets acquisitionPage
 * choose the page, then sets the ownership and the coupon hint from that. What it finds is kept in
 * fields that the button handlers read later, so a click acts on what was shown last.
 * UiRoleBookWindow calls show again after data changes, which is how the result of a request
 * becomes visible.
 */
import { CreateRoomSourceType, GameModeID, LogId, LogType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { AcquisitionPage, acquisitionPage, calculateMaxCoupon } from '#modules/RoleBook/acquisition'
import type { RoleAndSkin } from '#modules/RoleBook/RoleBookEvent'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import type { ActivityTypeData } from '#tables/readers/ActivityConfig'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { WordsOfGoods } from '#widgets/features/offers/WordsOfGoods'
import { daysLeftOfSkin, roleInUse } from '#widgets/features/roles/roleFacts'
import { showDaysLeft } from '#widgets/features/roles/roleLooks'
import { CurrencyIcon } from '#widgets/money/CurrencyIcon'
import type { PriceCom } from '#widgets/money/PriceCom'
import { selectPage } from '#widgets/selectPage'

/** Pages of the bar's "c1". */
enum Ownership {
  NOT_OWNED,
  IN_USE,
  OWNED,
}

const NO_CHOICE = -1

/** The buttons below the shown role or skin: for buying it, trying it, getting it elsewhere or using it in battles. */
export class RoleButtonBar {
  private readonly couponCurrency: CurrencyIcon
  private readonly words: WordsOfGoods
  private shown: RoleAndSkin | null = null
  private goods: ShopTypeData | null = null
  private tryItemInfo: ItemInfo | undefined
  /** The player has asked to use this role or skin, so an animation plays when it is in use. */
  private isUseRequested = false

  /** `content`: the window's content, which has the coupon hint. `guarded`: the window's method. */
  constructor(
    private readonly view: FuiComponent,
    private readonly content: FuiComponent,
    private readonly guarded: (name: string, request: () => Promise<unknown>) => Promise<unknown>,
  ) {
    this.words = new WordsOfGoods(view)
    // Started only by updateRoleState, once a requested role or skin is in use.
    view.getChild<FuiComponent>('hasBattleCom').getTransition('t0').autoPlay = false
    const hint = content.getChild<FuiComponent>('quanLabel')
    this.couponCurrency = CurrencyIcon.create(hint.getChild('iconPos'))
    hint.onClick(this.useQuanbuyRole, this)
    const handlers = { btnBattle: this.onBattle, btnTry: this.onTry, btnBuyRole: this.buyRole, btnOwned: this.onOwned, btnTryRole: this.tryRole }
    for (const [name, handler] of Object.entries(handlers)) view.getChild(name).onClick(handler, this)
  }

  show(shown: RoleAndSkin): void {
    const { roleTD, skinTD } = shown
    // The default skin stands for the role itself, so ownership and goods then come from the
    // role's record and not from a skin's.
    const isRole = skinTD.id === roleTD.defaultSkin
    const role = MVCMgr.roleProxy.getRoleInfo(roleTD.id)
    const record = isRole ? role : role?.getRoleSkinInfo(skinTD.id)
    this.shown = shown
    // Must run first: it sets the goods that showCoupons reads and returns the page that both
    // later steps need.
    const page = this.setState(shown, isRole, !!record?.forever)
    // A skin counts as owned only if the role is owned as well.
    this.updateRoleState(shown, isRole, !!role?.hasRole && !!record?.hasRole, page)
    this.showCoupons(!record?.forever && page === AcquisitionPage.FOR_SALE)
  }

  private setState({ roleTD, skinTD }: RoleAndSkin, isRole: boolean, isOwnedForEver: boolean): number {
    const shopId = isRole ? roleTD.shopId : skinTD.shopId
    const goods = shopId ? ShopConfig.inst.getTypeData(shopId) : null
    // One entry per kind of trial card for this role; the first kind the player holds is the one
    // that tryRole will use.
    const cards = ItemConfig.inst.getTykListByRoleId(roleTD.id).map(({ id }) => MVCMgr.itemProxy.getFirstItemByItemId(id))
    this.goods = goods
    this.tryItemInfo = cards.find(Boolean)
    const page = acquisitionPage({ goods, activity: this.activity, isRole, isOwnedForEver, hasTrialCard: !!this.tryItemInfo })
    // The goods' own wording is used only while their activity has not ended.
    this.words.turnTo(page, page === AcquisitionPage.BY_ACTIVITY && !goods?.isActivityEnd ? goods?.misc?.btn : '')
    if (goods) {
      const price = this.view.getChild<PriceCom>('priceCom')
      price.setMoneyType(goods.showCurrencyType)
      price.price = goods.showPrice
    }
    return page
  }

  private updateRoleState({ roleTD, skinTD }: RoleAndSkin, isRole: boolean, isOwned: boolean, page: number): void {
    const view = this.view
    const current = roleInUse(roleTD.type)
    // Any other skin of the current role counts as in use; the first one only while it is worn.
    const isInUse = current?.roleID === roleTD.id && (!isRole || !current.skinID || current.skinID === skinTD.id)
    const ownership = isOwned ? (isInUse ? Ownership.IN_USE : Ownership.OWNED) : Ownership.NOT_OWNED
    selectPage(view, 'c1', ownership)
    selectPage(view, 'tryC', !isOwned && page !== AcquisitionPage.UNOBTAINABLE)
    view.getChild('btnTryRole').visible = !isOwned && page === AcquisitionPage.TRIAL_CARD
    showDaysLeft(view.getChild('remainDayLabel'), isOwned ? daysLeftOfSkin(roleTD, skinTD.id) : 0)
    if (ownership !== Ownership.IN_USE || !this.isUseRequested) return
    // Cleared before playing, so later refreshes of the same skin don't play it again.
    this.isUseRequested = false
    view.getChild<FuiComponent>('hasBattleCom').getTransition('t0').play()
  }

  /**
   * Off sale, the goods are treated as null and the saving is 0, which hides the hint. On sale
   * with a saving of 30, the hint appears and ends in 可省30.
   */
  private showCoupons(isForSale: boolean): void {
    const goods = isForSale ? this.goods : null
    const held = ItemConfig.inst.couponsList.flatMap(({ id }) => MVCMgr.itemProxy.getItemListByItemId(id)).filter((coupon) => !coupon.expried)
    const saving = goods?.showCurrencyType ? calculateMaxCoupon(goods, held) : 0
    // Set before the early return, so a hint left from the skin shown before disappears.
    selectPage(this.content, 'showQuanC', saving > 0)
    if (!goods || saving <= 0) return
    const hint = this.content.getChild<FuiComponent>('quanLabel')
    hint.text = `你有优惠券，可省${saving}`
    hint.getTransition('t0').play()
    this.couponCurrency.moneyType = goods.showCurrencyType
  }

  /**
   * Read afresh from the goods; null when there are no goods or they name no activity.
   */
  private get activity(): ActivityTypeData | null {
    const id = this.goods?.misc?.activityID
    return id ? ActivityConfig.inst.getTypeData(id) : null
  }

  // --- buttons

  private onBattle(): void {
    if (!this.shown) return
    const { roleTD, skinTD } = this.shown
    // Remembered until a later show finds the role in use, because nothing here waits for an
    // answer to setUseRole.
    this.isUseRequested = true
    PlayerHandler.instance.setUseRole(roleTD.id, skinTD.id)
  }

  private onTry(): void {
    if (!this.shown) return
    const { roleTD, skinTD } = this.shown
    CMD.instance.operlog(LogId.Log_2909)
    // An earlier trial that was cancelled may have left another screen here to return to.
    GlobalValue.exitBattleOpen = null
    CreateRoomRule.inst.openRoomWin(roleTD.type, GameModeID.match5v1, NO_CHOICE, NO_CHOICE, {
      createRoomSourceID: CreateRoomSourceType.ShiYong,
      tryRoleID: roleTD.id,
      skinID: skinTD.id,
      battleType: TypeDefine.BATTLE_TYPE_TRY_TO_PLAY,
    })
  }

  /**
   * Writes a log entry first and then goes the same way as a click on the coupon hint, which
   * writes none here. Without goods neither does anything.
   */
  private buyRole(): void {
    if (this.goods) CMD.instance.operlog(LogId.Log_2908, LogType.OutBattle, [{ shopId: this.goods.id }])
    this.useQuanbuyRole()
  }

  private useQuanbuyRole(): void {
    if (this.goods) GameTextTipsMgr.getInstance().openBuyRoleWin(this.goods, this.shown?.skinTD)
  }

  private tryRole(): void {
    // When the card is used up, the bar may show the next one before the role has come.
    const { shown, tryItemInfo } = this
    // The name carries the role's id, such as "try 7" for role 7, so requests for different roles
    // stay distinct.
    if (shown) void this.guarded(`try ${shown.roleTD.id}`, () => MVCMgr.itemProxy.useItem(tryItemInfo))
  }

  private onOwned(): void {
    const activity = this.activity
    // An expired activity is reported before one that is merely not displayed. If neither applies,
    // or there is no activity, the goods' rule is followed.
    if (activity?.isExpired) Toasts.show('活动未开启')
    else if (activity && !activity.isDisplay) Toasts.show('获取活动已结束，请关注官方最新消息')
    else RecommendRuleParser.parseRule(this.goods?.misc?.rule)
  }
}
