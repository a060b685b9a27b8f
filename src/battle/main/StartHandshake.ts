import type { BattleData, BattleStart } from '#battle/define/snapshot'
import type { CutThroughMgr } from '#battle/main/CutThroughMgr'
import type { GameMainUI } from '#battle/main/GameMainUI'
import { BattleTime } from '#common/BattleTime'
import { BATTLE_STATUS, BattleStatus } from '#common/define/Enums'

/** The parts of the main window and its opening pass that the handshake uses. */
export interface BattleWindow extends Pick<GameMainUI, 'startBattle' | 'startGame' | 'hideHud' | 'continueFrom' | 'showBattleView' | 'setReconnectData'> {
  readonly pass: Pick<CutThroughMgr, 'isPlaying' | 'isNormal' | 'firstTargetPlayed' | 'beginAnim' | 'skipAnim' | 'backToGame'>
}

/**
 * Leads from "everybody has loaded" over the opening pass to the running battle. The events may come in any order, because the server doesn't wait for
 * slow clients, and connections may break.
 */
export class StartHandshake {
  private battleStatus: BattleStatus | 0 = 0
  private window: BattleWindow | null = null
  /** The start of the battle, if it came before the window was open. */
  private earlyStart: BattleStart | null = null

  /** `prepareBattle` reports to the server that this client has finished the opening. */
  constructor(private readonly prepareBattle: () => void) {}

  windowOpened(window: BattleWindow): void {
    this.window = window
    if (!this.earlyStart) return
    window.startBattle(this.earlyStart)
    this.prepareBattle()
    window.startGame()
  }

  allLoaded(): void {
    if (this.battleStatus !== BattleStatus.STARTED) this.prepare()
  }

  passEnded(): void {
    if (this.window?.pass.isNormal) this.window.startGame()
    this.prepareBattle()
  }

  battleStarted(start: BattleStart): void {
    BattleTime.inst.setBattleStartTime(start.startTime)
    this.battleStatus = BattleStatus.STARTED
    const window = this.window
    if (!window) {
      this.earlyStart = start
      return
    }
    window.startBattle(start)
    if (!window.pass.firstTargetPlayed) window.pass.skipAnim()
    if (!window.pass.isNormal) window.startGame()
  }

  snapshotArrived(snapshot: BattleData): void {
    if (snapshot.battleStatus < BATTLE_STATUS.RUNNING) {
      this.prepare()
      return
    }
    this.battleStatus = BattleStatus.STARTED
    this.window?.continueFrom(snapshot)
    if (this.window?.pass.isPlaying) this.endPass()
    this.window?.showBattleView()
  }

  recordLoaded(snapshot: BattleData): void {
    this.battleStatus = BattleStatus.STARTED
    this.window?.setReconnectData(snapshot)
    this.endPass()
  }

  /** In a running battle the pass isn't played again, because it would show the whole map with all roles. */
  cameBackFromBackground(): void {
    if (this.battleStatus === BattleStatus.PREPARING) this.prepare()
    else if (this.battleStatus === BattleStatus.STARTED && this.window?.pass.isPlaying) this.endPass()
  }

  private prepare(): void {
    this.battleStatus = BattleStatus.PREPARING
    this.window?.hideHud()
    this.window?.pass.beginAnim()
  }

  private endPass(): void {
    this.window?.pass.backToGame()
    this.window?.startGame()
  }
}
