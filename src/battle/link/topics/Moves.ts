import { CombatApi } from '#battle/context/CombatApi'
import { MoveState } from '#battle/define/BattleEnums'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { FramePush, PlacePush, StartMovePush } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import type { MoveData } from '#battle/frames/MoveData'
import { keepsWalking } from '#battle/link/battleWorld'
import { placeOf } from '#battle/link/common'
import { snapTo } from '#battle/link/heroMoves'
import type { Body } from '#battle/link/Topic'
import { Topic } from '#battle/link/Topic'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import type { MovePathType } from '#common/define/Enums'
import type { Vec2 } from '#platform/util/geometry'

interface SentMove {
  startPos: Vec2
  target: Vec2
  rad: number
}

/** A move whose start and target are less than 4 units from those of the last one repeats it. */
const SAME_PLACE_SQUARED = 16

/** How the controlled role asks to move, and what the server says of everybody's movement. */
export class Moves extends Topic {
  private lastStartMoveData: SentMove | undefined

  // --- requests

  /** Tells whether the move was sent. `newId` false goes on with the last instruction, round a corner. */
  startMove(
    pos: Vec2,
    speed: number,
    target: Vec2,
    rad: number,
    movePathType: MovePathType,
    cornerPos?: Vec2 | null,
    newId = false,
    afterAdjust = false,
    walkByWall = false,
  ): boolean {
    const role = CombatApi.controlEntity
    if (role?.roleMoveComp?.moveTypeBoo.value === false) return false
    this.link.skills.moveBreak()
    const move = { startPos: placeOf(pos), target: placeOf(target), rad }
    if (!afterAdjust && this.repeatsLast(move, walkByWall)) return false

    const id = newId ? ++CombatApi.moveDataID : CombatApi.moveDataID
    this.lastStartMoveData = move
    this.stopWaiting(id)
    CombatApi.moveInstructionsTimeStamp.set(id, this.link.awaitAnswer())
    if (role?.roleMoveComp) role.roleMoveComp.sendStartMoveFlag = true
    this.link.NotifySyncFrame(BattleServerRoute.startMove, {
      adjustPos: afterAdjust,
      area: CombatApi.sceneProxy?.getMoveArea(pos.x, pos.y) ?? 0,
      pos: move.startPos,
      speed,
      target: move.target,
      rad,
      id,
      movePathType,
      cornerPos: cornerPos ? placeOf(cornerPos) : undefined,
    })
    return true
  }

  stopMove(): void {
    const role = CombatApi.controlEntity
    if (!role?.isRole()) return
    const { roleMoveComp: mover, positionComp } = role
    mover.sendStartMoveFlag = false
    if (!mover.moveTypeBoo.value || mover.isAutoMove.value) return
    CombatApi.moveDataID++
    this.lastStartMoveData = undefined
    this.link.NotifySyncFrame(BattleServerRoute.stopMove, { pos: { x: positionComp.sceneX, y: positionComp.sceneY } })
  }

  updateDir(dir: number, heroUid: Id): void {
    this.notifyBoth(BattleServerRoute.updateDir, { heroUid, dir })
  }

  startRun(): void {
    this.notifyBoth(BattleServerRoute.startRun)
  }

  stopRun(): void {
    this.notifyBoth(BattleServerRoute.stopRun)
  }

  dive(): void {
    this.link.NotifySyncFrame(BattleServerRoute.dive)
  }

  floating(): void {
    this.link.NotifySyncFrame(BattleServerRoute.floating)
  }

  removeLimitMove(limitFlag: number): void {
    this.link.RequestSyncFrame(BattleServerRoute.removeLimitMove, { limitFlag })
  }

  // --- pushes

  /** Handled at receipt, not with its frame, because the player waits for the echo of his move. */
  echoReceived({ heroUid, id }: StartMovePush): void {
    if (String(heroUid) !== CombatApi.controlEntity?.key) return
    this.link.sync.fastForward()
    if (id !== undefined) this.stopWaiting(id)
  }

  $BATTLE_BRO_FRAME(body: FramePush): void {
    this.link.sync.onFrameUpdate(body)
  }

  $BATTLE_BRO_START_MOVE({ heroUid, pos, target, rad, speed, moveState, movePathType, cornerPos, id, adjustFlag }: StartMovePush): void {
    const hero = this.hero(heroUid)
    if (!hero) return
    const move: MoveData = {
      heroUid,
      beginPos: placeOf(pos),
      targetPos: placeOf(target),
      rad: Number.isFinite(rad) ? rad : undefined,
      speedScale: Number.isFinite(speed) ? speed : 1,
      moveState,
      movePathType,
      cornerPos: cornerPos && placeOf(cornerPos),
      id,
    }
    if (hero === CombatApi.controlEntity) {
      const mover = hero.roleMoveComp
      mover.lastStartMoveData = move
      mover.sendStartMoveFlag = false
      if (adjustFlag) {
        mover.afterAdjust = true
        move.cornerPos = undefined
      }
    }
    this.link.sync.updateMoveState(move)
  }

  $BATTLE_BRO_STOP_MOVE({ heroUid, pos }: PlacePush): void {
    if (this.hero(heroUid)) this.link.sync.updateMoveState({ heroUid, targetPos: placeOf(pos), stopFlag: true })
  }

  $BATTLE_ADJUST_POS({ heroUid, pos }: PlacePush): void {
    if (this.hero(heroUid)) this.link.sync.flashPos(heroUid, placeOf(pos))
  }

  /** A hero who was walking walks on from the new place. */
  $BATTLE_FLASH_POS({ heroUid, pos }: PlacePush): void {
    const hero = this.hero(heroUid)
    if (!hero) return
    const to = placeOf(pos)
    CombatApi.hud(EcsDefine.HUD_SMALL_MAP_UI)?.flashPos({ heroUid, pos: to })
    this.jump(hero, to)
    hero.roleMoveComp.afterAdjust = true
  }

  $BATTLE_BRO_CLEAR_MOVE({ heroUid, pos }: PlacePush): void {
    const hero = this.hero(heroUid)
    if (!hero) return
    const to = placeOf(pos)
    this.link.sync.clearMoveState(heroUid)
    hero.roleMoveComp.moveState = MoveState.Stop
    this.jump(hero, to)
  }

  /** The role may move again: the server learns whether the player still holds a direction. */
  $BATTLE_LIMIT_MOVE({ limitFlag }: Body<'BATTLE_LIMIT_MOVE'>): void {
    this.removeLimitMove(limitFlag)
    const role = CombatApi.controlEntity
    if (!role?.isRole()) return
    const mover = role.roleMoveComp
    if (keepsWalking(role)) {
      mover.afterAdjust = true
      mover.moveStraight()
    } else if (!mover.userHandle && mover.moveTypeBoo.value) this.stopMove()
  }

  /** The move was refused: no echo will come, and the same move may be requested again. */
  $BATTLE_BRO_MOVE_INVALID({ heroUid }: Body<'BATTLE_BRO_MOVE_INVALID'>): void {
    const hero = this.hero(heroUid)
    if (!hero || hero !== CombatApi.controlEntity) return
    hero.roleMoveComp.sendStartMoveFlag = false
    hero.roleMoveComp.afterAdjust = true
    this.stopWaiting(CombatApi.moveDataID)
  }

  /** A role that presses against a wall has the same target while the stick turns; then only its facing is sent. */
  private repeatsLast({ startPos, target, rad }: SentMove, walkByWall: boolean): boolean {
    const last = this.lastStartMoveData
    if (!last) return false
    const targetShift = squaredDistance(last.target, target)
    if (!walkByWall) return targetShift < SAME_PLACE_SQUARED && squaredDistance(last.startPos, startPos) < SAME_PLACE_SQUARED && rad === last.rad
    if (targetShift > 0) return false
    const role = CombatApi.controlEntity
    if (rad !== last.rad && role?.displayComp?.angleBool) this.updateDir(rad, role.key)
    last.rad = rad
    return true
  }

  jump(hero: RoleEntity, to: Vec2): void {
    snapTo(hero, to)
    hero.positionComp.renderPosImmediately = true
    this.link.sync.addFlashDelta(hero.key, to)
  }

  private stopWaiting(moveId: number): void {
    this.link.scope.cancel(CombatApi.moveInstructionsTimeStamp.get(moveId))
    CombatApi.moveInstructionsTimeStamp.delete(moveId)
  }

  /** Tells the server, or the simulation that stands in for it. */
  private notifyBoth(route: string, msg?: object): void {
    this.link.NotifySyncFrame(route, msg)
    this.link.addGuideClientBattleData(route, msg)
  }
}

function squaredDistance(a: Vec2, b: Vec2): number {
  return (a.x - b.x) ** 2 + (a.y - b.y) ** 2
}
