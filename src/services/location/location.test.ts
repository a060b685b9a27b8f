import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import type { OnlineClient } from '#app/testing'
import { enterLobby } from '#app/testing'
import { CallBackVo } from '#common/CallBackVo'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { CMD } from '#net/CMD'
import { FakeHost } from '#platform/headless/FakeHost'
import { LocationMgr } from '#services/location/LocationMgr'

const host = new FakeHost()
for (const target of ['AppActivity', 'GPSUtils', 'MoLocationManager']) host.answer(target, '*', null)
const location = LocationMgr.instance
let client: OnlineClient

const runOn = (os: 'android' | 'ios' | 'other') => Object.assign(client.ports.facts, { isNative: os !== 'other', os })

beforeAll(async () => {
  client = await enterLobby({ host })
})

afterAll(() => client.close())

it('asks for the position once in a run, and only on Android', async () => {
  runOn('ios')
  expect(await location.checkAndRequestPermission()).toBe(true)
  runOn('android')
  const first = location.checkAndRequestPermission()
  OpenTarnApi.onRequestPermissionsResult(1000, false)
  expect([await first, await location.checkAndRequestPermission()]).toEqual([false, false])
  expect(host.take('AppActivity').filter((call) => call.startsWith('request'))).toHaveLength(1)
  await client.tester.reads('请前往手机设置中打开位置权限')
})

it('reports what the host has found, and forgets it when it looks again', async () => {
  const send = vi.spyOn(CMD.instance, 'sendClientRequest')
  const done = vi.fn()
  runOn('android')
  location.refreshLocation()
  OpenTarnApi.GPSRefresh(31.2, 121.5)
  runOn('other')
  location.updateUserCoordinates(new CallBackVo(done))
  expect([location.GPSState, send.mock.lastCall?.[1]]).toEqual([1, { latitude: 31.2, longitude: 121.5 }])
  await client.tester.until(() => done.mock.calls.length > 0)

  send.mockImplementationOnce((_route, _body, answer) => answer?.({ code: 1 }))
  location.updateUserCoordinates(new CallBackVo(done))
  expect(done).toHaveBeenCalledOnce()

  runOn('ios')
  host.answer('MoLocationManager', 'locationListener', 'GPS_error')
  location.refreshLocation()
  expect([location.GPSState, location.latitude, location.longitude]).toEqual([2, 0, 0])
})
