import { isSameUser } from '#common/users'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { LoadUser } from '#services/battleLoad/records'
import type { TeamLoadHeadItem } from '#services/battleLoad/TeamLoadHeadItem'
import { turnTo } from '#widgets/turnTo'

/** A seat in a battle of teams. */
export class TeamLoadItem extends FuiComponent {
  get head(): TeamLoadHeadItem {
    return this.getChild('loadHeadItem')
  }

  /** A player who sits here already keeps his progress. */
  setData(user: LoadUser | null): void {
    if (user && isSameUser(this.head.user?.userID, user.userID)) return
    turnTo(this, 'isEmpty', user ? 1 : 0)
    this.head.setData(user)
  }
}
