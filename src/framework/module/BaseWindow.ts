import type { WindowFrame } from '#framework/module/WindowFrame'
import type { ModalLayer } from '#framework/ui/ModalLayer'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiClass } from '#platform/ui/FuiPackage'
import type { FuiTransition } from '#platform/ui/FuiTransition'
import { FuiWindow } from '#platform/ui/FuiWindow'

/** Sent on a window's node when it is disposed; its module forgets it then. */
export const WINDOW_DISPOSED = 'WINDOW_DISPOSED'

/**
 * What every window has: content from a package, frame, backdrop, opening and closing animation, one handler for
 * its buttons, and a size that follows the screen.
 */
export class BaseWindow extends FuiWindow {
  adaptScreen = false
  centerDisplay = true
  showModal = true
  touchModalToClose = false
  doAni = true

  contentPkgName = ''
  contentResName = ''
  windowFrame: WindowFrame | null = null
  trShow: FuiTransition | null = null
  trHide: FuiTransition | null = null
  modalLayer: ModalLayer | null = null
  touchBlockArea: FuiObject | null = null
  readonly buttonList: FuiButton[] = []
  creationComplete: ((window: BaseWindow) => void) | null = null

  /** Windows of modules get their start arguments here: only two texts are names. */
  constructor(..._args: unknown[]) {
    super()
  }

  setContentPkgInfo(_pkgName: string, _resName: string): void {}
  createContent(_done: ((window: this) => void) | null = null, _isAsync = true): void {}
  setWindowContent(_content: FuiComponent | null): void {}

  // --- for subclasses, in the order in which they run

  /** The package is known, the content isn't there yet: bind classes to its items here. */
  protected initComponents(): void {}
  protected initView(): void {}
  protected initEvent(): void {}
  protected AdaptAfter(): void {}
  /** With the start arguments, each time the window is opened, before it is shown. */
  // biome-ignore lint/suspicious/noExplicitAny: every window has arguments of its own
  onStartUp(..._args: any[]): void {}
  onResize(): void {}
  protected removeEvent(): void {}
  /** The one handler for all buttons that stand directly in the content. */
  buttonTrigger(_name: string, _event?: FuiEvent): void {}

  override hide(_done?: () => void): void {}
  updateModal(): void {}
  updateAdapt(): void {}
  updateScreenAdapt(): void {}
  /** A host that embeds the window may put another one here. */
  doAdaptScreen(): void {}

  registerButtons(_container: FuiComponent | null): void {}
  registerComponent(_resName: string, _cls: FuiClass): void {}
  createObject<T extends FuiObject = FuiObject>(_resName: string): T | null {
    return null
  }
  getChildRecursive<T extends FuiObject = FuiObject>(_name: string): T | null {
    return null
  }
  /** The content's. */
  override getTransition(_name: string): FuiTransition | null {
    return null
  }
  /** The content's. */
  override getController(_name: string): FuiController | null {
    return null
  }
  /** Direct child of `parent`, which is the content unless given. */
  getComponent<T extends FuiObject = FuiObject>(_name: string, _parent: FuiComponent | null = this.contentPane): T | null {
    return null
  }
  isVisible(): boolean {
    return false
  }
  isObjVisible(_object: FuiObject): boolean {
    return false
  }
}
