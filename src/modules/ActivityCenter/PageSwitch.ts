import { Log } from '#common/Log'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ModuleWindow } from '#framework/module/ModuleWindow'
import type { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import { BaseActivityWindow } from '#models/activity/BaseActivityWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { PageParams } from '#widgets/features/activity/pageContract'
import { Latest } from '#widgets/features/Latest'
import { selectPage } from '#widgets/selectPage'

/** ms. A page that comes sooner never shows the loading mark. */
const MARK_AFTER = 350
/** ms after which the player can leave or try again. A page that arrives later is still shown: it may only be slow. */
const PATIENCE = 15_000

/** Pages of the controller "loading": what stands in place of a page. */
enum Notice {
  NONE,
  LOADING,
  NOT_OPEN,
}

/** Changes the page of a center: the old one leaves and closes, the new one opens, is placed and enters. */
export class PageSwitch {
  /** Shown or on its way. None after a page has failed, so that its tab can be tried again. */
  private _module: string | undefined
  private _isOverdue = false
  private readonly _latest = new Latest()

  constructor(
    private readonly _center: MyModuleWindow,
    private readonly _container: FuiComponent,
    /** These take no touches during a switch. */
    private readonly _controls: readonly FuiObject[],
  ) {}

  /** `force`: also when it is the page that is shown. */
  loadContentModule(module: string, activityId: number | undefined, force: boolean): void {
    if (!force && module === this._module && !this._isOverdue && ModuleMgr.moduleIsOpen(module)) {
      Log.d('ActivityCenter', '跳过加载相同模块')
      return
    }
    const isCurrent = this._latest.begin()
    this._setBusy(true)
    this._center.getTransition('showContent').stop()
    this._center.getTransition('hideContent').play(() => isCurrent() && this._open(module, activityId))
  }

  /** Closes the page. One that is still loading is never shown. */
  close(): void {
    const module = this._module
    this._latest.drop()
    this._module = undefined
    this._isOverdue = false
    if (module) ModuleMgr.closeModule(module)
  }

  private _open(module: string, activityId: number | undefined): void {
    this.close()
    this._module = module
    const isCurrent = this._latest.begin()
    const params: PageParams = { activityId, container: this._container, onOpend: (page) => isCurrent() && this._enter(page, params) }
    ModuleMgr.afterOpening(module, (isOpen) => !isOpen && isCurrent() && this._fail())
    ModuleMgr.openModule(module, false, params)
  }

  private _enter(page: ModuleWindow | undefined, params: PageParams): void {
    this._isOverdue = false
    if (page) this._place(page)
    this._setBusy(false)
    this._center.getTransition('showContent').play(() => {
      this._center.orderFingerTip()
      if (page instanceof BaseActivityWindow && !page.isDisposed) page.onOpenTransComplete(params)
    })
  }

  private _place(page: ModuleWindow): void {
    const container = this._container
    page.adaptScreen = true
    page.centerDisplay = false
    page.showModal = false
    page.doAdaptScreen = () => page.setSize(container.width, container.height)
    page.doAdaptScreen()
    page.setPosition(0, 0)
    page.updateModal()
    page.registerObserver()
    container.addChild(page)
  }

  private _fail(): void {
    this.close()
    this._setBusy(false)
    this._show(Notice.NOT_OPEN)
  }

  private _letGo(): void {
    this._isOverdue = true
    this._setBusy(false)
    this._show(Notice.NOT_OPEN)
    Toasts.show('暂时无法打开，请稍后再试')
  }

  private _showMark(): void {
    this._show(Notice.LOADING)
  }

  private _show(notice: Notice): void {
    selectPage(this._center.contentPane, 'loading', notice)
  }

  private _setBusy(isBusy: boolean): void {
    const center = this._center
    for (const control of [this._container, ...this._controls]) control.touchable = !isBusy
    center.unschedule(this._showMark, this)
    center.unschedule(this._letGo, this)
    if (isBusy) {
      center.scheduleOnce(this._showMark, MARK_AFTER, this)
      center.scheduleOnce(this._letGo, PATIENCE, this)
    } else this._show(Notice.NONE)
  }
}
