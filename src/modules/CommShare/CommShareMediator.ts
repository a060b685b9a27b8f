/*
 * Opens the share window that fits the requested media type and passes it the share data. The
 * parameters choose the class in `WINDOWS`, and `param` travels on as the start argument that the
 * window gets in `onStartUp`.
 */
import { MEDIATYPE } from '#common/define/Enums'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { WindowClass } from '#framework/module/WindowOpening'
import type { ShareParam } from '#modules/CommShare/CommShareWindowBase'
import { CommShareWindowImage } from '#modules/CommShare/CommShareWindowImage'
import { CommShareWindowScreenShot } from '#modules/CommShare/CommShareWindowScreenShot'
import { CommShareWindowUrl } from '#modules/CommShare/CommShareWindowUrl'

export interface CommShareParams {
  shareType: MEDIATYPE
  param: ShareParam
}

/**
 * Partial on purpose of the lookup: a media type without an entry opens no window.
 */
const WINDOWS: Partial<Record<MEDIATYPE, WindowClass>> = {
  [MEDIATYPE.WEB]: CommShareWindowUrl,
  [MEDIATYPE.IMAGE]: CommShareWindowImage,
  [MEDIATYPE.SCREEN]: CommShareWindowScreenShot,
}

export class CommShareMediator extends MyModuleMediator<CommShareParams> {
  override startModule(params?: CommShareParams, isPreload = false): void {
    super.startModule(params, isPreload)
    // Undefined both when the module starts without parameters and when the type has no window.
    const cls = params && WINDOWS[params.shareType]
    // Windows of all kinds are made from one component, so a window of another kind may still be in the cache under its name.
    this.disposeWindows()
    if (cls) this.openModuleWindow(cls, 'ShareUI', { ready: () => this.dispatchModuleOpenComplete(), showLoading: true, startArgs: [params.param] })
    else {
      // With nothing to show, the opening is still reported as complete before the module closes.
      this.dispatchModuleOpenComplete()
      this.closeModule()
    }
  }
}
