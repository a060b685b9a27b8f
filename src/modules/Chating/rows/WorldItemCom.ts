/*
 * Fills one chat row from a message and answers the taps on it. `initData` keeps the message and
 * its channel, asks `lineTypeOf` which page applies, and then fills only what that page needs:
 * notice text, speech bubble, team call or share card. The taps on the head, the complaint button
 * and the notice read the kept message, so a row has to be filled before it is tapped. Whether the
 * sender is the player decides between the right and left parts and, through `framesOf`, whose
 * frames are drawn. Share cards are made on first use and kept for later messages in the same row.
 */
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
import { ShareAchCom } from '#modules/Chating/share/ShareAchCom'
import { ShareActivityCom } from '#modules/Chating/share/ShareActivityCom'
import type { ShareCard } from '#modules/Chating/share/ShareCard'
import { ShareEquipDegreeCom } from '#modules/Chating/share/ShareEquipDegreeCom'
import { ShareTitleCom } from '#modules/Chating/share/ShareTitleCom'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { FuiClass } from '#platform/ui/kinds'
import { Tagged } from '#platform/ui/text/Tagged'
import { isNotice } from '#session/rules/notices'
import { CommConfig } from '#tables/readers/CommConfig'
import { FrameConfig } from '#tables/readers/FrameConfig'
import { reportContext } from '#widgets/barrage/reportContext'
import { oneLine, showName } from '#widgets/features/profile/playerName'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import { openCard, shownGrades, showSex } from '#widgets/features/social/players'
import { CommHelper } from '#widgets/ranks/CommHelper'
import { GradeInfoCom } from '#widgets/ranks/GradeInfoCom'
import { selectPage } from '#widgets/selectPage'

/** Pages of "type". */
enum LineType {
  text = 0,
  /**
   * The explicit 2 skips page 1, and the members below count on from it: hidden is 3, notice 4 and
   * share 5. Inserting a member here would shift the pages after it.
   */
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

/**
 * The item name is both what the package creates and the key under which the row keeps the card. A
 * share type without an entry yields undefined, which `setShareCom` turns into a box with no
 * visible card.
 */
const CARDS: Readonly<Record<number, [item: string, cls: FuiClass<ShareCard>] | undefined>> = {
  [ShareType.TITLE]: ['ShareTitleCom', ShareTitleCom],
  [ShareType.ACHIEVEMENT]: ['ShareAchCom', ShareAchCom],
  [ShareType.EQUIP]: ['ShareEquipDegreeCom', ShareEquipDegreeCom],
  [ShareType.ACTIVITY]: ['ShareActivityCom', ShareActivityCom],
}

/** A line of the world or the room: words, a team call, a card or a notice. */
export class WorldItemCom extends PlayerRow {
  private iconCom!: FuiComponent
  private name1Txt!: FuiTextField
  private name2Txt!: FuiTextField
  private gender!: FuiComponent
  private fiveInfoCom!: FuiComponent
  private judgeInfoCom!: FuiComponent
  private txtLeft!: FuiComponent
  private txtRight!: FuiComponent
  private convLeft!: ConveneMsgCom
  private convRight!: ConveneMsgCom
  private shareBox!: FuiComponent
  private txtNoticeContent!: FuiTextField

  /**
   * `declare` emits no field, so construction puts no undefined here; `initData` assigns the
   * value.
   */
  declare protected message: ChatMessage
  private channel = ChatingType.WorldChannel
  /**
   * Holds at most one card for each item name in `CARDS`, so refilling a row with the same kind of
   * share creates nothing new.
   */
  private readonly cards = new Map<string, ShareCard>()

  // --- what differs by channel

  protected get senderID(): string {
    return this.message.userID ?? ''
  }

  /** All lines of the channel. */
  protected get lines(): readonly ChatMessage[] {
    // Every channel other than the room falls back to the world list.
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
      // A notice fills nothing but its text. The early return leaves head, names, grades and
      // bubble as the previous message set them.
      this.txtNoticeContent.text = Tagged.of(message.content)
      return
    }
    this.setChatData(isOwn)
    if (lineType === LineType.text) this.showWords(isOwn, message.content)
    // Some packages tell inside the bubble that the line is hidden.
    if (lineType === LineType.hidden) this.showWords(isOwn)
    if (lineType === LineType.convene) this.showCall(isOwn)
    if (lineType === LineType.share) this.setShareCom(isOwn)
  }

  /** The player's own lines show his present frames, not those that he had when he wrote them. */
  private framesOf(isOwn: boolean): Pick<ChatMessage, 'headFrameID' | 'chatFrameID' | 'chatContentFrameID'> {
    return isOwn ? GlobalValue.userInfo : this.message
  }

  private setChatData(isOwn: boolean): void {
    const { message } = this
    // One result feeds both grades, so the human and the ghost side are drawn with the same
    // display type.
    const { displayType, humanStar, ghostStar } = shownGrades(message)
    this.showHead(this.iconCom, { headFrameID: this.framesOf(isOwn).headFrameID, avatar: message.avatar, noble: message.noble })
    showName(this.name1Txt, message)
    showName(this.name2Txt, message)
    showSex(this.gender, message.sex, 'gender')
    gradeIn(this.fiveInfoCom).setData(GradeType.FiveEle, humanStar, 1, displayType)
    gradeIn(this.judgeInfoCom).setData(GradeType.Judge, ghostStar, 1, displayType)
  }

  /**
   * Hidden lines come here without `content`. The text is still assigned, from an empty string, so
   * that words of an earlier message don't remain in a reused row.
   */
  private showWords(isOwn: boolean, content?: string): void {
    const { chatContentFrameID } = this.framesOf(isOwn)
    const bubble = isOwn ? this.txtRight : this.txtLeft
    const words = bubble.getChild<FuiTextField>('msgTxt')
    // A frame ID of 0 or none skips the table, and the words are white, as they are when the row
    // found has no color.
    const colorRow = chatContentFrameID ? FrameConfig.inst.getTypeData(chatContentFrameID, false) : null
    // Shortened before it is put on one line, so `oneLine` never gets the full length of an
    // oversized message.
    words.text = oneLine(StringUtil.firstChars(content ?? '', MAX_LENGTH))
    words.color = colorRow?.color ? colorRow.ccColor : WHITE
    this.setChatIcon(bubble, isOwn)
  }

  private showCall(isOwn: boolean): void {
    const card = isOwn ? this.convRight : this.convLeft
    card.setContent(this.message)
    this.setChatIcon(card, isOwn)
  }

  /** The sender's speech bubble. Cards of team calls may have a place for it, too, but keep it hidden. */
  private setChatIcon(body: FuiComponent, isOwn: boolean): void {
    // The holder is optional: a body without one simply gets no frame.
    const holder = body.findChild<FuiComponent>('chatIcomCom')
    if (holder) this.showFrame(holder, FrameType.Chat, this.framesOf(isOwn).chatFrameID)
  }

  private setShareCom(isOwn: boolean): void {
    const { shareBox } = this
    // A message without a share type is looked up as 0. The empty array keeps the destructuring
    // from failing when the table has no entry.
    const [item, cls] = CARDS[this.message.shareType ?? 0] ?? []
    // Cards that the package has put there aren't anybody's.
    if (this.cards.size === 0) shareBox.removeChildren(0, -1, true)
    // Hiding all cards first means that at most one is visible afterwards, and none if the share
    // type is unknown.
    for (const card of this.cards.values()) card.visible = false
    if (!item) return
    const card = this.cards.get(item) ?? shareBox.addChild(FuiPackage.create(UIDefine.Chating, item, cls)!)
    this.cards.set(item, card)
    card.visible = true
    // Own cards end at the right edge: in a box 500 wide, a card 320 wide starts at 180. Cards of
    // others start at 0.
    card.x = isOwn ? shareBox.width - card.width : 0
    // Must follow `visible = true`, because cards such as `ShareTitleCom` set their own visibility
    // here and hide themselves if their table has no row for the message.
    card.initData(this.message)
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
    // The surrounding lines come from the list of the channel for which the row was last filled,
    // as it is at the moment of the tap.
    const context = reportContext(this.lines, this.message, CommConfig.inst.complainPrev, CommConfig.inst.complainAfter)
    ModuleMgr.openModule(UIDefine.Complain, true, { userID: this.senderID, userName, content, context, beType: ComplainBeType.PLAYER, contentTime })
  }

  @Click('comNotice')
  onNoticeClick(): void {
    // Only notices of a friend's win lead anywhere; a tap on another notice does nothing.
    if (this.message.chatType === ChatContentType.FRIENDWIN) ModuleMgr.openModule(UIDefine.Chating, true, { type: ChatingType.WinChannel })
  }
}

/**
 * Looks for a grade component among the children before asking for a new one, because rows are
 * refilled with other messages.
 */
function gradeIn(holder: FuiComponent): GradeInfoCom {
  return holder.children.find((child) => child instanceof GradeInfoCom) ?? CommHelper.setGradeInfo(holder)
}

/**
 * The order of the checks decides. Notices and shares are settled before `hide` is read, so it has
 * no effect on them. For the rest, `hide` 1 shows the line to its sender and hides it from others,
 * while 2 hides it from both. A hidden team call is therefore `hidden`, not `convene`.
 */
function lineTypeOf(line: ChatMessage, isOwn: boolean): LineType {
  const { chatType, hide = 0 } = line
  if (isNotice(line)) return LineType.notice
  if (chatType === ChatContentType.SHARE) return LineType.share
  if (hide === HIDDEN_FROM_ALL || (hide && !isOwn)) return LineType.hidden
  return chatType === ChatContentType.CONVENE ? LineType.convene : LineType.text
}
