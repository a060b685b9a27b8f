import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiRoot } from '#platform/ui/FuiRoot'
import { FuiWindow } from '#platform/ui/FuiWindow'

export type PopupDirection = 'auto' | 'up' | 'down'

/** Event of a popup that has been closed, by whatever means. */
export const POPUP_CLOSED = 'popup-closed'

interface Popup {
  readonly object: FuiObject
  /** The object that opened it. */
  readonly target: FuiObject | null
}

/** Popups, such as menus and the lists of combo boxes. A touch elsewhere closes them. */
export class FuiPopups {
  private open: Popup[] = []
  /** Popups that the current touch has closed. If it was on their target, it must not open them again. */
  private justClosed: Popup[] = []

  constructor(private readonly root: FuiRoot) {}

  toggle(object: FuiObject, target: FuiObject | null, direction: PopupDirection): void {
    this.closeLost()
    const open = this.open.find((popup) => popup.object === object)
    if (open) {
      this.close(open)
      return
    }
    if (this.justClosed.some((popup) => popup.object === object && popup.target === target)) return
    this.open.push({ object, target })
    this.root.addChild(object)
    object.ensureSize()
    this.place(object, target, direction)
  }

  /** null hides all popups. */
  hide(object: FuiObject | null): void {
    for (const popup of [...this.open].reverse()) if (!object || popup.object === object) this.close(popup)
  }

  /** Called when a touch begins. */
  touched(object: FuiObject): void {
    this.justClosed = this.open.filter((popup) => !this.holds(popup, object))
    for (const popup of [...this.justClosed].reverse()) this.close(popup)
  }

  /** Called after the touch's end and click. */
  released(): void {
    this.justClosed = []
  }

  /** Called each frame: closes popups whose target has been removed or hidden. */
  closeLost(): void {
    for (const popup of this.open) {
      if (!popup.object.parent || (popup.target && !popup.target.node.activeInHierarchy)) this.close(popup)
    }
  }

  /** Whether the touch was inside the popup, or inside one that was opened from it. */
  private holds(popup: Popup, touched: FuiObject): boolean {
    let at: FuiObject | null = touched
    for (let left = this.open.length; at && left > 0; left--) {
      const object: FuiObject = at
      const around = this.open.find((one) => object.isWithin(one.object))
      if (around === popup) return true
      at = around?.target ?? null
    }
    return false
  }

  private close(popup: Popup): void {
    this.open = this.open.filter((one) => one !== popup)
    const { object } = popup
    if (object instanceof FuiWindow) object.hide()
    else object.removeFromParent()
    object.emit(POPUP_CLOSED)
  }

  /** Places the popup below its target, or above if there is no room below. It always lies within the screen. */
  private place(object: FuiObject, target: FuiObject | null, direction: PopupDirection): void {
    const { width, height } = this.root
    const near = target ? target.localToGlobal() : this.root.input.touchPosition()
    const far = target ? target.localToGlobal(target.width, target.height) : near
    const isTight = far.y + object.height > height && near.y > height - far.y
    const isAbove = direction === 'up' || (direction === 'auto' && isTight)
    const x = Math.max(0, Math.min(near.x, width - object.width))
    const y = Math.max(0, Math.min(isAbove ? near.y - object.height : far.y, height - object.height))
    object.setPosition(object.x - object.fuiLeft + x, object.y - object.fuiTop + y)
  }
}
