/*
 * Checks the masking of forbidden words against a real local server, over real requests. The
 * configuration is pointed at the server's port before the tests use the shared
 * `SensitiveWordMgr`. Some tests then break the address, the signature or the reply to see that
 * texts pass unchanged.
 */
import { afterAll, expect, it, vi } from 'vitest'
import { Config } from '#common/Config'
import { settings } from '#common/settings'
import { SensitiveWordMgr } from '#framework/host/SensitiveWordMgr'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { startLocalServer } from '#server/index'

/**
 * Port 0 lets the system choose a free port; the chosen one is put into `Config` below.
 */
const server = await startLocalServer({ port: 0, host: '127.0.0.1', log: () => {} })
afterAll(() => server.close())
Object.assign(Config, { serverHost: '127.0.0.1', serverPort: server.ports.gate })
/**
 * Requests to a real server take real time, so a clock moved by hand won't do.
 */
const ports = headlessPorts({ clock: 'real' })
registerScene('empty', () => {})
app.boot(ports, 'empty')

const words = SensitiveWordMgr.instance

// The second text holds an emoji and an `&`, which must neither shift positions nor cut the query.
// The third starts with half an emoji.
it.each([
  ['灯火小镇', '灯火小镇'],
  ['😀你是笨蛋&sig=1 #IDIOT', '😀你是**&sig=1 #*****'],
  ['\ud83d外挂', '\ud83d**'],
])('has the local server look at %j', async (text, covered) => {
  expect(await words.replaceSensitiveWord(text)).toBe(covered)
  expect(await words.isContainSensitiveWord(text)).toBe(text !== covered)
})

// '0:1' names 坏话, and both occurrences are masked. The other keys select an empty word, whose
// replacement changes nothing.
it('covers a word wherever it is, and ignores positions outside of the text', () => {
  expect(words.replaceWord('坏话和坏话', { '0:1': 1, '40:99999999999': 1, nonsense: 1 })).toBe('**和**')
})

// The first call sends and stores nothing, the second sends and stores, the third reads the stored
// reply even without `cache`: two requests.
it('sends a new request unless the reply was cached', async () => {
  const requests = vi.spyOn(ports.web, 'request')
  for (const cache of [false, true, false]) expect(await words.replaceSensitiveWord('代练', cache)).toBe('**')
  expect(requests).toHaveBeenCalledTimes(2)
})

it('checks a text again if it was only accepted because the service didn’t answer', async () => {
  const { address } = settings.wordService
  settings.wordService.address = 'http://127.0.0.1:1'
  expect(await words.replaceSensitiveWord('开外挂', true)).toBe('开外挂')
  settings.wordService.address = address
  expect(await words.replaceSensitiveWord('开外挂', true)).toBe('开**')
})

it('accepts a text when the service refuses, sends an invalid reply or can’t be reached', async () => {
  vi.spyOn(words, 'formatUrl').mockReturnValueOnce(words.formatUrl('外挂').replace(/sig=\w+/, 'sig=0'))
  expect(await words.replaceSensitiveWord('外挂')).toBe('外挂')
  vi.spyOn(words, 'reqSerToCheck').mockResolvedValueOnce('<html>')
  expect(await words.isContainSensitiveWord('外挂')).toBe(false)
  settings.wordService.address = 'http://127.0.0.1:1'
  expect(await words.replaceSensitiveWord('外挂')).toBe('外挂')
})
