import type { StopListening } from '#battle/context/BattleScope'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { logAction, refuse } from '#battle/context/player'
import { checkSendable, sendOwnWords } from '#battle/hud/talk/chat/sending'
import { BattleChatChannel, LogId } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import type { RawTouch } from '#platform/engine/input'
import type { TimerId } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextInput } from '#platform/ui/FuiTextInput'
import { CommConfig } from '#tables/readers/CommConfig'

const CLOSING_MS = 250
const LINE_BREAKS = /[\r\n]/g

/** Tells the player if something is lost. */
function cutToLimit(text: string): string {
  const limit = CommConfig.inst.barrageLengthLimit
  const fitting = StringUtil.subChineseStr(text, 2 * limit)
  if (fitting !== text) refuse(`最大输入字数${limit}个`)
  return fitting
}

/** The line in which a player types a message. */
export class BattleChatInputUI extends FuiComponent {
  private _channel = BattleChatChannel.Camp
  private closeTimerId: TimerId = 0
  /** Set only while the line is open: stops listening for touches beside it. */
  private stopWatching: StopListening | null = null
  private sheet!: FuiComponent
  private field!: FuiTextInput

  override onConstruct(): void {
    super.onConstruct()
    this.sheet = this.getChild('uiCom')
    this.field = this.sheet.getChild('txtInput')
    // Only then does the return key send.
    this.field.multiline = false
    this.field.node.on('editing-return', this.sendBarrage, this)
    this.field.node.on('text-changed', this.onTextChanged, this)
    this.field.node.on('touch-end', this.focus, this)
    this.sheet.getChild('btnOK').onClick(this.sendBarrage, this)
    this.sheet.getChild('btnClose').onClick(this.closeUI, this)
    this.node.on('touch-start', (touch: RawTouch) => touch.stopPropagation())
  }

  set channel(channel: BattleChatChannel) {
    this._channel = channel
  }

  /** Also brings back a box that is just closing. */
  init(): void {
    this.cancelClosing()
    // Back to its first picture: the last closing may have moved or hidden any part.
    const closing = this.getTransition('hide')
    closing.play()
    closing.stop(false)
    this.field.text = ''
    this.visible = true
    this.stopWatching?.()
    this.stopWatching = CombatApi.scope.onTouchBeside([this.node], 'end', () => this.closeUI())
    // At once, because iPhones show the keyboard only for a field that begins during a touch.
    this.focus()
  }

  sendBarrage(): void {
    if (!this.stopWatching) return
    logAction(LogId.Log_1138)
    const text = this.field.text.replace(LINE_BREAKS, ' ').trim()
    if (!checkSendable(text)) {
      // At once after a touch on the button, which has ended the typing; the return key only ends it right after this.
      this.focus()
      CombatApi.scope.once(() => this.focus(), 1)
      return
    }
    sendOwnWords(this._channel, cutToLimit(text))
    this.closeUI()
  }

  closeUI(): void {
    if (!this.stopWatching) return
    this.end()
    this.getTransition('hide').play()
    this.closeTimerId = CombatApi.scope.once(() => this.closeForMobile(), CLOSING_MS)
  }

  /** Closes without the closing animation. */
  closeForMobile(): void {
    if (!this.parent) return
    this.cancelClosing()
    this.end()
    this.field.text = ''
    this.removeFromParent()
  }

  override dispose(): void {
    this.end()
    this.cancelClosing()
    super.dispose()
  }

  private end(): void {
    this.stopWatching?.()
    this.stopWatching = null
    this.field.blur()
  }

  private focus(): void {
    if (this.stopWatching) this.field.requestFocus()
  }

  private onTextChanged(): void {
    this.field.text = cutToLimit(this.field.text)
  }

  private cancelClosing(): void {
    if (this.closeTimerId) CombatApi.scope?.cancel(this.closeTimerId)
    this.closeTimerId = 0
  }
}

bindToBattleUi(BattleChatInputUI, BATTLE_UI, 'ChatInputUI')
