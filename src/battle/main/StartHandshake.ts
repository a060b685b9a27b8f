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
  private _battleStatus: BattleStatus | 0 = 0
  private _stage: Stage | null = null
  /** A start that came before the window did. */
  private _earlyStart: BattleStart | null = null

  /** `prepareBattle` tells the server that this client has seen the opening. */
  constructor(private readonly _prepareBattle: () => void) {}

  windowOpened(stage: Stage): void {
    this._stage = stage
    if (!this._earlyStart) return
    stage.startBattle(this._earlyStart)
    this._prepareBattle()
    stage.startGame()
  }

  allLoaded(): void {
    if (this._battleStatus !== BattleStatus.STARTED) this._prepare()
  }

  passEnded(): void {
    if (this._stage?.pass.isNormal) this._stage.startGame()
    this._prepareBattle()
  }

  battleStarted(start: BattleStart): void {
    BattleTime.inst.setBattleStartTime(start.startTime)
    this._battleStatus = BattleStatus.STARTED
    const stage = this._stage
    if (!stage) {
      this._earlyStart = start
      return
    }
    stage.startBattle(start)
    if (!stage.pass.firstTargetPlayed) stage.pass.skipAnim()
    if (!stage.pass.isNormal) stage.startGame()
  }

  snapshotArrived(snapshot: BattleData): void {
    if (snapshot.battleStatus < BATTLE_STATUS.RUNNING) {
      this._prepare()
      return
    }
    this._battleStatus = BattleStatus.STARTED
    this._stage?.continueFrom(snapshot)
    if (this._stage?.pass.isPlaying) this._endPass()
    this._stage?.showBattleView()
  }

  recordLoaded(snapshot: BattleData): void {
    this._battleStatus = BattleStatus.STARTED
    this._stage?.setReconnectData(snapshot)
    this._endPass()
  }

  /** A running battle never plays the pass again: it would show the whole map and everybody on it. */
  cameBackFromBackground(): void {
    if (this._battleStatus === BattleStatus.PREPARING) this._prepare()
    else if (this._battleStatus === BattleStatus.STARTED && this._stage?.pass.isPlaying) this._endPass()
  }

  private _prepare(): void {
    this._battleStatus = BattleStatus.PREPARING
    this._stage?.pass.beginAnim()
  }

  private _endPass(): void {
    this._stage?.pass.backToGame()
    this._stage?.startGame()
  }
}
