/*
 * Claims task rewards, one by its `taskID` or all in one request. The promise gives the code from
 * `codeShowingRefusal`, and nothing is stored here.
 */
import { BaseHandler } from '#net/BaseHandler'
import type { Code } from '#session/handlers/replies'
import { codeShowingRefusal } from '#session/handlers/replies'

/** Rewards of the daily and the calling tasks. */
export class TaskHandler extends BaseHandler {
  static readonly instance = new TaskHandler()
  protected override prefix = 'WispwoldArea.taskHandler.'

  taskCallingReward(taskID: number): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('taskCallingReward', { taskID }))
  }

  taskDailyReward(taskID: number): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('taskDailyReward', { taskID }))
  }

  /**
   * Sends no body, so the server has to determine which rewards are due.
   */
  oneKeyGetReward(): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('oneKeyGetReward'))
  }
}
