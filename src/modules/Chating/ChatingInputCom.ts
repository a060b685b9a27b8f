import { AlertBtnType, ChatingType, FUNCTION_SWITCH, GameModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { isSwitchedOff, showIfSwitchedOff, UNDER_MAINTENANCE } from '#framework/ui/featureSwitches'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { UIInputText2 } from '#framework/ui/UIInputText2'
import { ActivityCenterDisplayRule } from '#models/activity/ActivityCenterDisplayRule'
import type { Reply } from '#net/reply'
import { app } from '#platform/engine/App'
import { now } from '#platform/engine/time'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import type { LineCallback } from '#session/handlers/ChatHandler'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { CommConfig } from '#tables/readers/CommConfig'
import { askToCreate } from '#widgets/features/social/circles'

/** Display units: a Chinese character counts two. */
const LONGEST = 40
/** ms between two lines. */
const PAUSE = 3000
const STARS_FOR_WORLD = 7
const NEW_YEAR = { activityID: 43, greeting: '新年快乐' }

const chat = () => MVCMgr.chatingProxy

/** The input bar. Its text is kept in the chat model, so it outlives the window. */
export class ChatingInputCom extends MyFuiComponent {
  declare private field: UIInputText2
  private sendTime = Number.NEGATIVE_INFINITY
  /** What stood there when the window opened: a card's label or a draft. It is removed as a whole. */
  private promptStr = ''

  override onConstruct(): void {
    super.onConstruct()
    this.field = this.getChild('inputTxt')
    this.field.onTextChange = (text) => this.onTxtChange(text)
    this.field.onEditingReturn = () => this.onSendMsg()
  }

  initView(): void {
    this.promptStr = chat().inputCacheTxt
    this.write(this.promptStr)
  }

  /** Called only when no input method is composing. */
  private onTxtChange(typed: string): void {
    let text = typed
    if (this.promptStr && !typed.includes(this.promptStr)) {
      text = chat().inputCacheTxt.replace(this.promptStr, '')
      this.promptStr = ''
      chat().shareContent = null
    }
    text = StringUtil.replaceEmoji(text)
    if (StringUtil.getLength(text) > LONGEST) {
      text = StringUtil.subChineseStr(text, LONGEST)
      Toasts.show('输入字数已达上限')
    }
    this.write(text)
    if (app.isBrowser && text !== typed) this.field.requestFocus()
  }

  private write(text: string): void {
    chat().inputCacheTxt = text
    // Writing the same text again would move the caret.
    if (this.field.text !== text) this.field.text = text
  }

  /** A card whose label has gone out as plain words must not follow with a later line. */
  private resetInputTxt(): void {
    this.promptStr = ''
    chat().shareContent = null
    this.write('')
  }

  // --- sending

  private obstacleTo(text: string): string | undefined {
    const { humanStar, ghostStar } = GlobalValue.userInfo.getModeData(GameModeID.free)
    if (isSwitchedOff(FUNCTION_SWITCH.CHAT)) return UNDER_MAINTENANCE
    if (now() - this.sendTime <= PAUSE) return '消息发太快了，先缓缓哦'
    if (chat().tabType === ChatingType.WorldChannel && Math.max(humanStar, ghostStar) < STARS_FOR_WORLD) return '任意阵营自由赛等级达到云起4，才能发言哦'
    return text ? undefined : '你还没输入内容，无法发送哦'
  }

  @Click('sendBtn')
  onSendMsg(): void {
    const { text } = this.field
    const tips = GameTextTipsMgr.getInstance()
    if (tips.checkGagSpeak()) return
    const obstacle = this.obstacleTo(text)
    if (obstacle) Toasts.show(obstacle)
    else if (!chat().shareContent && chat().checkRepeat(text)) tips.createAlert('这句重复了呦，说点别的吧', AlertBtnType.SURE)
    else {
      this.sendTime = now()
      this.send(text)
    }
  }

  private send(text: string): void {
    const { tabType, curCircleInfo } = chat()
    const done: LineCallback = (code, errMsg, result) => this.onSent(text, code, errMsg, result)
    if (tabType === ChatingType.WorldChannel) {
      if (this.showWorldShareContent(text)) ChatHandler.instance.worldChat(text, done)
    } else if (tabType === ChatingType.PrivateChannel) {
      showPrivateShareContent(text)
      void chat().sendPrivateChat(text, done)
    } else if (tabType === ChatingType.RoomChannel) ChatHandler.instance.roomChat(text, done)
    else if (tabType === ChatingType.LittleCircle) {
      if (curCircleInfo) ChatHandler.instance.circleChat(curCircleInfo.circleID, text, done)
      else if (chat().myJoinCircleInfoList.length === 0) askToCreate()
    }
  }

  /** If the player has typed something new meanwhile, it stays. */
  private onSent(text: string, code: number, errMsg: string | undefined, words: Reply['result']): void {
    if (code && !words && errMsg) Toasts.show(errMsg)
    if (this.isDisposed || this.field.text !== text) return
    if (code) this.field.setSensitiveWord(words)
    else {
      this.resetInputTxt()
      chat().checkGag(text)
    }
  }

  /** Sends a card that waits first. false: there is no text to send beside it. */
  private showWorldShareContent(text: string): boolean {
    const card = chat().shareContent
    if (!card) return true
    ChatHandler.instance.shareWorldChat({ ...card, content: this.promptStr })
    chat().shareContent = null
    if (text !== this.promptStr) return true
    this.resetInputTxt()
    return false
  }

  @Click('speedToTextBtn')
  onSpeedToText(): void {
    if (showIfSwitchedOff(FUNCTION_SWITCH.CHAT)) return
    void OpenTarnApi.speechToText(Number(CommConfig.inst.getTypeData('speechToTextTime')?.num), (text) => {
      if (this.isDisposed) return
      this.promptStr = ''
      chat().shareContent = null
      this.onTxtChange(text)
      this.onSendMsg()
    })
  }
}

/** A greeting counts for the New Year's activity. */
function showPrivateShareContent(text: string): void {
  const { selectedChatUserId: userID } = chat()
  const row = userID && text.includes(NEW_YEAR.greeting) ? ActivityConfig.inst.getTypeData(NEW_YEAR.activityID, false) : null
  if (row && !row.isExpired && ActivityCenterDisplayRule.passes(row.displayRule, row))
    void ActivityHandler.instance.doActivity(NEW_YEAR.activityID, 'share', { userID })
}
