import { BaseHandler } from '#net/BaseHandler'
import type { Code } from '#session/handlers/replies'
import { codeOf } from '#session/handlers/replies'

/** Rewards of the daily and the calling tasks. */
export class TaskHandler extends BaseHandler {
  static readonly instance = new TaskHandler()
  protected override prefix = 'WispwoldArea.taskHandler.'

  taskCallingReward(taskID: number): Promise<Code> {
    return codeOf(this.sendClientRequest('taskCallingReward', { taskID }))
  }

  taskDailyReward(taskID: number): Promise<Code> {
    return codeOf(this.sendClientRequest('taskDailyReward', { taskID }))
  }

  oneKeyGetReward(): Promise<Code> {
    return codeOf(this.sendClientRequest('oneKeyGetReward'))
  }
}
