import { GymView } from '#modules/TrainingGym/GymView'
import { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import type { TrainingEvent } from '#modules/TrainingGym/gameLogic/TrainingEvent'
import { TrainingEventType } from '#modules/TrainingGym/gameLogic/TrainingEvent'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { selectPage } from '#widgets/selectPage'

const COLORS = { own: '#F9B43E', other: '#FFFFFF' }

/** The commentary, and in ghost training the ghost's score. It follows the newest line unless the player has scrolled up. */
export class UiEventBoard extends GymView {
  private eventInfoList!: FuiList
  private txtMyScore!: FuiObject
  private txtScoreDelta!: FuiObject
  private readonly gym = TrainingControler.inst
  private readonly trainingEvtList: TrainingEvent[] = []
  private isScrollTouchBottom = true
  private lastY = 0

  override onConstruct(): void {
    super.onConstruct()
    const list = this.eventInfoList
    selectPage(this, 'ctrlType', this.gym.isGhostTraining)
    list.itemRenderer = (index, row) => this.render(row as FuiComponent, this.trainingEvtList[index])
    list.setVirtual()
    list.on(FuiEvents.SCROLL, () => {
      const { atBottom = true, posY = 0 } = list.scrollPane ?? {}
      // Only the player scrolls up; on its way down to a new line the list isn't at the bottom either.
      if (atBottom || posY < this.lastY) this.isScrollTouchBottom = atBottom
      this.lastY = posY
    })
  }

  handleTrainingEvt(event: TrainingEvent): void {
    if (event.type !== TrainingEventType.DIRECTOR) this.trainingEvtList.push(event)
  }

  $TRAINING_EVENT = this.handleTrainingEvt

  /** The list is updated only once in each frame, because fast-forwarding can add many lines. */
  override onFrame(): void {
    const [list, count] = [this.eventInfoList, this.trainingEvtList.length]
    if (list.numItems === count) return
    list.numItems = count
    if (this.isScrollTouchBottom) list.scrollToView(count - 1, true)
  }

  showMyScore(score: number): void {
    this.txtMyScore.text = score
  }

  updateMyScore(score: number, delta: number): void {
    this.showMyScore(score)
    this.txtScoreDelta.text = `+${delta}`
    this.getTransition('t0').play()
  }

  private render(row: FuiComponent, { timeStr, evtStr, affectHeroIdArr }: TrainingEvent): void {
    const line = row.getChild<FuiTextField>('title')
    selectPage(row, 'ctrlType', this.gym.isGhostTraining)
    row.getChild('txtTime').text = timeStr
    line.text = Tagged.of(evtStr)
    line.color = affectHeroIdArr.some((uid) => this.gym.isMine(uid)) ? COLORS.own : COLORS.other
  }
}
