/*
 * Connects the shared treasure page to the store's single window. Updates from the store bus go to
 * the page's handlers, and the page's requests for popups and animations become windows of the
 * module that parentWnd belongs to. For this reason parentWnd must be set before one of those
 * requests is made. Each opening updates the data, then leaves the choice of the pool to the
 * delayed first fill.
 */
import { MainNotes } from '#common/define/MainNotes'
import type { ModuleWindow } from '#framework/module/ModuleWindow'
import { DelayedFirstFill } from '#modules/Store/unopened/panel/DelayedFirstFill'
import { listenOnStoreBus } from '#modules/Store/unopened/storeBus'
import { playInStore } from '#modules/Store/unopened/win/playInStore'
import { UiTreasureExchangeWindow } from '#modules/Store/unopened/win/UiTreasureExchangeWindow'
import { UiTreasureGiftBagWindow } from '#modules/Store/unopened/win/UiTreasureGiftBagWindow'
import { UiTreasureHelpWindow } from '#modules/Store/unopened/win/UiTreasureHelpWindow'
import { UiTreasureOpenBookWindow } from '#modules/Store/unopened/win/UiTreasureOpenBookWindow'
import { UiTreasureRewardWindow } from '#modules/Store/unopened/win/UiTreasureRewardWindow'
import { UiTreasureZheAniWindow } from '#modules/Store/unopened/win/UiTreasureZheAniWindow'
import type { UserUpdate } from '#widgets/features/shop/StoreDefine'
import { TreasurePage } from '#widgets/features/shop/treasure/TreasurePage'

/** The treasure page of the single-window store. Its popups and animations are windows of the store's module. */
export class UiTreasurePanel extends TreasurePage {
  /** Set by the store before it shows the page. */
  declare parentWnd: ModuleWindow
  private readonly firstFill = new DelayedFirstFill(this)
  private readonly stopListening = listenOnStoreBus({
    [MainNotes.USER_DATA_UPDATE]: (update: UserUpdate) => this.onUserDataUpdate(update),
    [MainNotes.ROLE_DATA_ADD]: () => this.onRoleAdded(),
  })

  initView(poolId?: number): Promise<void> {
    // Stands outside the fill, so it runs at once on each opening, before the fill is requested.
    this.updateData()
    return this.firstFill.run(() => this.onTeamPageChange(poolId))
  }

  private get store() {
    // Read at each use and not kept in a field, because parentWnd isn't set yet while the panel is
    // being constructed.
    return this.parentWnd.moduleMediator
  }

  openExchange(id?: number): void {
    // The id travels inside an object as the only start argument. Without an id the window still
    // gets an object, with id undefined.
    this.store.openModuleWindow(UiTreasureExchangeWindow, 'TreasureExchange', { startArgs: [{ id }] })
  }

  openStarBag(): void {
    this.store.openModuleWindow(UiTreasureGiftBagWindow, 'TreasureGiftBag')
  }

  protected openRewards(): void {
    this.store.openModuleWindow(UiTreasureRewardWindow, 'TreasureReward')
  }

  protected openHelp(): void {
    this.store.openModuleWindow(UiTreasureHelpWindow, 'TreasureHelp')
  }

  /**
   * The callback may be missing here, while playDiscount requires one. Both hand the cookie and
   * the callback to playInStore unchanged.
   */
  protected playBook(cookie: number, cb?: () => void): void {
    playInStore(this.store, UiTreasureOpenBookWindow, 'TreasureOpenBook', cookie, cb)
  }

  protected playDiscount(cookie: number, cb: () => void): void {
    playInStore(this.store, UiTreasureZheAniWindow, 'TreasureZheAni', cookie, cb)
  }

  override dispose(): void {
    // Comes first, so that no update from the bus reaches a page that is already disposed.
    this.stopListening()
    super.dispose()
  }
}
