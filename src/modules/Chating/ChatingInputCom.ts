import { ActivityId, ChatingType, FUNCTION_SWITCH, GameModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { showIfSwitchedOff } from '#framework/ui/featureSwitches'
import type { UIInputText2 } from '#framework/ui/UIInputText2'
import { ActivityCenterDisplayRule } from '#models/activity/ActivityCenterDisplayRule'
import { REFUSED } from '#net/reply'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { CommConfig } from '#tables/readers/CommConfig'
import { ChatLine, checkGagSoon, LINE_TEXTS, whenKnown } from '#widgets/features/social/ChatLine'
import { askToCreate } from '#widgets/features/social/circles'

/** Pause between two lines. */
const LINE_PAUSE_MS = 3000
const MIN_STARS_FOR_WORLD = 7
const NEW_YEAR_GREETING = '新年快乐'

const chat = () => MVCMgr.chatingProxy

/** The input bar. Its text is kept in the chat model, so it outlives the window, and is shown only where it was written. */
export class ChatingInputCom extends MyFuiComponent {
  declare private line: ChatLine
  /** The text that was there when the window opened: the label of a card, or a draft. If one character is deleted, all of it goes. */
  private promptStr = ''
  /** Whose line the field holds. */
  private shownFor = ''

  override onConstruct(): void {
    super.onConstruct()
    const field = this.getChild<UIInputText2>('inputTxt')
    this.line = new ChatLine(field)
    field.onTextChange = (text) => this.onTxtChange(text)
    field.onEditingReturn = () => this.onSendMsg()
  }

  initView(): void {
    this.promptStr = chat().inputCacheTxt
    this.showDraft()
  }

  /** Called every frame, because a partner or circle also changes by itself. */
  followAddressee(): void {
    if (this.addressee === this.shownFor) return
    // Or the rest of the sentence would reach somebody else.
    if (this.shownFor) this.line.field.inputTxt.blur()
    this.showDraft()
  }

  private showDraft(): void {
    const model = chat()
    this.shownFor = this.addressee
    model.inputAddressee ||= this.shownFor
    this.line.field.text = model.inputAddressee === this.shownFor ? model.inputCacheTxt : ''
  }

  /** Called only when no input method is composing. */
  private onTxtChange(typed: string): void {
    // Takes the place of what waited for somebody else.
    if (chat().inputAddressee !== this.shownFor) this.resetDraft()
    chat().inputAddressee = this.shownFor
    let text = typed
    if (this.promptStr && !typed.includes(this.promptStr)) {
      text = chat().inputCacheTxt.replace(this.promptStr, '')
      this.promptStr = ''
      chat().shareContent = null
    }
    chat().inputCacheTxt = this.line.write(text)
  }

  /** Also drops a card that waits, because it must not be sent with a later line. */
  private resetDraft(): void {
    this.promptStr = chat().inputCacheTxt = ''
    chat().shareContent = null
  }

  private resetInputTxt(): void {
    this.resetDraft()
    if (!this.isDisposed) this.line.field.text = ''
  }

  // --- sending

  /** Whom a line reaches now; "": nobody. */
  private get addressee(): string {
    const { tabType, selectedChatUserId, curCircleInfo } = chat()
    if (tabType === ChatingType.WorldChannel) return 'world'
    if (tabType === ChatingType.RoomChannel) return `room ${MVCMgr.roomProxy.roomId}`
    if (tabType === ChatingType.PrivateChannel) return selectedChatUserId && `player ${selectedChatUserId}`
    return tabType === ChatingType.LittleCircle && curCircleInfo ? `circle ${curCircleInfo.circleID}` : ''
  }

  /** Writing in the world channel takes a minimum of stars. */
  private get isBeginnerInWorld(): boolean {
    const { humanStar, ghostStar } = GlobalValue.userInfo.getModeData(GameModeID.free)
    return chat().tabType === ChatingType.WorldChannel && Math.max(humanStar, ghostStar) < MIN_STARS_FOR_WORLD
  }

  @Click('sendBtn')
  onSendMsg(): void {
    this.followAddressee()
    const { text } = this.line.field
    const obstacles = [
      this.line.isTooSoon(LINE_PAUSE_MS) && LINE_TEXTS.tooSoon,
      this.isBeginnerInWorld && '任意阵营自由赛等级达到云起4，才能发言哦',
      !text && LINE_TEXTS.empty,
    ]
    if (this.line.checkCanSend(obstacles, !!chat().shareContent)) this.send(text)
  }

  /** `done` is also called for a line that isn't sent after all, or it would count as said. */
  private send(text: string): void {
    const { tabType, curCircleInfo } = chat()
    const { shownFor } = this
    const done = whenKnown(text, (code, ...reason) => {
      // He may be looking at another channel by now.
      const isUnchanged = chat().inputAddressee === shownFor && chat().inputCacheTxt === text
      this.line.showAnswer(text, code, ...reason)
      if (code || !isUnchanged) return
      this.resetInputTxt()
      checkGagSoon(text)
    })
    if (tabType === ChatingType.WorldChannel) {
      if (this.showWorldShareContent(text)) ChatHandler.instance.worldChat(text, done)
      else done(0)
    } else if (tabType === ChatingType.PrivateChannel) {
      showPrivateShareContent(text)
      void chat().sendPrivateChat(text, done)
    } else if (tabType === ChatingType.RoomChannel) ChatHandler.instance.roomChat(text, done)
    else if (curCircleInfo) ChatHandler.instance.circleChat(curCircleInfo.circleID, text, done)
    else {
      done(REFUSED)
      if (tabType === ChatingType.LittleCircle && chat().myJoinCircleInfoList.length === 0) askToCreate()
    }
  }

  /** Sends the card that waits, if there is one. false: there is no further text to send. */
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
    const { addressee } = this
    void OpenTarnApi.speechToText(Number(CommConfig.inst.getTypeData('speechToTextTime')?.num), (text) => {
      // While he spoke, the player may have been sent out of the circle that should hear it.
      if (this.isDisposed || addressee !== this.addressee) return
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
  const row = userID && text.includes(NEW_YEAR_GREETING) ? ActivityConfig.inst.getTypeData(ActivityId.NewYear, false) : null
  if (row && !row.isExpired && ActivityCenterDisplayRule.passes(row.displayRule, row))
    void ActivityHandler.instance.doActivity(ActivityId.NewYear, 'share', { userID })
}
