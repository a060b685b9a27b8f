import type { RoleMoveComp } from '#battle/comps/RoleMoveComp'
import { CombatApi } from '#battle/context/CombatApi'
import { angleOfHeading, pointAlong } from '#battle/frames/displacement'
import type { MoveData } from '#battle/frames/MoveData'
import { HinderType, hinderMask, QuadTreeType } from '#battle/geometry/HinderType'
import type { HinderResult } from '#battle/geometry/PathTester'
import type { PolyDefault } from '#battle/geometry/PolyDefault'
import { Config } from '#common/Config'
import { MovePathType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { MathUtil } from '#common/MathUtil'
import type { Vec2 } from '#platform/util/geometry'
import { CommConfig } from '#tables/readers/CommConfig'

const OBSTACLE_TREES = [QuadTreeType.DYNAMIC, QuadTreeType.SKILL] as const
const ALWAYS_BLOCKING = hinderMask(HinderType.WALL, HinderType.TABLE, HinderType.TABEL_SP)
/** The slowest echo for which the next leg is requested earlier. Slower ones are exceptions. */
const MAX_ECHO_MS = 400

/**
 * Requests the legs of the server's walk while the player holds a direction. `MoveData.ts` explains legs, echoes and the lead. At the end of a leg the
 * server stops the role, so the next leg is requested while the role is still walking: early on open ground, and one round trip before the end where
 * the path bends at a wall.
 */
export class Steering {
  /** The latest direction of the player or a skill. */
  radian = Number.NaN
  /** The latest leg that was requested. */
  private leg: HinderResult | null = null
  /** Whether that leg can be lengthened, because no obstacle has shortened it. */
  private canLengthen = false
  /** The last echo after which a further leg was looked for. Once is enough. */
  private continuedEcho: MoveData | null = null
  /** The time from a request until its echo is played: of the last request, and of the present one so far. */
  private echoMs = 0
  private waitedMs = 0
  /** The time by which the server is ahead when a request reaches it. Unlike `echoMs`, it doesn't include delays of frames. */
  private serverLeadMs = 0
  /** The role's place when the present request was sent, if it was walking. */
  private sentFrom: Vec2 | null = null

  constructor(private readonly mover: RoleMoveComp) {}

  forgetLeg(): void {
    this.leg = this.continuedEcho = this.sentFrom = null
    this.canLengthen = false
  }

  /** Begins to walk in a direction, from the role's present place. */
  start(radian: number): void {
    if (Number.isNaN(radian) || isPlayedByComputer()) return
    const { mover } = this
    this.radian = radian
    if (!mover.moveTypeBoo.value) return
    mover.moveState = mover.gait
    if (mover.isForbidSendMove) return
    if (mover.afterAdjust) this.forgetLeg()
    this.startLegFrom(mover.correctedPlace(), mover.lastMoveDir ?? undefined)
  }

  /** Called in every slice for the controlled role. */
  update(sliceMs: number): void {
    const { mover } = this
    if (mover.sendStartMoveFlag) {
      this.waitedMs += sliceMs
      return
    }
    const echo = mover.lastStartMoveData
    if (this.waitedMs > 0) this.measureEcho(echo?.beginPos)
    if (!echo || !mover.isSteered || !mover.isMove) return
    if (mover.isForbidSendMove || !mover.moveTypeBoo.value || isPlayedByComputer()) return
    // The server has put the role on another place, so the old leg has become useless.
    if (mover.afterAdjust && mover.entity.positionComp?.renderPosImmediately) mover.moveStraight()
    else if (echo !== this.continuedEcho && mover.moveDataID === CombatApi.moveDataID) this.continueAfter(echo)
  }

  /** Called when a role that the client moves has reached its target. */
  onArrived(): void {
    const { mover } = this
    if (mover.cornerPos) this.walkLeg({ ...mover.cornerPos, moveToCorner: true })
    else if (mover.isSteered) this.startLegFrom(mover.correctedPlace())
    else mover.stopMove()
  }

  /** The place at which a walk from `from` to `to` ends; with side lines, also the corner to slide to. `to` may be moved into the map. */
  testPath(from: Vec2, to: Vec2, withSideLines: boolean, lastDirection?: number): HinderResult {
    const { meshMap } = CombatApi
    const radius = this.mover.collisionRadius
    const near: PolyDefault[] = []
    const mask = this.blockingMask()
    if (!this.mover.ignoreHinder) meshMap.retrieve(MathUtil.getPathAreaPoly(from, to, radius), near, OBSTACLE_TREES, mask)
    return meshMap.pathTester.testHinder(from, to, radius, OBSTACLE_TREES, withSideLines, near, lastDirection, mask)
  }

  /** `takenAt`: the role's place on the server when the request arrived there. */
  private measureEcho(takenAt: Vec2 | undefined): void {
    const { sentFrom } = this
    this.echoMs = Math.min(this.waitedMs, MAX_ECHO_MS)
    this.waitedMs = 0
    if (!sentFrom || !takenAt) return
    // If the role had reached the end of its leg, it has walked for less time than the server was ahead.
    // NaN for a role that can't move; it would spoil every later measurement.
    const walked = this.msBetween(sentFrom, takenAt) || 0
    this.serverLeadMs = Math.min(this.echoMs, Math.max(walked, this.serverLeadMs - Config.syncFrameTime))
  }

  private msBetween(a: Vec2, b: Vec2): number {
    return (Math.sqrt((a.x - b.x) ** 2 + (a.y - b.y) ** 2) / this.mover.currSpeed) * 1000
  }

  private continueAfter(echo: MoveData): void {
    const { mover } = this
    const end = echo.targetPos
    const msLeft = this.msBetween(mover.entity.positionComp!, end)
    // A leg that goes round a wall's corner must not begin too early, or it would lead through the wall. A leg to the corner may.
    const isNear = msLeft <= (echo.movePathType === MovePathType.CORNER_PATH ? this.serverLeadMs : this.echoMs)
    const canLengthen = this.canLengthen && !mover.afterAdjust
    if (!isNear && !(canLengthen && msLeft <= CommConfig.inst.movePredictFrameCnt * Config.syncFrameTime)) return
    this.continuedEcho = echo
    if (echo.cornerPos && !isSamePlace(echo.cornerPos, end)) this.requestLeg({ ...echo.cornerPos, moveToCorner: true }, false)
    else if (canLengthen) this.lengthen(end)
    else this.startLegFrom(end)
    // If an obstacle lies ahead, a way round it is looked for later, at the end of this leg.
    if (canLengthen && !this.canLengthen && !mover.sendStartMoveFlag) this.continuedEcho = null
  }

  private lengthen(end: Vec2): void {
    const wanted = pointAlong(end, this.radian, this.mover.currSpeed)
    this.canLengthen = isUnblocked(this.testPath(end, { ...wanted }, false), wanted)
    // At a wall the new leg would begin beside the old line, so there it is requested only at the end of the old leg.
    if (this.canLengthen) this.requestLeg({ x: Math.round(wanted.x), y: Math.round(wanted.y) }, true)
  }

  /** Finds the leg that begins at `from` and requests it. A role that the client moves walks it at once. */
  private startLegFrom(from: Vec2, lastDirection?: number): void {
    const { mover } = this
    const wanted = pointAlong(from, this.radian, mover.currSpeed)
    const leg = this.testPath(from, { ...wanted }, true, lastDirection)
    mover.cornerPoly = leg.poly ?? null
    CombatApi.debugMeshMap?.drawCornerPoint(leg.cx ?? 0, leg.cy ?? 0)
    if (mover.clientMove) {
      this.walkLeg(leg)
      return
    }
    // Along a wall, many directions lead to the same leg.
    if (this.leg && isSameLeg(leg, this.leg) && !leg.walkByWall) return
    if (this.requestLeg(leg, true)) this.canLengthen = isUnblocked(leg, wanted)
  }

  /** Returns whether the request was sent. */
  private requestLeg(leg: HinderResult, isNewMove: boolean): boolean {
    const { mover } = this
    const pos = mover.correctedPlace()
    const isSent = CombatApi.link.moves.startMove({
      pos,
      target: { x: leg.x, y: leg.y },
      rad: this.radian,
      movePathType: leg.moveToCorner ? MovePathType.CORNER_PATH : MovePathType.TARGET_PATH,
      cornerPos: cornerOf(leg),
      isNewMove,
      afterAdjust: mover.afterAdjust,
      walkByWall: leg.walkByWall,
    })
    if (!isSent) return false
    mover.afterAdjust = false
    this.sentFrom = this.leg && pos
    this.leg = leg
    this.waitedMs = 0
    return true
  }

  private walkLeg(leg: HinderResult): void {
    const { mover } = this
    const from = mover.correctedPlace()
    const length = Math.hypot(leg.x - from.x, leg.y - from.y)
    const perUnit = length > 0 ? mover.currSpeed / length : 0
    mover.syncBeginPos = from
    mover.targetPos = { x: leg.x, y: leg.y }
    mover.cornerPos = cornerOf(leg)
    mover.clientSpeedX = (leg.x - from.x) * perUnit
    mover.clientSpeedY = (leg.y - from.y) * perUnit
    if (mover.entity.displayComp) mover.entity.displayComp.lerpAngle = angleOfHeading(this.radian)
  }

  private blockingMask(): number {
    const statuses = this.mover.entity.statusComp
    const door = statuses?.hasClientRuleType(StatusDefine.STATUS_TYPE_CORSS_DOOR) ? 0 : hinderMask(HinderType.DOOR)
    const lockedDoor = statuses?.hasClientRuleType(StatusDefine.STATUS_TYPE_CORSS_LOCK_DOOR) ? 0 : hinderMask(HinderType.LOCK_DOOR)
    return ALWAYS_BLOCKING | door | lockedDoor
  }
}

function isPlayedByComputer(): boolean {
  return CombatApi.battleProxy.getMyRoleInfo()?.isAiTakeOver === true
}

function cornerOf({ cx, cy }: HinderResult): Vec2 | null {
  return cx === undefined || cy === undefined ? null : { x: cx, y: cy }
}

function isSamePlace(a: Vec2, b: Vec2): boolean {
  return a.x === b.x && a.y === b.y
}

function isSameLeg(a: HinderResult, b: HinderResult): boolean {
  return isSamePlace(a, b) && a.cx === b.cx && a.cy === b.cy
}

/** Whether the path reaches the wanted place, which the test rounds. */
function isUnblocked(result: Vec2, wanted: Vec2): boolean {
  return result.x === Math.round(wanted.x) && result.y === Math.round(wanted.y)
}
