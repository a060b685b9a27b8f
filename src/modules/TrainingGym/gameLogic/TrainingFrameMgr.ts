import type { Id, MoveInfo } from '#battle/define/snapshot'
import { directionOf, frameStep, inHundredths } from '#battle/frames/displacement'
import { FrameData } from '#battle/frames/FrameData'
import type { MoveData } from '#battle/frames/MoveData'
import { isWalk } from '#battle/frames/MoveData'
import { MoveStateCache } from '#battle/frames/MoveStateCache'
import { BattleTime } from '#common/BattleTime'
import { Config } from '#common/Config'
import { Log } from '#common/Log'
import type { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import { TrainingMoveState } from '#modules/TrainingGym/gameLogic/Hero'
import type { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import { TrainingGymDefine } from '#modules/TrainingGym/gameLogic/TrainingGymDefine'
import { guard } from '#platform/engine/current'
import type { Vec2 } from '#platform/util/geometry'

const QUICK_PASS_SPEED = 30
const NOT_STARTED = -1

/** Collects the pushes of a recorded frame and applies them together, before any hero is moved. */
export class TrainingFrameMgr {
  /** The last handled frame. The first frame's id is taken from the record; each later frame adds 1. */
  localFrameID = NOT_STARTED
  quickPass = false
  /** Seconds that the quick pass has yet to skip. */
  quickPassTime = 0
  private _timeSpeed = 1
  private readonly moveStateCache = new MoveStateCache()
  /** Used for every frame, because the record delivers them one at a time. */
  private readonly frame = new FrameData(0)

  constructor(private readonly gym: Pick<TrainingControler, 'hero' | 'record'>) {}

  get hasStarted(): boolean {
    return this.localFrameID !== NOT_STARTED
  }

  /** The speed outside a quick pass. */
  set timeSpeed(speed: number) {
    this._timeSpeed = speed
    if (!this.quickPass) TrainingGymDefine.TIME_SCALE = speed
  }

  // --- frames

  addBattleData<Body>(route: string, data: Body, callBack: (data: Body) => void): void {
    this.frame.addBattleData({ route, data, callBack })
  }

  /** Called at every frame boundary of the clock. Requests a frame, whose push arrives in `onFrameUpdate`. */
  checkSyncAllComplete(): void {
    if (this.hasStarted) this.gym.record.getFrame()
  }

  /** The moves are collected before the frame's pushes are handled, so a new move is visible from the next frame on. */
  onFrameUpdate({ frameId = 1 }: { frameId?: number }): void {
    const { battleDataBuffer, moveDataBuffer } = this.frame
    this.localFrameID = this.hasStarted ? this.localFrameID + 1 : frameId
    BattleTime.inst.frameID = this.localFrameID
    if (this.quickPass) this.skipFrame()
    this.moveStateCache.flush(moveDataBuffer)
    for (const { callBack, data } of battleDataBuffer) if (callBack) guard(callBack, null, data)
    for (const move of moveDataBuffer) {
      const hero = this.gym.hero(move.heroUid)
      if (hero) applyMove(hero, move)
    }
    battleDataBuffer.length = moveDataBuffer.length = 0
  }

  private skipFrame(): void {
    this.quickPassTime -= Config.syncFrameTime / 1000
    Log.e('跳过时间', this.quickPassTime)
    this.quickPass = this.quickPassTime >= 0
    TrainingGymDefine.TIME_SCALE = this.quickPass ? QUICK_PASS_SPEED : this._timeSpeed
    if (!this.quickPass) sendGymNote('TRAINING_RECORD_PLAY_ENABLE')
  }

  // --- each hero's latest move

  startMove(
    heroUid: Id,
    { pos, target, rad, speed, moveState, movePathType, cornerPos }: Pick<MoveInfo, 'pos' | 'target' | 'rad' | 'speed'> & Partial<MoveData>,
  ): void {
    this.updateMoveState({ heroUid, beginPos: pos, targetPos: target, rad, speedScale: speed, moveState, movePathType, cornerPos })
  }

  updateMoveState(move: MoveData): void {
    this.moveStateCache.update(move)
  }

  flashPos(heroUid: Id, pos: Vec2): void {
    this.moveStateCache.adjust(heroUid, pos)
  }

  /** Takes effect in the same frame. */
  clearMoveState(heroUid: Id): void {
    const moves = this.frame.moveDataBuffer
    const at = moves.findIndex((move) => move.heroUid === String(heroUid))
    if (at >= 0) moves.splice(at, 1)
    this.moveStateCache.remove(heroUid)
  }
}

/** Gives the hero his place, his facing and his displacement for the coming frame. */
function applyMove(hero: Hero, move: MoveData): void {
  const { targetPos, beginPos = targetPos, speedScale = 1 } = move
  hero.resetSyncFrameOffsetData()
  hero.targetPos = targetPos
  if (!isWalk(move)) {
    hero.placeAt(targetPos)
    hero.moveState = move.stopFlag ? TrainingMoveState.Stop : move.moveState || hero.moveState
    return
  }
  if (hero.syncBeginPos.x !== beginPos.x || hero.syncBeginPos.y !== beginPos.y) {
    hero.placeAt(beginPos)
    Object.assign(hero.syncBeginPos, beginPos)
  }
  if (move.moveState) hero.startMoving()
  const dx = targetPos.x - beginPos.x
  const dy = targetPos.y - beginPos.y
  if (dx === 0 && dy === 0) return
  const direction = directionOf(dx, dy)
  hero.rotation = (Math.round((direction * 180) / Math.PI) + 90) % 360
  const step = frameStep(direction, hero.currSpeed * speedScale, hero.frameOffsetData)
  step.x = inHundredths(step.x)
  step.y = inHundredths(step.y)
}
