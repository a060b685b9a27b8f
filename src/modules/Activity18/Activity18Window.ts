/*
 * Lists upgrade tasks against a deadline kept in the player's record. The arguments supply the
 * levels and bonus of a task, the record supplies its progress, and tasks() joins the two by task
 * id. The deadline drives the countdown in onFrame and also decides whether a row gets its jump
 * callback; Activity18TaskItem takes an unreached task without that callback as ended. Claims go
 * to the server through send, and the jump leads to the role screen.
 */
import { DateUtil } from '#common/DateUtil'
import { BundleDefine, LogId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import { Activity18TaskItem } from '#modules/Activity18/Activity18TaskItem'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import { openRoleToUpgrade, openSkillVideo } from '#widgets/features/activity/pageLinks'
import { TaskPage } from '#widgets/features/activity/TaskPage'
import { claimState } from '#widgets/features/ClaimButton'
import { CountdownText } from '#widgets/features/CountdownText'
import { AT_ORIGIN } from '#widgets/features/roles/RoleFigure'
import type { Task } from '#widgets/features/TaskRow'
import { claimableFirst } from '#widgets/features/TaskRow'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

interface Challenge {
  /** In seconds. */
  endTime: number
  /**
   * Uses the same task ids as the arguments. An id that is absent here counts as a task without
   * progress.
   */
  tasks: Record<string, { num?: number; finish?: number } | undefined>
}

interface ChallengeArgs {
  roleId: number
  shopId: number
  skillId: number
  tasks: Record<string, { bonus: Bonus; con: { lv: number } }>
}

/** Tasks of upgrading equipment, with a time limit for each player. */
export class Activity18Window extends TaskPage<Challenge, ChallengeArgs> {
  private roleNameImg!: FuiComponent
  private comRole!: FuiComponent
  private labMoney!: FuiObject
  private labTime!: FuiObject
  private btnVideo!: FuiObject
  private countdown!: CountdownText

  protected override get rowItem() {
    return 'listItem'
  }

  protected override get rowClass() {
    return Activity18TaskItem
  }

  protected override initView(): void {
    super.initView()
    const { shopId, skillId } = this.args
    showPicture(this.roleNameImg, BundleDefine.ROLE_NAME, this.role.nameRes)
    selectPage(this.contentPane, 'ctrlRoleType', this.role.type)
    this.labMoney.text = ShopConfig.inst.getTypeData(shopId)?.price?.emoney ?? ''
    this.btnVideo.text = SkillConfig.inst.getTypeData(skillId)?.name ?? ''
    this.countdown = new CountdownText(this.labTime)
  }

  /**
   * The role id from the arguments must exist in the role table, because initView and onStartUp
   * read its fields without a check.
   */
  private get role() {
    return RoleConfig.inst.getTypeData(this.args.roleId)!
  }

  /**
   * An end time of 0 or none means that no limit runs, so the tasks stay open. Otherwise the last
   * second counts as over: with 1 second left the challenge still runs, with 0 it has ended.
   */
  private get expired(): boolean {
    const { endTime } = this.record
    return !!endTime && DateUtil.secondsLeft(endTime) < 1
  }

  override onStartUp(): void {
    CMD.instance.operlog(LogId.Log_3704)
    this.showFigure(this.comRole, this.role.defaultSkin, AT_ORIGIN)
    super.onStartUp()
  }

  override onFrame(dt: number): void {
    super.onFrame(dt)
    const { endTime } = this.record
    if (endTime) this.countdown.update(endTime)
  }

  protected override refresh(): void {
    super.refresh()
    this.saveSeen({ recvCount: MVCMgr.activityProxy.getActivity18RecvCount() })
  }

  protected tasks(): Task[] {
    // A target level of 5 gives a sentence about raising equipment from 4 to 5. In the state, num
    // stands for reached and finish for claimed; finish counts only together with num, so a task
    // with num 0 never shows as claimed.
    const tasks = Object.entries(this.args.tasks).map(([id, { bonus, con }]): Task => {
      const { num, finish } = this.record.tasks?.[id] ?? {}
      return {
        words: `将任意${con.lv - 1}级装备升至${con.lv}级`,
        rewards: RewardUtil.analysisBonus(bonus),
        state: claimState(num && finish, num),
        // Object.entries yields the ids as strings, while the request carries a number.
        claim: () => this.onBtnGet(Number(id)),
        go: this.expired ? undefined : () => this.onBtnGo(),
      }
    })
    return claimableFirst(tasks)
  }

  private onBtnGet(taskID: number): Promise<boolean> {
    CMD.instance.operlog(LogId.Log_3713)
    return this.send('getReward', { taskID })
  }

  private onBtnGo(): void {
    // The row may have been built while time was left, so the deadline is checked again at the
    // tap. The refresh then rebuilds the rows without their jump callbacks.
    if (this.expired) {
      Toasts.show('活动已结束，感谢你的参与')
      this.refresh()
      return
    }
    CMD.instance.operlog(LogId.Log_3712)
    const { lastRoleId, lastHumanId, lastGhostId } = GlobalValue.userInfo
    // Without a lastRoleId the list is empty, even if the other two are set. Otherwise it has
    // three places in this order, with undefined for a role that is missing.
    openRoleToUpgrade(lastRoleId ? [lastRoleId, lastHumanId, lastGhostId].map((role) => role?.roleID) : [])
  }

  @Click('btnVideo')
  onBtnVideo(): void {
    CMD.instance.operlog(LogId.Log_3714)
    openSkillVideo(this.role.id, this.args.skillId)
  }
}
