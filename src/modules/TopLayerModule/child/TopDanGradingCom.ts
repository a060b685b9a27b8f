/*
 * Shows one invitation at a time and takes itself away. Each invitation fills the fields, restarts
 * the timer and plays `t0`. The timer and a tap both end in the same hiding step, which plays `t1`
 * and empties the toast at its end. Construction must come first, since it creates the grade
 * display that every update writes to.
 */
import type { DISPLAY_TYPE, GameModeID, RoleType } from '#common/define/Enums'
import { GradeType, InvitePageType, LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click, Controller } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { NobleInfo } from '#models/vo/NobleInfo'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { playedByCode } from '#widgets/effects'
import { shortNameOf } from '#widgets/features/profile/playerName'
import { invitationText } from '#widgets/features/social/invitationTexts'
import { CommHelper } from '#widgets/ranks/CommHelper'
import type { GradeStar } from '#widgets/ranks/GradeStar'

/** The fields of an invitation that the toast shows. */
export interface Invitation {
  userName: string
  noble?: NobleInfo
  humanStar: number
  displayType?: DISPLAY_TYPE
  mode?: GameModeID
  activityID?: number
  camp?: RoleType
}

const SHOW_MS = 5000

/** The toast of an invitation. A newer invitation replaces it. */
export class TopDanGradingCom extends MyFuiComponent {
  @Controller('empty') private emptyC!: FuiController
  private comGradeIcon!: FuiComponent
  private labName!: FuiTextField
  private txtInviteCamp!: FuiTextField
  private grade!: GradeStar

  override onConstruct(): void {
    super.onConstruct()
    this.grade = CommHelper.setGradeStar(this.comGradeIcon, GradeType.FiveEle)
    for (const name of ['t0', 't1']) playedByCode(this.getTransition(name))
    // The toast starts out empty and invisible until the first invitation.
    this.setFilled(false)
  }

  updateMsg(invitation: Invitation): void {
    this.labName.text = shortNameOf(invitation)
    this.labName.color = NoblePrivilegeConfig.inst.getNameColor(invitation.noble)
    this.grade.setData(GradeType.FiveEle, invitation.humanStar, invitation.displayType)
    this.txtInviteCamp.text = invitationText(invitation)
    // A timer left from the previous invitation would cut this one short: if the second came after
    // 4 seconds, it would go after 1.
    this.unScheduleAll()
    this.scheduleWhenSeen(() => this.hideToast(), SHOW_MS)
    // The old toast may just be leaving. Its animation is stopped before the toast is filled, so
    // that its end can't empty the new one.
    this.getTransition('t1').stop()
    this.setFilled(true)
    this.getTransition('t0').play()
  }

  @Click('btnbig')
  onOpenInvite(): void {
    CMD.instance.operlog(LogId.Log_2021)
    ModuleMgr.openModule(UIDefine.Invite, false, { type: InvitePageType.Recv })
    this.hideToast()
  }

  private hideToast(): void {
    // After a tap the timer is still running and would play `t1` a second time.
    this.unScheduleAll()
    // The toast stays filled until the animation is over, otherwise there would be nothing to see
    // leaving.
    this.getTransition('t1').play(() => this.setFilled(false))
  }

  private setFilled(filled: boolean): void {
    this.emptyC.selectedIndex = !filled
    this.visible = filled
  }
}
