import { ChatContentType, ChatingType, ComplainBeType, FrameType, GradeType, ShareType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ChatMessage } from '#models/vo/chat'
import type { ConveneMsgCom } from '#modules/Chating/rows/ConveneMsgCom'
import { reportContext } from '#modules/Chating/rows/reportContext'
import { ShareAchCom } from '#modules/Chating/share/ShareAchCom'
import { ShareActivityCom } from '#modules/Chating/share/ShareActivityCom'
import { ShareEquipDegreeCom } from '#modules/Chating/share/ShareEquipDegreeCom'
import { ShareTitleCom } from '#modules/Chating/share/ShareTitleCom'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { FuiClass } from '#platform/ui/kinds'
import { CommConfig } from '#tables/readers/CommConfig'
import { FrameConfig } from '#tables/readers/FrameConfig'
import { oneLine } from '#widgets/features/profile/playerName'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import { openCard, showGrade, showName, shownGrades, showSex } from '#widgets/features/social/players'
import { selectPage } from '#widgets/selectPage'

/** Pages of "type". */
enum LineType {
  text = 0,
  convene = 2,
  hidden,
  notice,
  share,
}

/** `hide` of a line that not even its sender sees. */
const HIDDEN_FROM_ALL = 2
/** The server sends no longer lines. The limit keeps the row small if another server does. */
const MAX_LENGTH = 200
const WHITE = '#FFFFFF'

/** Distance of name and text from the edge, where the avatar is. A line is at least as high as the avatar. */
const INDENT = { own: 88, other: 98 }
const MIN_HEIGHT = 88
const HEADER_GAP = 8
const BUBBLE = { padding: 18, height: 50, minWidth: 56 }

const CARDS: Readonly<Record<number, [item: string, cls: FuiClass<ShareCardView>] | undefined>> = {
  [ShareType.TITLE]: ['ShareTitleCom', ShareTitleCom],
  [ShareType.ACHIEVEMENT]: ['ShareAchCom', ShareAchCom],
  [ShareType.EQUIP]: ['ShareEquipDegreeCom', ShareEquipDegreeCom],
  [ShareType.ACTIVITY]: ['ShareActivityCom', ShareActivityCom],
}

type ShareCardView = FuiComponent & { initData(message: ChatMessage): void }

/** A line of the world or the room: words, a team call, a card or a notice. It is as high as what it shows. */
export class WorldItemCom extends PlayerRow {
  private iconCom!: FuiComponent
  private name1Txt!: FuiTextField
  private name2Txt!: FuiTextField
  private gender!: FuiComponent
  private worldGrade!: FuiComponent
  private fiveInfoCom!: FuiComponent
  private judgeInfoCom!: FuiComponent
  private txtFiveGrade!: FuiTextField
  private txtJudgeGrade!: FuiTextField
  private txtLeft!: FuiComponent
  private txtRight!: FuiComponent
  private convLeft!: ConveneMsgCom
  private convRight!: ConveneMsgCom
  private shareBox!: FuiComponent
  private complain!: FuiButton
  private comNotice!: FuiComponent
  private txtNoticeContent!: FuiTextField

  declare protected message: ChatMessage
  private channel = ChatingType.WorldChannel
  private readonly cards = new Map<string, ShareCardView>()

  // --- what differs by channel

  protected get senderID(): string {
    return this.message.userID ?? ''
  }

  /** All lines of the channel. */
  protected get lines(): readonly ChatMessage[] {
    return this.channel === ChatingType.RoomChannel ? MVCMgr.chatingProxy.roomDataList : MVCMgr.chatingProxy.worldDataList
  }

  // --- filling

  initData(message: ChatMessage, channel: ChatingType): void {
    this.message = message
    this.channel = channel
    const isOwn = isMe(this.senderID)
    const lineType = lineTypeOf(message, isOwn)
    selectPage(this, 'type', lineType)
    selectPage(this, 'state', isOwn)
    if (lineType === LineType.notice) {
      this.height = this.showNotice()
      return
    }
    this.setChatData(isOwn)
    const body = this.showBody(lineType, isOwn)
    this.height = Math.max(MIN_HEIGHT, body ? body.y + body.height : 0)
  }

  private showBody(lineType: LineType, isOwn: boolean): FuiObject | undefined {
    if (lineType === LineType.text) return this.showWords(isOwn)
    if (lineType === LineType.share) return this.setShareCom(isOwn)
    if (lineType !== LineType.convene) return undefined
    const card = isOwn ? this.convRight : this.convLeft
    card.setContent(this.message)
    return card
  }

  /** The player's own lines show his present frames, not those that he had when he wrote them. */
  private framesOf(isOwn: boolean): Pick<ChatMessage, 'headFrameID' | 'chatFrameID' | 'chatContentFrameID'> {
    return isOwn ? GlobalValue.userInfo : this.message
  }

  /** Avatar, name, sex and grades, from the sender's side inwards. */
  private setChatData(isOwn: boolean): void {
    const { message } = this
    const { displayType, humanStar, ghostStar } = shownGrades(message)
    const name = isOwn ? this.name2Txt : this.name1Txt
    this.showHead(this.iconCom, { headFrameID: this.framesOf(isOwn).headFrameID, avatar: message.avatar, noble: message.noble })
    showName(name, message)
    showSex(this.gender, message.sex, 'gender')
    this.txtFiveGrade.text = showGrade(this.fiveInfoCom, GradeType.FiveEle, humanStar, displayType)?.name
    this.txtJudgeGrade.text = showGrade(this.judgeInfoCom, GradeType.Judge, ghostStar, displayType)?.name

    name.ensureSize()
    const gradesWidth = this.txtJudgeGrade.x + this.txtJudgeGrade.textWidth
    const widths = [name.width, message.sex ? this.gender.width : 0, gradesWidth]
    let next = isOwn ? INDENT.own : INDENT.other
    for (const [i, part] of [name, this.gender, this.worldGrade].entries()) {
      part.x = isOwn ? this.width - next - widths[i] : next
      next += widths[i] + HEADER_GAP
    }
  }

  /** The text field keeps its width, so that the text is laid out only once. The bubble gets the size of the text. */
  private showWords(isOwn: boolean): FuiObject {
    const { chatFrameID, chatContentFrameID } = this.framesOf(isOwn)
    const bubble = isOwn ? this.txtRight : this.txtLeft
    const words = bubble.getChild<FuiTextField>('msgTxt')
    const frame = bubble.getChild<FuiComponent>('chatIcomCom')
    const colorRow = chatContentFrameID ? FrameConfig.inst.getTypeData(chatContentFrameID, false) : null
    words.text = oneLine(StringUtil.firstChars(this.message.content ?? '', MAX_LENGTH))
    words.color = colorRow?.color ? colorRow.ccColor : WHITE
    const width = Math.max(BUBBLE.minWidth, Math.ceil(words.textWidth) + 2 * BUBBLE.padding)
    const height = Math.max(BUBBLE.height, Math.ceil(words.textHeight) + 2 * words.y)
    bubble.setSize(width, height)
    frame.setSize(width, height)
    bubble.x = isOwn ? this.width - INDENT.own - width : INDENT.other
    this.complain.x = INDENT.other + width
    this.showFrame(frame, FrameType.Chat, chatFrameID)
    return bubble
  }

  /** Only the server and the client itself write notices, so they may hold tags. */
  private showNotice(): number {
    const words = this.txtNoticeContent
    words.text = this.message.content
    this.comNotice.height = Math.max(this.comNotice.initHeight, Math.ceil(words.textHeight) + 2 * words.y)
    return this.comNotice.y + this.comNotice.height
  }

  private setShareCom(isOwn: boolean): FuiObject {
    const { shareBox } = this
    const [item, cls] = CARDS[this.message.shareType ?? 0] ?? []
    for (const card of this.cards.values()) card.visible = false
    if (!item) return shareBox
    const card = this.cards.get(item) ?? shareBox.addChild(FuiPackage.create(UIDefine.Chating, item, cls)!)
    this.cards.set(item, card)
    card.visible = true
    card.x = isOwn ? shareBox.width - card.width : 0
    card.initData(this.message)
    return shareBox
  }

  // --- taps

  @Click('iconCom')
  onIconClick(): void {
    const { content, createTime } = this.message
    openCard({ userID: this.senderID, content, contentTime: createTime, from: UIDefine.Chating })
  }

  @Click('complain')
  onComplainClick(): void {
    const { userName, content, createTime: contentTime } = this.message
    const context = reportContext(this.lines, this.message, CommConfig.inst.complainPrev, CommConfig.inst.complainAfter)
    ModuleMgr.openModule(UIDefine.Complain, true, { userID: this.senderID, userName, content, context, beType: ComplainBeType.PLAYER, contentTime })
  }

  @Click('comNotice')
  onNoticeClick(): void {
    if (this.message.chatType === ChatContentType.FRIENDWIN) ModuleMgr.openModule(UIDefine.Chating, true, { type: ChatingType.WinChannel })
  }
}

function lineTypeOf({ chatType, hide = 0 }: ChatMessage, isOwn: boolean): LineType {
  if (chatType === ChatContentType.NOTICE || chatType === ChatContentType.FRIENDWIN) return LineType.notice
  if (chatType === ChatContentType.SHARE) return LineType.share
  if (hide === HIDDEN_FROM_ALL || (hide && !isOwn)) return LineType.hidden
  return chatType === ChatContentType.CONVENE ? LineType.convene : LineType.text
}
