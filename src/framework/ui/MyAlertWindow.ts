import type { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { BaseWindow } from '#framework/module/BaseWindow'
import type { WindowFrame } from '#framework/module/WindowFrame'
import { answerCallback } from '#framework/ui/answerCallback'
import { enableRootTouches, restoreRootTouches } from '#framework/ui/rootTouches'
import { onClickInBattle } from '#framework/ui/UIButton'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { TextValue } from '#platform/ui/text/Tagged'

/** The name under which a dragged dialog switches on the root's touches, which a battle has switched off. */
const DRAG_FLAG = 'MyAlertWindow'
/** How much of a dragged dialog stays on the screen below its upper edge. */
const MIN_VISIBLE_HEIGHT = 60

const buttonOfName: Readonly<Record<string, AlertBtnType>> = { sureBtn: AlertBtnType.SURE, cancelBtn: AlertBtnType.CANCEL }
const nameOfButton: Readonly<Record<number, string>> = { [AlertBtnType.SURE]: 'sureBtn', [AlertBtnType.CANCEL]: 'cancelBtn' }

/** A message with up to two buttons. Its setters also work while it is shown, and can be chained. */
export class MyAlertWindow extends BaseWindow {
  protected callback: CallBackVo | null = null
  private body!: FuiComponent
  private frame!: WindowFrame
  private content!: FuiTextField
  private usualWidth = 0
  private usualPadding: readonly [top: number, bottom: number] = [0, 0]

  constructor(animated = true, resName = 'AlertManager') {
    super(UIDefine.commui, resName)
    this.doAni = animated
    this.adaptScreen = true
  }

  protected override initView(): void {
    this.body = this.getComponent('uiCom')!
    this.frame = this.getPart('winFrame')
    this.content = this.getPart('txtContent')
    this.usualWidth = this.body.width
    this.usualPadding = [this.getPart('$contentPaddingTop').height, this.getPart('$contentPaddingBottom').height]
    this.frame.showClose = false
    this.frame.onCloseClick = () => this.hide()
    this.setTitleText('提  示')
    this.setButtons(AlertBtnType.NONE)
    this.setPage('bottomTip', 0)
    this.selectBox.selected = false
    this.setDragArea(false)
  }

  protected override initEvent(): void {
    this.registerButtons(this.body)
    this.on(FuiEvents.TOUCH_BEGIN, (event: FuiEvent) => event.stopPropagation())
    // Some alerts have no backdrop that would keep taps from the battle below.
    this.body.on('touch-start', () => {})
    for (const name of Object.values(nameOfButton)) onClickInBattle(this.getPart(name), () => this.buttonTrigger(name))
  }

  override buttonTrigger(name: string, event?: FuiEvent): void {
    const answer = buttonOfName[name]
    if (answer === undefined) {
      if (name === 'btnClose') this.hide()
      return
    }
    event?.stopPropagation()
    // A second click on a dialog that is just closing must not buy or send twice.
    if (!this.isShowing || this.trHide?.playing) return
    this.hide()
    this.answer(answer)
  }

  /** Calls the callback, with the state of the check box if there is one. */
  protected answer(button: AlertBtnType): void {
    const hasBox = this.body.getController('bottomTip').selectedIndex === 2
    if (hasBox) answerCallback(this.callback, button, this.selectBox.selected)
    else answerCallback(this.callback, button)
  }

  // --- filling

  setData(text: TextValue, callback: CallBackVo | null = null, buttons?: AlertBtnType | null, fontSize?: number | null): this {
    this.callback = callback
    if (fontSize) this.fontSize(fontSize)
    return this.setContentText(text).setButtons(buttons)
  }

  setButtons(buttons?: AlertBtnType | null): this {
    const page = buttons ?? AlertBtnType.SURE
    return this.setPage('btnType', page >= 1 && page <= 3 ? page : 0)
  }

  setTitleText(title?: TextValue): this {
    this.frame.title = title
    const seal = this.body.findChild('titleSeal')
    if (seal) seal.visible = !!title
    return this
  }

  setContentText(text: TextValue): this {
    this.content.text = text
    return this
  }

  /** Fills places such as "{name}" in the message. */
  setContentVars(vars: Readonly<Record<string, TextValue>>): this {
    for (const [name, value] of Object.entries(vars)) this.content.setVar(name, value)
    this.content.flushVars()
    return this
  }

  fontSize(size: number): this {
    this.content.fontSize = size
    return this
  }

  changeCallback(callback: CallBackVo | null): this {
    this.callback = callback
    return this
  }

  /** The frame's own close button. */
  showClose(on: boolean): this {
    this.frame.showClose = on
    return this
  }

  /** The button that closes the window without calling the callback. */
  showCloseBtn(on: boolean): void {
    this.setPage('showCloseC', on)
  }

  /** Also sets the label of the check box. */
  setBottomTipText(text?: TextValue): this {
    this.getPart('txtBottomTip').text = text
    this.selectBox.title = text
    return this.setPage('bottomTip', !!text)
  }

  setShowSelectBox(on: boolean): this {
    return on ? this.setPage('bottomTip', 2) : this
  }

  get selectBox(): FuiButton {
    return this.getPart('selectedBox')
  }

  setBtnText(button: AlertBtnType, title: TextValue): this {
    const name = nameOfButton[button]
    if (name) this.getPart<FuiButton>(name).title = title
    return this
  }

  /** Without a width the usual one is used. */
  setWidth(width?: number | null): this {
    this.body.width = width || this.usualWidth
    return this
  }

  /** Space above and below the message. Without a value the usual one is used. */
  setPaddingVertical(top?: number | null, bottom: number | null | undefined = top): this {
    this.getPart('$contentPaddingTop').height = top ?? this.usualPadding[0]
    this.getPart('$contentPaddingBottom').height = bottom ?? this.usualPadding[1]
    return this
  }

  private getPart<T extends FuiObject>(name: string): T {
    return this.body.getChild<T>(name)
  }

  private setPage(controllerName: string, page: number | boolean): this {
    const controller = this.body.getController(controllerName)
    if (controller) controller.selectedIndex = page
    return this
  }

  // --- dragging

  setDragArea(on: boolean): this {
    const area = this.frame.dragArea
    if (area) area.touchable = on
    if (!on || this.dragArea) return this
    this.dragArea = area
    enableRootTouches(DRAG_FLAG)
    this.on(FuiEvents.POSITION_CHANGED, this.keepReachable, this)
    return this
  }

  private keepReachable(): void {
    const screen = GlobalValue.getScreenSize()
    const { width, body } = this
    const x = clamp(this.x, (-width * 2) / 3, screen.width - width / 3)
    const y = clamp(this.y, -body.y, screen.height - (MIN_VISIBLE_HEIGHT + body.y))
    this.setPosition(x, y)
    this.spreadModalLayer()
  }

  override dispose(): void {
    if (this.dragArea && !this.isDisposed) restoreRootTouches(DRAG_FLAG)
    super.dispose()
  }
}

function clamp(value: number, low: number, high: number): number {
  return Math.min(Math.max(value, low), high)
}
