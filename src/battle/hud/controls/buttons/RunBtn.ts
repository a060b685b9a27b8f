import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hasRule, isPlaying, logAction } from '#battle/context/player'
import { MoveState } from '#battle/define/BattleEnums'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import type { BattleCircleBarUI } from '#battle/hud/controls/bars/BattleCircleBarUI'
import { clockwiseRing } from '#battle/hud/controls/bars/BattleCircleBarUI'
import { listenToSpace } from '#battle/hud/controls/pieces/touchControls'
import { onTouches } from '#battle/hud/pieces/touches'
import { passedTime } from '#common/BattleTime'
import { LogId } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import type { RawTouch } from '#platform/engine/input'
import { FuiButton } from '#platform/ui/FuiButton'
import { selectPage } from '#widgets/selectPage'

/** With less stamina, the role doesn't start to run. */
const MIN_POWER = 20
/** A held button sends one request in this time. */
const REQUEST_INTERVAL_MS = 200
/** No finger has this id. */
const KEY = 0
/** In each update the ring moves by this share of the way to its true value. */
const EASING = 1 / 18

/** The role runs while this, or the space key, is held. Its ring shows the stamina. */
export class RunBtn extends FuiButton {
  /** True while the player holds the button or the key. */
  userHandle = false
  /** The fingers that hold the button, and `KEY` for the space key. */
  private readonly holders = new Set<number>()
  private role: RoleEntity | null = null
  private circleBar!: BattleCircleBarUI
  private recoverRunState = false
  private lastReqTime = Number.NEGATIVE_INFINITY

  override onConstruct(): void {
    super.onConstruct()
    this.circleBar = clockwiseRing(this, 'circleBar')
    onTouches(this, this, this.press, this.release)
    listenToSpace(this, this.press, this.release)
  }

  setEntity(role: RoleEntity | null): void {
    this.role = role
    this.userHandle = false
    this.lastReqTime = Number.NEGATIVE_INFINITY
  }

  update(): void {
    const { role } = this
    if (!role?.isAlive) return
    const { power, powerRecoverLimit } = role.attributeComp
    const hasRecovered = this.recoverRunState && power >= powerRecoverLimit
    this.recoverRunState = power < powerRecoverLimit || power === 0
    if (power === 0) role.roleMoveComp.isRunning = false
    this.showStamina(role)
    if (!this.userHandle || !mayRun(role)) return
    const isDue = passedTime() - this.lastReqTime >= REQUEST_INTERVAL_MS && power >= MIN_POWER && role.roleMoveComp.moveState !== MoveState.Running
    if (isDue) {
      logAction(LogId.Log_1002)
      this.lastReqTime = passedTime()
    }
    if (isDue || hasRecovered) CombatApi.link.moves.startRun()
  }

  private showStamina(role: RoleEntity): void {
    const { power, maxPower } = role.attributeComp
    const ring = this.circleBar
    ring.value = power >= maxPower ? 1 : ring.value + (power / maxPower - ring.value) * EASING
    ring.visible = !hasRule(role, StatusDefine.STATUS_RUN_NO_POWER)
    if (ring.lightImg) ring.lightImg.visible = power > 0 && power < maxPower
    // Designs give the ring's controller different names.
    const look = ring.getControllerAt(0)
    if (look) look.selectedIndex = this.recoverRunState
    selectPage(this, 'btnC', this.userHandle && power > 0)
  }

  /** The space key works even when the button isn't shown. */
  private press(touch?: RawTouch): void {
    this.holders.add(touch?.id ?? KEY)
    this.userHandle = this.node.activeInHierarchy && isPlaying(this.role)
  }

  private release(touch?: RawTouch): void {
    this.holders.delete(touch?.id ?? KEY)
    if (this.holders.size > 0) return
    const wasHeld = this.userHandle
    this.userHandle = false
    if (!wasHeld || !this.role?.isAlive || !mayRun(this.role)) return
    logAction(LogId.Log_1003)
    CombatApi.link.moves.stopRun()
  }
}

function mayRun(role: RoleEntity): boolean {
  return !hasRule(role, StatusDefine.STATUS_TYPE_NO_RUM) && (!role.attributeComp.hurtInfloor || hasRule(role, StatusDefine.STATUS_TYPE_INFLOOR_RUN))
}

bindToBattleChild(RunBtn, 'HumanControlUI', 'runBtn')
bindToBattleChild(RunBtn, 'GhostControlUI', 'runBtn')
