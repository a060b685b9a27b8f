import { UIDefine } from '#common/define/UIDefine'
import { BaseWindow } from '#framework/module/BaseWindow'

/** The message that is shown while a battle catches up with its server. */
export class SyncGameTips extends BaseWindow {
  /** True between `show` and `hide`. */
  static isOpening = false

  private static _inst: SyncGameTips | null = null

  static get inst(): SyncGameTips {
    SyncGameTips._inst ??= new SyncGameTips()
    return SyncGameTips._inst
  }

  constructor() {
    super(UIDefine.commui, 'SyncGameTips')
    this.showModal = false
    this.createContent(null, false)
  }

  /** A phone's line halts for a moment again and again: whoever is typing a message goes on. */
  override requestFocus(): void {}

  override onShown(): void {
    SyncGameTips.isOpening = true
  }

  override onHide(): void {
    SyncGameTips.isOpening = false
  }

  override dispose(): void {
    if (SyncGameTips._inst === this) {
      SyncGameTips._inst = null
      // A player who leaves the battle now doesn't see the tip being hidden.
      SyncGameTips.isOpening = false
    }
    super.dispose()
  }
}
