import type { FramePush } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { Forecasts } from '#battle/frames/Forecasts'
import type { BattleDataEntry } from '#battle/frames/FrameData'
import { FrameData } from '#battle/frames/FrameData'
import type { MoveData } from '#battle/frames/MoveData'
import { isWalk } from '#battle/frames/MoveData'
import { MoveStateCache } from '#battle/frames/MoveStateCache'
import { applyServerStop, correctDrift, easeError, stopHere, takeUp, walk } from '#battle/link/heroMoves'
import { Config } from '#common/Config'
import { Log } from '#common/Log'
import type { MyBoolean } from '#common/MyBoolean'
import type { Vec2 } from '#platform/util/geometry'

/** What the frame sync needs from the battle around it. */
export interface SyncWorld {
  /** No frame is taken while it is set. */
  readonly frameJam: MyBoolean
  /** The roles that the server moves, by key. */
  roles(): ReadonlyMap<string, CoreEntity>
  /** Real ms. */
  now(): number
  frameBegins(frameId: number): void
  /** The server has corrected this role's place, so the player's own role sends its held direction again. */
  walkOn(role: RoleEntity): void
  isReplay(): boolean
  /** Has the record push its next frame. */
  feedReplay(): void
  showLagTip(isShown: boolean): void
  report(error: unknown): void
}

const JAM_REASON = 'frameJam'
const NO_FRAME = -1
/** Frames predicted in a row before the battle stands still. */
const MOST_FORECASTS = 50
const FAST_FORWARD = 1.25
/** The lag tip comes with more waiting frames than the one, and goes with fewer than the other. */
const LAG_TIP_SHOWN = 80
const LAG_TIP_HIDDEN = 10
/** Frames of easing for each frame by which a run of predictions has fallen behind real time. */
const DELAY_WEIGHT = 2.1

const spot: Vec2 = { x: 0, y: 0 }

/**
 * Plays the server's frames, one for each logic frame of the battle clock. When the next one is late the heroes walk on
 * as they were; when it comes, its pushes are applied at once and the heroes are carried to where the server has them.
 */
export class SyncMoveMgr {
  /** Frames that have come and wait, oldest first. */
  readonly frameBuffer: FrameData[] = []
  /** A factor on the battle clock. */
  frameTimeScale = 1
  /** Frames predicted since the server last caught up. */
  forecastCnt = 0
  /** Extra easing frames for the displays after a run of predictions; the render system counts it down. */
  foreDelayTime = 0

  private readonly moveStateCache = new MoveStateCache()
  private readonly forecastResultMap = new Forecasts(MOST_FORECASTS)
  private readonly spareFrames: FrameData[] = []
  /** Collects the pushes until a frame push closes it. */
  private openFrame = new FrameData(0)
  /** The frame whose pushes and moves are being applied. */
  private curFrame: FrameData | undefined
  /** The last frame that was played or predicted, and the last one that was received. */
  private localFrameID = NO_FRAME
  private serverFrameID = NO_FRAME
  /** A frame has been played and its logic frame isn't over. */
  private renderingFrame = false
  private forecastStartTime = 0

  constructor(private readonly world: SyncWorld) {}

  // --- frames

  addBattleData<Body>(route: string, data: Body, callBack: (data: Body) => void): void {
    this.openFrame.addBattleData({ route, data, callBack })
  }

  /** Takes a push that closes a frame. One without a readable id closes the frame after the last one. */
  onFrameUpdate({ frameId: sentId, heroPosList }: FramePush): void {
    const frameId = Number.isInteger(sentId) ? sentId : Math.max(this.serverFrameID, 0) + 1
    if (this.localFrameID === NO_FRAME) this.localFrameID = Math.max(frameId - 1, 0)
    this.serverFrameID = frameId
    const frame = this.openFrame
    frame.frameId = frameId
    frame.heroPos = Array.isArray(heroPosList) ? heroPosList : undefined
    this.openFrame = this.newFrame()

    if (this.forecastCnt > 0) this.measureDelay()
    // A run of predictions ends only when all of it is confirmed. Otherwise a client that is slightly ahead would use up its predictions and stall.
    if (frameId >= this.localFrameID) this.forecastCnt = 0
    if (this.forecastResultMap.has(frameId)) {
      this.reconcile(frame)
      return
    }
    this.forecastResultMap.confirm(frameId)
    if (this.frameBuffer.push(frame) > LAG_TIP_SHOWN) this.world.showLagTip(true)
    this.nextFrame()
  }

  /** The battle clock calls it at the end of each logic frame. */
  checkSyncAllComplete(): void {
    this.renderingFrame = false
    this.nextFrame()
  }

  /** The answer to the player's own move waits for its frame, so the clock runs faster until then. */
  fastForward(): void {
    this.frameTimeScale = FAST_FORWARD
  }

  private nextFrame(): void {
    const world = this.world
    if (this.frameBuffer.length > 0) world.frameJam.unflag(JAM_REASON)
    if (this.renderingFrame || world.frameJam.value || this.localFrameID === NO_FRAME) return
    if (this.frameBuffer.length > 0) {
      if (this.frameBuffer.length < LAG_TIP_HIDDEN) world.showLagTip(false)
      this.handleFrame(this.frameBuffer.shift()!)
    } else if (world.isReplay()) world.feedReplay()
    else if (this.forecastCnt >= MOST_FORECASTS) world.frameJam.flag(JAM_REASON)
    else if (this.localFrameID > 0) this.forecastFrame()
  }

  private handleFrame(frame: FrameData, isForecast = false): void {
    this.renderingFrame = true
    this.frameTimeScale = 1
    this.world.frameBegins(++this.localFrameID)
    this.applyPushes(frame)
    const { moveDataBuffer: moves } = frame
    for (let i = 0; i < moves.length; i++) {
      const move = moves[i]
      const role = this.roleOf(move)
      if (!role) continue
      if (isWalk(move)) {
        walk(role, move, spot)
        if (isForecast) this.forecastResultMap.note(role.key, spot.x, spot.y)
        else correctDrift(role, spot, frame.positionOf(role.key))
      } else {
        if (move.adjustFlag) role.positionComp.renderPosImmediately = true
        this.stop(role, move)
      }
    }
    this.release(frame)
  }

  // --- prediction

  private forecastFrame(): void {
    if (this.forecastCnt++ === 0) this.forecastStartTime = this.world.now()
    this.forecastResultMap.open(this.localFrameID + 1)
    this.world.roles().forEach(this.noteStanding, this)
    this.handleFrame(this.newFrame(), true)
  }

  private noteStanding(role: CoreEntity, key: string): void {
    if (!role.isRole()) return
    role.roleMoveComp.correctedPlace(spot)
    this.forecastResultMap.note(key, spot.x, spot.y)
  }

  private measureDelay(): void {
    const framesLost = (this.world.now() - this.forecastStartTime) / Config.syncFrameTime - this.forecastCnt
    this.foreDelayTime = Math.max(0, Math.ceil(DELAY_WEIGHT * framesLost))
  }

  /** Applies a frame that was predicted; the local frame id stays. */
  private reconcile(frame: FrameData): void {
    this.applyPushes(frame)
    for (const move of frame.moveDataBuffer) {
      const role = this.roleOf(move)
      if (!role) continue
      if (!isWalk(move)) this.stop(role, move)
      else this.compareSimResult(role, move, frame)
    }
    this.forecastResultMap.confirm(frame.frameId)
    this.release(frame)
  }

  private compareSimResult(role: RoleEntity, move: MoveData, frame: FrameData): void {
    // A hero who appears in a late frame has stood still in all predicted ones.
    if (!this.forecastResultMap.get(frame.frameId, role.key)) this.forecastResultMap.pin(role.key, role.roleMoveComp.correctedPlace(spot))
    const predicted = this.forecastResultMap.get(frame.frameId, role.key)
    const serverPos = frame.positionOf(role.key)
    if (!predicted || !serverPos) return
    this.forecastResultMap.replay(role.key, serverPos, move.targetPos, spot)
    easeError(role, spot)
    takeUp(role, move)
  }

  // --- the heroes' movement records

  updateMoveState(move: MoveData): void {
    this.moveStateCache.update(move)
  }

  /** For the move of a snapshot: the hero has walked a part of it already. */
  resumeMove(role: RoleEntity, move: MoveData): void {
    takeUp(role, move)
    this.updateMoveState(move)
  }

  getStateCache(heroUid: Id): MoveData | undefined {
    return this.moveStateCache.get(heroUid)
  }

  /** The next frame puts the hero there, in place of its move. */
  flashPos(heroUid: Id, pos: Vec2): void {
    this.moveStateCache.adjust(heroUid, pos)
  }

  /** For a jump that the client decides by itself. */
  flashPosLocal(heroUid: Id, { x, y }: Vec2): void {
    const position = this.world.roles().get(String(heroUid))?.positionComp
    if (!position) return
    position.x = x
    position.y = y
  }

  clearMoveState(heroUid: Id): void {
    this.moveStateCache.remove(heroUid)
  }

  /** Stops all heroes, because no more frames follow, and predictions would let them walk on behind the results. */
  standStill(): void {
    this.moveStateCache.clear()
    for (const role of this.world.roles().values()) if (role.isRole()) stopHere(role)
  }

  /** The hero has jumped to `pos`: a waiting stop and the predictions go there too, and a move goes on from there. */
  addFlashDelta(heroUid: Id, pos: Vec2): void {
    const cached = this.getStateCache(heroUid)
    const role = this.world.roles().get(String(heroUid))
    if (cached?.stopFlag) cached.targetPos = pos
    else if (cached && role?.isRole()) takeUp(role, cached)
    this.forecastResultMap.pin(String(heroUid), pos)
  }

  /** The hero has walked its step of this frame: the correction that was collected meanwhile comes next. */
  setSyncMoveComplete(heroUid: string): void {
    const mover = this.world.roles().get(heroUid)?.roleMoveComp
    mover?.resetSyncFrameOffsetData()
    mover?.exchangeSyncOffsetDataCache()
  }

  /** Forgets every frame and move. After a reconnect the next frame push begins a new sequence. */
  dispose(): void {
    for (const { roleMoveComp: mover } of this.world.roles().values()) {
      if (!mover) continue
      mover.resetSyncOffsetData()
      mover.resetSyncFrameOffsetData()
      mover.resetMoveState()
      // Allows sending the same move again.
      mover.afterAdjust = true
    }
    this.world.frameJam.unflag(JAM_REASON)
    this.moveStateCache.clear()
    this.forecastResultMap.clear()
    this.curFrame?.clearBattleData()
    this.openFrame.clearBattleData()
    this.frameBuffer.length = 0
    this.localFrameID = this.serverFrameID = NO_FRAME
    this.renderingFrame = false
    this.frameTimeScale = 1
    this.forecastCnt = this.foreDelayTime = 0
  }

  // --- steps of a frame

  /** A push that throws is reported and stops no other. Movement pushes write the cache, which then goes into the frame. */
  private applyPushes(frame: FrameData): void {
    this.curFrame = frame
    const { battleDataBuffer: pushes } = frame
    for (let i = 0; i < pushes.length; i++) this.apply(pushes[i])
    this.curFrame = undefined
    this.moveStateCache.flush(frame.moveDataBuffer)
  }

  private apply(entry: BattleDataEntry): void {
    try {
      entry.callBack?.(entry.data)
    } catch (error) {
      this.world.report(error)
    }
  }

  private stop(role: RoleEntity, move: MoveData): void {
    applyServerStop(role, move)
    this.forecastResultMap.pin(role.key, move.targetPos)
    if (move.adjustFlag) this.world.walkOn(role)
  }

  private roleOf({ heroUid }: MoveData): RoleEntity | undefined {
    const role = this.world.roles().get(String(heroUid))
    if (role?.isRole()) return role
    Log.w('Can not find entity,uid', heroUid)
    this.moveStateCache.remove(heroUid)
  }

  private newFrame(): FrameData {
    return this.spareFrames.pop() ?? new FrameData(0)
  }

  private release(frame: FrameData): void {
    frame.clearBattleData()
    frame.moveDataBuffer.length = 0
    frame.heroPos = undefined
    this.spareFrames.push(frame)
  }
}
