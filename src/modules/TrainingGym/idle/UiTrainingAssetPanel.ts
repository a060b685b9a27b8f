/*
 * Shows the player's training tasks in a scrolling list. Opening the window asks the server for
 * them, and each update note sets the list's length again. The rows read the tasks from the shared
 * proxy, so the window keeps nothing but the time of the last update.
 */
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseWindow } from '#framework/module/BaseWindow'
import { gymBus } from '#modules/TrainingGym/GymView'
import { UiTaskInfo } from '#modules/TrainingGym/idle/UiTaskInfo'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'

/**
 * Read afresh on every call and never stored, so rows follow the proxy's current order. Before any
 * tasks have arrived the list is empty.
 */
const tasks = () => MVCMgr.trainingCampProxy.sortedTaskArr ?? []

/** Lists the tasks that give tickets and speed-up cards. */
export class UiTrainingAssetPanel extends BaseWindow {
  protected override frameOptions = { showClose: true }
  private background: FuiComponent | null = null
  private updatedAt = 0

  constructor() {
    super(UIDefine.TrainingGym, 'TrainingAssetPanel')
    this.adaptScreen = true
    this.showModal = false
    this.registerChild('taskList', UiTaskInfo)
    this.createContent(null, false)
  }

  private get list(): FuiList {
    return this.getChildRecursive('taskList')
  }

  protected override initView(): void {
    this.list.itemRenderer = (index, row) => (row as UiTaskInfo).setData(tasks()[index], this.updatedAt)
    this.list.setVirtual()
    TrainingCampHandler.instance.getTrainingTask()
    gymBus().addEventListener(MainNotes.TRAINING_TASK_UPDATE, this.updateTaskProgress, this)
  }

  protected override removeEvent(): void {
    // Takes the same callback and owner as in `initView`, so that this very listener is found.
    gymBus().removeEventListener(MainNotes.TRAINING_TASK_UPDATE, this.updateTaskProgress, this)
  }

  setBlurBg(image: FuiComponent): void {
    this.background?.dispose()
    // Index 0 puts the image behind the rest of the content.
    this.background = this.contentPane!.addChildAt(image, 0)
  }

  private updateTaskProgress(): void {
    // Set before the count, so that rows drawn because of it get the new time.
    this.updatedAt = now()
    this.list.numItems = tasks().length
  }
}
