import { CombatApi } from '#battle/context/CombatApi'
import { MoveState } from '#battle/define/BattleEnums'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { FramePush, PlacePush, StartMovePush } from '#battle/define/pushes'
import type { MoveRequest } from '#battle/define/requests'
import type { Id } from '#battle/define/snapshot'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import type { MoveData } from '#battle/frames/MoveData'
import { keepsWalking } from '#battle/link/battleWorld'
import { placeOf } from '#battle/link/common'
import { snapTo } from '#battle/link/heroMoves'
import type { Body } from '#battle/link/Topic'
import { Topic } from '#battle/link/Topic'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import type { Vec2 } from '#platform/util/geometry'

interface SentMove {
  startPos: Vec2
  target: Vec2
  rad: number
}

/** Places that are less than 4 units apart count as the same when a move is compared with the last one. */
const SAME_PLACE_SQUARED = 16

/** Requests of the controlled role to move, and the pushes about everybody's movement. */
export class Moves extends Topic {
  private lastStartMoveData: SentMove | undefined

  // --- requests

  /** Returns whether the move was sent. */
  startMove({ pos, target, rad, movePathType, cornerPos, isNewMove = false, afterAdjust = false, walkByWall = false }: MoveRequest): boolean {
    const role = CombatApi.controlEntity
    if (role?.roleMoveComp?.moveTypeBoo.value === false) return false
    this.link.skills.moveBreak()
    const move = { startPos: placeOf(pos), target: placeOf(target), rad }
    if (!afterAdjust && this.repeatsLast(move, walkByWall)) return false

    const id = isNewMove ? ++CombatApi.moveDataID : CombatApi.moveDataID
    this.lastStartMoveData = move
    this.clearAnswerTimer(id)
    CombatApi.moveInstructionsTimeStamp.set(id, this.link.startAnswerTimer())
    if (role?.roleMoveComp) role.roleMoveComp.sendStartMoveFlag = true
    this.link.NotifySyncFrame(BattleServerRoute.startMove, {
      adjustPos: afterAdjust,
      area: CombatApi.sceneProxy?.getMoveArea(pos.x, pos.y) ?? 0,
      pos: move.startPos,
      speed: 1,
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

  /** Called at the receipt of a move's echo, before its frame is played, because the player is waiting for it. */
  echoReceived({ heroUid, id }: StartMovePush): void {
    if (String(heroUid) !== CombatApi.controlEntity?.key) return
    this.link.sync.fastForward()
    if (id !== undefined) this.clearAnswerTimer(id)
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

  /** If the hero was walking, he continues from the new place. */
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

  /** The role may move again. If the player still holds a direction, the role walks on; otherwise the server is asked to stop it. */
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

  /** The server has refused the move, so no echo will come, and the same move can be requested again. */
  $BATTLE_BRO_MOVE_INVALID({ heroUid }: Body<'BATTLE_BRO_MOVE_INVALID'>): void {
    const hero = this.hero(heroUid)
    if (!hero || hero !== CombatApi.controlEntity) return
    hero.roleMoveComp.sendStartMoveFlag = false
    hero.roleMoveComp.afterAdjust = true
    this.clearAnswerTimer(CombatApi.moveDataID)
  }

  /** Whether the move is the same as the last one. While a role presses against a wall its target stays the same, and only its facing is sent. */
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

  private clearAnswerTimer(moveId: number): void {
    this.link.scope.cancel(CombatApi.moveInstructionsTimeStamp.get(moveId))
    CombatApi.moveInstructionsTimeStamp.delete(moveId)
  }

  /** Notifies the server, and the simulation that replaces it in a battle without a server. */
  private notifyBoth(route: string, msg?: object): void {
    this.link.NotifySyncFrame(route, msg)
    this.link.addGuideClientBattleData(route, msg)
  }
}

function squaredDistance(a: Vec2, b: Vec2): number {
  return (a.x - b.x) ** 2 + (a.y - b.y) ** 2
}
