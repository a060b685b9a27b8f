import { FUNCTION_SWITCH, LogId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { GlobalDefine } from '#framework/GlobalDefine'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MVCMgr } from '#framework/MVCMgr'
import { showIfSwitchedOff } from '#framework/ui/featureSwitches'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { UIInputText2 } from '#framework/ui/UIInputText2'
import { TAP_PAUSE } from '#modules/RoomModule/RoomDefine'
import { CMD } from '#net/CMD'
import { app } from '#platform/engine/App'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { CommConfig } from '#tables/readers/CommConfig'

/** A Chinese character counts two. */
const LONGEST_LINE = 40

/** The line under a room's seats. What is sent comes back from the server and flies across the screen. */
export class RoomChat {
  private readonly input: UIInputText2
  private sendTime = 0

  constructor(panel: FuiComponent) {
    this.input = panel.getChild('inputTxt')
    this.input.onTextChange = () => this.onTextChange()
    this.input.onEditingDidEnded = () => {
      this.input.text = StringUtil.filterEmoji(this.input.text)
    }
    this.input.onEditingReturn = () => this.sendBtnClick()
    panel.getChild('sendBtn').onClick(this.sendBtnClick, this)
    panel.getChild('speechToTextBtn').onClick(this.speechToTextBtnClick, this)
  }

  private onTextChange(): void {
    if (StringUtil.getLength(this.input.text) > LONGEST_LINE) {
      this.input.text = StringUtil.subChineseStr(this.input.text, LONGEST_LINE)
      Toasts.show('输入字数已达上限')
    }
    if (!app.isNative) this.input.requestFocus()
  }

  private sendBtnClick(): void {
    const { text } = this.input
    const tips = GameTextTipsMgr.getInstance()
    if (tips.checkGagSpeak() || showIfSwitchedOff(FUNCTION_SWITCH.CHAT)) return
    if (!text) Toasts.show('你还没输入内容，无法发送哦')
    else if (now() - this.sendTime < TAP_PAUSE) Toasts.show('消息发太快了，先缓缓哦')
    else if (MVCMgr.chatingProxy.checkRepeat(text)) tips.createAlert('这句重复了呦，说点别的吧')
    else this.send(text)
  }

  private send(text: string): void {
    this.sendTime = now()
    CMD.instance.operlog(LogId.Log_2227)
    ChatHandler.instance.roomChat(text, (code, _errMsg, result) => {
      if (this.input.isDisposed || this.input.text !== text) return
      if (code) {
        this.input.setSensitiveWord(result)
        return
      }
      this.input.text = ''
      MVCMgr.chatingProxy.checkGag(text)
    })
  }

  private speechToTextBtnClick(): void {
    if (GlobalValue.isWeb) Toasts.show(GlobalDefine.h5SpeechToTextTips)
    else if (!showIfSwitchedOff(FUNCTION_SWITCH.ROOM_VOICE)) {
      void OpenTarnApi.speechToText(CommConfig.inst.getTypeData('speechToTextTime')?.num, (text) => {
        this.input.text = text
        this.sendBtnClick()
      })
    }
  }
}
