import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { DebugInputItem } from '#modules/DebugModule/DebugInputItem'
import { timers } from '#platform/engine/time'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiSlider } from '#platform/ui/FuiSlider'

/** Converts what a tester has typed. undefined: the text is invalid, and nothing happens. */
type Reader<T> = (text: string) => T | undefined

export const asText: Reader<string> = (text) => text
export const asNumber: Reader<number> = (text) => (text.trim() && Number.isFinite(Number(text)) ? Number(text) : undefined)

/** `open` and `close`: brackets that the tester can leave out. */
export function asJson<T = Record<string, unknown>>(open = '', close = ''): Reader<T> {
  return (text) => {
    try {
      return JSON.parse(open + text + close) ?? undefined
    } catch {
      return undefined
    }
  }
}

/** Closes the window a moment later, when the click that has asked for it is over. */
export function closeTools(): void {
  timers.once(() => ModuleMgr.closeModule(UIDefine.DebugModule), 0)
}

/** Of the pages that are drawn small. */
export const ZOOM = 1.25

/** The action also closes the window, which would hide its effect. */
export function closing<Args extends unknown[]>(act: (...args: Args) => unknown): (...args: Args) => void {
  return (...args) => {
    act(...args)
    closeTools()
  }
}

/** A page or a popup of the debug window. */
export class DebugPage extends MyFuiComponent {
  protected readonly zoom: number = 1

  override onConstruct(): void {
    super.onConstruct()
    this.setScale(this.zoom, this.zoom)
    this.findChild('exitBtn')?.onClick(() => this.dispose())
  }

  /** Those that the page has. */
  protected buttons(actions: Record<string, () => unknown>): void {
    for (const [name, act] of Object.entries(actions)) this.findChild(name)?.onClick(() => act())
  }

  protected input<T>(name: string, read: Reader<T>, act: (value: T) => unknown): DebugInputItem {
    const row = this.findChild<DebugInputItem>(name)!
    row.onText = (text) => {
      const value = read(text)
      if (value !== undefined) act(value)
    }
    return row
  }

  protected check(name: string, isOn: boolean, set: (isOn: boolean) => void): void {
    const box = this.findChild<FuiButton>(name)!
    box.selected = isOn
    box.on(FuiEvents.STATUS_CHANGED, () => set(box.selected))
  }

  protected slider(name: string, value: number, set: (value: number) => void): void {
    const slider = this.findChild<FuiSlider>(name)!
    slider.value = value
    slider.on(FuiEvents.STATUS_CHANGED, () => set(slider.value))
  }

  /** Shows it in the middle of the page, or takes it away. */
  protected togglePopup(item: string): void {
    const shown = this.findChild(item)
    if (shown) return void shown.dispose()
    const popup = FuiPackage.create(UIDefine.DebugModule, item)
    if (!popup) return
    this.addChild(popup)
    popup.name = item
    // The page keeps the size that it has on the screen.
    const scale = 1 / this.zoom
    popup.setScale(scale, scale)
    popup.setPosition(((this.width - popup.width) / 2) * scale, ((this.height - popup.height) / 2) * scale)
  }
}
