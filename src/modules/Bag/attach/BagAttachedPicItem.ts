import { FuiComponent } from '#platform/ui/FuiComponent'
import { showPortrait } from '#widgets/features/roles/roleLooks'
import { selectPage } from '#widgets/selectPage'

/** A role that the piece may gain an entry for. */
export class BagAttachedPicItem extends FuiComponent {
  initView(roleID: number, isClosed = false): void {
    selectPage(this, 'state', isClosed)
    if (!isClosed) showPortrait(this.getChild('iconCom'), roleID, 'tipBigIcon')
  }
}
