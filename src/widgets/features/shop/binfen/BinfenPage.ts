/*
 * Draws the stock from the user's data and decides when it has to be renewed. Opening the page and
 * paid refreshes go through `onTeamPageChange`, which moves the curtain and locks the refresh
 * buttons, whereas updates of the user's data redraw the list directly. `onFrame` compares the age
 * of the stock with the set refresh times and requests a new one when it is due. That request
 * draws nothing itself; the list changes when the data arrives.
 */
import { DateUtil } from '#common/DateUtil'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { Toasts } from '#framework/ui/Toasts'
import { isAccepted } from '#net/reply'
import { now } from '#platform/engine/time'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ShopBFHandler } from '#session/handlers/ShopBFHandler'
import { Curtain } from '#widgets/features/shop/binfen/Curtain'
import type { PaidRefresh } from '#widgets/features/shop/binfen/paidRefresh'
import { forEmoney, forJingcui, offerRefresh } from '#widgets/features/shop/binfen/paidRefresh'
import type { StoreBinfenItem } from '#widgets/features/shop/binfen/StoreBinfenItem'
import type { Goods } from '#widgets/features/shop/binfen/stock'
import { refreshesAround, settings, stock } from '#widgets/features/shop/binfen/stock'
import type { UserUpdate } from '#widgets/features/shop/StoreDefine'

/** Pause between two checks of the time. */
const TIME_CHECK_MS = 500

/** The shop whose stock changes: at set times of the day, and whenever the player pays for it. */
export class BinfenPage extends MyFuiComponent {
  protected lstItem!: FuiList
  private comAni!: FuiComponent
  private btnRefresh1!: FuiButton
  private btnRefresh2!: FuiButton
  private txtRefreshCount!: FuiObject
  private txtRefreshTime!: FuiObject
  private curtain!: Curtain
  private goodsList: Goods[] = []
  /** The request for the stock that is due hasn't been answered yet. */
  private updating = false
  /**
   * Lets the first frame check the time, whatever `now()` returns.
   */
  private privTime = Number.NEGATIVE_INFINITY

  override onConstruct(): void {
    super.onConstruct()
    // The package, its bundle and the module share one name.
    this.curtain = new Curtain(this.comAni, this.packageItem!.owner.name)
    this.btnRefresh1.text = forEmoney.price()
    this.btnRefresh2.text = forJingcui.price()
    this.lstItem.setVirtual()
    this.lstItem.itemRenderer = (index, cell: StoreBinfenItem) => cell.setData(this.goodsList[index])
  }

  // --- showing the stock

  open(playsOpening: boolean): void {
    // A request left over from an earlier visit must not hold up the time check.
    this.updating = false
    this.onTeamPageChange(false, playsOpening)
  }

  /**
   * Shows the stock, with a curtain if `opens`; `closesFirst`: it closes over the old stock before. While the curtain moves, the stock is only drawn
   * anew behind it.
   */
  private onTeamPageChange(closesFirst: boolean, opens: boolean): void {
    if (this.curtain.isMoving || !opens) this.reveal()
    else if (closesFirst) {
      this.lockButtons(true)
      this.lstItem.visible = false
      // The curtain clears its callback before calling it, so `isMoving` is false by then and this
      // second call gets to open it.
      this.curtain.play('关', () => this.onTeamPageChange(false, true))
    } else {
      this.lockButtons(true)
      this.curtain.play('开', () => this.lockButtons(false))
      this.reveal()
    }
  }

  private lockButtons(isLocked: boolean): void {
    this.btnRefresh1.touchable = !isLocked
    this.btnRefresh2.touchable = !isLocked
  }

  private reveal(): void {
    this.showTeamPage()
    this.lstItem.visible = true
  }

  private showTeamPage(): void {
    const { daySpcCnt } = settings()
    const { shopBF } = GlobalValue.userInfo
    this.goodsList = stock()
    // With `daySpcCnt` 10, a `freshCnt` of 23 shows 10 - 3 = 7, and 20 shows 10 again; 0 never
    // appears.
    this.txtRefreshCount.text = daySpcCnt - ((shopBF?.freshCnt ?? 0) % daySpcCnt)
    this.lstItem.scrollPane?.scrollToTop()
    this.lstItem.numItems = this.goodsList.length
    if (shopBF?.goods?.length) MVCMgr.facade.sendNotification(MainNotes.SHOP_DAY_GIFT, {})
    else void this.refreshStock()
  }

  onUserDataUpdate({ data }: UserUpdate): void {
    // Other updates, such as a new balance, would needlessly scroll the list back to the top.
    if (data?.shopBF) this.showTeamPage()
  }

  close(): void {
    this.curtain.stop()
    // `stop` drops the callback that would have unlocked the buttons, so it is done here.
    this.lockButtons(false)
  }

  // --- refreshes

  override onFrame(): void {
    if (now() - this.privTime < TIME_CHECK_MS) return
    this.privTime = now()
    const freshTime = GlobalValue.userInfo.shopBF?.freshTime
    if (this.updating || !freshTime || DateUtil.secondsLeft(freshTime) >= 0) return
    const clock = ServerTime.instance.getServerDate()
    const [latest, next] = refreshesAround(clock, settings().refreshTime)
    // By the clock's face: on the device, clocks may be changed for the summer in between.
    const clockChange = clock.getTimezoneOffset() - new Date(next).getTimezoneOffset()
    // If clocks go forward an hour before the refresh, offsets of -60 and -120 give a
    // `clockChange` of 60, which adds 3600 seconds: from 1:30 to 6:00 it shows 4:30, though only
    // 3:30 pass.
    const seconds = Math.floor((next - clock.getTime()) / 1000) + 60 * clockChange
    if (seconds > 0) this.txtRefreshTime.text = DateUtil.formatTime(seconds, 3, true)
    // The stock is also outdated if it is older than the latest set time, for instance when the
    // player comes back after a refresh was missed.
    if (seconds <= 0 || DateUtil.stampToDate(freshTime).getTime() < latest) void this.refreshStock()
  }

  private async refreshStock(): Promise<void> {
    // Keeps `onFrame` from sending the same request again at its next check.
    this.updating = true
    await ShopBFHandler.instance.refreshByTime()
    this.updating = false
  }

  @Click('btnRefresh1')
  onRefresh1(): void {
    this.refreshFor(forEmoney)
  }

  @Click('btnRefresh2')
  onRefresh2(): void {
    this.refreshFor(forJingcui)
  }

  private refreshFor(refresh: PaidRefresh): void {
    const pay = async () => {
      if (!(await isAccepted(refresh.send()))) return
      Toasts.show('刷新成功，快看看有什么好东西吧')
      // The player may have left the page while the payment was being answered.
      if (this.onStage) this.onTeamPageChange(true, true)
    }
    if (!this.isUnderWay('pay')) offerRefresh(refresh, () => void this.guarded('pay', pay))
  }

  override dispose(): void {
    // Also clears the timer that would call back into the disposed page.
    this.curtain?.dispose()
    super.dispose()
  }
}
