/*
 * Checks that opening and disposing a module leaves nothing behind, by counting the living nodes,
 * listeners and timers of a drawn headless lobby before and after many visits. Each visit waits
 * for a button of the module and then for one of the lobby, so that no opening or closing overlaps
 * the next.
 */
import { expect, it } from 'vitest'
import { enterLobby } from '#app/testing'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { frameListeners, lateListeners } from '#platform/engine/loop'
import { countTimers } from '#platform/engine/time'
import { touchNodes } from '#platform/engine/touchNodes'
import { uiUpdates } from '#platform/ui/frame'

it('opens and disposes a module 200 times and has no more nodes, listeners and timers than before', async () => {
  const { ports, tester, errors, close } = await enterLobby({ draw: true })
  const visit = async () => {
    ModuleMgr.openModule(UIDefine.Feedback)
    await tester.until(() => tester.sees('btnSubmit'))
    ModuleMgr.disposeModule(UIDefine.Feedback)
    await tester.until(() => tester.sees('btnStartGame'))
  }
  const count = async () => {
    // Time for the lobby's greetings and the last closing animation to end.
    ports.clock.advance(3000)
    await tester.wait(1000)
    const listeners = MVCMgr.facade.numObservers + frameListeners.size + lateListeners.size + uiUpdates.size + touchNodes.size
    return { nodes: ports.draw!.livingCount, listeners, timers: countTimers() }
  }
  // This visit comes before the first count, so that whatever the first opening creates once and
  // keeps belongs to the baseline.
  await visit()
  const before = await count()
  for (let i = 0; i < 200; i++) await visit()
  const after = await count()
  // Fewer than before is fine, and passing `kind` as the message tells which of the three counts
  // grew.
  for (const kind of ['nodes', 'listeners', 'timers'] as const) expect(after[kind], kind).toBeLessThanOrEqual(before[kind])
  expect(errors).toEqual([])
  await close()
})
