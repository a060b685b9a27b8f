import type { TrainingSpeedUpType } from '#common/define/Enums'
import { TrainingStatus } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { Training, TrainingCampRecord, TrainingTaskProgress } from '#models/vo/trainingCamp'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { Reply, ReplyFn } from '#net/reply'
import { showRefusal } from '#net/reply'
import type { Mediator } from '#platform/notify/Mediator'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { watchJoining } from '#session/rules/joining'

/** Operations that the player starts, so the reason of a refusal is shown. The client sends the others by itself. */
const PLAYER_OPERATIONS = ['trainingSpeedUp', 'finishTraining', 'finishTrainingTask']

type CampReply = Reply & { trainingCamp?: TrainingCampRecord }

/** The gym, in which the server plays battles for the player's roles, and the client shows their recordings. */
export class TrainingCampHandler extends BaseMyHandler {
  static readonly instance = new TrainingCampHandler()
  protected override prefix = 'WispwoldArea.trainingCampHandler.'
  /** Requests of the player that have no answer yet. They aren't sent twice, because the second one would be refused. */
  private readonly runningRequests = new Set<string>()

  protected override initBroadcast(): void {
    this.m_pClientPomelo?.Broadcast('MSG_TRAINING_CAMP_BONUS', ({ bonus }) => MVCMgr.facade.sendNotification(MainNotes.TRAINING_REWARD_BONUS, { bonus }))
    this.m_pClientPomelo?.Broadcast('MSG_TRAINING_CAMP_UPDATE', (body) => MVCMgr.facade.sendNotification(MainNotes.TRAINING_CAMP_UPDATE, body))
    this.m_pClientPomelo?.Broadcast('MSG_TRAINING_CAMP_TASK_UPDATA', storeTasks)
  }

  // --- the camp

  /** `open` false: only updates the model and the lobby's button. */
  openTrainingCamp(open = true): void {
    const hasJoined = watchJoining()
    const wasThere = ModuleMgr.moduleIsOpen(UIDefine.TrainingGym)
    // The player may have gone to a room meanwhile, or have left the gym that asks for new data.
    const isWanted = () => !hasJoined() && (!wasThere || ModuleMgr.moduleIsOpen(UIDefine.TrainingGym))
    this.fetchCamp((camp) => {
      if (camp && open) openGym(camp, isWanted)
    })
  }

  /** 0: the player has no camp. */
  checkTrainingStatus(callback: (status: TrainingStatus | 0) => void): void {
    this.fetchCamp((camp) => callback(camp?.trainingStatus ?? 0))
  }

  private fetchCamp(callback: (camp: TrainingCampRecord | undefined) => void): void {
    this.sendThen<CampReply>('openTrainingCamp', null, ({ trainingCamp }) => {
      if (trainingCamp) {
        MVCMgr.trainingCampProxy.trainingCampData = trainingCamp
        MVCMgr.trainingCampProxy.updateStateToHud()
      }
      callback(trainingCamp)
    })
  }

  /** The roles that may train. */
  getTrainingList(): void {
    this.sendThen('getTrainingList', null, ({ roleTrainingList }) => {
      MVCMgr.trainingCampProxy.enableRoleIdList = roleTrainingList ?? []
    })
  }

  // --- a training

  startTraining(heroId: number | string | null | undefined, optionId?: number): void {
    // The recording is played by the server's clock.
    MVCMgr.facade.retrieveMediator<Mediator & { syncServerTime(): void }>('GameLoginMediator')?.syncServerTime()
    this.sendThen<Reply & { training: Training }>('startTraining', { heroId, optionId }, ({ training }) => {
      withVideoUrl(training, (videoUrl) => MVCMgr.facade.sendNotification(MainNotes.TRAINING_START_LOADING, { videoUrl, videoId: training.videoId, training }))
    })
  }

  trainingSpeedUp(speedUpType: TrainingSpeedUpType, callback?: ReplyFn | null): void {
    this.sendThen('trainingSpeedUp', { speedUpType }, callback)
  }

  /** Replaces one line-up. Without `optionId` all of them are replaced, for free. */
  refreshTraining(optionId?: number): void {
    this.sendClientRequest('refreshTraining', { optionId })
  }

  finishTraining(callback?: ReplyFn | null): void {
    this.sendThen('finishTraining', null, callback)
  }

  GMFinishTraining(): void {
    this.sendClientRequest('GMFinishTraining')
  }

  updateTrainingTime(): void {
    this.sendClientNotify('updateTrainingTime')
  }

  // --- tasks

  getTrainingTask(): void {
    this.sendThen<Reply & TrainingTaskProgress>('getTrainingTask', null, storeTasks)
  }

  /** Takes the task's reward. */
  finishTrainingTask(taskId: number): void {
    this.sendThen<Reply & TrainingTaskProgress>('finishTrainingTask', { taskId }, storeTasks)
  }

  private sendThen<R extends Reply = Reply>(operation: string, body: object | null, callback?: ReplyFn<R> | null): void {
    const isByPlayer = PLAYER_OPERATIONS.includes(operation)
    const request = operation + JSON.stringify(body)
    if (this.runningRequests.has(request)) return
    if (isByPlayer) this.runningRequests.add(request)
    this.sendClientRequest<R>(operation, body, (reply) => {
      this.runningRequests.delete(request)
      if (!reply.code) callback?.(reply)
      else if (isByPlayer) showRefusal(reply)
    })
  }

  private sendClientNotify(operation: string, body?: object): void {
    if (this.m_pClientPomelo) this.m_pClientPomelo.notify(this.prefix + operation, body)
    else Log.e('TrainingCampHandler', 'ClientPomelo未连接')
  }
}

function storeTasks(progress: TrainingTaskProgress): void {
  MVCMgr.trainingCampProxy.updateTaskProgress(progress)
}

function withVideoUrl({ videoId }: Training, callback: (url: string) => void): void {
  void AudienceTvHandler.instance.getVideoUrl(videoId, undefined, undefined, callback, 'trainingCamp')
}

function openGym(camp: TrainingCampRecord, isWanted: () => boolean): void {
  const open = (state?: Partial<TrainingCampRecord>) => {
    if (isWanted()) ModuleMgr.openModule(UIDefine.TrainingGym, true, Object.assign(camp, state))
  }
  if (camp.trainingStatus === TrainingStatus.RUNNING) withVideoUrl(camp.training, (videoUrl) => open({ isTraining: true, videoUrl }))
  else if (camp.trainingStatus === TrainingStatus.FINISHED) open({ isTraining: false, trainingFinish: true })
  else if (camp.trainingStatus === TrainingStatus.IDLE) open()
}
