import { FuiComponent } from '#platform/ui/FuiComponent'
import { showPortrait } from '#widgets/features/items/cells'
import { turnTo } from '#widgets/turnTo'

/** A role that the piece may gain an entry for. */
export class BagAttachedPicItem extends FuiComponent {
  initView(roleID: number, isClosed = false): void {
    turnTo(this, 'state', isClosed ? 'closed' : 'open')
    if (!isClosed) showPortrait(this.getChild('iconCom'), roleID, 'tipBigIcon')
  }
}
