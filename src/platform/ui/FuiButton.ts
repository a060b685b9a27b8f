import { guard } from '#platform/engine/current'
import { fuiConfig } from '#platform/ui/config'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController, PageBound } from '#platform/ui/FuiController'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiLabel } from '#platform/ui/FuiLabel'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { registerKind } from '#platform/ui/kinds'
import type { ButtonState } from '#platform/ui/states'
import { hasLook, showLook } from '#platform/ui/states'

export type { ButtonState } from '#platform/ui/states'

export type ButtonMode = 'common' | 'check' | 'radio'

/** A button. Check and radio buttons can also be selected. */
export class FuiButton extends FuiLabel implements PageBound {
  changeStateOnClick = true
  /** URL of the sound item. */
  sound = fuiConfig.defaultButtonSound
  soundVolumeScale = 1
  /** A popup that each click opens or closes. */
  linkedPopup: FuiObject | null = null

  private _mode: ButtonMode = 'common'
  private _selected = false
  private pressed = false
  private hovered = false
  private _relatedController: FuiController | null = null
  private _relatedPageId = ''
  /** Controller name and page id from the package. They are resolved later, when the component around the button is complete. */
  private linkData: [controller: string, pageId: string] | null = null

  get mode(): ButtonMode {
    return this._mode
  }

  // --- selected, and the page that goes with it

  get selected(): boolean {
    return this._selected
  }

  set selected(value: boolean) {
    if (this._mode === 'common' || value === this._selected) return
    this.select(value)
    this.turnController()
  }

  private select(value: boolean): void {
    if (value === this._selected) return
    this._selected = value
    this.resetState()
  }

  get relatedController(): FuiController | null {
    return this._relatedController
  }

  set relatedController(controller: FuiController | null) {
    if (controller === this._relatedController) return
    this._relatedController?.fuiUnbind(this)
    this._relatedController = controller
    controller?.fuiBind(this, true)
    this.fuiPageChanged()
  }

  get relatedPageId(): string {
    return this._relatedPageId
  }

  set relatedPageId(id: string) {
    if (id === this._relatedPageId) return
    this._relatedPageId = id
    this.fuiPageChanged()
  }

  /** Ties `selected` to a page of a controller: it is selected exactly while that page is shown. null ends that. */
  link(controller: FuiController | null, pageName?: string): void {
    this.relatedController = null
    if (pageName !== undefined) this.relatedPageId = controller?.fuiPageId(pageName) ?? ''
    this.relatedController = controller
  }

  fuiPageChanged(): void {
    if (this._mode === 'common' || !this._relatedController || !this._relatedPageId) return
    this.select(this._relatedController.selectedPageId === this._relatedPageId)
  }

  private turnController(): void {
    const controller = this._relatedController
    if (!controller) return
    if (this._selected) controller.selectedPageId = this._relatedPageId
    else if (this._mode === 'check' && controller.selectedPageId === this._relatedPageId) {
      controller.selectedPageId = controller.fuiPageIds.find((id) => id !== this._relatedPageId) ?? ''
    }
    // Restores `selected` from the controller: a radio button stays selected while its page is shown.
    this.fuiPageChanged()
  }

  // --- look

  get buttonController(): FuiController | null {
    return this.findController('button')
  }

  /** Shows the controller page of that state, or the nearest one if it is missing. */
  setState(state: ButtonState): void {
    showLook(this, state)
  }

  hasState(state: ButtonState): boolean {
    return hasLook(this, state)
  }

  /** Shows the state that matches `selected` and `grayed`. */
  resetState(): void {
    const isDisabled = this.grayed && this.hasState('disabled')
    if (this._selected) this.setState(isDisabled ? 'selectedDisabled' : 'selected')
    else if (isDisabled) this.setState('disabled')
    else this.setState(this.hovered && this._mode === 'common' && this.hasState('over') ? 'over' : 'up')
  }

  override get grayed(): boolean {
    return super.grayed
  }

  override set grayed(value: boolean) {
    if (value === super.grayed) return
    super.grayed = value
    this.resetState()
  }

  protected override get fuiTurnsGray(): boolean {
    return super.fuiTurnsGray && !this.hasState('disabled')
  }

  fuiHover(on: boolean): void {
    this.hovered = on
    if (!this.pressed) this.resetState()
  }

  // --- touches: its own reaction comes before the listeners

  override fuiEmit(type: string, event: FuiEvent): void {
    guard(this.react, this, type, event)
    super.fuiEmit(type, event)
  }

  private react(type: string, event: FuiEvent): void {
    switch (type) {
      case FuiEvents.TOUCH_BEGIN:
        if (event.button === 0) this.onPress(event.fuiAt(this))
        break
      case FuiEvents.TOUCH_END:
      case FuiEvents.TOUCH_CANCEL:
        if (!this.pressed) break
        this.pressed = false
        this.resetState()
        break
      case FuiEvents.CLICK:
        this.onTap(event.fuiAt(this))
        break
      case FuiEvents.ROLL_OVER:
      case FuiEvents.ROLL_OUT:
        this.fuiHover(type === FuiEvents.ROLL_OVER)
    }
  }

  /** Overridden by buttons of battles, as is `onTap`. */
  protected onPress(event: FuiEvent): void {
    const { root } = this
    const clip = this.sound && this.enabled ? FuiPackage.itemByUrl(this.sound)?.clip : null
    if (clip) root?.playOnce(clip, this.soundVolumeScale)
    this.pressed = true
    event.captureTouch()
    if (this._mode === 'common') this.setState(this.grayed && this.hasState('disabled') ? 'selectedDisabled' : 'down')
    if (this.linkedPopup) root?.togglePopup(this.linkedPopup, this)
  }

  protected onTap(_event: FuiEvent): void {
    if (this._mode === 'common') {
      if (this._relatedController) this._relatedController.selectedPageId = this._relatedPageId
      return
    }
    if (!this.changeStateOnClick || (this._mode === 'radio' && this._selected)) return
    this.selected = !this.selected
    this.fuiNotify(FuiEvents.STATUS_CHANGED)
  }

  // --- from packages

  protected override fuiSet(member: string, value: unknown): void {
    if (member === 'mode') this._mode = value as ButtonMode
    else if (member === 'link') this.linkData = value as [string, string]
    else super.fuiSet(member, value)
  }

  override fuiControllersReady(around: FuiComponent): void {
    if (!this.linkData) return
    const [controller, pageId] = this.linkData
    this.relatedPageId = pageId
    this.relatedController = around.findController(controller)
  }

  override dispose(): void {
    this.relatedController = null
    super.dispose()
  }
}

registerKind('button', FuiButton)
