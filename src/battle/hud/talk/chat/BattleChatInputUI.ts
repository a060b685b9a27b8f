import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { logAction, refuse } from '#battle/context/player'
import { checkSendable, sendOwnWords } from '#battle/hud/talk/chat/sending'
import { BattleChatChannel, LogId } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { app } from '#platform/engine/App'
import type { RawTouch } from '#platform/engine/input'
import type { TimerId } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { FuiTextInput } from '#platform/ui/FuiTextInput'
import { CommConfig } from '#tables/readers/CommConfig'

const CLOSING_MS = 250
const LINE_BREAKS = /[\r\n]/g

/** The line in which a player types a message. */
export class BattleChatInputUI extends FuiComponent {
  private _channel = BattleChatChannel.Camp
  private _closeTimerId: TimerId = 0
  private _isOpen = false
  private _sheet!: FuiComponent
  private _field!: FuiTextInput

  override onConstruct(): void {
    super.onConstruct()
    this._sheet = this.getChild('uiCom')
    this._field = this._sheet.getChild('txtInput')
    this._field.multiline = app.isNative
    this._field.node.on('editing-return', this.sendBarrage, this)
    this._field.node.on('text-changed', this.onTextChanged, this)
    this._field.node.on('touch-end', this.focus, this)
    this._sheet.getChild('btnOK').onClick(this.sendBarrage, this)
    this._sheet.getChild('btnClose').onClick(this.closeUI, this)
    this.node.on('touch-start', (touch: RawTouch) => touch.stopPropagation())
    FuiRoot.inst.node.on('touch-start', app.isNative ? this.closeForMobile : this.closeUI, this)
  }

  set channel(channel: BattleChatChannel) {
    this._channel = channel
  }

  /** Also brings back a box that is just closing. */
  init(): void {
    this.cancelClosing()
    this.getTransition('hide').stop()
    this._sheet.alpha = 1
    this._field.text = ''
    this._isOpen = this.visible = true
    CombatApi.scope.once(() => {
      this.focus()
      // Phones show an edit line of their own above the keyboard.
      if (app.isNative) this.visible = false
    })
  }

  sendBarrage(): void {
    if (!this._isOpen) return
    logAction(LogId.Log_1138)
    const text = this._field.text.replace(LINE_BREAKS, ' ').trim()
    if (!checkSendable(text)) return
    const limit = CommConfig.inst.barrageLengthLimit
    const isTooLong = StringUtil.getLength(text) > 2 * limit
    if (isTooLong) refuse(`最大输入字数${limit}个`)
    sendOwnWords(this._channel, isTooLong ? StringUtil.subChineseStr(text, 2 * limit) : text)
    this.closeUI()
  }

  closeUI(): void {
    if (!this._isOpen) return
    this._isOpen = false
    this._field.blur()
    this.getTransition('hide').play()
    this._closeTimerId = CombatApi.scope.once(() => this.closeForMobile(), CLOSING_MS)
  }

  /** Closes without the closing animation. */
  closeForMobile(): void {
    if (!this.parent) return
    this.cancelClosing()
    this._isOpen = false
    this._field.blur()
    this._field.text = ''
    this.removeFromParent()
  }

  override dispose(): void {
    this._isOpen = false
    this.cancelClosing()
    FuiRoot.inst.node.offOwner(this)
    super.dispose()
  }

  private focus(): void {
    if (this._isOpen) this._field.requestFocus()
  }

  /** The return key of a phone's keyboard arrives as a line break. */
  private onTextChanged(): void {
    if (!app.isNative || this._field.text.search(LINE_BREAKS) < 0) return
    this.sendBarrage()
    this._field.blur()
  }

  private cancelClosing(): void {
    if (this._closeTimerId) CombatApi.scope?.cancel(this._closeTimerId)
    this._closeTimerId = 0
  }
}

bindToBattleUi(BattleChatInputUI, BATTLE_UI, 'ChatInputUI')
