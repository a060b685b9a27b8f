/*
 * Takes typed or spoken text for a room's chat, checks and sends it, and hands the reply to the
 * ChatLine that owns the input field. The return key, the send button and speech all end in
 * sendBtnClick, so the same checks hold for each. The room id noted by enterRoom keeps one room's
 * words out of the next, so roomProxy must already hold the new room when enterRoom is called.
 */
import { FUNCTION_SWITCH, LogId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { GlobalDefine } from '#framework/GlobalDefine'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MVCMgr } from '#framework/MVCMgr'
import { showIfSwitchedOff } from '#framework/ui/featureSwitches'
import { Toasts } from '#framework/ui/Toasts'
import type { UIInputText2 } from '#framework/ui/UIInputText2'
import { TAP_PAUSE_MS } from '#modules/RoomModule/RoomDefine'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import { ChatLine, checkGagSoon, LINE_TEXTS, whenKnown } from '#widgets/features/social/ChatLine'

/** The chat line under a room's seats. The server sends each message back, and it then flies across the screen. */
export class RoomChat {
  private readonly line: ChatLine
  private roomId = 0

  constructor(panel: FuiComponent) {
    const input = panel.getChild<UIInputText2>('inputTxt')
    this.line = new ChatLine(input, undefined, StringUtil.filterEmoji)
    input.onTextChange = (text) => this.line.write(text)
    input.onEditingReturn = () => this.sendBtnClick()
    panel.getChild('sendBtn').onClick(this.sendBtnClick, this)
    panel.getChild('speechToTextBtn').onClick(this.speechToTextBtnClick, this)
  }

  /** A draft isn't meant for the members of another room. */
  enterRoom(): void {
    const { roomId } = MVCMgr.roomProxy
    if (roomId !== this.roomId) this.line.field.text = ''
    this.roomId = roomId
  }

  /** Gives the reply's code, or 0 if nothing was sent or the line was changed meanwhile. */
  sendBtnClick(): Promise<number> {
    const { text } = this.line.field
    // Empty text, or a send too soon after another, is refused before anything is logged or sent.
    if (!this.line.checkCanSend([!text && LINE_TEXTS.empty, this.line.isTooSoon(TAP_PAUSE_MS) && LINE_TEXTS.tooSoon])) return Promise.resolve(0)
    CMD.instance.operlog(LogId.Log_2227)
    return new Promise((resolve) => {
      const done = whenKnown(text, (code = 0, ...answer) => {
        const { field } = this.line
        // Compared before showAnswer, which may change the field itself and would then make an
        // untouched line look edited.
        const isSame = !field.isDisposed && field.text === text
        if (this.line.showAnswer(text, code, ...answer)) checkGagSoon(text)
        resolve(isSame ? code : 0)
      })
      ChatHandler.instance.roomChat(text, done)
    })
  }

  speechToTextBtnClick(): void {
    if (GlobalValue.isWeb) Toasts.show(GlobalDefine.h5SpeechToTextTips)
    else if (!showIfSwitchedOff(FUNCTION_SWITCH.ROOM_VOICE)) {
      const { roomId } = this
      void OpenTarnApi.speechToText(CommConfig.inst.getTypeData('speechToTextTime')?.num, (text) => {
        // Recognition takes a while, and words spoken in one room must not be sent to another that
        // the player has entered since.
        if (roomId !== MVCMgr.roomProxy.roomId) return
        this.line.write(text)
        this.sendBtnClick()
      })
    }
  }
}
