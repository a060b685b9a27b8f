/*
 * Hosts the treasure page as a tab of the shop and spreads data changes to the page and its
 * popups. Start-up can also open a popup named by the subPage parameter. Popups that have never
 * been opened are undefined and are skipped by the optional calls.
 */
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { StoreTreasureBannerCom } from '#modules/StoreTreasurePanel/StoreTreasureBannerCom'
import { TreasureTabPage } from '#modules/StoreTreasurePanel/TreasureTabPage'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { StoreTabParams, UserUpdate } from '#widgets/features/shop/StoreDefine'
import { TreasureSubPage } from '#widgets/features/shop/StoreDefine'
import { StoreTabWindow } from '#widgets/features/shop/StoreTabWindow'
import { StorePoolItem } from '#widgets/features/shop/treasure/StorePoolItem'
import type { TreasureAnimationParams } from '#widgets/features/shop/treasure/TreasureAnimationWindow'

export class StoreTreasureWindow extends StoreTabWindow<TreasureTabPage> {
  private bgImg!: FuiObject

  protected override initComponents(): void {
    this.registerComponent('MainUI', TreasureTabPage)
    this.registerComponent('PoolItem', StorePoolItem)
    this.registerComponent('comBanner', StoreTreasureBannerCom)
  }

  protected override AdaptAfter(): void {
    // The background covers the whole screen, whatever the size of the window.
    const { width, height } = GlobalValue.getScreenSize()
    this.bgImg.setSize(width, height)
  }

  override onStartUp({ selID, subPage }: StoreTabParams): void {
    const { page } = this
    page.updateData()
    page.onTeamPageChange(selID)
    // The popups open a moment later, when the shop has embedded the page.
    if (subPage === TreasureSubPage.Exchange) this.scheduleOnce(() => page.openExchange())
    if (subPage === TreasureSubPage.StarBag) this.scheduleOnce(() => page.openStarBag())
  }

  override onClose(): void {
    // Cancels a popup still waiting from onStartUp, which would otherwise open after the tab has
    // closed.
    this.unScheduleAll()
    this.page.hidePopups()
  }

  $USER_DATA_UPDATE(update: UserUpdate): void {
    const { page } = this
    page.onUserDataUpdate(update)
    // The rewards refresh on treasure data alone, while the exchange is updated on any user
    // update.
    if (update.data?.treasure) page.rewardWin?.updateData(false)
    // The notice tells the exchange popup what kind of change it was.
    page.exchWin?.updateExch(MainNotes.USER_DATA_UPDATE)
  }

  $ITEM_DATA_UPDATE(): void {
    const { page } = this
    page.rewardWin?.updateData(false)
    page.exchWin?.updateExch(MainNotes.ITEM_DATA_UPDATE)
  }

  $ROLE_DATA_ADD(): void {
    // Unlike the role update below, a new role is also reported to the page.
    this.page.onRoleAdded()
    this.page.updateOwned()
    this.page.exchWin?.updateExch(MainNotes.ROLE_DATA_ADD)
  }

  /** A new skin arrives as a change of its role. */
  $ROLE_DATA_UPDATE(): void {
    this.page.updateOwned()
    this.page.exchWin?.updateExch(MainNotes.ROLE_DATA_UPDATE)
  }

  onLookGained(): void {
    this.page.updateOwned()
    this.page.exchWin?.updateExch(MainNotes.USER_HAVE_CUSTOMIZE_UPDATE)
  }

  /**
   * Both notices share one method. The fields hold it unbound, so they must be called on the
   * window for this to be right.
   */
  $USER_DATA_frames = this.onLookGained
  $USER_HAVE_CUSTOMIZE_UPDATE = this.onLookGained

  $OPEN_STAR_BUY_BAG(): void {
    this.page.openStarBag()
  }

  $TREASURE_STAR(): void {
    this.page.openStarBag()
  }

  $OPEN_OPEN_ZHE_ANI(params?: TreasureAnimationParams): void {
    // This animation opens as a module, with the notice's parameters passed through unchanged.
    ModuleMgr.openModule(UIDefine.StoreTreasureZhe, true, params)
  }
}
