/** Talking in a real browser: an input method, a second player, and a channel that overflows. */
import { afterAll, beforeAll, expect, it } from 'vitest'
import { GameModeID } from '#common/define/Enums'
import { updateUser } from '#server/belongings'
import { Site } from './Site'
import type { Visitor } from './Visitor'

const FIELD = 'inputCom/inputTxt'

let site: Site
let speaker: Visitor

/**
 * Each call makes a visitor of its own, logged in and with the chat open. It returns once the send
 * button is there.
 */
async function inChat(): Promise<Visitor> {
  const visitor = await site.visit()
  await visitor.logIn()
  await visitor.tap('chatCom')
  await visitor.find('sendBtn')
  return visitor
}

beforeAll(async () => {
  site = await Site.open({ guest: 'plain' })
})
afterAll(() => site.close())

it('what an input method composes is neither cut nor filtered, and reaches another browser', async () => {
  speaker = await inChat()
  const listener = await inChat()
  // Gives the player the stars that the world channel asks for.
  const [player] = site.server.game.players
  updateUser(player, { modeData: { [GameModeID.free]: { humanStar: 9, ghostStar: 0 } } }, site.server.game)
  const { page } = speaker
  // Reads the browser's own input element, which has the focus after the tap on the field, and not
  // the game's copy of the text.
  const typed = () => page.evaluate(() => (document.activeElement as HTMLInputElement).value)
  const inputMethod = await page.context().newCDPSession(page)
  // A composition that is longer than a line may be.
  const spelling = "jin'wan'de'yue'liang'zhen'yuan'wo'men'yi'qi'qu'kai'bao'xiang'ba"

  await speaker.tap(FIELD)
  await page.waitForFunction(() => document.activeElement?.matches('input, textarea'))
  // First "jin'wan", 7 characters, then all 63. After each step the element must hold exactly what
  // was composed; a limit or filter that acted during the composition would change it.
  for (const text of [spelling.slice(0, 7), spelling]) {
    await inputMethod.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
    expect(await typed()).toBe(text)
  }
  // Ends the composition: the seven chosen characters replace the spelling.
  await inputMethod.send('Input.insertText', { text: '今晚的月亮真圆' })
  expect(await typed()).toBe('今晚的月亮真圆')
  await speaker.tap('sendBtn')
  await speaker.find('msgTxt')
  await listener.waitForText('今晚的月亮真圆')
  expect([...speaker.errors, ...listener.errors]).toEqual([])
  // Only the listener leaves. The speaker's page stays open, because the next test goes on with
  // it.
  await listener.page.close()
})

it('after a thousand lines, some of them hostile, only a few rows exist', async () => {
  // Pushes straight from the server to the players, past whatever is checked when a player sends
  // something.
  const say = (content: string, userName = '刷屏的人') => site.server.game.pushAll('msgWorldChat', { userID: '9002', userName, content })
  for (let i = 1; i <= 1000; i++) say(`第${i}条`)
  // Markup, a closing tag, an emoji, 10,000 characters and nothing at all, each as the text and as
  // the sender's name.
  for (const hostile of ['[b]坏[/b]</br>😀[url=x]', '灯'.repeat(10_000), '']) say(hostile, hostile)
  // An ordinary line at the end shows that the list still works after the hostile ones.
  say('最后一条')
  await speaker.waitForText('最后一条')
  // 1,004 lines have been pushed by now, but fewer than 12 nodes may show one.
  const rows = (await speaker.sights()).filter(({ path }) => path.at(-1) === 'msgTxt')
  expect(rows.length).toBeLessThan(12)
  expect(speaker.errors).toEqual([])
})
