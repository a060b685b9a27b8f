import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { HostRequest } from '#platform/host/WebViewHost'
import { Site } from './Site'

declare const asked: string[]

let site: Site
beforeAll(async () => {
  site = await Site.open()
})
afterAll(() => site.close())

/** Runs in the page: the least of an Android app. */
function app(): void {
  const answers: Record<string, unknown> = { getVersion: '{"code":9,"name":"1.9"}', getChannel: 1, checkPermission: true, getNetworkType: 'lan' }
  const asked: string[] = []
  const call = (text: string) => {
    const { method } = JSON.parse(text) as HostRequest
    asked.push(method)
    return JSON.stringify({ value: answers[method] })
  }
  Object.defineProperty(navigator, 'userAgent', { value: 'Mozilla/5.0 (Linux; Android 14) Mobile' })
  Object.assign(window, { asked, WispwoldHost: { call } })
}

async function prepare(page: Page): Promise<void> {
  await page.addInitScript(app)
  // This build needs no patch, and the resource host has nothing else to say.
  await page.route(/example\.com/, (route) => route.fulfill({ json: { android: [9] } }))
}

test('inside of an app the page runs as a phone build and takes a spoken line through it', async () => {
  const player = await site.visit({ prepare })
  await player.tap('btnCloseWeb')
  await player.page.evaluate('OpenTarnApi.speechToText(15, (text) => asked.push(text)).then(() => {})')
  await player.tap('btnComplete')
  await player.reads('正在辨认')
  await player.page.evaluate('TXAudioHelper.onSpeechToText("东边有钥匙", 0)')
  await player.tap('btnSend')
  await expect.poll(() => player.page.evaluate(() => asked.at(-1))).toBe('东边有钥匙')
  expect(await player.page.evaluate(() => asked)).toEqual(expect.arrayContaining(['keepScreenAwake', 'initApp', 'StartRecording', 'StopRecordingAndToText']))
  expect(player.errors).toEqual([])
})
