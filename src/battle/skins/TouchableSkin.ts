import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'

/** Shows something that the player can touch while it is within his reach. */
export abstract class TouchableSkin extends AniDbSkin {
  entity: CoreEntity | null = null
  /** Emitted on the skin's node with `{ entity }`. */
  protected abstract readonly clickEvent: string

  /** Called when the thing has come within the player's reach. */
  appear(): void {
    if (this.defers(this.appear)) return
    this.stopListening()
    this.content?.on('touch-start', this.onMyClick, this)
  }

  disAppear(): void {
    if (!this.defers(this.disAppear)) this.stopListening()
  }

  onMyClick(): void {
    this.node.emit(this.clickEvent, { entity: this.entity })
  }

  override free(): void {
    this.entity = null
    this.stopListening()
    super.free()
  }

  private stopListening(): void {
    this.content?.off('touch-start', this.onMyClick, this)
  }
}
