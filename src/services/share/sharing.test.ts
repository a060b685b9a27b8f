/** Sharing and captures, on the whole client with a phone around it. */
import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import type { OnlineClient } from '#app/testing'
import { enterLobby } from '#app/testing'
import { FakeHost } from '#platform/headless/FakeHost'
import { MemoryFiles } from '#platform/headless/MemoryFiles'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { globals } from '#platform/util/globals'
import { ShareModuleAndroid } from '#services/share/ShareModuleAndroid'
import { SHARE_MEDIA } from '#services/share/shareMedia'
import { CaptureUtil } from '#widgets/capture/CaptureUtil'

const host = new FakeHost()
for (const target of ['ShareModule', 'ZKIOSPlugin']) host.answer(target, '*', null)
const files = new MemoryFiles()
let client: OnlineClient
let card: FuiComponent

/**
 * Overwrites the facts of the running client, so a platform stays set until the next call, even
 * into the next test.
 */
const runOn = (os: 'android' | 'ios' | 'other') => Object.assign(client.ports.facts, { isNative: os !== 'other', os })

beforeAll(async () => {
  client = await enterLobby({ host, files, draw: true })
  card = new FuiComponent()
  card.setSize(1, 2)
  // One column of two rows, the lower row first. The alpha of 9 shows whether a capture keeps
  // transparency or is made opaque.
  vi.spyOn(client.ports.draw!, 'readPixels').mockReturnValue(Uint8Array.of(1, 1, 1, 9, 2, 2, 2, 255))
})

afterAll(() => client.close())

it('shares through the app by the name of the platform, and passes its answer on', () => {
  const sharing = ShareModuleAndroid.instance
  // The loop makes four calls, but only two entries of ShareModule are expected below: on 'other'
  // nothing reaches the host.
  for (const os of ['other', 'android'] as const) {
    runOn(os)
    sharing.shareTextImage(SHARE_MEDIA.WEIXIN_CIRCLE, '看', '/a')
    sharing.shareScreenShot(SHARE_MEDIA.QQ, '看')
  }
  runOn('ios')
  sharing.shareTextImageUrl(SHARE_MEDIA.QZONE, '看', '来', '/a', '/b')
  expect([...host.take('ShareModule'), ...host.take('ZKIOSPlugin')]).toEqual([
    'share(WEIXIN_CIRCLE, title, [{"type":2,"data":{"thumb":"/a"}}])',
    'share(QQ, 看, [{"type":6,"data":{}}])',
    'ShareToIOSPlatform:andTitle:andData:(QZONE, , [{"type":1,"data":{"title":"看","thumb":"/a","description":"来","url":"/b"}}])',
  ])
  const heard = vi.fn()
  sharing.setCallback(heard)
  // The answer comes in through the module's global name instead of `sharing`, so the name and the
  // instance behind it are tested too.
  globals.lookup<ShareModuleAndroid>('shareModule')?.onShareResultCallback(true, 'QZONE')
  expect(heard).toHaveBeenCalledWith(true, 'QZONE')
})

it('captures for a page with the top row first, for a phone as it is, and converts nothing that was not written', () => {
  const jpeg = vi.spyOn(client.ports.page!, 'jpegDataUrl')
  CaptureUtil.captrueToBase64(card)
  // The rows have changed places, and the alpha of 9 has become 255.
  expect(jpeg).toHaveBeenCalledWith(Uint8Array.of(2, 2, 2, 255, 1, 1, 1, 255), 1, 2)
  // Writes succeed in the first round and fail in the second. A conversion is asked for only after
  // a successful write, so four captures leave two calls, one for each platform.
  for (const fails of [false, true]) {
    files.failWrites = fails
    for (const os of ['android', 'ios'] as const) {
      runOn(os)
      CaptureUtil.captrueToFile(card, '/phone/shareImg')
    }
  }
  expect([...host.take('ShareModule'), ...host.take('ZKIOSPlugin')]).toEqual([
    'convertRGBAImageFile(/phone/shareImg.jpg, 1, 2)',
    'ConvertRGBAImageFile:andWidth:andHeight:(/phone/shareImg, 1, 2)',
  ])
  // The file holds the raw pixels of the successful round, with rows and alpha untouched. Making a
  // picture of them is left to the host.
  expect(files.readBytes('/phone/shareImg.jpg')).toEqual(Uint8Array.of(1, 1, 1, 9, 2, 2, 2, 255))
})
