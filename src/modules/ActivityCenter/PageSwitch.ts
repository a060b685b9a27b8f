import { Log } from '#common/Log'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ModuleWindow } from '#framework/module/ModuleWindow'
import type { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import { BaseActivityWindow } from '#models/activity/BaseActivityWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { PageParams } from '#widgets/features/activity/pageContract'
import { LatestRequest } from '#widgets/features/LatestRequest'
import { selectPageIfThere } from '#widgets/selectPage'

/** A page that opens sooner never shows the loading mark. */
const LOADING_MARK_DELAY_MS = 350
/** After this time the player can leave or try again. A page that opens later is shown nevertheless. */
const OPEN_TIMEOUT_MS = 15_000

/** Pages of the controller "loading": what stands in place of a page. Packages may lack the last one. */
enum Notice {
  NONE,
  LOADING,
  NOT_OPEN,
}

/** Changes the page of a center: hides and closes the old one, opens the new one in the container and shows it. */
export class PageSwitch {
  /** The module of the page that is shown or opening. undefined after a failure, so that its tab can be tried again. */
  private module: string | undefined
  /** The module of a page that is on its way. Another tab can be chosen meanwhile. */
  private next: string | undefined
  private isOverdue = false
  private readonly latest = new LatestRequest()

  constructor(
    private readonly center: MyModuleWindow,
    private readonly container: FuiComponent,
    /** These take no touches during a switch. */
    private readonly controls: readonly FuiObject[],
  ) {}

  /** `force`: opens the page anew if it is the one that is shown. */
  loadContentModule(module: string, activityId: number | undefined, force: boolean): void {
    const isThere = this.next ? module === this.next : module === this.module && ModuleMgr.moduleIsOpen(module)
    if (!force && isThere && !this.isOverdue) {
      Log.d('ActivityCenter', '跳过加载相同模块')
      return
    }
    // At once: a page that got ready while the old one fades would count as seen. A module is open before its page is shown.
    if (this.module && (this.module === this.next || !ModuleMgr.moduleIsOpen(this.module))) this.close()
    const isCurrent = this.latest.begin()
    this.next = module
    this.setBusy(true)
    this.center.getTransition('showContent').stop()
    this.center.getTransition('hideContent').play(() => {
      if (isCurrent()) this.open(module, activityId)
    })
  }

  /** Closes the page. If it is still loading, it will never be shown. */
  close(): void {
    const module = this.module
    this.latest.cancel()
    this.module = this.next = undefined
    this.isOverdue = false
    if (module) ModuleMgr.closeModule(module)
  }

  private open(module: string, activityId: number | undefined): void {
    this.close()
    this.module = this.next = module
    const isCurrent = this.latest.begin()
    const params: PageParams = {
      activityId,
      container: this.container,
      onOpend: (page) => {
        if (isCurrent()) this.showPage(page, params)
      },
    }
    ModuleMgr.afterOpening(module, (isOpen) => {
      if (!isOpen && isCurrent()) this.showFailure()
    })
    ModuleMgr.openModule(module, false, params)
  }

  private showPage(page: ModuleWindow | undefined, params: PageParams): void {
    this.isOverdue = false
    this.next = undefined
    if (page) this.place(page)
    this.setBusy(false)
    this.center.getTransition('showContent').play(() => {
      this.center.orderFingerTip()
      if (page instanceof BaseActivityWindow && !page.isDisposed) page.onOpenTransComplete(params)
    })
  }

  private place(page: ModuleWindow): void {
    const container = this.container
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

  private showFailure(): void {
    this.close()
    this.setBusy(false)
    this.show(Notice.NOT_OPEN)
  }

  private onTimeout(): void {
    this.isOverdue = true
    this.setBusy(false)
    this.show(Notice.NOT_OPEN)
    Toasts.show('暂时无法打开，请稍后再试')
  }

  private showLoadingMark(): void {
    this.show(Notice.LOADING)
  }

  private show(notice: Notice): void {
    selectPageIfThere(this.center.contentPane, 'loading', notice)
  }

  private setBusy(isBusy: boolean): void {
    const center = this.center
    for (const control of [this.container, ...this.controls]) control.touchable = !isBusy
    center.unschedule(this.showLoadingMark, this)
    center.unschedule(this.onTimeout, this)
    if (isBusy) {
      center.scheduleOnce(this.showLoadingMark, LOADING_MARK_DELAY_MS, this)
      center.scheduleOnce(this.onTimeout, OPEN_TIMEOUT_MS, this)
    } else this.show(Notice.NONE)
  }
}
