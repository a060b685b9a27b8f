/*
 * Shows the ghost's seat while players are matched and the battle loads. For a new user it stops
 * the running entrance, writes the words and hands the user to the picture, whose callback plays
 * the entrance. An empty seat clears the picture and says that the ghost is still being looked
 * for.
 */
import { DISPLAY_TYPE, GradeType, RoleType } from '#common/define/Enums'
import { isSameUser } from '#common/users'
import type { UiTextField } from '#framework/ui/UiTextField'
import { SeatPicture } from '#modules/BattleLoadModule/SeatPicture'
import type { Grade } from '#modules/BattleLoadModule/SeatWords'
import { SeatWords } from '#modules/BattleLoadModule/SeatWords'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { LoadUser } from '#services/battleLoad/records'
import { TOP } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** Pages of "c1". */
enum Page {
  EMPTY,
  TAKEN,
  STILL_MATCHING,
}

/** The ghost's seat. */
export class BattleLoadGhostItem extends SeatWords {
  protected override readonly paintSuffix = '_2'
  protected override readonly nameAlign = TOP
  private flowBox!: FuiComponent
  private titleIcon?: FuiComponent
  declare protected nameTxt: UiTextField
  private matchCom!: FuiComponent
  private loadCom!: FuiComponent
  private picture: SeatPicture | undefined = undefined

  /** A player who sits here already keeps his picture and his progress. */
  override setData(user: LoadUser | null, own?: LoadUser): void {
    // Selected before the early return, so that a player who was shown as still matching moves on
    // to the taken page even though the rest of his seat is left alone.
    selectPage(this, 'c1', user ? Page.TAKEN : Page.EMPTY)
    if (user && isSameUser(this.user?.userID, user.userID)) return
    const entrance = this.getTransition('t0')
    entrance.stop()
    super.setData(user, own)
    this.matchCom.alpha = 1
    this.loadCom.alpha = 0
    if (user) {
      // "loadCom" has a holder of that name for the figure's.
      const box = this.loadCom.getChild<FuiComponent>('box').getChild<FuiComponent>('box')
      // Created for the first user and reused for later ones.
      this.picture ??= new SeatPicture({ box, flowBox: this.flowBox, titleIcon: this.titleIcon }, RoleType.GHOST)
      this.picture.show(user, () => entrance.play())
      return
    }
    this.picture?.clear()
    this.nameTxt.color = '#FFFFFF'
    // Comes after the inherited setData, so that this text is the one that stays on an empty seat.
    this.nameTxt.text = '审判者匹配中'
  }

  /** The player himself, while the humans are still being looked for. */
  doSetData(user: LoadUser | null, own?: LoadUser): void {
    this.setData(user, own)
    // Has to follow setData, which selects the taken page for the same user.
    if (user) selectPage(this, 'c1', Page.STILL_MATCHING)
  }

  protected override gradeOf({ ghostStar = 0, displayType = DISPLAY_TYPE.DEFAULT }: LoadUser): Grade {
    return { type: GradeType.Judge, stars: ghostStar, displayType }
  }
}
