import '#platform/ui/all'
import { app } from '#platform/engine/App'
import type { AudioClip } from '#platform/engine/assets/AudioClip'
import { audio } from '#platform/engine/audio'
import { input } from '#platform/engine/input'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { now } from '#platform/engine/time'
import { view } from '#platform/engine/view'
import { fuiConfig } from '#platform/ui/config'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiGraph } from '#platform/ui/FuiGraph'
import { FuiInput } from '#platform/ui/FuiInput'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { PopupDirection } from '#platform/ui/FuiPopups'
import { FuiPopups } from '#platform/ui/FuiPopups'
import { FuiWindow } from '#platform/ui/FuiWindow'
import { uiMotion, uiUpdates } from '#platform/ui/frame'
import { fuiHooks } from '#platform/ui/hooks'
import { uiStage } from '#platform/ui/stage'

export type { PopupDirection } from '#platform/ui/FuiPopups'

/** The same sound again within this time is taken for a mistake and not played. */
const SOUND_INTERVAL_MS = 50

/** Runs the UI's part of each frame. */
class UiFrame extends NodeComponent {
  override update(dt: number): void {
    uiMotion.run(dt)
    uiUpdates.run(dt)
    const root = this.node.owner as FuiRoot
    root.input.fuiCheckPresses()
    root.fuiPopups.closeLost()
  }
}

/** The root of the UI. It covers the screen. */
export class FuiRoot extends FuiComponent {
  readonly input = new FuiInput(this)
  readonly fuiPopups = new FuiPopups(this)
  /** Lies below the topmost modal window, darkens what is behind it and blocks touches. */
  readonly modalLayer = new FuiGraph()
  /** The parent of all windows. The game replaces it by a layer of its own. */
  windowLayer: FuiComponent = this
  /** Volume factor for the UI's sounds. */
  volumeScale = 1
  private lastSound = Number.NEGATIVE_INFINITY

  /** Makes the root in the running scene. */
  static create(): FuiRoot {
    const root = new FuiRoot()
    root.name = 'FuiRoot'
    root.node.addComponent(UiFrame)
    root.fit()
    uiStage.root = root
    input.sink = root.input
    app.scene.root.addChild(root.node)
    return root
  }

  static get inst(): FuiRoot {
    return uiStage.root as FuiRoot
  }

  // --- the screen

  /** Follows the size of the screen from now on. */
  addOnResize(): void {
    this.fit()
    fuiHooks.onResize(() => this.fit())
  }

  private fit(): void {
    this.setSize(view.size.width, view.size.height)
  }

  /** Its node is a child of the scene, whose origin is the lower left corner. */
  protected override fuiPlaceNode(): void {
    super.fuiPlaceNode()
    this.node.setPosition(0, this.height)
  }

  protected override fuiResized(): void {
    super.fuiResized()
    this.modalLayer.setSize(this.width, this.height)
  }

  // --- windows

  showWindow(window: FuiWindow): void {
    this.windowLayer.addChild(window)
    this.showTopScreen()
    window.requestFocus()
    this.keepReachable(window)
    this.updateModalLayer()
    fuiHooks.windowAdded(window)
  }

  removeWindowNow(window: FuiWindow): void {
    window.removeFromParent()
    this.afterRemoval()
  }

  /** After a window has left the window layer, whether hidden or disposed. What was below it may be visible again. */
  afterRemoval(): void {
    this.adjustWindowLayer()
    fuiHooks.windowRemoved()
  }

  adjustWindowLayer(): void {
    this.showTopScreen()
    this.updateModalLayer()
  }

  /** Hides everything below a full-screen window, so that it isn't drawn. */
  private showTopScreen(): void {
    const screens = this.windowLayer.children.filter((child) => child instanceof FuiWindow && child.fullScreen)
    const top = screens.pop()
    if (top) top.visible = true
    for (const screen of screens) screen.visible = false
  }

  private keepReachable(window: FuiWindow): void {
    if (window.x > this.width) window.x = this.width - window.width
    else if (window.x + window.width < 0) window.x = 0
    if (window.y > this.height) window.y = this.height - window.height
    else if (window.y + window.height < 0) window.y = 0
  }

  /** Places the modal layer below the topmost modal window, or removes it if there is none. */
  updateModalLayer(): void {
    const { modalLayer, windowLayer } = this
    const window = windowLayer.children.filter((child) => child instanceof FuiWindow && child.modal).pop()
    if (!window) {
      modalLayer.removeFromParent()
      return
    }
    if (modalLayer.parent !== windowLayer) {
      modalLayer.drawRect(fuiConfig.modalLayerColor)
      windowLayer.addChild(modalLayer)
    }
    const from = windowLayer.getChildIndex(modalLayer)
    const to = windowLayer.getChildIndex(window)
    windowLayer.setChildIndex(modalLayer, from < to ? to - 1 : to)
  }

  // --- popups

  /** Opens the popup, or closes it if it is open. A touch that has just closed it doesn't open it again. */
  togglePopup(popup: FuiObject, target: FuiObject | null = null, direction: PopupDirection = 'auto'): void {
    this.fuiPopups.toggle(popup, target, direction)
  }

  /** null hides all popups. */
  hidePopup(popup: FuiObject | null = null): void {
    this.fuiPopups.hide(popup)
  }

  // --- sounds

  playOnce(clip: AudioClip, volume = 1): void {
    if (volume === 0) fuiHooks.log('warning', 'playOnce', '播了但音量为0', clip.name)
    else fuiHooks.log('debug', 'playOnce', clip.name, volume)
    const time = now()
    if (time - this.lastSound < SOUND_INTERVAL_MS) fuiHooks.log('warning', 'playOnce', '播放音效间隔过短，请检查是否重复播放')
    this.lastSound = time
    audio.play(clip, false, this.volumeScale * volume)
  }
}
