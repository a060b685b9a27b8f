import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { TaskQueueHelper } from '#common/TaskQueueHelper'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { CMD } from '#net/CMD'
import { Mediator } from '#platform/notify/Mediator'
import type { Notification } from '#platform/notify/Notification'
import { BattleOpening } from '#session/battle/BattleOpening'

const LOADBAR_NAME = 'SingleBattleLoad'
const TASK_RES_LOAD = 'TASK_RES_LOAD'
const TASK_MESH_INIT = 'TASK_MESH_INIT'
const TASK_BATTLE_DATA_INIT = 'TASK_BATTLE_DATA_INIT'

/** Loads a battle that has no loading screen of its own, behind a plain progress bar. Registered until the battle is loaded. */
export class SingleBattleLoadMediator extends Mediator {
  static override readonly NAME = 'SingleBattleLoadMediator'
  private queue: TaskQueueHelper | undefined
  private readonly opening = new BattleOpening({ loaded: (percent) => this.filesLoaded(percent) })

  /** false while the match is still being made. */
  get isLoading(): boolean {
    return this.queue !== undefined
  }

  showLoading(): void {
    // biome-ignore lint/suspicious/noTemplateCurlyInString: the loading view fills it in
    if (!FullViewLoading.getLoadItemData(LOADBAR_NAME)) FullViewLoading.showLoading(LOADBAR_NAME, '加载中${progressTxt}')
  }

  /** Later calls do nothing: a reconnect during the loading sends the battle again. */
  init(loadData: { mode: number; battleType: number }): void {
    if (this.queue) return
    this.showLoading()
    const queue = new TaskQueueHelper(
      () => this.loaded(),
      (progress) => FullViewLoading.setProgress(LOADBAR_NAME, progress),
    )
    this.queue = queue
    queue.addTask(() => this.opening.start(loadData), 1, TASK_RES_LOAD, 80)
    // The battle reports the end of these two tasks.
    queue.addTask(() => {}, 1, TASK_MESH_INIT, 15)
    queue.addTask(() => {}, 1, TASK_BATTLE_DATA_INIT, 5)
    queue.start()
  }

  private filesLoaded(percent: number): void {
    if (percent >= 100) this.queue?.finishTask(TASK_RES_LOAD)
    else this.queue?.setProgress(TASK_RES_LOAD, percent / 100)
  }

  private loaded(): void {
    FullViewLoading.closeLoading(LOADBAR_NAME)
    Log.i('SingleBattleLoadMediator/init/资源都加载完成了')
    CMD.instance.resReadyOk()
    ModuleMgr.disposeAllModule([UIDefine.BattleModule])
    this.facade.removeMediator(SingleBattleLoadMediator.NAME)
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.MODULE_OPEN_COMPLETE, MainNotes.MESH_MAP_PROGRESS, MainNotes.MESH_MAP_INITED, MainNotes.USER_ALL_LOAD_OK]
  }

  override handleNotification({ name, body }: Notification): void {
    if (name === MainNotes.MODULE_OPEN_COMPLETE && body === UIDefine.BattleModule) this.queue?.finishTask(TASK_BATTLE_DATA_INIT)
    else if (name === MainNotes.MESH_MAP_PROGRESS) this.queue?.setProgress(TASK_MESH_INIT, body)
    else if (name === MainNotes.MESH_MAP_INITED) this.queue?.finishTask(TASK_MESH_INIT)
  }

  override onRemove(): void {
    this.opening.stop()
    this.queue?.dispose()
    FullViewLoading.closeLoading(LOADBAR_NAME)
  }
}
