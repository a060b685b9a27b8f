/*
 * Puts a small bar on the UI root that opens the debug window and can cut the client's connection
 * after a typed delay. `create` restores the bar's place and page from storage before adding it,
 * and leaves it in `DebugValue` for others to reach. From then on storage is kept up to date by
 * two listeners: the end of a touch writes the place, and a turn of the controller writes the
 * page.
 */
import { DebugValue } from '#common/DebugValue'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { UIInputText } from '#framework/ui/UIInputText'
import { CMD } from '#net/CMD'
import { storage } from '#platform/engine/storage'
import { timers } from '#platform/engine/time'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { selectPage } from '#widgets/selectPage'

const POSITION_KEY = 'debugBarPos'
const PAGE_KEY = 'debugBarStat'

/** Floats over every screen of a tester. It opens the debug window, and can interrupt the connection. */
export class DebugBarUI extends MyFuiComponent {
  private txtDisconnectTime!: UIInputText
  private txtReconnectTime!: UIInputText
  private btnReconnectTimer!: FuiButton
  private btnExpand!: FuiButton
  private disconnection = 0

  static create(): void {
    const bar = FuiPackage.create(UIDefine.commui, 'DebugBarUI', DebugBarUI)
    if (!bar) return
    // An unset key gives 20,300. A stored `12` has no second part, and `|| 0` below turns that,
    // like any NaN, into 0.
    const [x, y] = (storage.getItem(POSITION_KEY) ?? '20,300').split(',').map(Number)
    bar.name = 'debugBar'
    bar.setPosition(x || 0, y || 0)
    bar.draggable = true
    // Folded, most of it is empty.
    bar.opaque = false
    selectPage(bar, 'showReconnect', storage.getItem(PAGE_KEY) === '1')
    bar.on('touch-end', () => storage.setItem(POSITION_KEY, `${bar.x},${bar.y}`))
    FuiRoot.inst.addChild(bar)
    DebugValue.debugBarUI = bar
  }

  /** Listens to raw touches, because a battle switches off those of the UI. */
  override onConstruct(): void {
    super.onConstruct()
    const actions = { btnDebug: this.onDebug, btnReconnectDebug: this.onReconnectPage, btnExpand: this.onExpand, btnReconnectTimer: this.onTest }
    // The methods are taken off the object unbound, so `this` is passed along as their context.
    for (const [name, act] of Object.entries(actions)) this.findChild(name)?.on('touch-start', act, this)
    const pages = this.getController('showReconnect')
    pages.onChanged(() => storage.setItem(PAGE_KEY, String(pages.selectedIndex)))
  }

  setVisible(visible: boolean): void {
    this.visible = visible
  }

  private onDebug(): void {
    ModuleMgr.openModule(UIDefine.DebugModule, true)
  }

  private onReconnectPage(): void {
    ModuleMgr.openModule(UIDefine.DebugModule, true, { page: 'reconnect' })
  }

  /** A button that the package has tied to the controller turns the page itself. */
  private onExpand(): void {
    const pages = this.getController('showReconnect')
    // `1 - selectedIndex` swaps 0 and 1. Doing it for a tied button as well would turn the page
    // twice.
    if (!this.btnExpand.relatedController) pages.selectedIndex = 1 - pages.selectedIndex
  }

  private onTest(): void {
    // Empty, negative or non-numeric text counts as 0, so `-5` gives 0.
    const [delay, pause] = [this.txtDisconnectTime, this.txtReconnectTime].map(({ text }) => Math.max(0, Number(text) || 0))
    DebugValue.reconnectTime = pause
    // A cut that is still waiting is dropped, so a single one is pending at a time.
    timers.clear(this.disconnection)
    this.disconnection = timers.once(() => CMD.instance.clientPomelo?.disconnect(), delay)
    this.btnReconnectTimer.enabled = false
    // The button comes back after both spans: 2000 and 3000 keep it disabled for 5000.
    this.scheduleOnce(() => {
      this.btnReconnectTimer.enabled = true
    }, delay + pause)
  }
}
