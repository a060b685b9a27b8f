/*
 * Draws a team call as a card and joins the team on a tap. setContent stores the call, writes the
 * requirement, the seats, the text and the title from the last battle, and leaves the role, skin
 * and grade to showSender. onJoin works from the stored call, so the card must have been filled
 * before. Because another client supplies the fields, many are converted or given a default before
 * they are shown.
 */
import { ConveneShowType, DISPLAY_TYPE, enterTeamRoomType, GameModeID, GradeSubType, GradeType, RoleType } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { ladderOfCall } from '#models/chat/conveneRule'
import { DanModel } from '#models/DanModel'
import type { ChatMessage } from '#models/vo/chat'
import { showSkinPortrait } from '#modules/Chating/rows/skinPortrait'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { BattleTitleConfig } from '#tables/readers/BattleTitleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { oneLine } from '#widgets/features/profile/playerName'
import { calledTeam } from '#widgets/features/social/invitationTexts'
import { joinRoom, passesJoinChecks } from '#widgets/features/social/joinChecks'
import { showGrade, shownGrades } from '#widgets/features/social/players'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** The texts of calls are shorter. The limit is for other clients. */
const MAX_LENGTH = 200
const SEATS_COLOR = '#F0AF48'

/** A team call in the world channel. A tap joins the team. The fields come from the sender's client, so none of them is trusted. */
export class ConveneMsgCom extends MyFuiComponent {
  private box!: FuiComponent
  private gradeStar!: FuiComponent
  private labCamp!: FuiTextField
  private starTxt!: FuiTextField
  private msgTxt!: FuiTextField
  private lastTxt!: FuiTextField
  private txtDan!: FuiTextField
  private txtDegree!: FuiTextField

  declare private call: ChatMessage

  override onConstruct(): void {
    super.onConstruct()
    // The card has a ground of its own.
    const bubble = this.findChild('chatIcomCom')
    if (bubble) bubble.visible = false
  }

  setContent(call: ChatMessage): void {
    const ladder = ladderOfCall(call)
    // An activity in free mode is labelled with the rank wording, like the other modes.
    const label = call.mode === GameModeID.free && !call.activityID ? '阵营等级要求' : '段位要求'
    const minGrade = DanModel.inst.getStarConfig(ladder).getTypeData(call.minStarID ?? 1, false)
    // Anything but an array counts as no titles. Plain numbers are wrapped, so [3, { id: 5 }]
    // becomes [{ id: 3 }, { id: 5 }] for the lookup.
    const titles = Array.isArray(call.lastBattleTitles) ? call.lastBattleTitles : []
    const title = BattleTitleConfig.inst.getMostValuableTitle(titles.map((one) => (typeof one === 'number' ? { id: one } : one)))
    this.call = call
    selectPageIfThere(this, 'camp', String(call.camp))
    // Three of five seats read as (3/5) after the team's name, with the 3 coloured. Number()
    // ensures that whatever was sent, a number is written here.
    this.labCamp.text = tagged`${calledTeam(call)}(${StringUtil.toUbbHEX(Number(call.curNum), SEATS_COLOR)}/${Number(call.totalNum)})`
    // The full grade name appears on the free ladder and for grades in the QingTong group.
    // Elsewhere the bigName is enough. An unknown grade leaves nothing after the ≥ sign.
    const showsStep = ladder === DISPLAY_TYPE.free || minGrade?.bigID === GradeSubType.QingTong
    this.starTxt.text = `${label}≥${(showsStep ? minGrade?.name : minGrade?.bigName) ?? ''}`
    // Cut before it is put on one line, so the length of the sent text is bounded first.
    this.msgTxt.text = oneLine(StringUtil.firstChars(call.content ?? '', MAX_LENGTH))
    this.lastTxt.text = title ? tagged`上局:${Tagged.of(title.desc)}` : ''
    this.showSender(call)
  }

  private showSender(call: ChatMessage): void {
    const role = RoleConfig.inst.getTypeData(call.roleID ?? 0, false)
    // He has attached his grade on the room's ladder, whichever he shows elsewhere.
    const { displayType, humanStar, ghostStar } = shownGrades(call.modeData ? { ...call, displayType: ladderOfCall(call) } : call)
    // The role decides which stars are shown. An unknown role is treated as human, with the
    // FiveEle side and humanStar.
    const [side, stars] = role?.type === RoleType.GHOST ? [GradeType.Judge, ghostStar] : [GradeType.FiveEle, humanStar]
    selectPageIfThere(this, 'roleTypeC', role?.type ?? 0)
    // Selected first as a fallback: if the sent value matches no page, the card stays on EMPTY and
    // does not keep the page of the call it showed before.
    selectPage(this, 'showC', ConveneShowType.EMPTY)
    selectPageIfThere(this, 'showC', Number(call.conveneShowType ?? 0))
    showSkinPortrait(this.box, call.skinID, role)
    this.txtDan.text = showGrade(this.gradeStar, side, stars, displayType)?.bigName
    this.txtDegree.text = Number(call.equipsValue ?? 0)
  }

  @Click()
  onJoin(): void {
    const call = this.call
    const { roomId, pauseRoom } = MVCMgr.roomProxy
    // A call for the room the player has paused leads back into it. Joining goes through the
    // checks, and they come before any request to join.
    if (call.roomID === roomId && pauseRoom) MatchHandler.instance.backRoom()
    else if (passesJoinChecks('chatCall', call)) void joinRoom(call, call.userID, enterTeamRoomType.Convene, this)
  }
}
