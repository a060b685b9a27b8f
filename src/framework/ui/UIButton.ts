import { GlobalValue } from '#common/GlobalValue'
import { bindToKind } from '#framework/load/uiClasses'
import { guard } from '#platform/engine/current'
import type { RawTouch } from '#platform/engine/input'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { FuiWindow } from '#platform/ui/FuiWindow'

// biome-ignore lint/suspicious/noExplicitAny: battle buttons hand on the engine's touch, all others a UI event
type ClickListener = (event: any) => void

function isInMatch(): boolean {
  return GlobalValue.isInBattle && !GlobalValue.isInSettlement
}

/**
 * The class of every button for which no other is registered; the classes of buttons that are made in battles extend it.
 * While a battle runs, the UI root takes no touches, so a button that is made during it listens to the touches of its own
 * node, also after the battle.
 */
export class UIButton extends FuiButton {
  createdInBattle = isInMatch()
  private clickListeners: { fn: ClickListener; owner: object | undefined }[] = []
  /** Fingers that were put down on the button while it was enabled. */
  private readonly fingers = new Set<number>()

  constructor() {
    super()
    if (!this.createdInBattle) return
    this.node.on('touch-start', this.rawBegin, this)
    this.node.on('touch-end', this.rawEnd, this)
    this.node.on('touch-cancel', this.release, this)
  }

  get isTouchDown(): boolean {
    return this.fingers.size > 0
  }

  override onClick(fn: ClickListener, owner?: object): void {
    if (this.createdInBattle) this.clickListeners.push({ fn, owner })
    else super.onClick(fn, owner)
  }

  override offClick(fn: ClickListener, owner?: object): void {
    if (!this.createdInBattle) {
      super.offClick(fn, owner)
      return
    }
    const index = this.clickListeners.findIndex((one) => one.fn === fn && one.owner === owner)
    if (index >= 0) this.clickListeners.splice(index, 1)
  }

  override dispose(): void {
    this.clickListeners = []
    this.createdInBattle = false
    super.dispose()
  }

  // --- in a battle

  private rawBegin(touch: RawTouch): void {
    if (!this.enabled || this.isStray(touch)) return
    if (this.mode === 'common') this.setState('down')
    const clip = this.clickListeners.length > 0 && this.sound ? FuiPackage.itemByUrl(this.sound)?.clip : null
    if (clip) FuiRoot.inst.playOnce(clip, this.soundVolumeScale)
    this.fingers.add(touch.id)
  }

  /** Each finger is a click of its own, if the button was enabled at its press and at its release. */
  private rawEnd(touch: RawTouch): void {
    if (!this.release(touch) || !this.enabled || this.isStray(touch)) return
    super.onTap(touch as unknown as FuiEvent)
    for (const { fn, owner } of [...this.clickListeners]) guard(fn, owner, touch)
  }

  /** Whether it is a second tap that wasn't meant for this button. In a match, only windows that open over it miss those. */
  private isStray(touch: RawTouch): boolean {
    const windows = this.fuiChain().filter((one) => one instanceof FuiWindow)
    const belongsToMatch = isInMatch() && (windows.length === 0 || windows.some((window) => window.everyTapCounts))
    return !belongsToMatch && FuiRoot.inst.input.fuiIsStray(touch, this)
  }

  /** false for a finger that hadn't pressed the button. The button looks pressed until the last finger is lifted. */
  private release(touch: RawTouch): boolean {
    const wasDown = this.fingers.delete(touch.id)
    if (wasDown && this.fingers.size === 0) this.resetState()
    return wasDown
  }

  // --- outside of battles

  protected override onPress(event: FuiEvent): void {
    if (!this.createdInBattle) super.onPress(event)
  }

  protected override onTap(event: FuiEvent): void {
    if (!this.createdInBattle) super.onTap(event)
  }
}

bindToKind('button', UIButton)

/** For windows that are kept from the lobby until a battle: buttons that were made before it hear no clicks in it. */
export function onClickInBattle(button: FuiObject, fn: () => void): void {
  button.node.on('touch-end', () => {
    const hearsClicks = FuiRoot.inst.touchable || (button instanceof UIButton && button.createdInBattle)
    if (!hearsClicks) fn()
  })
}
