/*
 * Shows a human's seat, made of a picture and a separate text item. The text item also holds the
 * seat's user, so the seat keeps no copy of its own. A new user hides both parts until the
 * picture's callback plays the entrance, which is delayed by the seat's index.
 */
import { RoleType } from '#common/define/Enums'
import { isSameUser } from '#common/users'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { BattleLoadTxtItem } from '#modules/BattleLoadModule/BattleLoadTxtItem'
import { SeatPicture } from '#modules/BattleLoadModule/SeatPicture'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { LoadUser } from '#services/battleLoad/records'
import { scaleHolder } from '#widgets/scaleHolder'
import { selectPage } from '#widgets/selectPage'

/** Seconds from one seat's entrance to the next one's. */
const ENTRANCE_DELAY_SECONDS = 0.167

/** A human's seat. */
export class BattleLoadImgItem extends MyFuiComponent {
  loadTxtItem!: BattleLoadTxtItem
  box!: FuiComponent
  flowBox!: FuiComponent
  titleIcon!: FuiComponent
  private bgCom!: FuiComponent
  private roleCom!: FuiComponent
  private picture: SeatPicture | undefined = undefined
  private index = 0

  override onConstruct(): void {
    super.onConstruct()
    scaleHolder(this.box, 0.7, 0.5, 1)
  }

  get user(): LoadUser | null {
    return this.loadTxtItem.user
  }

  /** Each seat has a colour of its own. */
  initSeatData(index: number): void {
    this.index = index
    selectPage(this.bgCom, 'bgC', index)
  }

  /** A player who sits here already keeps his picture and his progress. */
  setData(user: LoadUser | null, own?: LoadUser): void {
    // Compares with the former user, so it must run before the text item gets the new one.
    if (user && isSameUser(this.user?.userID, user.userID)) return
    const entrance = this.getTransition('t0')
    entrance.stop()
    selectPage(this, 'isEmpty', !!user)
    this.loadTxtItem.setData(user, own)
    // A taken seat starts transparent for its entrance; an empty one is shown at once.
    this.roleCom.alpha = this.loadTxtItem.alpha = user ? 0 : 1
    if (!user) {
      this.picture?.clear()
      return
    }
    // The seat itself is passed as the set of parts, which is why box, flowBox and titleIcon are
    // public.
    this.picture ??= new SeatPicture(this, RoleType.HUMAN)
    // The delay counts from the picture's callback: index 0 enters at once, index 3 after 0.501
    // seconds.
    this.picture.show(user, () => entrance.play(null, 1, ENTRANCE_DELAY_SECONDS * this.index))
  }
}
