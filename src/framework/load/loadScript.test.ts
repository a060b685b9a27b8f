import { expect, it } from 'vitest'
import { loadScript } from '#framework/load/loadScript'
import { BaseWindow } from '#framework/module/BaseWindow'
import { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { startUi } from '#framework/ui/testing'

const ports = await startUi()
const { gameMessageLayer, windowLayer } = MyLayerMgr.instance

it('the offer to load the page anew lies above every window, also one that opens later', async () => {
  const fail = () => loadScript(() => Promise.reject(new Error('the chunk is gone'))).catch(() => {})
  await fail()
  windowLayer.addChild(new BaseWindow())
  await fail()
  ports.clock.frame()
  const alerts = () => [windowLayer, gameMessageLayer].map(({ children }) => children.filter((one) => one instanceof MyAlertWindow).length)
  expect(alerts()).toEqual([0, 1])
})
