import { isSameUser } from '#common/users'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { LoadUser } from '#services/battleLoad/records'
import type { TeamLoadHeadItem } from '#services/battleLoad/TeamLoadHeadItem'
import { selectPage } from '#widgets/selectPage'

/** A seat in a battle of teams. */
export class TeamLoadItem extends FuiComponent {
  get head(): TeamLoadHeadItem {
    return this.getChild('loadHeadItem')
  }

  /** Keeps the progress if the same player has this seat already. */
  setData(user: LoadUser | null): void {
    if (user && isSameUser(this.head.user?.userID, user.userID)) return
    selectPage(this, 'isEmpty', !!user)
    this.head.setData(user)
  }
}
