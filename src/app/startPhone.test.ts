import { expect, it, vi } from 'vitest'
import { beginStart } from '#app/testing'
import { Channel, ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { KeyCode } from '#platform/engine/input'
import { FakeHost } from '#platform/headless/FakeHost'
import { headlessPorts } from '#platform/headless/index'

it('on Android, requests the microphone, keeps no closed modules with 3 GiB of memory, and passes the back key to the channel', async () => {
  const host = new FakeHost()
    .withVoice()
    .answer('ChannelSDK', '*', Channel.H5)
    .answer('AppActivity', '*', null)
    .answer('AppActivity', 'getMemoryInfo', JSON.stringify({ totalMem: 3 * 1024 ** 3 }))
  const ports = headlessPorts({ host, facts: { isNative: true, isMobile: true, os: 'android' } })
  ports.web = { request: () => ({ abort() {} }) }
  const { errors } = await beginStart(ports, 'main')
  expect(host.take('AppActivity').join()).toMatch(/RECORD_AUDIO.*enableMultiTouch\(false\)/)
  expect(Config.useModuleCache).toBe(false)

  ports.input.key('down', KeyCode.BACK)
  ChannelFun.queryExit = vi.fn()
  ports.input.key('down', KeyCode.BACK)
  expect(ChannelFun.queryExit).toHaveBeenCalledOnce()
  expect(errors).toEqual([])
})
