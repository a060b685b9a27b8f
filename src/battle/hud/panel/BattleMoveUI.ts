import { guideClientBattle, isHumanGuide } from '#battle/context/battleKind'
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { logAction, refuse } from '#battle/context/player'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { BattleMoveJoystick } from '#battle/hud/panel/joystick/BattleMoveJoystick'
import { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'
import type { JoystickData } from '#battle/hud/panel/joystick/stick'
import { onScreen } from '#battle/hud/pieces/touches'
import { Config } from '#common/Config'
import { LogId, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { StatusDefine } from '#common/define/StatusDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { RawTouch } from '#platform/engine/input'
import { input } from '#platform/engine/input'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiRoot } from '#platform/ui/FuiRoot'

const TOUCH_RADIUS = 300
const SLIDE_RADIUS = 110
/** The tutorial's hint that stands in for the joystick until the first touch. */
const HINT_NAME = 'MoveComp'

/** Moves the controlled role. The latest joystick events are kept until the next frame, which applies at most one begin, one move and one release. */
export class BattleMoveUI extends BaseBattleUI {
  /** The joystick's place among the children of the HUD root, to which it returns when play starts. */
  index = 0

  private m_pMyJoystick!: BattleMoveJoystick
  private m_pEntity: CoreEntity | null = null
  private hashCode = ''
  private touchBeginData: JoystickData | null = null
  private touchMoveData: JoystickData | null = null
  private isTouchEnd = false
  /** The first event of the present drag. A trial repeats it when the player may move again. */
  private atGuideTouchBeginData: JoystickData | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
    const joystick = this.getChild<BattleMoveJoystick>('ui')
    this.m_pMyJoystick = joystick
    joystick.init(TOUCH_RADIUS, SLIDE_RADIUS, LocalStorageMgr.instance.getJoystickMode(), false, false, this.getChild('btn'))
    joystick.setJoyStickScensitity(MyJoystick.joyStickScensitity)
    joystick.on('onTouchBegin', this.onTouchBegin, this)
    joystick.on('onTouchMove', this.onTouchMove, this)
    joystick.on('onTouchEnd', this.onTouchEnd, this)
    // Delayed until the layout is complete.
    CombatApi.scope.once(() => joystick.initRestPointData())
  }

  startGame(): void {
    if (!GlobalValue.isAudience && this.m_pMyJoystick.inited) {
      this.m_pMyJoystick.addTouchEventOnRoot()
      this.m_pMyJoystick.keyboardEnable = true
    }
    if (isHumanGuide()) this.node.on('touch-start', this.removeHint, this)
  }

  /** Without a role the joystick is removed for good. */
  setEntity(entity: CoreEntity | null): void {
    // A revived hero comes back as the role that it was, and goes on by a stick that is still held.
    if (entity !== this.m_pEntity) {
      this.stopSteering()
      // So does a player who becomes another role, as between the rounds of a hunt.
      if (this.m_pEntity && entity && this.m_pMyJoystick.isSteering) this.touchMoveData = this.m_pMyJoystick.Joystickdata
    }
    if (!entity) this.removeEvent()
    this.m_pEntity = entity
    this.hashCode = entity?.hashCode ?? ''
  }

  updateJoystickMode(): void {
    this.m_pMyJoystick.joystickMode = LocalStorageMgr.instance.getJoystickMode()
    this.m_pMyJoystick.resetJoystickPos()
  }

  /** Moves it to another parent and camera group. */
  setGroupData(group: string, parent: FuiComponent, alpha: number, atIndex: boolean): void {
    if (this.isDisposed) return
    parent.addChildAt(this, atIndex ? Math.min(this.index, parent.numChildren) : parent.numChildren)
    this.node.group = group
    this.alpha = alpha
  }

  override addChildAt<T extends FuiObject>(child: T, index: number): T {
    if (child.name === HINT_NAME) this.m_pMyJoystick.alpha = 0.01
    return super.addChildAt(child, index)
  }

  /** For what the player's settings may have put above the joystick: a thumb that comes down on the joystick steers. Returns whether it does. */
  takeFinger(touch: RawTouch): boolean {
    const { x, y } = onScreen(touch)
    const joystick = this.m_pMyJoystick
    if (!this.node.activeInHierarchy || joystick.isDisposed || !joystick.bg.containsPoint(x, y) || !joystick.onTouchDown(touch)) return false
    // What lies above the joystick may go before the thumb lifts, and would take the touch with it.
    input.cancelInside(touch.id, FuiRoot.inst.node)
    return true
  }

  /** Forgets the drag that is going on. */
  rest(): void {
    this.touchBeginData = this.touchMoveData = this.atGuideTouchBeginData = null
  }

  restOnTouchBegin(): void {
    if (this.atGuideTouchBeginData?.angle !== undefined) this.onTouchBegin(this.atGuideTouchBeginData)
  }

  override dispose(): void {
    // Otherwise the hero of an eliminated player would try to walk on.
    if (this.role) this.role.roleMoveComp.userHandle = false
    this.removeEvent()
    super.dispose()
  }

  private removeEvent(): void {
    this.m_pMyJoystick.dispose()
  }

  private removeHint(): void {
    const hint = this.findChild(HINT_NAME)
    if (!hint) return
    hint.dispose()
    this.node.off('touch-start', this.removeHint, this)
  }

  /** null once the entity has been returned to its pool. */
  private get role(): RoleEntity | null {
    const entity = this.m_pEntity
    return entity?.hashCode === this.hashCode && entity.isRole() ? entity : null
  }

  // --- events, between frames

  private onTouchBegin(data: JoystickData): void {
    CombatApi.battleProxy.removeControlEndTime()
    const role = this.acceptInput()
    if (!role) return
    this.atGuideTouchBeginData = data
    if (this.refuseByGuide(role) || role.attributeComp.isDie) return
    this.touchBeginData = data
    this.notifyTutorial()
    logAction(LogId.Log_1008, { dir: data.radian })
  }

  private onTouchMove(data: JoystickData): void {
    const role = this.acceptInput()
    if (!role) return
    if (this.refuseByGuide(role)) this.touchBeginData = this.touchMoveData = null
    else if (role.attributeComp.isDie) this.rest()
    else {
      this.touchMoveData = data
      this.notifyTutorial()
    }
  }

  private onTouchEnd(): void {
    const role = this.acceptInput()
    if (!role || role.attributeComp.isDie) return
    this.rest()
    this.isTouchEnd = true
    logAction(LogId.Log_1009)
  }

  /** Tells the tutorial that the joystick has been used. Returns the role if the input counts, else null. */
  private acceptInput(): RoleEntity | null {
    CombatApi.facade.sendNotification(MainNotes.GUIDE_JOYSTICK_MOVE)
    GlobalDefine.joyStickMoved = true
    return this.visible ? this.role : null
  }

  private refuseByGuide(role: RoleEntity): boolean {
    if (!isStoppedByGuide(role)) return false
    refuse(role.guideComp?.forbitMoveDesc)
    return true
  }

  private notifyTutorial(): void {
    if (guideClientBattle()) CombatApi.facade.sendNotification(MainNotes.GUIDE_ROLE_MOVE)
  }

  // --- once a frame

  override OnEcsUpdate(): void {
    const { role, touchBeginData: begin, touchMoveData: move } = this
    if (CombatApi.controlEntity?.key === CombatApi.viewEntity?.key) {
      if (!this.visible || !role) return
      const isStopped = isStoppedByGuide(role)
      if (begin && !isStopped) this.applyBegin(role, begin)
      if (move && !isStopped) steer(role, move)
      else if (this.isTouchEnd) release(role)
    } else if (this.isTouchEnd) this.stopSteering() // Otherwise the hero would walk on while the camera shows something else.
    this.touchBeginData = this.touchMoveData = null
    this.isTouchEnd = false
  }

  private applyBegin(role: RoleEntity, data: JoystickData): void {
    steer(role, data)
    if (role.roleType === RoleType.HUMAN) CombatApi.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)?.stopOpenBox(role.ownerBattleUserId)
  }

  private stopSteering(): void {
    const { role } = this
    if (role?.roleMoveComp.userHandle) release(role)
  }
}

function isStoppedByGuide(role: RoleEntity): boolean {
  return role.statusComp.hasClientRuleType(StatusDefine.STATUS_GUIDE_NO_MOVE)
}

function steer(role: RoleEntity, { radian, rotation }: JoystickData): void {
  const isSteady = CombatApi.pingValue < Config.stablePingValue && rotation !== undefined
  role.displayComp.localLerpAngle = isSteady ? -rotation : undefined
  if (!CombatApi.battleProxy.getMyRoleInfo()?.isAiTakeOver) role.roleMoveComp.handleJoyStickMove(radian)
}

function release(role: RoleEntity): void {
  role.displayComp.localLerpAngle = undefined
  role.roleMoveComp.stopJoyStickMove()
}

bindToBattleChild(BattleMoveUI, 'UISkin', 'joystickUI')
