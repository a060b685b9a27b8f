/*
 * Checks that MVCMgr creates models and mediators in its own order and files models under their
 * static NAME. Small classes are entered in mixed order, each notes its registration, and the list
 * of notes is compared after the start.
 */
import { expect, it } from 'vitest'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseProxy } from '#platform/notify/BaseProxy'
import { Mediator } from '#platform/notify/Mediator'

it('creates the registered models and mediators in a fixed order, in whatever order their files were loaded', () => {
  const made: string[] = []
  class UserProxy extends BaseProxy {
    override onRegister(): void {
      // The model entered last must already exist when this one registers.
      made.push(`user ${MVCMgr.delayProxy instanceof DelayNoticeProxy}`)
    }
  }
  class DelayNoticeProxy extends BaseProxy {}
  class InputCacheProxy extends BaseProxy {
    /**
     * Differs from both the class name and the key it is entered under; the facade finds the model
     * by this name alone.
     */
    static override NAME = 'SurveyProxy'
  }
  class GameIconPanle {}
  class ModuleMgr extends Mediator {
    static iconPanel: object | null = null
    override onRegister(): void {
      made.push('modules')
    }
  }
  class ActivityMediator extends Mediator {
    panel: object | null = null
    setIconPanle(panel: object): void {
      this.panel = panel
    }
    override onRegister(): void {
      made.push(`activities ${this.panel === ModuleMgr.iconPanel}`)
    }
  }
  // Stand-ins: the real classes have more to them.
  const enter = MVCMgr.enter as (key: string, type: unknown) => void
  // ModuleMgr is entered first but must register last, after the activities.
  enter('ModuleMgr', ModuleMgr)
  enter('ActivityMediator', ActivityMediator)
  enter('GameIconPanle', GameIconPanle)
  enter('inputCacheProxy', InputCacheProxy)
  enter('userProxy', UserProxy)
  enter('delayProxy', DelayNoticeProxy)

  MVCMgr.start()
  expect(made).toEqual(['user true', 'activities true', 'modules'])
  expect(MVCMgr.facade.retrieveProxy('SurveyProxy')).toBe(MVCMgr.inputCacheProxy)
  expect(MVCMgr.facade.retrieveProxy('InputCacheProxy')).toBeNull()
})
