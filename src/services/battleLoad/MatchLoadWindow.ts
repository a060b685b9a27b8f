import { anyOf } from '#common/ArrayUtil'
import { DateUtil } from '#common/DateUtil'
import { LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { isMe, isSameUser } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { CMD } from '#net/CMD'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLabel } from '#platform/ui/FuiLabel'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { BallteLoadBaseMainWindow } from '#services/battleLoad/BallteLoadBaseMainWindow'
import type { BattleLoadBaseItem } from '#services/battleLoad/BattleLoadBaseItem'
import type { LoadProgress, LoadUser, NamedProgress } from '#services/battleLoad/records'
import { viewerAmong } from '#services/battleLoad/records'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { BattleData } from '#session/battle/battleRecords'
import { hasSingleBar } from '#session/battle/loadingScreens'
import { closeIfOpen } from '#session/closeIfOpen'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import type { MatchLoadTipsTypeData } from '#tables/readers/MatchLoadTipsConfig'
import { ItemTipsMgr } from '#widgets/cells/ItemTipsMgr'
import { MatchLineUpPrompt } from '#widgets/dialogs/MatchLineUpPrompt'
import { selectPage } from '#widgets/selectPage'

export interface Tips {
  rows: readonly MatchLoadTipsTypeData[]
  /** Shown if there are no rows: says what the table lacks. */
  fallback: string
}

/** Pages of "btnC". */
enum Stage {
  MATCHING,
  MATCHING_WITH_EXIT,
  MATCHED,
}

const TIP_MS = 5000
/** Percent. The other players are told after every step of 3 to 6 percent. */
const REPORT_STEP = 3

/**
 * The screen from the start of matching to the battle. While the match is being made it shows the waiting time and a button to leave, later
 * the progress and who is still loading. Tips change all the time.
 */
export abstract class MatchLoadWindow extends BallteLoadBaseMainWindow {
  protected uiCom?: FuiComponent
  private txtTips!: FuiTextField
  private progressBar!: FuiProgressBar
  private txtProgress!: FuiTextField
  private preTimeLable!: FuiLabel
  private txtTime!: FuiTextField

  private lineUpPrompt: MatchLineUpPrompt | null = null
  /** The seats of the battle's players, once they are known. */
  private seats: readonly BattleLoadBaseItem[] = []
  /** The other players by id. A plain record, for its order: numbers first and rising, then the computer's players. */
  private noLoadComUsers: Record<string, NamedProgress> = {}
  private startTime = 0
  private shownTotal = 0
  private reportedTotal = 0
  private isCancelling = false
  private tipTimer = 0
  /** Updates the waiting time, later the countdown. */
  private secondTimer = 0

  /** Shows the battle's players, and returns the seats that show their progress. */
  protected abstract seatUsers(users: readonly LoadUser[]): BattleLoadBaseItem[]

  protected abstract chooseTips(): Tips

  protected createLineUpPrompt(): MatchLineUpPrompt {
    return MatchLineUpPrompt.create(this.getComponent('uiCom'), null, 113)
  }

  protected canCancel(): boolean {
    return isMe(MVCMgr.roomProxy.ownerID) && !GlobalValue.userInfo.isNewPlayer()
  }

  protected override initView(): void {
    super.initView()
    this.lineUpPrompt = this.createLineUpPrompt()
  }

  override onStartUp(): void {
    super.onStartUp()
    closeIfOpen(UIDefine.BackRoom)
    this.startTime = ServerTime.instance.getTimeStamp()
    this.shownTotal = this.reportedTotal = 0
    this.isCancelling = false
    this.progressBar.max = 100
    this.showBar(0)
    selectPage(this.uiCom, 'c1', 0)
    this.showStage(this.canCancel() ? Stage.MATCHING_WITH_EXIT : Stage.MATCHING)
    this.showMatchTime()
    this.restartTips()
    this.uiCom?.getTransition('t0').play()
  }

  protected override onClose(): void {
    timers.clear(this.tipTimer)
    timers.clear(this.secondTimer)
    this.seats = []
    this.noLoadComUsers = {}
    ItemTipsMgr.getInstance().hideItemTips()
  }

  // --- matching

  private showStage(stage: Stage): void {
    selectPage(this.contentPane, 'btnC', stage)
    selectPage(this.uiCom, 'btnC', stage)
  }

  private showMatchTime(): void {
    const { startMatchTime, endMatchTime } = MVCMgr.roomProxy
    const expected = Math.max(0, Math.ceil(endMatchTime - startMatchTime))
    this.txtTime.text = DateUtil.formatTime(expected)
    this.everySecond(() => {
      const elapsed = secondsSince(startMatchTime * 1000)
      this.preTimeLable.title = DateUtil.formatTime(elapsed)
      const isLate = elapsed > expected
      this.showLineUp(isLate)
      // Beginners and guests of a room have no button before, but nobody has to wait for ever.
      if (isLate) this.showStage(Stage.MATCHING_WITH_EXIT)
    })
  }

  private showLineUp(isShown: boolean): void {
    if (this.lineUpPrompt) this.lineUpPrompt.visible = isShown
  }

  /** The screen closes when the server has agreed. */
  @Click('btnExit')
  onExit(): void {
    if (this.isCancelling) return
    this.isCancelling = true
    CMD.instance.operlog(LogId.Log_2236)
    SoundMgr.instance.playMusic(CommConfig.inst.lobbyMusic)
    MatchHandler.instance.TeamRoomCancelMatch(() => {
      this.isCancelling = false
    })
  }

  @Click()
  restartTips(): void {
    timers.clear(this.tipTimer)
    this.showTip()
    this.tipTimer = timers.every(() => this.showTip(), TIP_MS)
  }

  private showTip(): void {
    const { rows, fallback } = this.chooseTips()
    this.txtTips.text = Tagged.of(anyOf(rows)?.tipsDesc ?? fallback)
  }

  /** Friends can still join the room, or lose their seats. */
  $ROOM_ROLE_COUNT_CHANGE(): void {
    if (this.seats.length === 0) this.setData()
  }

  // --- matched

  $GET_INIT_USERINFO(users: LoadUser[]): void {
    this.setInitUserInfo(users, false)
  }

  override setInitUserInfo(users: readonly LoadUser[], haveLoaded: boolean): void {
    const room = MVCMgr.roomProxy
    room.camp ||= viewerAmong(users)?.camp ?? 0
    selectPage(this.uiCom, 'c1', 1)
    this.showStage(Stage.MATCHED)
    timers.clear(this.secondTimer)
    this.showLineUp(false)
    this.seats = this.seatUsers(users)
    for (const seat of this.seats) if (!isMe(seat.user?.userID)) this.setSeatProgress(seat, haveLoaded ? 100 : seat.progress)
    this.showWaiting()
  }

  /** Battles with a plain bar are loaded by `SingleBattleLoadMediator`. */
  $GET_PREPARE_START_BATTLE(battleData: BattleData): void {
    if (!hasSingleBar(battleData)) this.battleArrived(battleData)
  }

  protected battleArrived(battleData: BattleData): void {
    this.startLoadRes(battleData)
  }

  // --- loading

  override startLoadRes(battleData: BattleData): void {
    super.startLoadRes(battleData)
    this.restartTips()
  }

  protected override updateProgress(total: number): void {
    if (total < this.shownTotal) return
    this.shownTotal = total
    const isStep = total > this.reportedTotal + REPORT_STEP * (1 + Math.random())
    if (isStep) this.reportedTotal = total
    // The end is reported in any case, after a large last step once more.
    for (const isDue of [isStep, total >= 100]) if (isDue && this.load?.isWaitedFor) CMD.instance.broadcastLoadProgress(total)
    this.seats.find(({ user }) => isMe(user?.userID))?.setProgresNum(total)
    this.showBar(Math.floor(total))
    this.showWaiting()
  }

  private showBar(percent: number): void {
    this.progressBar.value = percent
    this.txtProgress.text = `加载中${percent}%`
  }

  // --- the others

  override setOtherProgress({ userID, progress }: LoadProgress): void {
    for (const seat of this.seats) if (isSameUser(seat.user?.userID, userID)) this.setSeatProgress(seat, progress)
    this.showWaiting()
  }

  $AI_LOAD_COMPLETE(robot: NamedProgress): void {
    this.noLoadComUsers[robot.userID] = robot
    this.showWaiting()
  }

  private setSeatProgress(seat: BattleLoadBaseItem, progress: number): void {
    if (!seat.user) return
    const { userID, userName } = seat.user
    if (progress !== seat.progress) seat.setProgresNum(progress)
    this.noLoadComUsers[userID] = { userID, userName, progress }
  }

  /** At 0 the countdown stays: the battle server decides how long to wait. */
  private showWaiting(): void {
    if (this.shownTotal < 100) return
    timers.clear(this.secondTimer)
    const slowest = Object.values(this.noLoadComUsers).find(({ progress }) => progress < 100)
    if (!slowest) {
      this.txtProgress.text = '加载完毕，即将进入比赛'
      return
    }
    this.everySecond(() => {
      const left = Math.max(0, CommConfig.inst.battleLoadWaitTime - secondsSince(this.startTime))
      this.txtProgress.text = tagged`正在等待玩家[color=#20E67A]${slowest.userName}[/color](${left}秒)`
    })
  }

  /** Calls `show` now and then every second. */
  private everySecond(show: () => void): void {
    timers.clear(this.secondTimer)
    show()
    this.secondTimer = timers.every(show, 1000)
  }
}

export function tipsMissing(type: number): string {
  return `当前的阵营的是：${MVCMgr.roomProxy.camp ?? 0}type=${type}`
}

function secondsSince(timeStamp: number): number {
  return Math.max(0, Math.floor((ServerTime.instance.getTimeStamp() - timeStamp) / 1000))
}
