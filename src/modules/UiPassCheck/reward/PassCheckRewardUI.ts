import { ItemId, LogId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { ChartTab } from '#modules/UiPassCheck/ChartTab'
import type { PassCheckChartTips } from '#modules/UiPassCheck/PassCheckChartTips'
import { ALL_LEVELS, PassBackground, PassCheckDefine, PassCheckEvent } from '#modules/UiPassCheck/PassCheckDefine'
import type { TabOpening } from '#modules/UiPassCheck/PassTab'
import type { PassCheckRewardBigItem } from '#modules/UiPassCheck/reward/PassCheckRewardBigItem'
import type { PassCheckRewardItem } from '#modules/UiPassCheck/reward/PassCheckRewardItem'
import { RewardPreview, roleOfSkin } from '#modules/UiPassCheck/reward/RewardPreview'
import { countPassed, nextBigReward, startIndex } from '#modules/UiPassCheck/reward/track'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { PassCheckLevelTypeData } from '#tables/readers/PassCheckLevelConfig'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { firstRewardOf, isSkinReward } from '#widgets/features/pass/passRewards'
import { BOTTOM } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** How much of the list an item takes, with the gap beside it. */
const SLOT_WIDTH = 240

/** Pages of "c1", in the hint at the left edge about rewards that were scrolled past. */
enum PassedPage {
  BOTH,
  CLAIMABLE,
  LOCKED,
}

/** The reward track: a horizontal list of the season's levels with their rewards. */
export class PassCheckRewardUI extends ChartTab {
  private rewardList!: FuiList
  private rewardCom!: FuiComponent
  private btnBigReward!: FuiButton
  private btnOneGet!: FuiButton
  private btnGetRole!: FuiButton
  private chartPos!: FuiComponent
  private bigItem!: PassCheckRewardBigItem
  private tipsCom!: PassCheckChartTips
  private preview!: RewardPreview
  private rows: readonly PassCheckLevelTypeData[] = []
  /** 0: none. */
  private selectedLevel = 0
  private background = PassBackground.NONE

  override onConstruct(): void {
    super.onConstruct()
    this.preview = new RewardPreview(this)
    const list = this.rewardList
    list.setVirtual()
    list.itemRenderer = (index, item: PassCheckRewardItem) => item.setRewardItem(this.rows[index], this.selectedLevel, PassCheckModel.inst.pass.adv)
    list.onItemClick((item: PassCheckRewardItem) => this.choose(item.row!))
    list.on(FuiEvents.SCROLL, () => this.showPassed())
    list.on(FuiEvents.SCROLL_END, () => this.showBigItem())
  }

  private get slots(): number {
    return Math.ceil(this.rewardList.width / SLOT_WIDTH)
  }

  override setData({ openLevel, isFirst }: TabOpening): void {
    const { pass, season, maxLevel, levelRewardIdList } = PassCheckModel.inst
    const isNew = !openLevel && !this.selectedLevel
    const shownLevel = openLevel || (isFirst ? 0 : levelRewardIdList[0])
    this.getChild('txtCheckTime').text = season?.seasonTime ?? ''
    this.btnBigReward.selected = true
    this.showChart(this.chartPos, this.tipsCom, season?.seasonChartRes, BOTTOM)
    if (shownLevel || isNew) this.showBigReward(shownLevel || maxLevel)
    else this.showBackground(this.background)
    this.updateData(false)
    if (shownLevel || isNew || isFirst) this.scrollTo(startIndex(shownLevel || pass.level, this.slots))
    this.showBigItem()
  }

  override updateData(isUnlocking: boolean): void {
    super.updateData(isUnlocking)
    const model = PassCheckModel.inst
    selectPage(this.getChild<FuiComponent>('labelUpLevel'), 'upC', !!model.pass.adv)
    this.rows = this.btnBigReward.selected ? model.getLevelTdList() : model.getBigLevelTdList()
    this.rewardList.numItems = this.rows.length
    if (isUnlocking) for (const item of this.rewardList.children as PassCheckRewardItem[]) item.playUnLockAni()
    this.btnOneGet.visible = model.levelRewardIdList.length > 1
    if (this.btnOneGet.visible) PassCheckDefine.createFingerTip(this.btnOneGet.getChild('fingerBox'))
    this.btnGetRole.visible = !!this.missingRole
    selectPage(this, 'showExpC', MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.PASS_CHECK_EXP_CARD) > 0)
    this.showPassed()
    this.showBigItem()
  }

  override resetUI(): void {
    this.selectedLevel = 0
    this.preview.clear()
  }

  override dispose(): void {
    if (!this.isDisposed) this.resetUI()
    super.dispose()
  }

  // --- the preview

  private showBigReward(level: number): void {
    const row = PassCheckModel.inst.passCheckLevelTD(level)
    if (!row) return
    this.selectedLevel = level
    this.showBackground(this.preview.show(row))
    this.btnGetRole.visible = !!this.missingRole
    this.rewardList.refresh()
  }

  private showBackground(bgIdx: PassBackground): void {
    this.background = bgIdx
    PassCheckDefine.bus.dispatchEvent(PassCheckEvent.SWTICH_BG_EVENT, { bgIdx })
  }

  /** The role of the shown skin, if the table offers it and the player doesn't own it for ever. */
  private get missingRole(): RoleTypeData | null {
    const row = this.selectedLevel ? PassCheckModel.inst.passCheckLevelTD(this.selectedLevel) : null
    const reward = firstRewardOf(row)
    const role = row?.showGetRole && reward && isSkinReward(reward) ? roleOfSkin(reward) : null
    return role && !MVCMgr.roleProxy.getRoleInfo(role.id)?.forever ? role : null
  }

  @Click('btnGetRole')
  onGetRole(): void {
    CMD.instance.operlog(LogId.Log_3610)
    const role = this.missingRole
    if (!role) return
    const [goods, skin] = [ShopConfig.inst.getTypeData(role.shopId), RoleSkinConfig.inst.getTypeData(role.defaultSkin)]
    GameTextTipsMgr.getInstance().openBuyRoleWin(goods, skin, [LogId.Log_3618, LogId.Log_3619])
  }

  // --- the track

  /** Scrolls the tapped level into the last visible slot. */
  private choose(row: PassCheckLevelTypeData): void {
    if (row.level === this.selectedLevel) return
    this.showBigReward(row.level)
    if (row.level >= this.slots) this.rewardList.scrollToView(startIndex(this.rows.indexOf(row) + 1, this.slots), true, true)
  }

  private scrollTo(index: number): void {
    if (index < 0 || index >= this.rows.length) return
    this.rewardList.scrollToView(index, false, true)
    this.showPassed()
    this.showBigItem()
  }

  private showPassed(): void {
    const { claimable, locked } = countPassed(this.rows, this.rewardList.firstInView, PassCheckModel.inst.pass)
    this.rewardCom.visible = claimable + locked > 0
    selectPage(this.rewardCom, 'c1', locked === 0 ? PassedPage.CLAIMABLE : claimable === 0 ? PassedPage.LOCKED : PassedPage.BOTH)
    this.rewardCom.getChild('txtNum').text = claimable
    this.rewardCom.getChild('txtLock').text = locked
  }

  private showBigItem(): void {
    const list = this.rewardList
    const row = nextBigReward(this.rows, list.childIndexToItemIndex(list.numChildren - 1))
    if (!row) return
    selectPage(this, 'showBigItemC', row.level !== PassCheckModel.inst.maxLevel)
    this.bigItem.setBigItemData(row)
  }

  @Click('rewardCom')
  onPassed(): void {
    const isLockedOnly = this.rewardCom.getController('c1').selectedIndex === PassedPage.LOCKED
    this.scrollTo(this.rows.findIndex((row) => (isLockedOnly ? row.advance : row.canGetReward)))
  }

  @Click('btnBigReward')
  onFilter(): void {
    const { pass, maxLevel } = PassCheckModel.inst
    const showsAll = this.btnBigReward.selected
    CMD.instance.operlog(showsAll ? LogId.Log_3614 : LogId.Log_3615)
    this.updateData(false)
    this.scrollTo(showsAll ? startIndex(pass.level, this.slots) : 0)
    this.showBigReward(maxLevel)
  }

  @Click('btnOneGet')
  onClaimAll(): void {
    CMD.instance.operlog(LogId.Log_3613)
    PassCheckDefine.claim(ALL_LEVELS, (handler, answered) => handler.cmdOneKeyGetLevelReward(answered))
  }

  @Click('btnExpCard')
  onExpCard(): void {
    const card = MVCMgr.itemProxy.getFirstItemByItemId(ItemId.PASS_CHECK_EXP_CARD)
    if (card) void this.guarded('use', () => MVCMgr.itemProxy.useItem(card))
  }
}
