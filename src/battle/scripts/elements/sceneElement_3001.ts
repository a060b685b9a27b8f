import { RoleNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { registerScripts } from '#battle/context/ScriptDefine'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { ElementScript } from '#battle/scripts/elements/ElementScript'
import { Glide } from '#battle/scripts/elements/Glide'
import { Pond } from '#battle/scripts/elements/Pond'
import { anyOf } from '#common/ArrayUtil'
import type { Vec2 } from '#platform/util/geometry'

interface Param {
  waterType: number
  /** A role within this distance scares the fish. Also the length of an idle move. */
  distance: number
  /** Units a second. */
  speed: number
  runSpeed: number
}

enum Fish {
  idle,
  swimming,
  fleeing,
  resting,
  /** The fish is on its way back into the water, or stuck on land. */
  stranded,
}

/** After this many updates in one state the fish chooses a new one. */
const MAX_UPDATES_IN_STATE = 300

/** A fish swims about, rests now and then, and flees from roles to the far end of its water. */
export class sceneElement_3001 extends ElementScript<Param> {
  private pond!: Pond
  private glide!: Glide
  private state = Fish.idle
  private updates = 0
  private restMs = 0
  /** The tile that it flees to, and the steps left on the way. */
  private goal: Vec2 | undefined
  private moveMap: Vec2[] = []

  protected override start(): boolean {
    this.pond = new Pond(CombatApi.sceneProxy, this.m_pParam.waterType)
    this.glide = new Glide(this.m_pEntity.positionComp)
    return false
  }

  protected override step(sliceMs: number): boolean {
    if (this.glide.advance(sliceMs)) this.onMoveComplete()
    else if (this.state === Fish.resting) this.rest(sliceMs)
    if (this.skin.visible) this.chooseState()
    return false
  }

  private chooseState(): void {
    if (++this.updates > MAX_UPDATES_IN_STATE) this.onNormal()
    if (this.moveMap.length > 0 || this.state === Fish.stranded) return
    const { sceneX, sceneY } = this.m_pEntity.positionComp
    const threat = this.checkAwake()
    if (!this.pond.isWater(sceneX, sceneY)) this.noTarget(Fish.stranded)
    else if (threat) this.flee(threat)
    else if (this.state === Fish.idle) this.wander()
  }

  /** The last of the roles that are near. */
  private checkAwake(): RoleEntity | undefined {
    for (let node = this.m_pCreator.getNodeList(RoleNode).tail; node; node = node.previous) {
      if (this.squaredDistanceTo(node.entity) < this.m_pParam.distance ** 2) return node.entity
    }
    return undefined
  }

  private flee(threat: RoleEntity): void {
    const goal = this.pond.farthestFrom(threat.positionComp)
    if (!goal || (goal === this.goal && this.state !== Fish.idle)) return
    this.goal = goal
    // The first step lies beside the fish, and may lie behind it.
    this.moveMap = this.pond.roadTo(goal, this.place).slice(1)
    this.onMove(this.moveMap.length > 0 ? this.pond.takeNextPart(this.moveMap, this.place) : goal, Fish.fleeing)
  }

  private wander(): void {
    const tile = anyOf(this.pond.ringAround(this.place, this.m_pParam.distance))
    this.goal = undefined
    if (tile) this.onMove(tile, Fish.swimming)
    else this.noTarget(Fish.swimming)
  }

  /** Called if there is no water to swim to. The fish keeps this state until `MAX_UPDATES_IN_STATE`. */
  private noTarget(state: Fish): void {
    const tile = anyOf(this.pond.diagonalsOf(this.place))
    this.glide.stop()
    this.state = state
    if (tile) this.onMove(tile, state)
  }

  private onMove(tile: Vec2, state: Fish): void {
    const { positionComp: at, displayComp: display } = this.m_pEntity
    const { x, y } = this.pond.spotNear(tile, this.place)
    this.glide.start(x, y, Math.hypot(x - at.x, y - at.y) / (state === Fish.fleeing ? this.m_pParam.runSpeed : this.m_pParam.speed))
    // A fish is drawn looking to the left.
    display.mustAngle = -(this.glide.heading + 180)
    this.state = state
    this.updates = 0
  }

  private onMoveComplete(): void {
    if (this.moveMap.length > 0) {
      this.onMove(this.pond.takeNextPart(this.moveMap, this.place), Fish.fleeing)
      return
    }
    this.state = Fish.resting
    this.restMs = drawRestMs()
    this.updates = 0
  }

  private rest(sliceMs: number): void {
    this.restMs -= sliceMs
    if (this.restMs <= 0) this.onNormal()
  }

  private onNormal(): void {
    this.state = Fish.idle
    this.updates = 0
    this.moveMap.length = 0
  }

  private get place(): Vec2 {
    const { sceneX: x, sceneY: y } = this.m_pEntity.positionComp
    return { x, y }
  }
}

/** The pause after a move: usually none, after one move in five a short one, and after another one in five a long one. */
function drawRestMs(): number {
  const lot = Math.random()
  if (lot < 0.6) return 0
  return lot < 0.8 ? 300 + 200 * Math.random() : 600 + 400 * Math.random()
}

registerScripts({ sceneElement_3001 })
