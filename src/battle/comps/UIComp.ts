import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { BaseBattleUI } from '#battle/hud/BaseBattleUI'

/** A widget that is an entity. `UISystem` passes its data to it and updates it. */
export class UIComp extends BaseComponent {
  static override readonly field = 'uiComp'

  skin!: BaseBattleUI
  /** Whether `data` hasn't been passed to the widget yet. */
  dataChangeFlag = false
  private latest: unknown = null

  get data(): unknown {
    return this.latest
  }

  set data(data: unknown) {
    this.latest = data
    this.dataChangeFlag = true
  }

  get visible(): boolean {
    return this.skin.visible
  }

  set visible(visible: boolean) {
    this.setVisilbe(visible)
  }

  setVisilbe(visible: boolean): void {
    this.skin.setVisible(visible)
  }

  override dispose(): void {
    if (!this.skin.isDisposed) {
      this.skin.removeFromParent()
      this.skin.dispose()
    }
    super.dispose()
  }
}
