import { expect, it, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { RedDotType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { AdvancedTestIcon } from '#modules/AdvancedTest/AdvancedTestIcon'
import { ATTaskConfig } from '#tables/readers/ATTaskConfig'

it('the icon has a dot until its first tap and for each new reward, and goes when all is taken', async () => {
  const client = await enterLobby()
  const icon = new AdvancedTestIcon()
  const dot = vi.spyOn(icon, 'redDotType').mockReturnValue()
  const removed = vi.spyOn(icon, 'removeIcon').mockReturnValue()
  vi.spyOn(ModuleMgr, 'openModule').mockImplementation(vi.fn())
  const hasDotWith = (finishTask: number[], waitAward: number[], index = 0) => {
    GlobalValue.userInfo.advancedTest = { finishTask, waitAward, index }
    icon.handleNotification()
    return dot.mock.lastCall?.[0] === RedDotType.EXCLAM
  }
  const all = ATTaskConfig.inst.dicList.map(({ id }) => id)

  expect([hasDotWith([], []), hasDotWith([1], [1])]).toEqual([true, true])
  icon.onIconClick()
  expect([hasDotWith([1], [1]), hasDotWith([1, 2], [1, 2]), hasDotWith(all, [], 3), removed.mock.calls.length]).toEqual([false, true, false, 0])
  hasDotWith(all, [], 7)
  expect(removed).toHaveBeenCalledOnce()
  await client.close()
})
