import { MoveOffset } from '#battle/comps/MoveOffset'
import { Steering } from '#battle/comps/Steering'
import { CombatApi } from '#battle/context/CombatApi'
import { MoveState } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { MoveData } from '#battle/frames/MoveData'
import type { PolyDefault } from '#battle/geometry/PolyDefault'
import { MovePathType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MyBoolean } from '#common/MyBoolean'
import { CMD } from '#net/CMD'
import type { Vec2 } from '#platform/util/geometry'

/** `guideType` of guided walks in trials. The others are those of tutorials. */
const TRIAL_WALK = 6

/** The movement of a role. `SyncMoveMgr` writes what the server sends, `MoveSystem` applies it, and `steering` requests the player's moves. */
export class RoleMoveComp extends BaseComponent {
  static override readonly field = 'roleMoveComp'

  moveState = MoveState.Stop
  isRunning = false
  /** Units a second. */
  moveSpeed = 0
  runSpeed = 0
  collisionRadius = 10
  /** Whether the client moves the role without asking a server. */
  clientMove = false
  ignoreHinder = false
  isForbidSendMove = false
  /** true: it may move. */
  readonly moveTypeBoo = new MyBoolean(true)
  /** Whether a skill moves the role. */
  readonly isAutoMove = new MyBoolean(false)
  /** Whether the player holds the joystick or a key. */
  userHandle = false

  // --- the exchange with the server
  /** Whether the latest requested move hasn't been echoed. */
  sendStartMoveFlag = false
  /** The latest echo of a requested move. */
  lastStartMoveData: MoveData | null = null
  /** Whether the server has corrected the position or the target since the last request. */
  afterAdjust = false
  /** Id of the move that is being played. */
  moveDataID: number | undefined = undefined

  // --- the path
  /** What moves the role: the server's frames, or a guided walk. */
  movePathType = MovePathType.SYNC_PATH
  /** Whether the move that is being played leads to its target or to a corner. */
  myMoveState: MovePathType | undefined = MovePathType.TARGET_PATH
  syncBeginPos: Vec2 | null | undefined = null
  targetPos: Vec2 | null | undefined = null
  /** The place to which the role slides after `targetPos`. */
  cornerPos: Vec2 | null | undefined = null
  /** The obstacle that it slides along. */
  cornerPoly: PolyDefault | null = null
  /** Radians, while it slides. */
  lastMoveDir: number | null | undefined = null
  /** Units a second of a role that the client moves. */
  clientSpeedX = 0
  clientSpeedY = 0
  /** The direction that the role faces on a guided walk; NaN: the direction of the walk. */
  fixedRadian = Number.NaN

  /** The step of this frame, which is applied in slices. */
  readonly frameOffsetData = new MoveOffset()
  /** The correction that is applied in the next slice, and the one that is being collected. */
  syncOffsetData = new MoveOffset()
  syncOffsetDataCache = new MoveOffset()

  readonly steering: Steering = new Steering(this)

  get isMove(): boolean {
    return this.moveState !== MoveState.Stop
  }

  get currSpeed(): number {
    return this.moveState === MoveState.Running ? this.runSpeed : this.moveSpeed
  }

  /** Whether the role walks or runs when it moves. */
  get gait(): MoveState {
    return this.isRunning ? MoveState.Running : MoveState.Moving
  }

  /** Whether the player or a skill keeps the role moving. */
  get isSteered(): boolean {
    return this.userHandle || this.isAutoMove.value
  }

  // --- offsets

  /** The role's place when all present corrections have been applied. */
  correctedPlace(out: Vec2 = { x: 0, y: 0 }): Vec2 {
    const { syncOffsetData: running, syncOffsetDataCache: waiting } = this
    const { x, y } = this.entity.positionComp!
    out.x = x + running.restX + waiting.restX
    out.y = y + running.restY + waiting.restY
    return out
  }

  resetSyncOffsetData(): void {
    this.syncOffsetData.reset()
    this.syncOffsetDataCache.reset()
  }

  resetSyncFrameOffsetData(): void {
    this.frameOffsetData.reset()
  }

  exchangeSyncOffsetDataCache(): void {
    const used = this.syncOffsetData
    used.reset()
    this.syncOffsetData = this.syncOffsetDataCache
    this.syncOffsetDataCache = used
  }

  /** To be called after a reconnect, so that the server's next movement is applied whatever the role was doing. */
  resetMoveState(): void {
    if (this.movePathType === MovePathType.GUIDE_PATH) return
    this.moveState = MoveState.Stop
    this.targetPos = this.cornerPos = this.cornerPoly = this.lastMoveDir = this.lastStartMoveData = null
    this.sendStartMoveFlag = false
    this.steering.forgetLeg()
  }

  // --- the player's input

  handleJoyStickMove(radian: number): void {
    this.lastMoveDir = null
    this.startMove(radian)
    this.userHandle = true
  }

  stopJoyStickMove(): void {
    this.userHandle = false
    this.steering.forgetLeg()
    if (this.clientMove) this.stopMove()
    else CombatApi.link.moves.stopMove()
  }

  startMove(radian: number): void {
    this.steering.start(radian)
  }

  /** Requests the last direction again, for example after an obstacle has appeared or disappeared. */
  moveStraight(): void {
    this.steering.start(this.steering.radian)
  }

  /** Ends a walk that the client controls. */
  stopMove(): void {
    const { positionComp: position, auToMoveComp: walk } = this.entity
    const wasGuided = this.movePathType === MovePathType.GUIDE_PATH
    this.clientSpeedX = this.clientSpeedY = 0
    position?.moveTo(position.sceneX, position.sceneY)
    walk?.clear()
    this.movePathType = MovePathType.SYNC_PATH
    if (this.clientMove || wasGuided) this.moveState = MoveState.Stop
  }

  /** The place at which a straight walk from `origin` to `target` would be stopped. */
  getRealTargetPos(origin: Vec2, target: Vec2): Vec2 {
    const { x, y } = this.steering.testPath(origin, { x: target.x, y: target.y }, false)
    return { x, y }
  }

  // --- guided walks of tutorials and trials

  setRadian(radian: number): void {
    this.fixedRadian = radian
  }

  /** With a `guideType` the arrival is reported to the server and announced. `hide`: the role vanishes there. */
  guideMoveToTarget(target: Vec2, hide = false, speed = 0, state = MoveState.Moving, guideType = 0): void {
    if (speed !== 0) this[state === MoveState.Running ? 'runSpeed' : 'moveSpeed'] = speed
    this.moveState = state
    this.movePathType = MovePathType.GUIDE_PATH
    this.targetPos = { x: target.x, y: target.y }
    const position = this.entity.positionComp
    const arrive = () => this.endGuidedWalk(hide, guideType)
    if (position?.x === target.x && position.y === target.y) arrive()
    else this.entity.auToMoveComp?.walk([this.targetPos], arrive)
  }

  private endGuidedWalk(hide: boolean, guideType: number): void {
    const { entity } = this
    const { positionComp: position, displayComp: display, ownerBattleUserId: userId } = entity
    // Comes before the announcement, because its listeners may begin the next walk.
    this.stopMove()
    if (guideType === 0 || !position || !display) return
    const pos = { x: position.x, y: position.y }
    if (guideType === TRIAL_WALK) CMD.instance.ATHandle('setHeroPosByClient', userId, { pos })
    else CMD.instance.guideHandle('setHeroPosByGuide', userId, { radian: display.facing, pos })
    if (hide) display.alphaInt.setFlagValue(CombatDefine.ALPHA_TYPE_GUIDE, 0)
    CombatApi.facade.sendNotification(MainNotes.GUIDE_ROLE_MOVE_POINT, entity)
  }
}
