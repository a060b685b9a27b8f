import { EcsDefine } from '#battle/define/EcsDefine'
import { BaseComponent } from '#battle/ecs/BaseComponent'

/** The ring under a role's feet, in the colour of its element for those who know that. */
export class ApertureComp extends BaseComponent {
  static override readonly field = 'apertureComp'

  /** The effect that is shown: a halo, or the mark of a downed role; 0: none. */
  effectId = 0
  /** Whether the server knows that the ghost has seen the element from nearby. */
  isReported = false
  /** ms for which a human of known element has been out of the ghost's sight. */
  unseenTime = 0
  /** The key of the effect that then shows the ghost where the human is. */
  exposureKey = ''

  get haloKey(): string {
    return `${this.entity.key}${EcsDefine.SUB_SPLITE}halo`
  }

  override dispose(): void {
    this.engine.removeEntityByGroup(this.haloKey)
    this.engine.removeEntityByGroup(this.exposureKey)
    super.dispose()
  }
}
