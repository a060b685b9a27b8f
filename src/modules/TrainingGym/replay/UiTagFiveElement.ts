import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { UiHumanState } from '#modules/TrainingGym/replay/UiHumanState'
import type { FuiList } from '#platform/ui/FuiList'

/** A list of the five elements. The player chooses one as his guess, which is then shown on the human's card. */
export class UiTagFiveElement extends MyFuiComponent {
  /** The seat that it was last opened for. */
  currentIndex = -1
  private tagList!: FuiList
  private card: UiHumanState | undefined = undefined

  override onConstruct(): void {
    super.onConstruct()
    this.tagList.onItemClick((entry) => this.card?.fiveComp.setTagProp(this.tagList.getChildIndex(entry) + 1))
  }

  setTarget(card: UiHumanState, seat: number): void {
    this.card = card
    this.currentIndex = seat
  }
}
