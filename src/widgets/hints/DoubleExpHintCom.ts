import { GlobalValue } from '#common/GlobalValue'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { onTapInBattle } from '#widgets/hints/hintParts'
import { selectPage } from '#widgets/selectPage'

/** Tells the player that a card of double experience is active. Page 0: for a number of games, 1: for some time. */
export class DoubleExpHintCom extends FuiComponent {
  override onConstruct(): void {
    super.onConstruct()
    for (const card of ['type0', 'type1']) this.getChildByPath(`${card}/closeBtn`).onClick(this.removeFromParent, this)
    onTapInBattle(this, () => this.removeFromParent())
  }

  initData(page: number): void {
    const { headFrameID, avatar } = GlobalValue.userInfo
    this.coverScreen()
    selectPage(this, 'type', page)
    FrameMgr.instance.setFrameUi(this.getChildByPath(`type${page}/iconCom`), headFrameID, avatar)
  }
}
