/*
 * Sells one role and runs the level track of those who own it: tasks give points, points fill the
 * bar, and levels unlock rewards. initView fills in what doesn't depend on progress, including the
 * reward cells, and refresh redraws the rest from the activity record. Ownership isn't part of
 * that record; it is read from the role proxy at each use, and changes of roles trigger a refresh.
 * Both kinds of claim go through takeReward, while a purchase first checks that the offer is still
 * on.
 */
import { DateUtil } from '#common/DateUtil'
import { AlertBtnType, SelectModeID, StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure } from '#framework/ui/alerts'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import { Activity30RewardItem } from '#modules/Activity30/child/Activity30RewardItem'
import type { LevelTask } from '#modules/Activity30/child/Activity30TaskItem'
import { Activity30TaskItem } from '#modules/Activity30/child/Activity30TaskItem'
import { BAR_EFFECTS, LevelBar } from '#modules/Activity30/LevelBar'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { ActivityOper } from '#session/handlers/ActivityHandler'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import { activity30Config } from '#tables/readers/activity30Config'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { SelectModeConfig } from '#tables/readers/SelectModeConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { Star2Config } from '#tables/readers/Star2Config'
import { hideUntilPlayed } from '#widgets/effects'
import { openSkillVideo } from '#widgets/features/activity/pageLinks'
import { TaskPage } from '#widgets/features/activity/TaskPage'
import { claimState } from '#widgets/features/ClaimButton'
import { selectPage } from '#widgets/selectPage'

/**
 * The player's record. Parts of it can be missing: without `cnt` the player has 0 points, and a
 * task without an entry counts as 0 done and not claimed.
 */
interface RoleLevels {
  /** Points. */
  cnt: number
  /** A bit for each claimed level. */
  rbit: string
  /**
   * Keyed by the same task ids as the tasks in LevelArgs.
   */
  tasks: Record<string, { num?: number; isFinish?: number } | undefined>
}

interface LevelArgs {
  /**
   * Shown with a dollar sign in txtRewardPrice. The buy button takes its text from the shop table
   * instead.
   */
  price: number
  /** `bonusNum`: the points that it gives. */
  tasks: Record<string, { name: string; taskType: string; num: number; bonusNum: number }>
}

/**
 * Finds the role among the player's roles and in the shop table. The skin id below it selects the
 * figure on the page and the skin row for the purchase dialog.
 */
const ROLE_ID = 111
const SKIN_ID = 11101
/** The only kind of task with a "go" button. "n" and "m" in its name stand for progress and goal. */
const TRAINING_TASK = 'JoinTrainingCamp'

/** The font draws the letters as the words for month and day. */
const dateText = (day: Date) => `${DateUtil.millisecondsToDate(day.getTime(), 'MM/dd').replace('/', 'y')}r`

/** A role for sale. For those who own it, tasks give points, and these levels with rewards. */
export class Activity30Window extends TaskPage<RoleLevels, LevelArgs, LevelTask> {
  private comRole!: FuiComponent
  private btnBuy!: FuiObject
  private lstReward!: FuiList
  private txtRewardPrice!: FuiObject
  private txtActTime!: FuiObject
  private txtRemainDate!: FuiObject
  private readonly bar = new LevelBar(this)
  /** false until the first drawing, which isn't animated. */
  private isDrawn = false

  /**
   * A purchase changes the roles and not necessarily this activity's record. Without these two
   * handlers the page could go on offering a role that the player already has.
   */
  $ROLE_DATA_ADD = this.refreshIfShown
  $ROLE_DATA_UPDATE = this.refreshIfShown

  protected override get rowItem() {
    return 'taskItem'
  }

  protected override get rowClass() {
    return Activity30TaskItem
  }

  protected override initComponents(): void {
    super.initComponents()
    // The list's children are cast to this class in initView and refresh, so items made from
    // 'rewardItem' have to be instances of it.
    this.registerComponent('rewardItem', Activity30RewardItem)
  }

  protected override initView(): void {
    super.initView()
    this.txtRewardPrice.text = `$${this.args.price}`
    // Without a shop row or a money price the button's text stays empty.
    this.btnBuy.text = ShopConfig.inst.getTypeData(ROLE_ID)?.price?.smoney ?? ''
    for (const effect of BAR_EFFECTS) hideUntilPlayed(this.getChildRecursive(effect))
    this.lstReward.defaultItem = FuiPackage.itemUrl(this.contentPkgName, 'rewardItem')
    this.lstReward.numItems = 0
    // Levels without a bonus get no cell, so a cell's place in the list needn't match its level.
    // The claim therefore takes the level from the row and not from the index.
    for (const row of activity30Config.inst.dicList.filter(({ bonus }) => bonus)) {
      const cell = this.lstReward.addFromPool() as Activity30RewardItem
      cell.setData(row, () => this.takeReward('getLevelReward', { level: row.level }))
    }
  }

  /**
   * isDrawn stays false until the base class has started the page, so a refresh during the start
   * draws the bar and the cells without animation. It is reset here because the same window can
   * start again.
   */
  override onStartUp(): void {
    this.isDrawn = false
    this.showFigure(this.comRole, SKIN_ID)
    super.onStartUp()
    this.isDrawn = true
  }

  /**
   * Only permanent ownership counts: a role entry without `forever` gives false, just as a missing
   * entry does.
   */
  private get isOwned(): boolean {
    return !!MVCMgr.roleProxy.getRoleInfo(ROLE_ID)?.forever
  }

  protected override refresh(): void {
    const { cnt = 0, rbit } = this.record
    const { start, end } = this.typeData.playerTime
    // After the end the count stays at 0 and doesn't turn negative.
    this.txtRemainDate.text = Math.max(0, DateUtil.getDaysLeftByMilisecond(end.getTime()))
    // The range names the day before `end` as its last day, whereas showIfOver compares with the
    // exact moment of `end`.
    this.txtActTime.text = `${dateText(start)}-${dateText(DateUtil.dayBefore(end))}`
    selectPage(this.contentPane, 'state', this.isOwned)
    this.btnBuy.enabled = !this.isOwned
    // Without the role the bar stands at 0 points, whatever the record holds.
    this.bar.show(this.isOwned ? cnt : 0, this.isDrawn)
    for (const cell of this.lstReward.children as Activity30RewardItem[]) cell.updateState(activity30Config.inst.getLevel(cnt), rbit, this.isDrawn)
    super.refresh()
    // Looks for the first task that is still short of its goal; -1 means there is none, and the
    // list stays where it is. Without the role all tasks are unreached, so the list is moved for
    // owners only.
    const open = this.tasks().findIndex(({ state }) => state === 'unreached')
    if (this.isOwned && open >= 0) this.lstTask.scrollToView(open, true, true)
    // Saved at each refresh, so whatever can be claimed while the page is on view counts as seen.
    this.saveSeen({ canGet: MVCMgr.activityProxy.getActivity30CanGetRewardInfo() })
  }

  /**
   * Makes one row for each configured task and looks up its progress by id. Ownership guards both
   * arguments of claimState, so a goal of 5 with 5 done is claimable for an owner but unreached
   * for anyone else.
   */
  protected tasks(): LevelTask[] {
    const isOwned = this.isOwned
    return Object.entries(this.args.tasks).map(([id, { name, taskType, num: goal, bonusNum }]) => {
      const { num = 0, isFinish } = this.record.tasks?.[id] ?? {}
      const isTraining = taskType === TRAINING_TASK
      // With 2 of 5 done, "n/m" in a training task's name becomes "2/5". Other names are left
      // alone, because each n or m in them would be replaced as well.
      const title = isTraining ? name.replaceAll('n', String(num)).replaceAll('m', String(goal)) : name
      return {
        isOpen: isOwned,
        points: bonusNum,
        words: title,
        rewards: [],
        state: claimState(isOwned && isFinish, isOwned && num >= goal),
        // Object.entries gives the id as a string, and the request carries it as a number.
        claim: () => this.takeReward('getTaskReward', { taskID: Number(id) }),
        go: isOwned && isTraining ? () => this.toGym() : undefined,
      }
    })
  }

  /**
   * Sends both kinds of claim: a level reward is identified by `level`, a task reward by `taskID`.
   * The claim is logged before the request, whatever its outcome.
   */
  private takeReward(oper: ActivityOper, extra: object): Promise<boolean> {
    this.logClaim()
    return this.send(oper, extra)
  }

  /**
   * The tap is logged even if the gym is still closed. A missing mode row counts as closed, and
   * the toast then names the rank that opens it.
   */
  private toGym(): void {
    this.logGo()
    const gym = SelectModeConfig.inst.getTypeData(SelectModeID.placeGameHuman)
    if (gym?.checkModeIsOpen()) TrainingCampHandler.instance.openTrainingCamp()
    else Toasts.show(`任意阵营达到${Star2Config.inst.getDataByStar(gym?.condition?.maxStar)?.name}后开启训练馆哦`)
  }

  @Click('btnBuy')
  onBuy(): void {
    // Flag 1 is reported just before the dialog opens, and flag 0 when the dialog calls its first
    // callback. The second callback repeats the check of the end, since the offer can run out
    // while the dialog is open.
    if (this.showIfOver()) return
    const reportDialog = (flag: number) => this.request('handleUI', { flag })
    reportDialog(1)
    GameTextTipsMgr.getInstance().openBuyRoleWin(
      ShopConfig.inst.getTypeData(ROLE_ID),
      RoleSkinConfig.inst.getTypeData(SKIN_ID),
      null,
      () => reportDialog(0),
      () => !this.showIfOver(),
    )
  }

  /** After the end no task begins. true: the player was told so. */
  private showIfOver(): boolean {
    // Either sign is enough: the server's time is past `end`, or the activity is marked as
    // expired. At exactly `end` the first one doesn't hold yet.
    const isOver = ServerTime.instance.getServerDate() > this.typeData.playerTime.end || this.typeData.isExpired
    const toShop = () => ModuleMgr.openModule(UIDefine.Store, false, { gotoPage: StorePage.Human })
    if (isOver) askSure('活动已结束，请前往商城购买角色喔', toShop).setBtnText(AlertBtnType.SURE, '前往')
    return isOver
  }

  @Click('btnVideo')
  onVideo(): void {
    openSkillVideo(ROLE_ID)
  }

  @Click('btnHelp')
  onHelp(): void {
    // Asks for this same module again; its mediator answers `page` 2 with the window of rules.
    ModuleMgr.openModule(UIDefine.Activity30, true, { activityId: this.activityId, page: 2 })
  }
}
