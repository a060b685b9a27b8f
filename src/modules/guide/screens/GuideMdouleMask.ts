import { UIDefine } from '#common/define/UIDefine'
import { BaseWindow } from '#framework/module/BaseWindow'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GUIDE_UI } from '#modules/guide/screens/GuideBaseComp'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { flashIfHidden } from '#widgets/effects'

export interface MaskParam {
  /** Names of the element and of those around it, joined by "-". */
  key?: string
  /** Removes an element that was lifted before. */
  clear?: unknown
  /** The element keeps its place on the screen, not that in its parent. */
  global?: unknown
  needHand?: number
  handName?: string
  /** 0 or more: the hand lies below the element. */
  index?: number
  /** The hand's offset, and the ms until it shows. */
  posX?: number
  posY?: number
  delayShowTime?: number
  /** A tap beside the element is answered with a wave on it, or with `clickWaveAddType` 2 on the hand. */
  clickWave?: unknown
  clickWaveAddType?: number
  wavePosx?: number
  wavePosy?: number
}

/** An element of a window, and what it takes to put it back. */
interface Lifted {
  element: FuiObject
  oldParent: FuiComponent
  x: number
  y: number
  keepsScreenPlace: boolean
  /** Takes its place in a group meanwhile. */
  placeholder?: FuiComponent
}

const WAVE_ON_HAND = 2
const COVER_CHECK_MS = 100
const LAYOUT_DELAY_MS = 100

/** Darkens a window but for one element, which it lifts out of it and points at. */
export class GuideMdouleMask extends FuiComponent {
  private content: FuiComponent | undefined
  private liftLayer!: FuiComponent
  private wave!: FuiComponent
  private lifted: Lifted | undefined
  private hand: FuiComponent | undefined
  private handTimer: TimerId = 0
  private coverTimer: TimerId = 0
  private layoutTimer: TimerId = 0

  override onConstruct(): void {
    super.onConstruct()
    this.coverScreen()
    this.liftLayer = this.addChild(new FuiComponent())
    this.wave = this.getChild('waveMc')
    this.wave.touchable = this.wave.visible = false
    this.on(FuiEvents.TOUCH_END, () => {
      if (this.wave.parent) flashIfHidden(this.wave)
    })
    this.on(FuiEvents.SIZE_CHANGED, this.screenResized, this)
  }

  setUI(content: FuiComponent): void {
    this.content = content
  }

  /** Lifts an element. false: the window has no such element, and a mask would only lock the screen. */
  setData(param: MaskParam): boolean {
    if ('clear' in param) this.removeAll()
    const element = this.find(param.key ?? '')
    if (!element?.parent) return false
    timers.clear(this.coverTimer)
    this.coverTimer = timers.every(() => (this.visible = !this.isCovered()), COVER_CHECK_MS)
    this.lift(element, element.parent, 'global' in param)
    if ((param.needHand ?? 1) === 1 && !this.pointAt(element, param)) return true
    this.wave.removeFromParent()
    const host = param.clickWaveAddType === WAVE_ON_HAND ? this.hand : element
    if ('clickWave' in param && host instanceof FuiComponent) host.addChild(this.wave).setPosition(param.wavePosx ?? 0, param.wavePosy ?? 0)
    return true
  }

  /** Puts the element back into its window, and removes the mask. */
  reset(): void {
    this.wave.removeFromParent()
    if (this.lifted?.oldParent.parent) putBack(this.lifted)
    this.clear()
  }

  /** Removes the mask; the element isn't put back into its window. */
  clear(): void {
    this.removeAll()
    this.removeFromParent()
  }

  /** Puts the element back, because a tutorial may also end in the middle. */
  override dispose(): void {
    if (this.isDisposed) return
    this.reset()
    this.wave.dispose()
    super.dispose()
  }

  /** An alert over the window, such as that of a slow network, or a notice of a penalty must be answered first. The mask would lie above it and take its touches. */
  private isCovered(): boolean {
    if (ModuleMgr.moduleIsOpen(UIDefine.GmModule)) return true
    const windows = FuiRoot.inst.windowLayer.children
    let own: FuiObject | null | undefined = this.content
    while (own && !windows.includes(own)) own = own.parent
    return !!own && windows.slice(windows.indexOf(own) + 1).some((window) => window instanceof BaseWindow && window.showModal)
  }

  /** Windows are laid out after the mask has its new size. Only there does the element find its new place. */
  private screenResized(): void {
    if (!this.lifted) return
    const { element, oldParent, keepsScreenPlace } = this.lifted
    const { x, y } = element
    const depth = this.liftLayer.getChildIndex(element)
    putBack(this.lifted)
    this.lifted = undefined
    this.layoutTimer = timers.once(() => {
      this.lift(element, oldParent, keepsScreenPlace)
      this.liftLayer.addChildAt(element, depth)
      this.hand?.setPosition(this.hand.x + element.x - x, this.hand.y + element.y - y)
    }, LAYOUT_DELAY_MS)
  }

  private find(key: string): FuiObject | null {
    return key.split('-').reduce<FuiObject | null>((part, name) => (part instanceof FuiComponent ? part.findChild(name) : null), this.content ?? null)
  }

  private lift(element: FuiObject, oldParent: FuiComponent, keepsScreenPlace: boolean): void {
    const { x, y, group } = element
    const onScreen = oldParent.localToGlobal(x, y)
    const placeholder = group ? oldParent.addChildAt(new FuiComponent(), oldParent.getChildIndex(element)) : undefined
    if (placeholder) {
      placeholder.setPosition(x, y)
      placeholder.setSize(element.width, element.height)
      placeholder.group = group
    }
    this.lifted = { element, oldParent, x, y, keepsScreenPlace, placeholder }
    this.liftLayer.addChild(element)
    if (keepsScreenPlace) element.setPosition(onScreen.x, onScreen.y)
  }

  private pointAt(element: FuiObject, { handName = 'HandComEx', index = -1, posX = 0, posY = 0, delayShowTime }: MaskParam): boolean {
    const hand = FuiPackage.create<FuiComponent>(GUIDE_UI, handName)
    if (!hand) return false
    this.hand = this.liftLayer.addChildAt(hand, index >= 0 ? 0 : this.liftLayer.numChildren)
    hand.touchable = false
    hand.setPosition(element.x + posX, element.y + posY)
    hand.visible = delayShowTime === undefined
    if (!hand.visible) this.handTimer = timers.once(() => (hand.visible = true), delayShowTime)
    return true
  }

  private removeAll(): void {
    for (const timer of [this.handTimer, this.coverTimer, this.layoutTimer]) timers.clear(timer)
    this.visible = true
    this.wave.removeFromParent()
    this.hand?.dispose()
    this.liftLayer.removeChildren()
    this.hand = this.lifted = undefined
  }
}

function putBack({ element, oldParent, x, y, placeholder }: Lifted): void {
  element.setPosition(x, y)
  oldParent.addChildAt(element, placeholder ? oldParent.getChildIndex(placeholder) : oldParent.numChildren)
  if (!placeholder) return
  element.group = placeholder.group
  placeholder.dispose()
}
