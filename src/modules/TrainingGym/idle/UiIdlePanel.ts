/*
 * Shows the countdown to the next free renewal, the offered team and the buttons for training a
 * single role. The server's data enters through `updateTrainingCampData`, which fills the team's
 * card and sets the times that the other methods read. When the countdown has run out, `onFrame`
 * asks for new options, and goes on asking at intervals until a new `refreshTime` arrives. A paid
 * renewal first checks the server's waiting time, then asks the player to accept a price. Single
 * trainings pass through `trainSingle` to the role chooser.
 */
import { DateUtil } from '#common/DateUtil'
import { CHANGE_ROLE_ENTRY_TYPE, LogId, MoneyName, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure } from '#framework/ui/alerts'
import { Debounce } from '#framework/ui/Debounce'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { Toasts } from '#framework/ui/Toasts'
import type { TrainingCampRecord } from '#models/vo/trainingCamp'
import { payOrOfferMore } from '#models/wallet'
import { GymView } from '#modules/TrainingGym/GymView'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import type { UiMultiHeroTraining } from '#modules/TrainingGym/idle/UiMultiHeroTraining'
import { checkTickets, UNDER_MAINTENANCE, updateTaskReadPoint } from '#modules/TrainingGym/supplies'
import { CMD } from '#net/CMD'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { TrainingCampConfig } from '#tables/readers/TrainingCampConfig'
import { TableFormula } from '#tables/TableFormula'
import { CountdownText } from '#widgets/features/CountdownText'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** A second tap on a single training is ignored within this time. */
const TAP_PAUSE_MS = 250
/** The time between two requests for the free renewal, until new options arrive. */
const RENEWAL_PAUSE_MS = 1000

/** The page on which the player sends roles into training. */
export class UiIdlePanel extends GymView {
  private taskReadPoint!: FuiComponent
  private txtFreshTime!: FuiObject
  private multiOption0!: UiMultiHeroTraining
  /**
   * `declare` emits no field, so no initialiser can reset what `onConstruct` assigns.
   */
  declare private countdown: CountdownText
  /** In seconds of the server's time: when the options are renewed for free. */
  private refreshTime = 0
  /** Until then the server refuses paid renewals. */
  private refreshCoolTime = 0
  /**
   * Measured with the local `now()` in milliseconds, unlike the two times above. 0 lets the next
   * request go out at once.
   */
  private renewalDueAt = 0
  private readonly taps = new Debounce(TAP_PAUSE_MS)
  private costConfirmWin: MyAlertWindow | null = null

  override onConstruct(): void {
    super.onConstruct()
    const unused = this.findChild('n22')
    if (unused) unused.visible = false
    selectPage(this, 'ctrlMultiTrainingState', 0)
    this.countdown = new CountdownText(this.txtFreshTime, StringUtil.formatTimeStrFromSec)
    // Called by hand once, so that the point is right before the first update arrives.
    this.$TRAINING_TASK_UPDATE()
  }

  /**
   * The record may be partial, and a field that is missing leaves the old value in place.
   */
  updateTrainingCampData({ options, refreshTime, refreshCoolTime }: Partial<TrainingCampRecord>): void {
    if (options) selectPageIfThere(this, 'ctrlMultiOptionNum', options.length)
    // Only the first option has a card. An empty list changes the page but leaves the card's last
    // team.
    if (options?.length) this.multiOption0.setData(options[0])
    this.refreshCoolTime = refreshCoolTime || this.refreshCoolTime
    // The same time again means that nothing was renewed, so an open question stays and the pause
    // between requests goes on.
    if (!refreshTime || refreshTime === this.refreshTime) return
    // Closed, because the price in the question isn't valid any more.
    this.costConfirmWin?.dispose()
    this.refreshTime = refreshTime
    this.renewalDueAt = 0
  }

  override onFrame(): void {
    // Nothing is asked before a time is known, while the countdown still runs, or during the
    // pause. After a request at 5000 the next can go out at 6000.
    if (!this.refreshTime || this.countdown.update(this.refreshTime) || now() < this.renewalDueAt) return
    this.renewalDueAt = now() + RENEWAL_PAUSE_MS
    TrainingCampHandler.instance.refreshTraining()
  }

  $TRAINING_TASK_UPDATE(): void {
    updateTaskReadPoint(this.taskReadPoint)
  }

  refreshMultiTraining(optionIndex: number): void {
    // Rounded, so 0.4 seconds left already lets the player through, while 0.6 still shows a wait
    // of 1.
    const wait = Math.round(DateUtil.secondsLeft(this.refreshCoolTime))
    if (wait > 0) {
      Toasts.show(`刷新训练中，请等待${wait}秒后再刷新`)
      return
    }
    // Never below 0, so the price formula gets no negative time once the free renewal is due.
    const left = Math.max(0, DateUtil.secondsLeft(this.refreshTime))
    const price = TableFormula.compile(TrainingCampConfig.inst.refreshScript)
    // Without a price there is nothing to agree to.
    if (!price) return
    // Rounded up, so 12.1 costs 13. The question and the payment use this same number.
    const cost = Math.ceil(price.call(left))
    // Names the option to replace, whereas the free renewal in `onFrame` sends no index.
    const change = () => TrainingCampHandler.instance.refreshTraining(optionIndex)
    // The window is kept so that new options or the panel's `dispose` can close it.
    this.costConfirmWin = askSure(`确认花费${cost}${MoneyName.smoney}更换组合吗？`, () => payOrOfferMore('smoney', cost, change))
  }

  /**
   * The field holds the unbound method, so it has to be called on the panel to get the right
   * `this`.
   */
  $MULTI_TRAINING_REFRESH = this.refreshMultiTraining

  @Click('btnTrainingHuman')
  onClickSingleFive(): void {
    this.trainSingle(RoleType.HUMAN, LogId.Log_3509)
  }

  @Click('btnTrainingGhost')
  onClickSingleGhost(): void {
    this.trainSingle(RoleType.GHOST, LogId.Log_3510)
  }

  @Click('btnTrainingAsset')
  onClickTrainingTicket(): void {
    CMD.instance.operlog(LogId.Log_3506)
    sendGymNote('OPEN_TRAINING_ASSET_PANEL')
  }

  override dispose(): void {
    this.costConfirmWin?.dispose()
    super.dispose()
  }

  private trainSingle(camp: RoleType, log: LogId): void {
    // The chooser is tested first, so a tap while it is open doesn't use up the debounce.
    if (ModuleMgr.moduleIsOpen(UIDefine.ChangeRole) || !this.taps.accepts()) return
    // With too few tickets `chooseRole` isn't called at all, but the tap is still logged. The
    // toast is left for the case where tickets suffice and no role can train.
    if (!checkTickets(1) || chooseRole(camp)) CMD.instance.operlog(log)
    else Toasts.show(UNDER_MAINTENANCE)
  }
}

/** Opens the role chooser, which asks for the ticket and starts the training. false: the player has roles, but none of them can train now. */
function chooseRole(camp: RoleType): boolean {
  const { lastHumanId, lastGhostId } = GlobalValue.userInfo
  const isGhost = camp === RoleType.GHOST
  // A player without any ghost is sent to another module. That also returns true, so no
  // maintenance message follows.
  if (isGhost && !MVCMgr.roleProxy.ownsRoleOf(camp)) ModuleMgr.openModule(UIDefine.NoGhost)
  else if (getCanUseRoleList(camp) === 0) return false
  else
    ModuleMgr.openModule(UIDefine.ChangeRole, true, {
      camp,
      oldId: (isGhost ? lastGhostId : lastHumanId)?.roleID,
      entryType: CHANGE_ROLE_ENTRY_TYPE.TRAINING_GYM,
    })
  return true
}

/** How many roles of that side may train now. */
function getCanUseRoleList(camp: RoleType): number {
  const { roleProxy, trainingCampProxy } = MVCMgr
  const roles = camp === RoleType.GHOST ? RoleConfig.inst.allGhostList : RoleConfig.inst.allHumanList
  // A role counts only if the player owns it, the training camp allows it and the table has it
  // open for training.
  return roles.filter(({ id }) => roleProxy.hasRole(id) && trainingCampProxy.getRoleTrainingEnable(id) && RoleConfig.inst.checkRoleOpenInTraining(id)).length
}
