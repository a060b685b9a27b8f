/** The rows of rank lists. */

import { DISPLAY_TYPE, GradeType, LogId } from '#common/define/Enums'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { GHOST_GRADE_PAGE, isGradeList, PASS_LIST, pageOf, rankNameOf } from '#modules/Rank/rankPages'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { FriendHandler } from '#session/handlers/FriendHandler'
import type { RankEntry } from '#session/handlers/RankHandler'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import type { RankingTypeData } from '#tables/readers/RankingConfig'
import { Star1Config } from '#tables/readers/Star1Config'
import { shortNameOf } from '#widgets/features/profile/playerName'
import { removeAvatar, showAvatar } from '#widgets/frames/avatars'
import { CommHelper } from '#widgets/ranks/CommHelper'
import type { GradeStar } from '#widgets/ranks/GradeStar'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

const MEDALS = 3

export class RankStarCom extends FuiComponent {
  private badge: GradeStar | undefined

  /**
   * Writes name and star count for a number of stars. Without table data for that number the
   * component stays as it is.
   */
  setStar(rankName: string, stars: number): void {
    const info = Star1Config.inst.getInfoByStar(stars)
    if (!info) return
    this.getChild('labSection').text = info.typeData.name
    this.getChild('labStar').text = `x${info.curDanStar}`
    // Created once and reused, because the same row is filled again with other entries.
    this.badge ??= CommHelper.setGradeStar(this.getChild('imgSection'))
    // List "2", the first of GHOST_GRADE_PAGE, gets the Judge badge; other lists get FiveEle.
    this.badge.setData(rankName === rankNameOf(GHOST_GRADE_PAGE, 0) ? GradeType.Judge : GradeType.FiveEle, stars, DISPLAY_TYPE.dan)
  }
}

/** What all rows have: place, player and the button to follow him. */
export abstract class RankItemBase extends MyFuiComponent {
  private labRank!: FuiTextField
  private labName!: FuiTextField
  private imgHead!: FuiComponent
  private btnFollow?: FuiButton

  /**
   * The entry drawn last. RankBoard reads it when the row is tapped, and updateFriend needs it to
   * refresh the button without new data.
   */
  entry: RankEntry | undefined = undefined

  /**
   * Fills the row completely from one entry, since a virtual list hands the same row to different
   * players. Subclasses call this first and then add their own score.
   */
  setData(entry: RankEntry, rankName: string): void {
    const { ranking = 0, userID, noble, sex } = entry
    this.entry = entry
    // Places 1 to 3 have pages of their own and later ones share page 4, so 57 gives 4. Page 0
    // stands for no place.
    selectPage(this, 'rank', Math.min(ranking, MEDALS + 1))
    selectPage(this, 'sex', sex || 0)
    selectPage(this, 'me', isMe(userID))
    // "19" gives page 8, while a name such as "role308t" is in no list of PAGES and gives
    // ROLE_PAGE.
    selectPageIfThere(this, 'counts', pageOf(rankName))
    this.labRank.text = ranking
    this.labName.text = shortNameOf(entry)
    this.labName.color = NoblePrivilegeConfig.inst.getNameColor(noble)
    showAvatar(this.imgHead, entry)
    this.updateFriend()
  }

  updateFriend(): void {
    // Some rows have no follow button, and a row may be asked before it has been filled.
    if (!this.btnFollow || !this.entry) return
    this.btnFollow.visible = !isMe(this.entry.userID)
    // Not disabled, or taps on it would reach the row.
    this.btnFollow.grayed = MVCMgr.friendProxy.isInFollow(this.entry.userID)
  }

  @Click('btnFollow', { optional: true })
  onFollow(event: FuiEvent): void {
    // Comes before the checks, so a tap on a grayed button does not open the player's profile
    // through the row either.
    event.stopPropagation()
    const { entry } = this
    // Grayed means that the player is already followed, as set in updateFriend.
    if (!entry || this.btnFollow?.grayed) return
    CMD.instance.operlog(LogId.Log_2609)
    void this.guarded(`follow ${entry.userID}`, () => FriendHandler.instance.addFollow(entry.userID))
  }

  override dispose(): void {
    // Done before super.dispose, while the head component still exists.
    removeAvatar(this.imgHead)
    super.dispose()
  }
}

/** A row of the lists of grades. */
export class RankItem1 extends RankItemBase {
  private comSection!: RankStarCom

  override setData(entry: RankEntry, rankName: string): void {
    super.setData(entry, rankName)
    this.comSection.setStar(rankName, entry.score ?? 0)
  }
}

/**
 * A missing score counts as 0. A score of 12 reads "12级" in PASS_LIST and plain 12 in other value
 * lists.
 */
const wordsFor = ({ score = 0 }: RankEntry, rankName: string) => (rankName === PASS_LIST ? `${score}级` : score)

/** A row of all other lists. */
export class RankItem2 extends RankItemBase {
  private labValue!: FuiTextField

  override setData(entry: RankEntry, rankName: string): void {
    super.setData(entry, rankName)
    selectPage(this, 'typeC', rankName === PASS_LIST)
    this.labValue.text = wordsFor(entry, rankName)
  }
}

/** The player's own place, or the score that he needs to be listed. */
export class RankItemMy extends RankItemBase {
  private comSection!: RankStarCom
  private comSectionRequire!: RankStarCom
  private labValue!: FuiTextField
  private labRequire!: FuiTextField

  /**
   * Fills the row below the list. The shared part comes from setData; after that both the player's
   * score and the requirement are written, and the controllers pick what is seen. requirement is
   * the score still needed to be listed, for example 501 in a full ranking whose last player has
   * 500.
   */
  setMyData(standing: RankEntry, { id, reqDesc }: RankingTypeData, requirement: number): void {
    this.setData(standing, id)
    selectPage(this, 'type', !isGradeList(id))
    selectPage(this, 'passC', id === PASS_LIST)
    // A ranking of 0 or none at all means that the player is not listed.
    selectPage(this, 'onRank', !!standing.ranking)
    // Grade lists measure the score in stars, so score and requirement go to star components; the
    // value lists write them as text.
    if (isGradeList(id)) {
      this.comSection.setStar(id, standing.score ?? 0)
      this.comSectionRequire.setStar(id, requirement)
    } else {
      this.labValue.text = wordsFor(standing, id)
      // The requirement takes the place of "%" in the table's text. Without such a text the bare
      // number is shown.
      this.labRequire.text = Tagged.of(reqDesc || '%').replace('%', () => String(requirement))
    }
  }
}
