import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { showAlert } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import type { DayFirstWin } from '#models/vo/userRecords'
import { BroadcastCom } from '#modules/FirstWin/child/BroadcastCom'
import { FirstSendGiftWin } from '#modules/FirstWin/FirstSendGiftWin'
import { FirstWinGetGift } from '#modules/FirstWin/FirstWinGetGift'
import { isAccepted } from '#net/reply'
import { app } from '#platform/engine/App'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FirstWinHandler } from '#session/handlers/FirstWinHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { UserDetails } from '#session/handlers/playerReplies'
import { userFoundIn } from '#session/handlers/playerReplies'
import { selectPage } from '#widgets/selectPage'

/** Between the answer and the next tap that counts. */
const DOUBLE_TAP_MS = 1000

/** Pages of the tip's controller. */
enum Tip {
  NONE,
  HELP,
  WIN_TO_SEND,
  SENT_ALREADY,
  WIN_TO_OPEN,
  SEND_TO_OPEN,
}

/** A sender who hides his details may come without numbers. */
const games = (count = Number.NaN): string => (Number.isNaN(count) ? '未公开' : `${count}场`)

const today = (): DayFirstWin => GlobalValue.userInfo.dayFirstWin ?? {}

/** After the day's first win: send a stranger a gift, and open that of another. */
export class FirstWinWindow extends MyModuleWindow {
  /** Static, so that the details of the same sender are requested only once. */
  private static s_userDetail: UserDetails | undefined
  private comBrocast!: BroadcastCom
  private comPage!: FuiComponent
  private comTip!: FuiComponent
  private comHead!: FuiComponent
  private comTitle!: FuiComponent
  private btnGiftOpen!: FuiComponent
  private btnChange!: FuiButton
  private imgDot!: FuiObject
  private labTotalGameCnt!: FuiObject
  private labWinCnt!: FuiObject

  protected override initComponents(): void {
    this.registerComponent('广播', BroadcastCom)
  }

  override onStartUp(): void {
    if (!GlobalValue.userInfo.dayFirstWin) {
      app.ports.page?.alert('没有可领取的礼物:dayFirstWin为空')
      this.closeWindow()
      return
    }
    this.onBack()
    void this.loadBroadcast()
    void this.showData()
  }

  private async loadBroadcast(): Promise<void> {
    const reply = await FirstWinHandler.instance.openUi()
    if (isAccepted(reply) && !this.isDisposed) this.comBrocast.setBroList(reply.broList)
  }

  async $USER_DATA_UPDATE(body?: { data?: { dayFirstWin?: DayFirstWin } }): Promise<void> {
    const changed = body?.data?.dayFirstWin
    if (!changed) return
    await this.showData()
    if (this.isDisposed) return
    // The gift would cover the alert about the sent gift. It is opened when the player confirms that alert.
    const isStillSending = this.moduleMediator.relatedViews.some((window) => window instanceof FirstSendGiftWin)
    if (changed.isSend && !isStillSending) void this.getReward()
    this.onBack()
  }

  $FIRSTWIN_OPEN(): void {
    void this.getReward()
  }

  private async showData(): Promise<void> {
    const { isReward, giftInfo } = today()
    if (!this.isUnderWay('open')) this.showOpened(!!isReward)
    this.imgDot.visible = !isReward
    this.btnChange.visible = !isReward
    const sender = giftInfo && (await this.detailsOf(giftInfo.userID))
    // The sender may have been replaced while his details were loaded.
    if (!sender || this.isDisposed || sender.userID !== today().giftInfo?.userID) return
    this.labTotalGameCnt.text = games(sender.totalGameCnt)
    this.labWinCnt.text = games(sender.ghostWinCnt + sender.humanWinCnt)
    this.setUserAvatar(this.comHead, { noble: null, ...sender })
    selectPage(this.comTitle, 'sex', sender.sex ?? 0)
  }

  private async detailsOf(userID: string): Promise<UserDetails | undefined> {
    if (FirstWinWindow.s_userDetail?.userID === userID) return FirstWinWindow.s_userDetail
    const reply = await PlayerHandler.instance.getUserDetails(userID)
    const sender = userFoundIn(reply)
    if (sender) FirstWinWindow.s_userDetail = sender
    else showAlert(reply.errMsg)
    return sender
  }

  /** The sender can't be changed any more while his gift opens. */
  private showOpened(isOpened: boolean): void {
    selectPage(this.comPage, 'open', isOpened)
    this.btnChange.enabled = !isOpened
  }

  private showTip(tip: Tip): void {
    selectPage(this.comTip, 'c1', tip)
    // Without a tip it lies over the whole page.
    this.comTip.opaque = tip !== Tip.NONE
  }

  /** Called after a message from the server, after the player's confirmation and after a tap. Only the first call has an effect. */
  private getReward(): Promise<void> {
    return this.guarded('open', async () => {
      if (today().isReward) return
      this.showOpened(true)
      await new Promise<void>((ended) => this.btnGiftOpen.getTransition('t0').play(ended))
      const isGiven = await isAccepted(FirstWinHandler.instance.getReward())
      if (!this.isShowing) return
      if (!isGiven) this.showOpened(false)
      else this.moduleMediator.openModuleWindow(FirstWinGetGift, 'GetGiftUI', { showLoading: true, startArgs: [today().giftInfo] })
    })
  }

  // --- controls

  @Click('btnSend')
  @Click('btnSendNow')
  onSend(): void {
    const { flag, isSend } = today()
    if (!flag || isSend) this.showTip(flag ? Tip.SENT_ALREADY : Tip.WIN_TO_SEND)
    else {
      this.onBack()
      this.moduleMediator.openModuleWindow(FirstSendGiftWin, 'SendGiftUI')
    }
  }

  @Click('comHead')
  onHead(): void {
    const { isSend, giftInfo } = today()
    if (isSend && giftInfo) ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID: giftInfo.userID })
    else this.onSend()
  }

  @Click('btnGift')
  onGift(): void {
    const { flag, isSend } = today()
    if (flag && isSend) void this.getReward()
    else this.showTip(flag ? Tip.SEND_TO_OPEN : Tip.WIN_TO_OPEN)
  }

  @Click('btnChange')
  onChange(): void {
    void this.guarded('change', async () => {
      if (await isAccepted(FirstWinHandler.instance.watchADChange())) Toasts.show('更换对象成功')
      // A double tap changes the sender once, even if the server has answered in between.
      await this.sleep(DOUBLE_TAP_MS)
    })
  }

  @Click('btnHelp')
  onHelp(): void {
    this.showTip(Tip.HELP)
  }

  @Click('btnBack1')
  @Click('btnBack2')
  @Click('btnBack3')
  @Click('btnBack4')
  onBack(): void {
    this.showTip(Tip.NONE)
  }

  @Click('btnClose')
  onClose(): void {
    this.comPage.getTransition('t1').play(() => this.dispose())
  }
}
