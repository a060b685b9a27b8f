/*
 * Fills up to three boxes with the records of a finished training and looks after their sounds.
 * The contents count on their own and send a note when their coins start and stop; the two fields
 * with a $ carry the names of these notes and lead to the methods that start and stop a coin
 * sound. After stopAudioItem no further coin sound begins, and dispose stops those that still
 * play.
 */
import { LogId } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import type { UiTrainingSettleInfoContent } from '#modules/TrainingGym/ending/UiTrainingSettleInfoContent'
import { GymView } from '#modules/TrainingGym/GymView'
import { playSound } from '#modules/TrainingGym/gameLogic/sounds'
import { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import type { TrainingSettlementData } from '#modules/TrainingGym/gameLogic/TrainingSettlementData'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { AudioItem } from '#services/sound/AudioItem'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

const BOX_COUNT = 3
/** Touches close the panel only after this time. */
const MIN_SHOW_MS = 2000

/** The result of a training, with a box for each role. */
export class UiTrainingSettlementPanel extends GymView {
  private blurBgBox!: FuiComponent
  private settleInfoPanel!: FuiComponent
  private readonly contents: UiTrainingSettleInfoContent[] = []
  /** One sound for each box that is counting coins, the oldest first. */
  private readonly goldSounds: (AudioItem | undefined)[] = []
  private sound: AudioItem | undefined = undefined
  private m_pStopAudioFlag = false

  override onConstruct(): void {
    super.onConstruct()
    this.scheduleOnce(() => this.on(FuiEvents.TOUCH_BEGIN, () => this.dispose()), MIN_SHOW_MS)
    this.sound = playSound(SoundEnum.xunlianguanjiesuan)
  }

  setBlurBg(image: FuiComponent): void {
    this.blurBgBox.addChild(image)
  }

  setData(records: readonly TrainingSettlementData[], isWin: boolean): void {
    selectPage(this, 'ctrlResult', isWin)
    // Pages count from 0, so three records select page 2.
    selectPageIfThere(this.settleInfoPanel, 'ctrlNum', records.length - 1)
    const mvp = TrainingControler.inst.getMyMvpHero()
    for (const [i, record] of records.slice(0, BOX_COUNT).entries()) {
      const box = this.settleInfoPanel.getChild<FuiComponent>(`settleInfoBox${i + 1}`)
      box.getTransitionAt(i)?.play()
      this.contents[i] = box.getChild('content')
      this.contents[i].setData(record, mvp?.roleId === record.roleId, isWin)
    }
  }

  playAddGoldSound(): void {
    if (!this.m_pStopAudioFlag) this.goldSounds.push(playSound(SoundEnum.xunlianguangold))
  }

  /**
   * Holds the bare method, so it has to be called on the panel to find its `this`.
   */
  $PLAY_ADD_GOLD_SOUND = this.playAddGoldSound

  stopAddGoldSound(): void {
    // The coin sounds are all alike, so the oldest can be stopped whichever box has finished. If
    // the queue is empty because sound was turned off, nothing happens.
    this.goldSounds.shift()?.stopEffect()
  }

  $STOP_ADD_GOLD_SOUND = this.stopAddGoldSound

  /** The numbers are still counted up, without sound. */
  stopAudioItem(): void {
    this.m_pStopAudioFlag = true
    this.sound?.stopEffect()
    for (const content of this.contents) content.stopAudioItem()
    this.stopAllAddGoldSound()
  }

  override dispose(): void {
    this.stopAllAddGoldSound()
    CMD.instance.operlog(LogId.Log_3521)
    super.dispose()
  }

  private stopAllAddGoldSound(): void {
    // splice(0) empties the queue while handing out its sounds, so a second call, as from dispose
    // after stopAudioItem, stops none of them twice.
    for (const sound of this.goldSounds.splice(0)) sound?.stopEffect()
  }
}
