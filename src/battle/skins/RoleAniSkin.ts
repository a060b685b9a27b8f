import { createBattleUi } from '#battle/context/battleUi'
import { centred } from '#framework/ui/centred'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'

/** A signed number that floats up from a role, removes itself and then calls `done`. */
export interface FloatingChange extends FuiComponent {
  setData(value: number, done: () => void): void
}

/** The sine of 6 degrees. A figure that faces so nearly straight up or down keeps looking to the side that it looked to before. */
const MIN_SIDEWAYS = 0.1

/**
 * A figure. It is shown as it was drawn, and turned as its role faces. If its skeleton says that it was drawn upright, it stays so, has the role's height,
 * and looks to the left or to the right.
 */
export class RoleAniSkin extends AniDbSkin {
  roleWidth = 100
  private shownHeight = 100
  /** 1 right, as it is drawn; -1 left. */
  private side = 1
  /** All that were ever made; those without a parent can be used again. */
  private readonly changes: FloatingChange[] = []

  get roleHeight(): number {
    return this.shownHeight
  }

  set roleHeight(height: number) {
    this.shownHeight = height
    this.applyScale()
  }

  override show(backGroundPlay = false): void {
    super.show(backGroundPlay)
    for (const name of this.armature?.upright?.without ?? []) {
      const slot = this.getSlot(name)
      if (slot) slot.visible = false
    }
    this.applyScale()
  }

  /** The angle is -(facing + 90). */
  override setAngle(angle: number): void {
    if (this.defers(this.setAngle, angle)) return
    if (!this.armature?.upright) {
      super.setAngle(angle)
      return
    }
    const toTheRight = -Math.sin((angle * Math.PI) / 180)
    if (toTheRight * this.side > -MIN_SIDEWAYS) return
    this.side = -this.side
    this.applyScale()
  }

  showHpChange(value: number): void {
    const change = this.changes.find((one) => !one.parent) ?? this.addChange()
    if (!change) return
    this.addChild(change)
    change.setPosition(0, -this.shownHeight)
    change.setData(value, () => change.removeFromParent())
  }

  showScoreChange(value: number): void {
    this.showHpChange(value)
  }

  override free(): void {
    this.removeChanges()
    this.side = 1
    super.free()
  }

  override dispose(): void {
    this.removeChanges()
    super.dispose()
  }

  private applyScale(): void {
    const upright = this.armature?.upright
    if (!upright) return
    const scale = this.shownHeight / upright.height
    this.content?.setScale(this.side * scale, scale)
  }

  private addChange(): FloatingChange | null {
    const change = createBattleUi<FloatingChange>('HPChangeComp')
    if (change) this.changes.push(centred(change))
    return change
  }

  private removeChanges(): void {
    for (const change of this.changes.splice(0)) if (!change.isDisposed) change.dispose()
  }
}
