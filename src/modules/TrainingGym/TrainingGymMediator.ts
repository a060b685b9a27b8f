import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import type { TrainingCampRecord } from '#models/vo/trainingCamp'
import { gymBus } from '#modules/TrainingGym/GymView'
import { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import type { GymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import { TrainingEventDefine } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import type { TrainingBonus } from '#modules/TrainingGym/gameLogic/TrainingSettlementData'
import type { LoadingOrder } from '#modules/TrainingGym/ReplayRun'
import { ReplayRun } from '#modules/TrainingGym/ReplayRun'
import { GymPage, TrainingGymWindow } from '#modules/TrainingGym/TrainingGymWindow'
import type { Notification } from '#platform/notify/Notification'
import { isLoadingScreenOpen } from '#session/battle/loadingScreens'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'

/** Notifications of the lobby that only the views need. */
const VIEW_NOTES = [MainNotes.TRAINING_TASK_UPDATE, MainNotes.ITEM_DATA_UPDATE, MainNotes.ROLE_DATA_UPDATE, MainNotes.USER_DATA_UPDATE]

type Actions = Partial<Record<(typeof MainNotes)[keyof typeof MainNotes] | GymNote, (window: TrainingGymWindow, body: Notification['body']) => void>>

/** Handles each notification itself and then passes it on to the module's bus, so that the views see its effects. No view cares for other modules. */
export class TrainingGymMediator extends BaseModuleMediator<TrainingCampRecord> {
  override removeBundleWhenClose = false
  private window: TrainingGymWindow | null = null
  private run: ReplayRun | null = null

  private readonly actions: Actions = {
    [MainNotes.ROOM_INITED]: (window) => this.roomInited(window),
    [MainNotes.MODULE_OPEN_COMPLETE]: (window, id) => this.moduleOpened(window, id),
    [MainNotes.CLIENT_POMELO_RECONET_SUCCESS]: () => TrainingCampHandler.instance.openTrainingCamp(true),
    [MainNotes.EVENT_OUT_GAME]: () => this.run?.wentToBackground(),
    [MainNotes.EVENT_BACK_GAME]: () => this.run?.cameBack(),
    [MainNotes.TRAINING_CAMP_UPDATE]: (window, camp) => this.updateCamp(window, camp),
    [MainNotes.TRAINING_START_LOADING]: (window, order) => this.startLoading(window, order),
    [MainNotes.TRAINING_REWARD_BONUS]: (window, { bonus }) => this.showReward(window, bonus),
    MAP_LOADED: () => this.run?.mapLoaded(),
    TRAINING_RECORD_PLAY_ENABLE: () => this.run?.dataLoaded(),
    FAST_FORWARD_END: (window) => window.removeLoadingPanel(),
    SHOW_TRAINING_END: (window) => window.showTrainingEndPanel(),
    TRAINING_FINISH: () => this.clearLogic(),
    OPEN_TRAINING_ASSET_PANEL: (window) => window.openTrainingAsset(),
    CLOSE_TRAINING_ASSET_PANEL: (window) => window.closeTrainingAsset(),
  }

  override startModule(camp?: TrainingCampRecord, isPreload = false): void {
    super.startModule(camp, isPreload)
    TrainingControler.inst.trainingData = camp?.training
    const ready = (window: TrainingGymWindow) => {
      this.window = window
      TrainingCampHandler.instance.getTrainingList()
      if (camp) this.enter(window, camp)
      this.dispatchModuleOpenComplete()
    }
    this.openModuleWindow(TrainingGymWindow, 'MainWindow', { showLoading: true, ready })
  }

  override listNotificationInterests(): string[] {
    const { COFFER_BLOCK: _, ...gymNotes } = TrainingEventDefine
    return [...new Set([...Object.keys(this.actions), ...VIEW_NOTES, ...Object.values(gymNotes)])]
  }

  override handleNotification({ name, body }: Notification): void {
    if (!this.window) return
    this.actions[name as keyof Actions]?.(this.window, body)
    if (name === MainNotes.MODULE_OPEN_COMPLETE && body !== UIDefine.RoleLevelImprovement) return
    if (!this.disposed) gymBus().dispatchEvent(name, body)
  }

  override onClose(): void {
    this.window?.onClose()
    this.clearLogic()
    super.onClose()
  }

  override dispose(): void {
    this.clearLogic()
    this.window = null
    super.dispose()
  }

  /** Also called after a reconnect. A replay that is running isn't disturbed. */
  private enter(window: TrainingGymWindow, camp: TrainingCampRecord): void {
    const { isTraining, trainingFinish, training, videoUrl } = camp
    window.updateTrainingCampData(camp)
    if (isTraining) {
      if (!this.run?.isRunning) this.sendNotification(MainNotes.TRAINING_START_LOADING, { videoUrl, videoId: training.videoId, training })
      return
    }
    this.run?.stop()
    window.showIdlePage()
    if (trainingFinish) TrainingCampHandler.instance.finishTraining()
  }

  /** After a reconnect the server also sends a room whose seat the player only keeps while he is in the gym. */
  private roomInited(window: TrainingGymWindow): void {
    if (!MVCMgr.roomProxy.pauseRoom) window.exitTrainingGym()
  }

  /** The gym is closed before a battle is watched, because the battle uses the same clock, and when the player returns to his room. */
  private moduleOpened(window: TrainingGymWindow, id: string): void {
    if (id === UIDefine.RoleLevelImprovement) window.stopAudioItem()
    else if (id === UIDefine.RoomModule || isLoadingScreenOpen()) window.exitTrainingGym()
  }

  private updateCamp(window: TrainingGymWindow, camp: Partial<TrainingCampRecord>): void {
    if (camp.training) TrainingControler.inst.trainingData = camp.training
    window.updateTrainingCampData(camp)
  }

  /** After a failed loading the controller is kept, because it has the sub-files that were loaded. */
  private startLoading(window: TrainingGymWindow, order: LoadingOrder): void {
    this.run?.stop()
    window.setPanel(GymPage.Empty)
    if (TrainingControler.inst.heroList.length > 0) this.clearLogic()
    TrainingControler.inst.trainingData = order.training
    window.setPanel(GymPage.Replay)
    this.run = new ReplayRun(window, order)
  }

  private showReward(window: TrainingGymWindow, bonus: TrainingBonus): void {
    const { settleDataArr, isWin } = TrainingControler.inst.handleTrainingReward(bonus)
    window.showSettlement(settleDataArr, isWin)
  }

  private clearLogic(): void {
    this.run?.stop()
    this.run = null
    TrainingControler.clear()
  }
}
