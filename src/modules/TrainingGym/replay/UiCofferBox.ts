import { passedTime } from '#common/BattleTime'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { TrainingCofferBox } from '#modules/TrainingGym/gameLogic/TrainingCofferBox'
import type { UiOpenCofferBoxProgress } from '#modules/TrainingGym/replay/UiOpenCofferBoxProgress'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { hideUntilPlayed, showAndPlay } from '#widgets/effects'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

const ENDLESSLY = -1

/** A coffer, on the map or in the row of all five. */
export class UiCofferBox extends MyFuiComponent {
  declare cofferBox: TrainingCofferBox
  progress!: UiOpenCofferBoxProgress
  private mc!: FuiComponent

  override onConstruct(): void {
    super.onConstruct()
    hideUntilPlayed(this.mc)
  }

  setData(cofferBox: TrainingCofferBox): void {
    this.cofferBox = cofferBox
    this.updateOpenTimes()
  }

  /** Also moves the label to a layer above the heroes. */
  placeOnMap(labelLayer: FuiComponent): void {
    selectPage(this, 'type', 1)
    labelLayer.addChild(this.progress)
    if (this.cofferBox.isOpening) this.onStartOpen()
  }

  updateOpenTimes(): void {
    selectPageIfThere(this, 'c1', this.cofferBox.openTimes)
  }

  /** Called in every frame, for coffers on the map. */
  refresh(): void {
    const { isOpening, openProgress, blockEndTime } = this.cofferBox
    this.updateOpenTimes()
    if (isOpening) this.progress.updateValue(openProgress)
    if (blockEndTime) selectPage(this, 'locked', passedTime() <= blockEndTime)
  }

  onStartOpen(): void {
    this.progress.show()
  }

  /** Finished or cancelled. */
  onEndOpen(): void {
    this.progress.hide()
    selectPage(this, 'isOpening', 0)
  }

  showWarning(): void {
    selectPage(this, 'isOpening', 1)
    showAndPlay(this.mc, ENDLESSLY)
  }
}
