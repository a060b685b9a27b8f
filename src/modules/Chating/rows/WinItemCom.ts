/*
 * Draws a friend's winning streak with buttons to congratulate, to watch and to give a present.
 * Congratulating and watching go through runRequest, which lets the request change the streak
 * object and then draws the row again. So the buttons follow from the data: initData hides one
 * when the zan flag or the status says so.
 */
import { AUDIENCE_TYPE, DISPLAY_TYPE, GradeType, RoleType, USER_STATUS } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { IFriendWinningStreak } from '#models/vo/chat'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { WinChatConfig } from '#tables/readers/WinChatConfig'
import { shortNameOf, showName } from '#widgets/features/profile/playerName'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import { openCard, showGrade, showSex } from '#widgets/features/social/players'
import { watchFriend } from '#widgets/features/social/watchFriend'

/** A friend with a winning streak. */
export class WinItemCom extends PlayerRow {
  declare msgData: IFriendWinningStreak

  private comHead!: FuiComponent
  private comGrade!: FuiComponent
  private txtUserName!: FuiTextField
  private txtWinCnt!: FuiTextField
  private txtBigName!: FuiTextField
  private txtSmallName!: FuiTextField
  private btnZan!: FuiButton
  private btnLook!: FuiButton

  initData(streak: IFriendWinningStreak): void {
    // The stars must fit the side: humanStar for the human camp, ghostStar for any other value.
    const [side, stars] = streak.camp === RoleType.HUMAN ? [GradeType.FiveEle, streak.humanStar] : [GradeType.Judge, streak.ghostStar]
    // The defaults keep both texts empty when there is no grade to show.
    const { name = '', bigName = '' } = showGrade(this.comGrade, side, stars, DISPLAY_TYPE.free) ?? {}
    this.msgData = streak
    this.showHead(this.comHead, streak)
    showName(this.txtUserName, streak)
    showSex(this, streak.sex)
    this.txtWinCnt.text = streak.cntStreak
    this.txtBigName.text = bigName
    // The part of the name after bigName. With a bigName of 2 characters and a name of 4, the last
    // 2 remain.
    this.txtSmallName.text = name.slice(bigName.length)
    this.btnLook.visible = streak.status === USER_STATUS.OnlineBattle
    this.btnZan.visible = !streak.zan
  }

  /** The result is kept in the model, because the row may show another friend when it arrives. */
  private async runRequest(name: string, request: (streak: IFriendWinningStreak) => Promise<void>): Promise<void> {
    await this.guarded(`${name} ${this.msgData.userID}`, () => request(this.msgData))
    if (!this.isDisposed) this.initData(this.msgData)
  }

  @Click('btnZan')
  onCongratulate(): void {
    void this.runRequest('congratulate', async (streak) => {
      const line = WinChatConfig.inst.getCongratulation(streak.cntStreak)
      // Without acceptance neither the message nor the flag follows, so the button stays and the
      // player can try again.
      if (!(await isAccepted(FriendHandler.instance.chat(streak.userID, line)))) return
      Toasts.show(`成功向${shortNameOf(streak)}祝贺${streak.cntStreak}连胜！`)
      // Set on the entry, so the button stays hidden whenever a row shows this object again.
      streak.zan = true
    })
  }

  @Click('btnLook')
  onWatch(): void {
    void this.runRequest('watch', async (streak) => {
      // A failed attempt marks the friend as offline, and the redraw in runRequest then hides the
      // watch button, which needs the status OnlineBattle.
      if (!(await watchFriend(streak, AUDIENCE_TYPE.CHAT_WIN))) streak.status = USER_STATUS.Offline
    })
  }

  @Click('btnGift')
  onGift(): void {
    ModuleMgr.openModule(UIDefine.Gift, false, this.msgData)
  }

  @Click('comHead')
  onHead(): void {
    openCard({ userID: this.msgData.userID }, true)
  }
}
