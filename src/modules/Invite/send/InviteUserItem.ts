/*
 * Shows one player who can be invited, with grade, wins, place or distance, and an invite button
 * that is locked during the pause after an invitation. The window passes the same `Invitations` to
 * its rows; the row keeps no pause of its own but asks for it by user id in every frame. That way
 * the pause stays with the player when the list reuses the row for someone else.
 */
import { GradeType } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { DanModel } from '#models/DanModel'
import type { Candidate } from '#modules/Invite/send/candidates'
import { distanceText } from '#modules/Invite/send/candidates'
import type { Invitations } from '#modules/Invite/send/Invitations'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { tagged } from '#platform/ui/text/Tagged'
import { showName } from '#widgets/features/profile/playerName'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import { openCard, showGrade, shownGrades, showSex } from '#widgets/features/social/players'

const WINS_COLOR = '#FFD980'
const WINS_SIZE = 29

export class InviteUserItem extends PlayerRow {
  declare candidate: Candidate

  private imgHead!: FuiComponent
  private imgSection!: FuiComponent
  private labName!: FuiTextField
  private labSection!: FuiTextField
  private labStar!: FuiTextField
  private labDistance!: FuiTextField
  private txtCnt!: FuiTextField
  private btnInvite!: FuiButton
  private progCool!: FuiProgressBar

  /**
   * Undefined until the first `setData`. A frame before that is harmless: `?.` then skips the
   * whole call, including the read of `candidate.userID`.
   */
  private invitations: Invitations | undefined = undefined

  /**
   * Rows are reused while scrolling, so each field must be set every time, even to an empty text,
   * or it would still show the previous player.
   */
  setData(candidate: Candidate, isNearby: boolean, invitations: Invitations): void {
    const { displayType, humanStar, humanWinCnt, humanGameCnt } = shownGrades(candidate)
    const { distance, city, province } = candidate
    const grade = DanModel.inst.getStarConfig(displayType).getInfoByStar(humanStar)
    const place = isNearby ? city || province : ''
    this.candidate = candidate
    this.invitations = invitations
    this.showHead(this.imgHead, candidate)
    showName(this.labName, candidate)
    showSex(this, candidate.sex)
    showGrade(this.imgSection, GradeType.FiveEle, humanStar, displayType)
    this.labSection.text = grade?.typeData.name
    this.labStar.text = `x${grade?.curDanStar ?? 0}`
    this.txtCnt.text = tagged`${StringUtil.toUbbHEX(humanWinCnt, WINS_COLOR, WINS_SIZE)}/${humanGameCnt}`
    // A known distance wins over the place. The comparison with undefined matters: a distance of 0
    // is a real one and reads '≤10米'.
    this.labDistance.text = distance === undefined ? place : distanceText(distance)
    // Updates button and bar right away, so that a reused row doesn't show the last player's pause
    // until the next frame.
    this.onFrame()
  }

  override onFrame(): void {
    const cooldown = this.invitations?.cooldownPercent(this.candidate.userID)
    // Compared with undefined, because 0 means that the pause has just begun. With a quarter of it
    // over, the value is 25: the button is locked and the bar stands at 25; once it is over, the
    // button works and the bar hides.
    this.btnInvite.enabled = cooldown === undefined
    this.progCool.visible = cooldown !== undefined
    this.progCool.value = cooldown ?? 0
  }

  @Click('btnInvite')
  onInvite(): void {
    void this.invitations?.inviteOne(this.candidate)
  }

  @Click('imgHead')
  onHead(): void {
    openCard({ userID: this.candidate.userID })
  }
}
