import { BattleInt } from '#battle/define/BattleInt'
import { SceneDefine } from '#battle/define/SceneDefine'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import { MathUtil } from '#common/MathUtil'
import { MyBoolean } from '#common/MyBoolean'
import type { SceneSprite } from '#widgets/skins/SceneSprite'

/** What is drawn for the entity, and how. Angles are degrees: -(facing + 90), so that art which points up faces the right way. */
export class DisplayComp extends BaseComponent {
  static override readonly field = 'displayComp'

  layer: string = SceneDefine.ITEM_LAYER
  /** The display's place among those of its layer. The largest number puts it on top. */
  layerIndex = Number.MAX_VALUE
  /** A role with a layer of its own is lifted above the others while it is viewed. */
  viewOnTopLayer = false
  addInBg = false
  /** false: the display doesn't follow the entity any more. */
  autoUpdate = true
  /** Whether the entity is marked, mostly as within reach: the skin's slots of `lightIndexList` are shown. Only a `PointViewComp` gives light. */
  isLight = false
  lightIndexList: readonly number[] | undefined = undefined
  /** 1: grass never hides it. */
  grassVisible = 0

  /** The angle that is shown now. */
  angle = 0
  /** The angle that the skin was given last; NaN: none yet. */
  shownAngle = Number.NaN
  /** Whether the player is aiming. Then the server's facing is ignored. */
  localAngleFst = false

  readonly alphaInt = new BattleInt(1)
  /** Whether `mustAlpha` counts too, which is the target's alpha in an effect that follows. The lower one is shown. */
  isUseAlpha = false
  mustAlpha = 1

  private sprite!: SceneSprite
  private targetAngle = 0
  private readonly mayTurn = new MyBoolean(true)

  get content(): SceneSprite {
    return this.sprite
  }

  set content(sprite: SceneSprite) {
    this.sprite = sprite
    this.shownAngle = Number.NaN
  }

  /** The angle towards which `angle` eases. */
  get lerpAngle(): number {
    return this.targetAngle
  }

  set lerpAngle(angle: number) {
    if (this.angleBool && !this.localAngleFst && !Number.isNaN(angle)) this.targetAngle = angle
  }

  get mustAngle(): number {
    return this.angle
  }

  /** Turns the display at once, even while `angleBool` forbids it. */
  set mustAngle(angle: number) {
    if (Number.isNaN(angle)) console.warn('DisplayComp: mustAngle is not a number')
    this.angle = this.targetAngle = angle || 0
  }

  /** The joystick offers its direction here, but a role only faces where the server says. So this is never set. */
  get localLerpAngle(): number | undefined {
    return undefined
  }

  set localLerpAngle(_ignored: number | undefined) {}

  /** Radians, from the x axis toward the y axis. */
  get facing(): number {
    return MathUtil.deg2Rad(-this.angle - 90)
  }

  /** Whether the role may turn. */
  get angleBool(): boolean {
    return this.mayTurn.value
  }

  flagAngleBool(reason: unknown): void {
    this.mayTurn.flag(reason)
  }

  unflagAngleBool(reason: unknown): void {
    this.mayTurn.unflag(reason)
  }

  get alpha(): number {
    return this.isUseAlpha ? Math.min(this.mustAlpha, this.alphaInt.value) : this.alphaInt.value
  }
}
