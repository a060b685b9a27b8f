import { passedTime } from '#common/BattleTime'
import { LogId } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { GymView } from '#modules/TrainingGym/GymView'
import { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import type { GymNotes } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import { ScoreRanking } from '#modules/TrainingGym/replay/ScoreRanking'
import { SpeedUpButtons } from '#modules/TrainingGym/replay/SpeedUpButtons'
import type { UiCofferBox } from '#modules/TrainingGym/replay/UiCofferBox'
import type { UiEventBoard } from '#modules/TrainingGym/replay/UiEventBoard'
import type { UiGymMap } from '#modules/TrainingGym/replay/UiGymMap'
import { updateTaskReadPoint } from '#modules/TrainingGym/supplies'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { SoundMgr } from '#services/sound/SoundMgr'
import { CommConfig } from '#tables/readers/CommConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'
import { selectPage } from '#widgets/selectPage'

/** The page of a replay. It updates the clock, the ranking and the buttons. The map, the cards and the event board get the replay's notifications themselves. */
export class UiTrainingPanel extends GymView {
  private map!: UiGymMap
  private eventBoard!: UiEventBoard
  private taskReadPoint!: FuiComponent
  declare private ranking: ScoreRanking | null
  declare private speedUps: SpeedUpButtons
  private readonly gym = TrainingControler.inst
  private readonly topCofferBoxList: UiCofferBox[] = []
  private shownSecond = -1

  $TRAINING_RECORD_LOADED = this.init
  $HERO_SCORE_UPDATE = this.heroScoreUpdate
  $HUMAN_OUT = this.humanOut
  $TRAINING_CAMP_UPDATE = this.onTrainingDataUpdate

  override onConstruct(): void {
    super.onConstruct()
    const { isGhostTraining } = this.gym
    selectPage(this, 'ctrlType', isGhostTraining)
    this.ranking = isGhostTraining ? null : new ScoreRanking(this, this.gym)
    this.speedUps = new SpeedUpButtons(this.getChild('btnSpeedUpNor'), this.getChild('btnSpeedUpVip'), this.gym)
    this.$TRAINING_TASK_UPDATE()
  }

  override onFrame(): void {
    for (const view of this.topCofferBoxList) view.updateOpenTimes()
    this.ranking?.update()
    const second = Math.floor(passedTime() / 1000)
    if (second === this.shownSecond) return
    this.shownSecond = second
    this.getChild('txtTime').text = StringUtil.formatTimeStrFromSec(second)
  }

  init(): void {
    SoundMgr.instance.playMusic(SoundEnum.Gym_BGM)
    const { banners } = this.gym
    banners.uiContainer = this
    banners.brocastPos = { x: this.map.x, y: this.map.y - this.map.height / 2 }
    for (const coffer of this.gym.cofferBoxList) {
      const view = this.getChild<UiCofferBox>(`coffer${coffer.color}`)
      view.setData(coffer)
      this.topCofferBoxList.push(view)
    }
    this.ranking?.init()
    this.eventBoard.showMyScore(this.gym.getGhost()?.score ?? 0)
    this.speedUps.updateSpeedUpState()
    this.speedUps.checkFingerTips()
  }

  heroScoreUpdate({ hero, deltaScore }: GymNotes['HERO_SCORE_UPDATE']): void {
    if (hero.isHuman) this.ranking?.show(hero)
    else if (this.gym.isGhostTraining) this.eventBoard.updateMyScore(hero.score, deltaScore)
  }

  humanOut(hero: GymNotes['HUMAN_OUT']): void {
    this.ranking?.show(hero)
  }

  onTrainingDataUpdate(): void {
    this.speedUps.updateSpeedUpState()
  }

  $ITEM_DATA_UPDATE(): void {
    this.speedUps.updateSpeedUpCardAmount()
  }

  $TRAINING_TASK_UPDATE(): void {
    updateTaskReadPoint(this.taskReadPoint)
  }

  @Click('btnTrainingAsset')
  openTrainingAsset(): void {
    sendGymNote('OPEN_TRAINING_ASSET_PANEL')
    CMD.instance.operlog(LogId.Log_3517)
  }

  override dispose(): void {
    this.speedUps.clearFingerTips()
    const sound = SoundMgr.instance
    const music = sound.getBgItem()
    if (!music || music.getStopFlag() || !MusicConfig.inst.isLobbyBgm(music.soundUrl)) {
      sound.uncacheAll()
      sound.playMusic(CommConfig.inst.lobbyMusic)
    }
    super.dispose()
  }
}
