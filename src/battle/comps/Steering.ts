import type { RoleMoveComp } from '#battle/comps/RoleMoveComp'
import { CombatApi } from '#battle/context/CombatApi'
import type { Pos } from '#battle/define/snapshot'
import { angleOfHeading, pointAlong } from '#battle/frames/displacement'
import type { MoveData } from '#battle/frames/MoveData'
import { HinderType, hinderMask, QuadTreeType } from '#battle/geometry/HinderType'
import type { HinderResult } from '#battle/geometry/PathTester'
import type { PolyDefault } from '#battle/geometry/PolyDefault'
import { Config } from '#common/Config'
import { MovePathType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { MathUtil } from '#common/MathUtil'
import { CommConfig } from '#tables/readers/CommConfig'

const TREES = [QuadTreeType.DYNAMIC, QuadTreeType.SKILL] as const
const ALWAYS_BLOCKING = hinderMask(HinderType.WALL, HinderType.TABLE, HinderType.TABEL_SP)
/** ms; a slower echo is a hitch, and no reason to cut corners by more. */
const LONGEST_ECHO = 400

/**
 * Turns a held direction into the legs that the server walks; `MoveData.ts` explains legs, echoes and the lead. The server stops where a leg
 * ends, so the next one is sent while the role is still walking: early on open ground, and one round trip before the end where the path bends at a
 * wall.
 */
export class Steering {
  /** The direction last wanted. */
  radian = Number.NaN
  /** The latest leg asked for. */
  private leg: HinderResult | null = null
  /** Nothing blocks the way beyond that leg, so it can be lengthened. */
  private isOpen = false
  /** The echo after which no further leg could be found. */
  private deadEnd: MoveData | null = null
  /** ms from a request until its echo is played: the last one measured, and the one under way. */
  private echoTime = 0
  private waited = 0
  /** ms of walking by which the server is ahead when a request reaches it. Late frames don't count here, unlike in `echoTime`. */
  private serverLead = 0
  /** Where the role was when that request was sent, if it was walking. */
  private sentFrom: Pos | null = null

  constructor(private readonly move: RoleMoveComp) {}

  reset(): void {
    this.radian = Number.NaN
    this.echoTime = this.waited = this.serverLead = 0
    this.forgetLeg()
  }

  forgetLeg(): void {
    this.leg = this.deadEnd = this.sentFrom = null
    this.isOpen = false
  }

  /** A new direction, from where the role is. */
  start(radian: number): void {
    if (Number.isNaN(radian) || isTakenOver()) return
    const { move } = this
    this.radian = radian
    if (!move.moveTypeBoo.value) return
    move.moveState = move.gait
    if (move.isForbidSendMove) return
    if (move.afterAdjust) this.forgetLeg()
    this.turnFrom(this.move.correctedPlace(), move.lastMoveDir ?? undefined)
  }

  /** In every slice, for the controlled role. */
  update(sliceMs: number): void {
    const { move } = this
    if (move.sendStartMoveFlag) {
      this.waited += sliceMs
      return
    }
    const echo = move.lastStartMoveData
    if (this.waited > 0) this.measure(echo?.beginPos)
    if (!echo || !move.isSteered || !move.isMove || move.isForbidSendMove || !move.moveTypeBoo.value || isTakenOver()) return
    // The server has moved the role to another place, from which the old leg is useless.
    if (move.afterAdjust && move.entity.positionComp?.renderPosImmediately) move.moveStraight()
    else if (echo !== this.deadEnd && move.moveDataID === CombatApi.moveDataID) this.goOnAfter(echo)
  }

  /** A role that the client moves has reached its target. */
  arrived(): void {
    const { move } = this
    if (move.cornerPos) this.walk({ ...move.cornerPos, moveToCorner: true })
    else if (move.isSteered) this.turnFrom(this.move.correctedPlace())
    else move.stopMove()
  }

  /** The place at which a walk from `from` to `to` ends; with side lines, also the corner to slide to. `to` may be moved into the map. */
  test(from: Pos, to: Pos, withSideLines: boolean, lastDirection?: number): HinderResult {
    const { meshMap } = CombatApi
    const radius = this.move.collisionRadius
    const near: PolyDefault[] = []
    const mask = this.blockingMask()
    if (!this.move.ignoreHinder) meshMap.retrieve(MathUtil.getPathAreaPoly(from, to, radius), near, TREES, mask)
    return meshMap.pathTester.testHinder(from, to, radius, TREES, withSideLines, near, lastDirection, mask)
  }

  /** `takenAt`: where the server had the role when it took the request. */
  private measure(takenAt: Pos | undefined): void {
    const { sentFrom } = this
    this.echoTime = Math.min(this.waited, LONGEST_ECHO)
    this.waited = 0
    if (!sentFrom || !takenAt) return
    // A role that had reached the end of its leg has walked less than the server was ahead.
    const walked = this.msBetween(sentFrom, takenAt)
    this.serverLead = Math.min(this.echoTime, Math.max(walked, this.serverLead - Config.syncFrameTime))
  }

  private msBetween(a: Pos, b: Pos): number {
    return (Math.sqrt((a.x - b.x) ** 2 + (a.y - b.y) ** 2) / this.move.currSpeed) * 1000
  }

  private goOnAfter(echo: MoveData): void {
    const { move } = this
    const end = echo.targetPos
    const msLeft = this.msBetween(move.entity.positionComp!, end)
    // Sent too early, a leg that goes round a wall's corner would lead through the wall; one that goes to the corner does no harm.
    const isNear = msLeft <= (echo.movePathType === MovePathType.CORNER_PATH ? this.serverLead : this.echoTime)
    const isOpen = this.isOpen && !move.afterAdjust
    if (!isNear && !(isOpen && msLeft <= CommConfig.inst.movePredictFrameCnt * Config.syncFrameTime)) return
    this.deadEnd = echo
    if (echo.cornerPos && !isSamePlace(echo.cornerPos, end)) this.send({ ...echo.cornerPos, moveToCorner: true }, false)
    else if (isOpen) this.lengthen(end)
    else this.turnFrom(end)
    // A leg that could not be lengthened is tried again at its end, where there may be a way round.
    if (isOpen && !this.isOpen && !move.sendStartMoveFlag) this.deadEnd = null
  }

  private lengthen(end: Pos): void {
    const wanted = pointAlong(end, this.radian, this.move.currSpeed * CommConfig.inst.movePredictSpeedScale)
    this.isOpen = isRounded(this.test(end, { ...wanted }, false), wanted)
    // Only open ground is handled here. At a wall the new leg would begin beside the old line, so the turn is made at the end of the old leg.
    if (this.isOpen) this.send({ x: Math.round(wanted.x), y: Math.round(wanted.y) }, true)
  }

  /** The leg that begins at `from`, which is where the role is or is about to be. */
  private turnFrom(from: Pos, lastDirection?: number): void {
    const { move } = this
    const wanted = pointAlong(from, this.radian, move.currSpeed)
    const leg = this.test(from, { ...wanted }, true, lastDirection)
    move.cornerPoly = leg.poly ?? null
    CombatApi.debugMeshMap?.drawCornerPoint(leg.cx ?? 0, leg.cy ?? 0)
    if (move.clientMove) {
      this.walk(leg)
      return
    }
    // Along a wall, many directions lead to the same leg; then only the facing is sent.
    if (this.leg && isSameLeg(leg, this.leg) && !leg.walkByWall) return
    if (this.send(leg, true)) this.isOpen = isRounded(leg, wanted)
  }

  private send(leg: HinderResult, isNewMove: boolean): boolean {
    const { move } = this
    const pathType = leg.moveToCorner ? MovePathType.CORNER_PATH : MovePathType.TARGET_PATH
    const target = { x: leg.x, y: leg.y }
    if (
      !CombatApi.link.moves.startMove(this.move.correctedPlace(), 1, target, this.radian, pathType, cornerOf(leg), isNewMove, move.afterAdjust, leg.walkByWall)
    )
      return false
    move.afterAdjust = false
    this.sentFrom = this.leg && this.move.correctedPlace()
    this.leg = leg
    this.waited = 0
    return true
  }

  private walk(leg: HinderResult): void {
    const { move } = this
    const from = this.move.correctedPlace()
    const length = Math.hypot(leg.x - from.x, leg.y - from.y)
    const perUnit = length > 0 ? move.currSpeed / length : 0
    move.syncBeginPos = from
    move.targetPos = { x: leg.x, y: leg.y }
    move.cornerPos = cornerOf(leg)
    move.clientSpeedX = (leg.x - from.x) * perUnit
    move.clientSpeedY = (leg.y - from.y) * perUnit
    if (move.entity.displayComp) move.entity.displayComp.lerpAngle = angleOfHeading(this.radian)
  }

  private blockingMask(): number {
    const statuses = this.move.entity.statusComp
    const door = statuses?.hasClientRuleType(StatusDefine.STATUS_TYPE_CORSS_DOOR) ? 0 : hinderMask(HinderType.DOOR)
    const lockedDoor = statuses?.hasClientRuleType(StatusDefine.STATUS_TYPE_CORSS_LOCK_DOOR) ? 0 : hinderMask(HinderType.LOCK_DOOR)
    return ALWAYS_BLOCKING | door | lockedDoor
  }
}

function isTakenOver(): boolean {
  return CombatApi.battleProxy.getMyRoleInfo()?.isAiTakeOver === true
}

function cornerOf({ cx, cy }: HinderResult): Pos | null {
  return cx === undefined || cy === undefined ? null : { x: cx, y: cy }
}

function isSamePlace(a: Pos, b: Pos): boolean {
  return a.x === b.x && a.y === b.y
}

function isSameLeg(a: HinderResult, b: HinderResult): boolean {
  return isSamePlace(a, b) && a.cx === b.cx && a.cy === b.cy
}

/** Whether the test has changed the wanted place by no more than rounding. */
function isRounded(result: Pos, wanted: Pos): boolean {
  return result.x === Math.round(wanted.x) && result.y === Math.round(wanted.y)
}
