import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiRoot } from '#platform/ui/FuiRoot'
import { FuiWindow } from '#platform/ui/FuiWindow'

export type PopupDirection = 'auto' | 'up' | 'down'

/** Raised on a popup that has been closed, whoever did it. */
export const POPUP_CLOSED = 'popup-closed'

interface Popup {
  readonly object: FuiObject
  /** What it was opened from. */
  readonly target: FuiObject | null
}

function liesIn(object: FuiObject, outer: FuiObject): boolean {
  return object === outer || (outer instanceof FuiComponent && outer.isAncestorOf(object))
}

/** What lies over everything else until a touch elsewhere closes it: lists of combo boxes, menus. */
export class FuiPopups {
  private open: Popup[] = []
  /** Popups that the current touch has closed: its press or click on their target must not open them again. */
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

  /** null: all. */
  hide(object: FuiObject | null): void {
    for (const popup of [...this.open].reverse()) if (!object || popup.object === object) this.close(popup)
  }

  /** A touch begins on that object. */
  touched(object: FuiObject): void {
    this.justClosed = this.open.filter((popup) => !this.holds(popup, object))
    for (const popup of [...this.justClosed].reverse()) this.close(popup)
  }

  /** The current touch and its click are over. */
  released(): void {
    this.justClosed = []
  }

  /** Each frame: a popup goes with what it was opened from. */
  closeLost(): void {
    for (const popup of this.open) {
      if (!popup.object.parent || (popup.target && !popup.target.node.activeInHierarchy)) this.close(popup)
    }
  }

  /** A popup that was opened from inside another one belongs to it. */
  private holds(popup: Popup, touched: FuiObject): boolean {
    let at: FuiObject | null = touched
    for (let left = this.open.length; at && left > 0; left--) {
      const object: FuiObject = at
      const around = this.open.find((one) => liesIn(object, one.object))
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

  /** Places the popup under its target or over it, in any case on the screen. */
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
