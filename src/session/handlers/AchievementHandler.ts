import { BaseHandler } from '#net/BaseHandler'
import type { Code } from '#session/handlers/replies'
import { codeShowingRefusal } from '#session/handlers/replies'

export class AchievementHandler extends BaseHandler {
  static readonly instance = new AchievementHandler()
  protected override prefix = 'WispwoldArea.achievementHandler.'

  /** `type` 1: the next level's reward, 2: the big one. */
  getBonus(level: number, type: 1 | 2): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('getBonus', { level, type }))
  }

  /** Reports that the player has seen what is new. */
  clrInfo(): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('clrInfo'))
  }

  /** Ids of the achievements that the profile shows. */
  setShow(ids: readonly number[]): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('setShow', { ids }))
  }

  /** For testers. */
  tstHandler(): Promise<Code> {
    return codeShowingRefusal(this.sendClientRequest('tstHandler', { oper: 'tst2' }))
  }
}
