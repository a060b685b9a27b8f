import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { Vector2 } from '#battle/geometry/Vector2'
import { NodeComponent } from '#platform/engine/NodeComponent'
import type { Material } from '#platform/engine/render/Material'
import { InteractiveGrassRenderer } from '#services/scene/InteractiveGrassRenderer'

/** ms after a sway in which the grass ignores the role. */
const COOLDOWN = 1000
const LEAF_CHANCE = 0.35

/** Lets a tuft of grass sway when the viewed role walks through its middle. It is enabled only while it sways. */
export class InteractiveGrass extends NodeComponent {
  swayWeight = 1
  mat: Material | undefined
  /** The corners of the trigger box. */
  private readonly p1 = new Vector2()
  private readonly p2 = new Vector2()
  /** The role's place when it was first seen in the box. Its way from there is the direction of the sway. */
  private firstSample: Vector2 | undefined
  private cooldownEnd = 0
  /** Seconds. */
  private totalTime = 0
  private passedTime = 0

  init(material: Material, weight: number): void {
    this.mat = material
    this.swayWeight = weight
  }

  /** Takes the middle half of the image's rectangle. */
  setTriggerBox(x: number, y: number, width: number, height: number): void {
    this.p1.set(x + width / 4, y + height / 4)
    this.p2.set(x + (3 * width) / 4, y + (3 * height) / 4)
  }

  triggeer(x: number, y: number, time: number): void {
    if (time < this.cooldownEnd || x <= this.p1.x || x >= this.p2.x || y <= this.p1.y || y >= this.p2.y) return
    this.firstSample ??= new Vector2(x, y)
    if (x === this.firstSample.x && y === this.firstSample.y) return
    this.cooldownEnd = time + COOLDOWN
    this.sway(Vector2.substract({ x, y }, this.firstSample))
    this.firstSample = undefined
  }

  override update(dt: number): void {
    this.passedTime += dt
    this.enabled = this.totalTime > 0 && this.passedTime <= this.totalTime
    if (this.totalTime > 0) this.renderer?.setProgress(this.enabled ? this.passedTime / this.totalTime : 0)
  }

  private get renderer(): InteractiveGrassRenderer | null {
    return this.node.getComponent(InteractiveGrassRenderer)
  }

  private sway(direction: Vector2): void {
    const swayRange = 0.09 + 0.02 * Math.random()
    this.totalTime = 0.2 + 0.08 * Math.random()
    this.passedTime = 0
    this.enabled = true
    direction.rotateAroundOrigin((-this.node.angle * Math.PI) / 180, true)
    const offset = Vector2.scale(direction.normalize, swayRange * this.swayWeight)
    this.renderer?.setSwingAncor(0.5, 0.5)
    this.renderer?.setUvOffset(offset.x, offset.y)
    const source = CombatApi.viewEntity
    if (source && Math.random() < LEAF_CHANCE) CombatApi.creator.createEffect(CombatDefine.EFFECT_LEAF, { source, angle: 360 * Math.random() })
  }
}
