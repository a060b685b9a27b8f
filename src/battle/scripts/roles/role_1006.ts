/*
 * Shows a crow according to the state in its `attributeComp`. A change of state starts an action,
 * the caw sounds while the viewed entity is near enough, and the crow turns towards a hero or, in
 * flight, towards its destination. `step` doesn't end by itself, so the caw is stopped in
 * `release`.
 */
import { RoleNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { registerScripts } from '#battle/context/ScriptDefine'
import { EntitySubType } from '#battle/define/EntityType'
import { OwnSound } from '#battle/scripts/OwnSound'
import { RoleScript } from '#battle/scripts/roles/RoleScript'

/**
 * The values index `ACTIONS`, so both must keep the same order.
 */
enum Crow {
  idle,
  cawing,
  flying,
}

/** Rows of the role action table for each `Crow`. */
const ACTIONS = [20_001, 20_002, 20_003]

/** A crow. The server controls its state. Its caw can be heard within `distance`. */
export class role_1006 extends RoleScript<{ distance: number; soundId?: number }> {
  private caw = new OwnSound()
  /**
   * Matches no state, so that even `idle`, which is 0, starts its action in the first step.
   */
  private lastStatus = -1
  /** The hero who last came near. */
  private targetKey = ''

  protected override start(): boolean {
    this.caw = new OwnSound(this.m_pParam.soundId)
    this.m_pEntity.attributeComp.crowSoundDis = this.m_pParam.distance
    return false
  }

  protected override step(): boolean {
    const { crowStatus: status, destPos } = this.m_pEntity.attributeComp
    if (status !== this.lastStatus && ACTIONS[status]) this.m_pEntity.roleActionComp.setAction(ACTIONS[status])
    // Tests the state of the previous step, so the caw starts and stops one step after the action.
    if (this.lastStatus === Crow.cawing && this.squaredDistanceTo(CombatApi.viewEntity) <= this.m_pParam.distance ** 2) this.caw.keep()
    else this.caw.stop()
    this.lastStatus = status

    if (status !== Crow.flying) this.watchHeroes()
    else if (destPos) this.face(destPos.x, destPos.y)
    return false
  }

  protected override release(): void {
    this.caw.stop()
  }

  /** A ghost counts before any human. */
  private watchHeroes(): void {
    // Squared like the distances: a `crowDistance` of 4 gives 25, and a hero exactly 5 away is out
    // of range.
    const range = (this.m_pEntity.attributeComp.crowDistance + 1) ** 2
    let isGhostNear = false
    for (let node = this.m_pCreator.getNodeList(RoleNode).head; node; node = node.next) {
      const { subType, key } = node.entity
      const counts: boolean = subType === EntitySubType.Ghost || (subType === EntitySubType.Hum && !isGhostNear)
      if (!counts || this.squaredDistanceTo(node.entity) >= range) continue
      // The last match in the list wins, not the nearest. If nobody is near, the old target stays.
      this.targetKey = key
      isGhostNear = subType === EntitySubType.Ghost
    }
    const target = this.m_pCreator.getEntity(this.targetKey)?.positionComp
    if (target) this.face(target.sceneX, target.sceneY)
  }

  /** A crow is drawn looking to the left. */
  private face(x: number, y: number): void {
    const { positionComp: at, displayComp: display } = this.m_pEntity
    // A target straight to the left gives -(180 + 180) = -360, a full turn; one to the right gives
    // -180.
    display.mustAngle = -(CombatMath.rad2Deg(Math.atan2(y - at.sceneY, x - at.sceneX)) + 180)
  }
}

registerScripts({ role_1006 })
