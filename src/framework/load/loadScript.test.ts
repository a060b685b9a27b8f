/*
 * Checks when `loadScript` tries again, gives up or offers a restart, using a loader that fails a
 * set number of times. The steps build on each other, because the missing flag and the open alert
 * are module state that outlasts a call.
 */
import { expect, it } from 'vitest'
import { loadScript, needsRestart } from '#framework/load/loadScript'
import { BaseWindow } from '#framework/module/BaseWindow'
import { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { startUi } from '#framework/ui/testing'

const ports = await startUi()
const { gameMessageLayer, windowLayer } = MyLayerMgr.instance
const alerts = () => [windowLayer, gameMessageLayer].map(({ children }) => children.filter((one) => one instanceof MyAlertWindow).length)

/** Loads code whose file doesn't come the first `failures` times. */
function load(failures: number): Promise<string> {
  let count = 0
  return loadScript(async () => {
    if (++count <= failures) throw new Error('the file does not come')
    return 'there'
  }).catch(() => 'missing')
}

it('the offer to load the page anew comes only for what the host no longer has, and lies above every window, also one that opens later', async () => {
  ports.isHostGone = true
  // With the host gone, the first error is rethrown without a second try.
  expect(await load(1)).toBe('missing')
  ports.isHostGone = false
  // The line is back between the failure and the question to the host.
  expect(await load(1)).toBe('there')
  expect([needsRestart(), ...alerts()]).toEqual([false, 0, 0])
  await load(2)
  windowLayer.addChild(new BaseWindow())
  // Both tries fail again, but the earlier alert is still showing, so no second one is added.
  await load(2)
  ports.clock.frame()
  expect([needsRestart(), ...alerts()]).toEqual([true, 0, 1])
})
