/*
 * Shows the user's name, gender and framed avatar from `GlobalValue.userInfo`, with two dots and a
 * boost panel that comes and goes. `initView` fills in everything; `updateUserData` leaves the
 * boosts out, so a change of those needs `updateDoubleExp` or `updateExpCom`. Nothing in the class
 * starts the expiry timer: its host calls `setExpTimer`, and `dispose` cancels it. The avatar's
 * dot also depends on a flag in `inputCacheProxy` that a tap on the avatar sets.
 */
import { DateUtil } from '#common/DateUtil'
import { LogId, PersonalTabType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { dayNumber } from '#common/serverDays'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click, Controller } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { HudExpCom, hasDoubleExp, hasMuYan } from '#modules/HudMain/child/HudExpCom'
import { logAndOpen } from '#modules/HudMain/openers'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiController } from '#platform/ui/FuiController'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { Vec2 } from '#platform/util/geometry'
import { shortNameOf } from '#widgets/features/profile/playerName'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { RedDotCom } from '#widgets/marks/RedDotCom'

/** The player's avatar, name and boosts in the corner of the lobby. */
export class PlayerInfoCom extends MyFuiComponent {
  @Controller('gender', 'gender') private genderC!: FuiController
  private avatarBox!: FuiButton
  private vipCardBtn!: FuiButton
  private nameTxt!: FuiTextField

  private avatarDot!: RedDotCom
  private vipCardDot!: RedDotCom
  /** Exists only while a boost is active. */
  private expCom: HudExpCom | null = null
  /**
   * 0 before the first timer and after `clearExpTimer`; a timer that has fired leaves its old id
   * here.
   */
  private expTimer: TimerId = 0
  /** The day on which `monthCardRedFlag` was last reset. */
  private logDate = dayNumber()

  override onConstruct(): void {
    super.onConstruct()
    this.avatarDot = RedDotCom.create(this.getChild('redDotBox'))
    this.vipCardDot = RedDotCom.create(this.vipCardBtn.getChild('redDotBox'))
    this.vipCardDot.num = 1
    this.vipCardBtn.visible = false
  }

  initView(): void {
    this.setUserData()
    this.updateDoubleExp()
    this.updateVipCardRed()
    this.setRedDot()
  }

  updateUserData(): void {
    this.setUserData()
    this.updateVipCardRed()
    this.setRedDot()
  }

  setUserData(): void {
    const { userNameColor, sex, headFrameID, avatar, noble } = GlobalValue.userInfo
    this.nameTxt.color = userNameColor
    this.nameTxt.text = shortNameOf(GlobalValue.userInfo)
    this.genderC.selectedIndex = sex
    FrameMgr.instance.setFrameUi(this.avatarBox, headFrameID, avatar, noble)
  }

  // --- dots

  setRedDot(): void {
    const { userProxy, inputCacheProxy } = MVCMgr
    // A tap on the avatar sets `playerInfoComRed` to 1, which keeps the dot away even while one of
    // the three flags still stands.
    const hasNews = inputCacheProxy.playerInfoComRed === 0 && (userProxy.giftRedDot || userProxy.decorateRedDot || userProxy.AchieveRedDot)
    this.avatarDot.num = hasNews ? 1 : 0
  }

  /** The dot is shown if a card's daily reward can be claimed and the player hasn't opened the cards today. */
  updateVipCardRed(): void {
    const user = GlobalValue.userInfo
    const isWaiting = (user.monthCardRewardCnt > 0 && user.monthCardFlag <= 0) || (user.weeklyCardRewardCnt > 0 && user.weeklyCardFlag <= 0)
    const today = dayNumber()
    // Checked only while a reward waits, so a change of day without one is caught up later. With a
    // count of 3, a flag of 0 and the cards opened yesterday, the reset to false brings the dot
    // back today.
    if (isWaiting && today !== this.logDate) {
      this.logDate = today
      GlobalDefine.monthCardRedFlag = false
    }
    this.vipCardDot.num = isWaiting && !GlobalDefine.monthCardRedFlag ? 1 : 0
  }

  // --- boosts

  updateDoubleExp(): void {
    if (!hasDoubleExp() && !hasMuYan()) {
      this.removeExpCom()
      return
    }
    // A panel that is still there is reused; after `removeExpCom` a new one is made.
    this.expCom ??= FuiPackage.create(UIDefine.HudMain, 'HudExpCom', HudExpCom)!
    this.addChild(this.expCom).setPosition(80, 36)
    this.expCom.initData()
  }

  /** Hides boosts that have expired. */
  updateExpCom(): void {
    // `removeExpCom` also sets `expCom` to null, so the two calls below then do nothing.
    if (!hasDoubleExp() && !hasMuYan()) this.removeExpCom()
    this.expCom?.setExpBtnStatus(hasDoubleExp())
    this.expCom?.setMuYanBtnStatus(hasMuYan())
  }

  checkClickExpCom(position: Vec2): void {
    this.expCom?.checkClickExpBtn(position)
  }

  /** Starts a timer that hides the boost as soon as it expires. Without it, that happens at the next clock sync. */
  setExpTimer(): void {
    const { douExpCnt, douExpTime } = GlobalValue.userInfo
    const left = DateUtil.secondsLeft(douExpTime)
    // Cancels the old timer even if no new one follows, so at most one is pending.
    this.clearExpTimer()
    // Rounded up so that it can't fire a fraction of a millisecond early: 2.0005 s left gives 2001
    // ms. Wins left in `douExpCnt` start no timer.
    if (!douExpCnt && left > 0) this.expTimer = timers.once(() => this.updateExpCom(), Math.ceil(left * 1000))
  }

  clearExpTimer(): void {
    timers.clear(this.expTimer)
    this.expTimer = 0
  }

  private removeExpCom(): void {
    this.expCom?.dispose()
    this.expCom = null
  }

  // --- taps

  @Click('avatarBox')
  onAvatar(): void {
    logAndOpen(LogId.Log_2003, UIDefine.PersonalSet, { type: PersonalTabType.Main }, false)
    // Has to come before `setRedDot`, which reads it.
    MVCMgr.inputCacheProxy.playerInfoComRed = 1
    this.setRedDot()
  }

  @Click('vipCardBtn')
  onVipCard(): void {
    logAndOpen(LogId.Log_2038, UIDefine.MonthCard, undefined, false)
  }

  @Click('btnVip')
  onVip(): void {
    logAndOpen(LogId.Log_2045, UIDefine.VIP)
  }

  override dispose(): void {
    FrameMgr.instance.removeFrameUi(this.avatarBox)
    // A timer left running would call `updateExpCom` on a disposed component.
    this.clearExpTimer()
    super.dispose()
  }
}
