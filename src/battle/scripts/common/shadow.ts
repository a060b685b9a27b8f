/** Makes a role's shadow smaller and paler for some time, as during a jump. */
import { registerScripts } from '#battle/context/ScriptDefine'
import { Held } from '#battle/ecs/Held'
import { LastingScript } from '#battle/scripts/LastingScript'

/** Speeds are per ms. */
type ShadowParam = Partial<
  Record<'targetScale' | 'scaleSpeed' | 'resumeScaleSpeed' | 'scaleDelayTime' | 'targetAlpha' | 'alphaSpeed' | 'resumeAlphaSpeed' | 'alphaDelayTime', number>
>

/** Moves a value from 1 to a target, keeps it there for some time, and moves it back. */
class ThereAndBack {
  isOver = false
  private isReturning = false
  private holdLeft = 0

  /** `direction` is the sign of the way out. */
  constructor(
    private readonly target: number,
    private readonly direction: number,
    private readonly speed = 0,
    private readonly holdTime = 0,
    private readonly returnSpeed = 0,
  ) {}

  next(value: number, sliceMs: number): number {
    if (this.isOver || this.holdLeft > 0) {
      this.holdLeft -= sliceMs
      return value
    }
    if (this.isReturning) {
      this.isOver = (value - 1) * this.direction <= 0
      return this.isOver ? 1 : value - this.direction * this.returnSpeed * sliceMs
    }
    if ((this.target - value) * this.direction > 0) return value + this.direction * this.speed * sliceMs
    this.isReturning = true
    this.holdLeft = this.holdTime
    return this.target
  }
}

/** If only one of the two targets is given, the script stays until it is removed. */
class comm_1013 extends LastingScript<ShadowParam> {
  private readonly shadow = new Held()
  private scaling: ThereAndBack | undefined
  private fading: ThereAndBack | undefined
  private usedAlpha = false

  protected override start(): boolean {
    const { attributeComp } = this.m_pEntity
    const { targetScale, scaleSpeed, scaleDelayTime, resumeScaleSpeed, targetAlpha, alphaSpeed, alphaDelayTime, resumeAlphaSpeed } = this.m_pParam
    const shadow = this.shadow.hold(this.m_pCreator.getEntity(attributeComp?.shadowKey))
    this.usedAlpha = shadow?.displayComp?.isUseAlpha ?? false
    if (targetScale !== undefined) this.scaling = new ThereAndBack(targetScale, targetScale < 1 ? -1 : 1, scaleSpeed, scaleDelayTime, resumeScaleSpeed)
    if (targetAlpha !== undefined) this.fading = new ThereAndBack(targetAlpha, -1, alphaSpeed, alphaDelayTime, resumeAlphaSpeed)
    return !shadow
  }

  protected override step(sliceMs: number): boolean {
    const shadow = this.shadow.entity
    if (!shadow || (this.scaling?.isOver && this.fading?.isOver)) return true
    const { displayComp: display, followComp: follow } = shadow
    if (!display || !follow) return false
    if (this.scaling) {
      const scale = this.scaling.next(display.content.scaleX, sliceMs)
      display.content.setScale(scale, scale)
    }
    if (this.fading) {
      const { alphaInt } = display
      follow.flowAlpha = display.isUseAlpha = false
      alphaInt.setFlagValue(this.scriptName, this.fading.next(alphaInt.getFlagValue(this.scriptName) ?? alphaInt.value, sliceMs))
    }
    return false
  }

  protected override release(): void {
    const { displayComp: display, followComp: follow } = this.shadow.entity ?? {}
    if (follow) follow.flowAlpha = true
    if (!display) return
    display.isUseAlpha = this.usedAlpha
    display.content.setScale(1, 1)
    display.alphaInt.unflag(this.scriptName)
  }
}

registerScripts({ comm_1013 })
