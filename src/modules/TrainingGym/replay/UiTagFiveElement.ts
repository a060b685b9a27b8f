import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { UiHumanState } from '#modules/TrainingGym/replay/UiHumanState'
import type { FuiList } from '#platform/ui/FuiList'

/** The five elements, of which the player marks one on a card as his guess. */
export class UiTagFiveElement extends MyFuiComponent {
  /** The seat that it was last opened for. */
  currentIndex = -1
  private tagList!: FuiList
  private _card: UiHumanState | undefined

  override onConstruct(): void {
    super.onConstruct()
    this.tagList.onItemClick((entry) => this._card?.fiveComp.setTagProp(this.tagList.getChildIndex(entry) + 1))
  }

  setTarget(card: UiHumanState, seat: number): void {
    this._card = card
    this.currentIndex = seat
  }
}
