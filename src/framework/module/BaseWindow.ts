import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { globalBus } from '#framework/LocalEventDispatcher'
import { hearsClicksOn } from '#framework/module/bindings'
import type { FrameData } from '#framework/module/frameData'
import { readFrameData } from '#framework/module/frameData'
import { isObjVisible } from '#framework/module/isObjVisible'
import { WindowFrame } from '#framework/module/WindowFrame'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { ModalLayer } from '#framework/ui/ModalLayer'
import { guard } from '#platform/engine/current'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiClass } from '#platform/ui/FuiPackage'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTransition } from '#platform/ui/FuiTransition'
import { FuiWindow } from '#platform/ui/FuiWindow'
import { reportMissing } from '#platform/ui/missingNames'

/** Does nothing. A node with a touch listener blocks the touches of what is below it, also in battles. */
function blockTouches(): void {}

/**
 * The base of all windows: content from a package, frame, backdrop, opening and closing animation, and adaptation to
 * the screen's size.
 */
export class BaseWindow extends FuiWindow {
  /** Event that the window emits when it has been hidden. */
  static readonly HIDDEN = 'window-hidden'

  /** The window fills the screen. */
  adaptScreen = false
  centerDisplay = true
  /** A backdrop darkens what is below the window and blocks its touches. */
  showModal = true
  touchModalToClose = false
  /** The window opens and closes with the transitions "show" and "hide" of its content. */
  doAni = true

  /** Taps do nothing for now, and don't reach the screen below either, as they would with `touchable`. */
  protected ignoresTaps = false
  /** Title and close button of the window's frame. What they leave open, the package may say at the frame's place. */
  protected frameOptions: FrameData = {}
  /** The child that gets the frame. */
  protected framePlace = '$windowFrame'

  contentPkgName = ''
  contentResName = ''
  windowFrame: WindowFrame | null = null
  trShow: FuiTransition | null = null
  trHide: FuiTransition | null = null
  modalLayer: ModalLayer | null = null
  touchBlockArea: FuiObject | null = null
  readonly buttonList: FuiButton[] = []
  creationComplete: ((window: BaseWindow) => void) | null = null
  private creating: { cancel(): void } | null = null
  /** Changes whenever the window is opened, begins to close or is gone. */
  protected openingCount = 0

  /** Package and component of the content. Modules pass their start arguments to this constructor too, so only a pair of texts counts as names. */
  constructor(...args: unknown[]) {
    super()
    const [pkgName, resName] = args
    if (typeof pkgName === 'string' && typeof resName === 'string') this.setContentPkgInfo(pkgName, resName)
    globalBus().addEventListener(MainNotes.WINDOW_RESIZE, this.onResize, this)
  }

  setContentPkgInfo(pkgName: string, resName: string): void {
    this.contentPkgName = pkgName
    this.contentResName = resName
    if (pkgName && resName) this.initComponents()
  }

  // --- for subclasses, in the order in which they run

  /** Bind classes to items of the package here. The content isn't made yet. */
  protected initComponents(): void {}

  protected initView(): void {}

  protected initEvent(): void {}

  /** Called after each adaptation to the screen. */
  protected AdaptAfter(): void {}

  /** Called with the start arguments each time the window is opened, before it is shown. */
  // biome-ignore lint/suspicious/noExplicitAny: every window has arguments of its own
  onStartUp(..._args: any[]): void {}

  onResize(): void {
    this.updateAdapt()
  }

  protected removeEvent(): void {}

  /** The frame's close button was pressed. */
  protected onFrameClose(): void {
    this.hide()
  }

  /** Called for buttons that are direct children of the content. Only for alerts, whose callers may press a button by its name; other windows use `@Click`. */
  buttonTrigger(_name: string, _event?: FuiEvent): void {}

  // --- content

  /** `done` is also called again for each `updateScreenAdapt`. */
  createContent(done: ((window: this) => void) | null = null, isAsync = true): void {
    this.creationComplete = done as BaseWindow['creationComplete']
    const { contentPkgName: pkgName, contentResName: resName } = this
    if (this.creating) return
    if (!isAsync || !FuiPackage.has(pkgName, resName)) {
      this.setWindowContent(FuiUtil.createObject<FuiComponent>(pkgName, resName))
      return
    }
    this.creating = FuiPackage.createAsync(pkgName, resName, (content) => {
      this.creating = null
      this.setWindowContent(content as FuiComponent)
    })
  }

  setWindowContent(content: FuiComponent | null): void {
    if (!content) {
      console.error('BaseWindow/setWindowContent() content为null', this.contentPkgName, this.contentResName)
      return
    }
    this.contentPane = content
    FuiUtil.setCommBg(content)
    this.makeFrame()
    this.trShow = content.findTransition('show')
    this.trHide = content.findTransition('hide')
    this.initView()
    this.touchBlockArea = this.findChildRecursive('$blockTouch')
    this.touchBlockArea?.on('touch-start', blockTouches)
    this.initEvent()
    this.registerButtons(content)
    if (!hearsClicksOn(this, 'btnClose')) content.findChild('btnClose')?.onClick(this.onOwnClose, this)
    this.updateAdapt()
    this.creationComplete?.(this)
  }

  private makeFrame(): void {
    const placeholder = this.findChildRecursive<FuiComponent>(this.framePlace)
    const frame = placeholder && WindowFrame.create(placeholder)
    if (!frame) return
    this.windowFrame = frame
    const { title, showClose } = { ...this.readFrameData(placeholder.customData), ...this.frameOptions }
    if (title) frame.title = title
    if (showClose) frame.showClose = true
    const picture = this.findChildRecursive('$title')
    if (picture) {
      frame.setTitleLoader(picture)
      picture.visible = false
    }
    frame.onCloseClick = () => this.onFrameClose()
  }

  /** A close button of the window's own works like the frame's, unless the class of the window or of its content has closed it already. */
  private onOwnClose(): void {
    if (this.isShowing && !this.isClosing) this.onFrameClose()
  }

  /** What the package says at the frame's place. */
  private readFrameData(text: string): FrameData {
    if (!text) return {}
    try {
      const data = readFrameData(text)
      return FuiPackage.get(this.contentPkgName)?.fuiIsForeign ? { title: data.title } : data
    } catch (error) {
      console.error(this.contentResName, 'WindowFrame自定义数据解析错误', text, error)
      return {}
    }
  }

  // --- buttons

  /** Clicks of the buttons directly in `container` go to `buttonTrigger`. */
  registerButtons(container: FuiComponent | null): void {
    if (!container) throw new Error('窗口不存在，不能注册按钮')
    for (const child of container.children) {
      if (!(child instanceof FuiButton) || this.buttonList.includes(child)) continue
      this.buttonList.push(child)
      child.onClick(this.buttonClicked, this)
    }
  }

  private buttonClicked(event: FuiEvent): void {
    this.buttonTrigger(event.currentTarget.name, event)
  }

  // --- showing and hiding

  /** The closing animation is running. */
  get isClosing(): boolean {
    return this.trHide?.playing ?? false
  }

  /** Also stops a closing animation: the window then stays open. */
  override show(): void {
    const { isClosing } = this
    if (isClosing) this.resetClosing()
    super.show()
    if (isClosing) this.showAnimation()
    this.updateModal()
  }

  /** Goes back to the first frame of the closing transition, in which the window looks open. A package without an opening animation wouldn't do so. */
  protected resetClosing(closing = this.trHide): void {
    closing?.play()
    closing?.stop(false)
  }

  /** `done` runs when the closing animation is over. */
  override hide(done?: () => void): void {
    if (!this.isShowing || this.isClosing) return
    this.openingCount++
    this.hideAnimation(done)
  }

  override showAnimation(): void {
    if (this.doAni && this.trShow) this.trShow.play(() => this.onShown())
    else this.onShown()
  }

  override hideAnimation(done?: () => void): void {
    const finishHiding = () => {
      if (done) guard(done)
      if (this.doAni) this.resetClosing()
      this.hideNow()
    }
    this.modalLayer?.hide(this.doAni)
    this.trShow?.stop()
    if (this.doAni && this.trHide) this.trHide.play(finishHiding)
    else finishHiding()
  }

  /** A closing window blocks touches without handling them: the second of two quick taps must neither act again nor reach the screen below. */
  override fuiHit(globalX: number, globalY: number): FuiObject | null {
    const hit = super.fuiHit(globalX, globalY)
    return hit && (this.isClosing || this.ignoresTaps) ? this : hit
  }

  override onHide(): void {
    super.onHide()
    this.openingCount++
    this.emit(BaseWindow.HIDDEN)
  }

  /**
   * For what an answer does to the window: `const isSameOpening = this.rememberOpening()` before the request. By the time
   * of the answer the window may be closed, or open again for something else.
   */
  rememberOpening(): () => boolean {
    const { openingCount } = this
    return () => openingCount === this.openingCount && !this.isDisposed
  }

  /** Whether the window and all its parents are visible. */
  isVisible(): boolean {
    return this.isShowing && this.onStage && isObjVisible(this)
  }

  isObjVisible(object: FuiObject): boolean {
    return isObjVisible(object)
  }

  // --- backdrop

  updateModal(): void {
    if (!this.contentPane) return
    if (!this.showModal) {
      this.modalLayer?.hide(this.doAni)
      return
    }
    this.modalLayer ??= this.makeModalLayer(this.contentPane)
    this.spreadModalLayer()
    this.modalLayer?.show(this.doAni)
  }

  /** Added to the content, so that it moves and closes with the window. */
  private makeModalLayer(content: FuiComponent): ModalLayer | null {
    const layer = ModalLayer.create()
    if (!layer) return null
    layer.onTouched = () => this.onTouchModalLayer()
    return content.addChildAt(layer, 0)
  }

  /** Makes the backdrop twice as wide and high as the screen, with the same centre, wherever the window is. */
  protected spreadModalLayer(): void {
    const { width, height } = GlobalValue.getScreenSize()
    this.modalLayer?.setPosition(-this.x - Math.trunc(width / 2), -this.y - Math.trunc(height / 2))
    this.modalLayer?.setSize(Math.trunc(width) * 2, Math.trunc(height) * 2)
  }

  onTouchModalLayer(): void {
    if (this.touchModalToClose) this.hide()
  }

  // --- the screen's size

  updateAdapt(): void {
    FuiUtil.adaptScreenSafeArea(this.contentPane)
    if (this.adaptScreen) this.doAdaptScreen()
    if (this.centerDisplay) this.center()
    this.updateModal()
    this.AdaptAfter()
  }

  updateScreenAdapt(): void {
    this.updateAdapt()
    this.creationComplete?.(this)
  }

  /** Replaced by whoever embeds the window in another one. */
  doAdaptScreen(): void {
    this.fillScreen()
  }

  // --- what is in the package and in the content

  registerComponent(resName: string, cls: FuiClass): void {
    FuiUtil.setExtension(this.contentPkgName, resName, cls)
    Log.d('registerComponent', resName)
  }

  /** Binds the class to whatever stands at the child of that name in the content, or in another item, or to the rows if that is a list. */
  registerChild(name: string, cls: FuiClass, resName = this.contentResName): void {
    const url = FuiPackage.itemUrl(this.contentPkgName, resName)
    if (!FuiPackage.bindChild(url, name, cls)) reportMissing(this, 'child', name)
  }

  createObject<T extends FuiObject = FuiObject>(resName: string): T | null {
    return FuiUtil.createObject<T>(this.contentPkgName, resName)
  }

  /** Searches the content at any depth. */
  getChildRecursive<T extends FuiObject = FuiObject>(name: string): T {
    return this.findChildRecursive<T>(name) ?? reportMissing(this, 'child', name)
  }

  findChildRecursive<T extends FuiObject = FuiObject>(name: string): T | null {
    return this.contentPane && FuiUtil.findChildRecursive<T>(this.contentPane, name)
  }

  /** Finds a transition of the content, or of the window itself if that was made from a package's item. */
  override findTransition(name: string): FuiTransition | null {
    return this.contentPane ? this.contentPane.findTransition(name) : super.findTransition(name)
  }

  /** Finds a controller in the same way as `findTransition`. */
  override findController(name: string): FuiController | null {
    return this.contentPane ? this.contentPane.findController(name) : super.findController(name)
  }

  /** Finds a direct child of `parent`, by default of the content. */
  getComponent<T extends FuiObject = FuiObject>(name: string, parent: FuiComponent | null = this.contentPane): T {
    if (!parent) throw new Error('父容器是空的')
    return parent.getChild<T>(name)
  }

  override dispose(): void {
    if (this.isDisposed) return
    this.touchBlockArea?.off('touch-start', blockTouches)
    for (const button of this.buttonList.splice(0)) button.offClick(this.buttonClicked, this)
    guard(this.removeEvent, this)
    this.creating?.cancel()
    this.creating = null
    this.creationComplete = null
    globalBus().removeEventListener(MainNotes.WINDOW_RESIZE, this.onResize, this)
    // Lets the module forget the window.
    this.emit(TypeDefine.WINDOW_DISPOSED, this)
    super.dispose()
  }
}
