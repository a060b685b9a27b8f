/** The moving figures on the two cards of single trainings. */
import { BundleDefine } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

/**
 * Plays a skeleton animation inside a card: the skin is fetched and started when the component is
 * constructed, and freed when it is disposed of. The subclasses supply only the name of the
 * skeleton, which is looked up in the gym's effect bundle.
 */
abstract class TrainingEnter extends MyFuiComponent {
  protected abstract readonly skeleton: string
  private dbContainer!: FuiComponent
  private skin: AniDbSkin | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.skin = DBParser.instance.getDbSkin(BundleDefine.GYM_EFFECT, this.skeleton)
    if (!this.skin) return
    this.skin.show()
    this.skin.play()
    this.dbContainer.addChild(this.skin)
  }

  override dispose(): void {
    // The optional calls cover a card whose skin wasn't found at construction.
    this.skin?.removeFromParent()
    this.skin?.free()
    this.skin = null
    super.dispose()
  }
}

export class UiHumanTrainingEnter extends TrainingEnter {
  protected readonly skeleton = 'HumanTrainingEnter'
}

export class UiGhostTrainingEnter extends TrainingEnter {
  protected readonly skeleton = 'GhostTrainingEnter'
}
