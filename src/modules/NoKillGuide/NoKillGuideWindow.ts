import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { selectPage } from '#widgets/selectPage'

export interface NoKillGuideParams {
  /** The downed human's element, less 2. */
  index?: number
}

const PAGES = 4

/** Explains to a new ghost why he can't eliminate this human yet. */
export class NoKillGuideWindow extends MyModuleWindow {
  override _autoSize = false
  private skin!: FuiComponent

  /** Raw touches, because a battle switches the UI's touches off. The listener on "bg" keeps them from the HUD. */
  protected override initEvent(): void {
    super.initEvent()
    this.getChildRecursive('bg').node.on('touch-start', () => {})
    this.getChildRecursive('btnClose').node.on('touch-end', () => ModuleMgr.closeModule(UIDefine.NoKillGuide))
  }

  override onStartUp({ index = 0 }: NoKillGuideParams = {}): void {
    selectPage(this.skin, 'c1', index > 0 && index < PAGES ? index : 0)
  }
}
