import type { FramePush } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { Forecasts } from '#battle/frames/Forecasts'
import type { BattleDataEntry } from '#battle/frames/FrameData'
import { FrameData } from '#battle/frames/FrameData'
import type { MoveData } from '#battle/frames/MoveData'
import { isWalk } from '#battle/frames/MoveData'
import { MoveStateCache } from '#battle/frames/MoveStateCache'
import { applyServerStop, continueFromHere, correctDrift, easeError, stopHere, walk } from '#battle/link/heroMoves'
import { Config } from '#common/Config'
import { Log } from '#common/Log'
import type { MyBoolean } from '#common/MyBoolean'
import type { Vec2 } from '#platform/util/geometry'

/** What `SyncMoveMgr` needs from the battle around it. */
export interface SyncWorld {
  /** While it is set, no frame is played. */
  readonly frameJam: MyBoolean
  /** The roles that the server moves, by entity key. */
  roles(): ReadonlyMap<string, CoreEntity>
  /** Real ms. */
  now(): number
  onFrameBegin(frameId: number): void
  /** Called when the server has corrected a role's place. If the player still steers that role, it requests its move again. */
  resumeWalk(role: RoleEntity): void
  isReplay(): boolean
  /** Has the record send its next frame. */
  requestReplayFrame(): void
  showLagTip(isShown: boolean): void
  report(error: unknown): void
}

const JAM_REASON = 'frameJam'
const NO_FRAME = -1
/** After this many predicted frames in a row the battle pauses until the server sends one. */
const MAX_FORECASTS = 50
const FAST_FORWARD_SCALE = 1.25
/** The tip about lag is shown above the first number of waiting frames, and hidden below the second. */
const SHOW_LAG_TIP_ABOVE = 80
const HIDE_LAG_TIP_BELOW = 10
/** Ten seconds. As much is still played, in fast motion, if it waits when the battle is over for the player. */
const MAX_FRAMES_AT_END = 294
/** Drawn frames over which displays ease, for each logic frame by which the predictions were behind real time. */
const EASING_PER_LOST_FRAME = 2.1

/** Used again for each hero, so that frames allocate nothing. */
const heroPos: Vec2 = { x: 0, y: 0 }

/**
 * Plays the server's frames, one for each logic frame of the battle clock. When the next one is late, it predicts that the heroes go on walking. When
 * that frame comes, its pushes are applied at once, and the heroes are moved to their places on the server.
 */
export class SyncMoveMgr {
  /** Received frames that haven't been played, oldest first. */
  readonly frameBuffer: FrameData[] = []
  /** The speed of the battle clock; 1 is normal. */
  frameTimeScale = 1
  /** Predicted frames since the last one of the server. */
  forecastCnt = 0
  /** Extra easing frames for the displays after a run of predictions; the render system counts it down. */
  foreDelayTime = 0

  private readonly moveStateCache = new MoveStateCache()
  private readonly forecastResultMap = new Forecasts(MAX_FORECASTS)
  private readonly spareFrames: FrameData[] = []
  /** Collects the pushes until a frame push completes the frame. */
  private openFrame = new FrameData(0)
  /** The frame whose pushes and moves are being applied. */
  private curFrame: FrameData | undefined
  /** The last frame that was played or predicted, and the last one that was received. */
  private localFrameID = NO_FRAME
  private serverFrameID = NO_FRAME
  /** True from the playing of a frame to the end of its 34 ms. */
  private renderingFrame = false
  private forecastStartTime = 0

  constructor(private readonly world: SyncWorld) {}

  // --- frames

  addBattleData<Body>(route: string, data: Body, callBack: (data: Body) => void): void {
    this.openFrame.addBattleData({ route, data, callBack })
  }

  /** Completes the open frame. If the push has no valid id, the frame follows the last one. */
  onFrameUpdate({ frameId: sentId, heroPosList }: FramePush): void {
    const frameId = Number.isInteger(sentId) ? sentId : Math.max(this.serverFrameID, 0) + 1
    if (this.localFrameID === NO_FRAME) this.localFrameID = Math.max(frameId - 1, 0)
    this.serverFrameID = frameId
    const frame = this.openFrame
    frame.frameId = frameId
    frame.heroPos = Array.isArray(heroPosList) ? heroPosList : undefined
    this.openFrame = this.newFrame()

    if (this.forecastCnt > 0) this.measureDelay()
    // The predictions end only when the server has sent all of their frames. Otherwise a client that is slightly ahead would use them up and pause.
    if (frameId >= this.localFrameID) this.forecastCnt = 0
    if (this.forecastResultMap.has(frameId)) {
      this.applyLateFrame(frame)
      return
    }
    this.forecastResultMap.confirm(frameId)
    if (this.frameBuffer.push(frame) > SHOW_LAG_TIP_ABOVE) this.world.showLagTip(true)
    this.nextFrame()
  }

  /** Called by the battle clock at the end of each logic frame. */
  checkSyncAllComplete(): void {
    this.renderingFrame = false
    this.nextFrame()
  }

  /** Speeds the clock up until the next frame, because the player's own move has been answered and is played with that frame. */
  fastForward(): void {
    this.frameTimeScale = FAST_FORWARD_SCALE
  }

  /**
   * To be called before the player's last frame is added. If a long time waits before it, because the player has looked elsewhere, that is skipped, and
   * the last frame is played at once.
   */
  skipLongWait(): void {
    if (this.frameBuffer.length <= MAX_FRAMES_AT_END) return
    this.frameBuffer.length = 0
    this.openFrame.clearBattleData()
    this.localFrameID = this.serverFrameID
    this.renderingFrame = false
  }

  private nextFrame(): void {
    const world = this.world
    if (this.frameBuffer.length > 0) world.frameJam.unflag(JAM_REASON)
    if (this.renderingFrame || world.frameJam.value || this.localFrameID === NO_FRAME) return
    if (this.frameBuffer.length > 0) {
      if (this.frameBuffer.length < HIDE_LAG_TIP_BELOW) world.showLagTip(false)
      this.handleFrame(this.frameBuffer.shift()!)
    } else if (world.isReplay()) world.requestReplayFrame()
    else if (this.forecastCnt >= MAX_FORECASTS) world.frameJam.flag(JAM_REASON)
    else if (this.localFrameID > 0) this.forecastFrame()
  }

  private handleFrame(frame: FrameData, isForecast = false): void {
    this.renderingFrame = true
    this.frameTimeScale = 1
    this.world.onFrameBegin(++this.localFrameID)
    this.applyPushes(frame)
    const { moveDataBuffer: moves } = frame
    for (let i = 0; i < moves.length; i++) {
      const move = moves[i]
      const role = this.roleOf(move)
      if (!role) continue
      if (isWalk(move)) {
        walk(role, move, heroPos)
        if (isForecast) this.forecastResultMap.record(role.key, heroPos.x, heroPos.y)
        else correctDrift(role, heroPos, frame.positionOf(role.key))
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
    this.world.roles().forEach(this.predictStanding, this)
    this.handleFrame(this.newFrame(), true)
  }

  private predictStanding(role: CoreEntity, key: string): void {
    if (!role.isRole()) return
    role.roleMoveComp.correctedPlace(heroPos)
    this.forecastResultMap.record(key, heroPos.x, heroPos.y)
  }

  private measureDelay(): void {
    const framesLost = (this.world.now() - this.forecastStartTime) / Config.syncFrameTime - this.forecastCnt
    this.foreDelayTime = Math.max(0, Math.ceil(EASING_PER_LOST_FRAME * framesLost))
  }

  /** Applies a late frame, which has been predicted already. */
  private applyLateFrame(frame: FrameData): void {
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
    if (!this.forecastResultMap.get(frame.frameId, role.key)) this.forecastResultMap.overwrite(role.key, role.roleMoveComp.correctedPlace(heroPos))
    const predicted = this.forecastResultMap.get(frame.frameId, role.key)
    const serverPos = frame.positionOf(role.key)
    if (!predicted || !serverPos) return
    this.forecastResultMap.replay(role.key, serverPos, move.targetPos, heroPos)
    easeError(role, heroPos)
    continueFromHere(role, move)
  }

  // --- the heroes' movement records

  updateMoveState(move: MoveData): void {
    this.moveStateCache.update(move)
  }

  /** For the move of a snapshot, a part of which the hero has walked already. */
  resumeMove(role: RoleEntity, move: MoveData): void {
    continueFromHere(role, move)
    this.updateMoveState(move)
  }

  getStateCache(heroUid: Id): MoveData | undefined {
    return this.moveStateCache.get(heroUid)
  }

  /** In the next frame the hero is put on that place instead of walking. */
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

  /** Stops all heroes when the battle is over: no more frames come, and they would go on walking by prediction behind the results. */
  standStill(): void {
    this.moveStateCache.clear()
    for (const role of this.world.roles().values()) if (role.isRole()) stopHere(role)
  }

  /** To be called when a hero has jumped to `pos`, so that no later step leads him back to his old place. */
  addFlashDelta(heroUid: Id, pos: Vec2): void {
    const cached = this.getStateCache(heroUid)
    const role = this.world.roles().get(String(heroUid))
    if (cached?.stopFlag) cached.targetPos = pos
    else if (cached && role?.isRole()) continueFromHere(role, cached)
    this.forecastResultMap.overwrite(String(heroUid), pos)
  }

  /** Called when the hero has walked the step of this frame. Then the correction is applied that was collected meanwhile. */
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

  /** An error in one push doesn't stop the others. Pushes about movement write into the cache, whose records are then added to the frame. */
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
    this.forecastResultMap.overwrite(role.key, move.targetPos)
    if (move.adjustFlag) this.world.resumeWalk(role)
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
