/*
 * Sells a role for a limited time and rewards its owner for three tasks. refresh() works out the
 * states of the tasks from the record, the arguments, the ownership and the end of the activity,
 * and keeps them; a tap on a task button then acts on the state that is on show. Buying leads to
 * the shared purchase window, and the task of playing leads to a room with the role chosen.
 */
import { DateUtil } from '#common/DateUtil'
import { GameModeID, RoleType } from '#common/define/Enums'
import { ObjUtil } from '#common/ObjUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { OfferGoals, TaskProgress } from '#modules/Activity29/taskStates'
import { OfferTaskState, taskStates } from '#modules/Activity29/taskStates'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { watchJoining } from '#session/rules/joining'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { pointAt } from '#widgets/features/activity/pageContract'
import { openSkillVideo } from '#widgets/features/activity/pageLinks'
import { selectPage } from '#widgets/selectPage'

interface OfferArgs extends OfferGoals {
  roleID: number
  skillID: number
  skinSellValue: number
  /** Days for buying the role, and then for its tasks. */
  keepDays: [number, number]
  /**
   * By task id, from 1 to 3.
   */
  tasks: Record<number, { num: number; bonus: { smoney?: number } }>
}

/** The font draws the letters as the words for month and day. */
const dateText = (day: Date) => `${day.getMonth() + 1}y${day.getDate()}r`

/** A role for sale, and three tasks for those who own it. */
export class Activity29Window extends ActivityPage<{ time: number; tasks: TaskProgress }, OfferArgs> {
  private txtSkinValue!: FuiObject
  private txtSkinValue2!: FuiObject
  private txtDay!: FuiObject
  private txtMaxEmoney!: FuiObject
  private txtTask1!: FuiObject
  private txtTask2!: FuiObject
  private txtTask3!: FuiObject
  private txtActTime!: FuiObject
  private txtEndTime!: FuiObject
  private btnBuy!: FuiObject
  private buttons: FuiComponent[] = []
  private states: OfferTaskState[] = []

  /**
   * Ownership comes from the role data and not from the record, so each change there must redraw
   * the page.
   */
  $ROLE_DATA_ADD = this.refreshIfShown
  $ROLE_DATA_UPDATE = this.refreshIfShown
  $ROLE_DATA_DEL = this.refreshIfShown

  protected override initView(): void {
    super.initView()
    const { skinSellValue, keepDays, maxNum, tasks, roleID } = this.args
    this.txtSkinValue.text = this.txtSkinValue2.text = skinSellValue
    this.txtDay.text = `${keepDays[1]}天`
    this.txtMaxEmoney.text = maxNum
    this.txtTask1.text = tasks[1].bonus.smoney ?? 0
    this.txtTask2.text = tasks[2].bonus.smoney ?? 0
    this.btnBuy.text = ShopConfig.inst.getTypeData(roleID)?.price?.emoney ?? ''
    this.buttons = [1, 2, 3].map((id) => this.getChildRecursive(`btnTask${id}`))
    // Task ids start at 1 and the buttons at 0, so button 0 stands for task 1.
    for (const [i, button] of this.buttons.entries()) button.onClick(() => this.onTask(i + 1))
  }

  override onStartUp(): void {
    super.onStartUp()
    // Stores a copy, so that later changes of the record don't reach what is saved.
    ActivityMgr.setCustomData(this.activityId, ObjUtil.deepCopy(this.record))
  }

  /**
   * The skin's number is the role's number times 100 plus 1: role 106 gives 10601.
   */
  private get skinID(): number {
    return this.args.roleID * 100 + 1
  }

  protected refresh(): void {
    const { time, tasks = {} } = this.record
    const role = MVCMgr.roleProxy.getRoleInfo(this.args.roleID)
    // A role that is held only for a time doesn't count as owned, so it can still be bought.
    const isOwned = !!role?.hasRole && !!role.forever
    const { start, end } = this.typeData.playerTime
    // The last day is named with 24:00, so an end at 0:00 on 5 May reads as 4 May.
    const lastDay = dateText(DateUtil.dayBefore(end))
    this.txtEndTime.text = `${lastDay}24:00`
    this.txtActTime.text = `${dateText(start)}-${lastDay}24:00`
    selectPage(this.contentPane, 'unlock', !!time)
    this.txtTask3.text = `${tasks[3]?.num ?? 0}/${this.args.tasks[3].num}`
    this.btnBuy.enabled = !isOwned
    this.states = taskStates(tasks, this.args, isOwned, this.typeData.isExpired)
    for (const [i, button] of this.buttons.entries()) {
      selectPage(button, 'state', this.states[i])
      pointAt(button, this.states[i] === OfferTaskState.CLAIMABLE)
    }
  }

  private onTask(taskID: number): void {
    const { roleID } = this.args
    const state = this.states[taskID - 1]
    // Without the role the button of the task leads to the purchase.
    if (state === OfferTaskState.NOT_OWNED) this.onBuy()
    else if (state === OfferTaskState.CLAIMABLE) {
      this.logClaim()
      this.send('getTaskReward', { taskID })
    } else if (state === OfferTaskState.PLAY) {
      this.logGo()
      // Has to start before the request for the role. If the player has joined a room by the time
      // the answer comes, no window for a new one opens.
      const hasJoined = watchJoining()
      PlayerHandler.instance.setUseRole(roleID, this.skinID, () => {
        if (!hasJoined()) CreateRoomRule.inst.openRoomWin(RoleType.HUMAN, GameModeID.free, roleID)
      })
    }
  }

  @Click('btnBuy')
  onBuy(): void {
    if (this.showIfOver()) return
    const goods = ShopConfig.inst.getTypeData(this.args.roleID)
    // The last function is passed for a later check, as the activity may end while the purchase
    // window is open.
    GameTextTipsMgr.getInstance().openBuyRoleWin(goods, RoleSkinConfig.inst.getTypeData(this.skinID), null, null, () => !this.showIfOver())
  }

  /** After the end the tasks, which give the price back, no longer begin. true: the player was told so. */
  private showIfOver(): boolean {
    if (this.typeData.isExpired) Toasts.show('活动已结束，请前往商城购买角色喔')
    return this.typeData.isExpired
  }

  @Click('btnVideo')
  onVideo(): void {
    openSkillVideo(this.args.roleID, this.args.skillID)
  }
}
