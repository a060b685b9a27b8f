import { DebugValue } from '#common/DebugValue'
import { UIDefine } from '#common/define/UIDefine'
import { bindToCommUi } from '#framework/load/uiClasses'
import { layUnder } from '#framework/ui/commonBackground'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiLabel } from '#platform/ui/FuiLabel'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { TextValue } from '#platform/ui/text/Tagged'

/** The common frame: title strip and close button. */
export class WindowFrame extends FuiLabel {
  /** Page of the controller "showTitle" for a title in words; 0: the usual page. */
  private titleType = 0
  private onClose: (() => void) | null = null

  /** Added behind the children of `parent`, in its size. */
  static create(parent: FuiComponent | null = null): WindowFrame | null {
    const frame = FuiPackage.create(UIDefine.commui, 'WindowFrame', WindowFrame)
    if (frame && parent) layUnder(parent, frame)
    return frame
  }

  /** A button that looks like the frame's, for windows without a frame. */
  static createCloseButton(): FuiButton | null {
    const frame = WindowFrame.create()
    const button = frame?.btnClose && FuiPackage.createFromUrl<FuiButton>(frame.btnClose.resourceUrl)
    frame?.dispose()
    return button ?? null
  }

  override onConstruct(): void {
    super.onConstruct()
    const debugText = this.findChild('$debugTxt')
    if (debugText) debugText.visible = DebugValue.isDebugOnUI
  }

  // --- title

  override get title(): string {
    return super.title
  }

  /** A title of blanks counts as none. */
  override set title(text: TextValue) {
    super.title = text
    this.showTitle(String(text ?? '').trim() === '' ? 0 : this.titleType || 1)
  }

  setTitleType(type = 0): void {
    this.titleType = type
    this.showTitle(type)
  }

  /** Shows the object's picture in place of words. */
  setTitleLoader(picture: FuiObject): void {
    this.setPicture(picture.resourceUrl)
  }

  setTitle(pkgName: string, resName: string): void {
    this.setPicture(FuiPackage.itemUrl(pkgName, resName))
  }

  set showTitleBg(on: boolean) {
    const ground = this.findChild('titleBg')
    if (ground) ground.visible = on
  }

  set tileBgHeight(height: number) {
    if (this.dragArea) this.dragArea.height = height
  }

  setTitleHeght(height: number): void {
    this.tileBgHeight = height
  }

  /** Makes the object as high as the title strip. */
  adjustTitleSize(object: FuiObject): void {
    if (this.dragArea) object.height = this.dragArea.height
  }

  /** A window may be moved by its title strip. */
  get dragArea(): FuiObject | null {
    return this.findChild('titleArea')
  }

  private setPicture(url: string): void {
    this.title = ''
    const loader = this.findChild<FuiComponent>('title')?.findChild<FuiLoader>('titleLoader')
    if (loader) loader.url = url
    this.showTitle(1)
  }

  private showTitle(page: number): void {
    const controller = this.findController('showTitle')
    if (controller) controller.selectedIndex = page
  }

  // --- close button

  get btnClose(): FuiButton | null {
    return this.findChild('btnClose')
  }

  set showClose(on: boolean) {
    const controller = this.findController('showClose')
    if (controller) controller.selectedIndex = on
  }

  /** Replaces the earlier function; null removes it. */
  set onCloseClick(fn: (() => void) | null) {
    if (this.onClose) this.btnClose?.offClick(this.onClose)
    this.onClose = fn
    if (fn) this.btnClose?.onClick(fn)
  }

  override dispose(): void {
    this.onCloseClick = null
    super.dispose()
  }
}

bindToCommUi(WindowFrame, 'WindowFrame')
