import type { BattleData, BattleStart } from '#battle/define/snapshot'
import type { CutThroughMgr } from '#battle/main/CutThroughMgr'
import type { GameMainUI } from '#battle/main/GameMainUI'
import { BattleTime } from '#common/BattleTime'
import { BATTLE_STATUS, BattleStatus } from '#common/define/Enums'

/** What the handshake drives: the main window and its opening pass. */
export interface Stage extends Pick<GameMainUI, 'startBattle' | 'startGame' | 'continueFrom' | 'showBattleView' | 'setReconnectData'> {
  readonly pass: Pick<CutThroughMgr, 'isPlaying' | 'isNormal' | 'firstTargetPlayed' | 'beginAnim' | 'skipAnim' | 'backToGame'>
}

/**
 * From "everybody has loaded" over the opening pass to a running battle. The server doesn't wait for a slow client, and
 * connections break, so the events may come in any order.
 */
export class StartHandshake {
  private battleStatus: BattleStatus | 0 = 0
  private stage: Stage | null = null
  /** A start that came before the window did. */
  private earlyStart: BattleStart | null = null

  /** `prepareBattle` tells the server that this client has seen the opening. */
  constructor(private readonly prepareBattle: () => void) {}

  windowOpened(stage: Stage): void {
    this.stage = stage
    if (!this.earlyStart) return
    stage.startBattle(this.earlyStart)
    this.prepareBattle()
    stage.startGame()
  }

  allLoaded(): void {
    if (this.battleStatus !== BattleStatus.STARTED) this.prepare()
  }

  passEnded(): void {
    if (this.stage?.pass.isNormal) this.stage.startGame()
    this.prepareBattle()
  }

  battleStarted(start: BattleStart): void {
    BattleTime.inst.setBattleStartTime(start.startTime)
    this.battleStatus = BattleStatus.STARTED
    const stage = this.stage
    if (!stage) {
      this.earlyStart = start
      return
    }
    stage.startBattle(start)
    if (!stage.pass.firstTargetPlayed) stage.pass.skipAnim()
    if (!stage.pass.isNormal) stage.startGame()
  }

  snapshotArrived(snapshot: BattleData): void {
    if (snapshot.battleStatus < BATTLE_STATUS.RUNNING) {
      this.prepare()
      return
    }
    this.battleStatus = BattleStatus.STARTED
    this.stage?.continueFrom(snapshot)
    if (this.stage?.pass.isPlaying) this.endPass()
    this.stage?.showBattleView()
  }

  recordLoaded(snapshot: BattleData): void {
    this.battleStatus = BattleStatus.STARTED
    this.stage?.setReconnectData(snapshot)
    this.endPass()
  }

  /** A running battle never plays the pass again: it would show the whole map and everybody on it. */
  cameBackFromBackground(): void {
    if (this.battleStatus === BattleStatus.PREPARING) this.prepare()
    else if (this.battleStatus === BattleStatus.STARTED && this.stage?.pass.isPlaying) this.endPass()
  }

  private prepare(): void {
    this.battleStatus = BattleStatus.PREPARING
    this.stage?.pass.beginAnim()
  }

  private endPass(): void {
    this.stage?.pass.backToGame()
    this.stage?.startGame()
  }
}
