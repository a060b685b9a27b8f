import { BaseHandler } from '#net/BaseHandler'
import { globals } from '#platform/util/globals'
import type { Code } from '#session/handlers/replies'
import { codeShowingRefusal } from '#session/handlers/replies'

/** Rewards of the advanced trial. */
export class AdvancedTestHandler extends BaseHandler {
  static readonly instance = new AdvancedTestHandler()
  protected override prefix = 'WispwoldArea.advancedTestHandler.'

  /** The reward of one task. */
  getReward(id: number): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('getReward', { id }))
  }

  /** The reward for passing the trial; `id`: 1 to 3. */
  getPassReward(id: number): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('getPassReward', { id }))
  }

  // --- for testers, who call them from the console

  tstHandler(fun: string, args: object): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('tstHandler', { fun, args }))
  }

  testReset(): Promise<Code> {
    return this.tstHandler('reset', {})
  }

  testfinishTask(id: number): Promise<Code> {
    return this.tstHandler('finishTask', { id })
  }
}

globals.publish('AdvancedTestHandler', AdvancedTestHandler)
