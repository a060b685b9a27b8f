/** The first evening: from the start-up bar into a lobby that lives. */
import { afterAll, beforeAll, expect, it } from 'vitest'
import { Site } from './Site'
import type { Visitor } from './Visitor'

let site: Site
/**
 * Opened by the first test and used by the later ones, which therefore depend on its having run.
 */
let first: Visitor

beforeAll(async () => {
  site = await Site.open()
})
afterAll(() => site.close())

it('a new player opens the page, turns the phone, accepts the agreement, logs in and sees the lobby', async () => {
  first = await site.visit({ width: 360, height: 720 })
  // Shown while the page is higher than wide, and gone once it is 720 x 360.
  const hint = first.page.getByText('请把手机横过来')
  await hint.waitFor()
  await first.page.setViewportSize({ width: 720, height: 360 })
  await hint.waitFor({ state: 'hidden' })
  await first.find('progressBar')
  await first.logIn()
  // The server's objects are within reach of the test, so the name and money on the screen are
  // compared with its own record of the player.
  const [{ userInfo }] = site.server.game.players
  expect((await first.find('playerCom/nameTxt')).text).toBe(userInfo.userName)
  expect((await first.find('money')).text).toBe(String(userInfo.money))
  // Its icon needs a push that follows the login at once, for a handler that no start-up code imports.
  await first.find('FirstChargeIconMediator')
  expect(first.errors).toEqual([])
})

it('a line of the world chat shows in the strips of two windows', async () => {
  const second = await site.visit({ width: 480 })
  await second.logIn()
  await second.find('chatCom')
  const { game } = site.server
  // The line is given straight to the server instead of being typed, with just two fields of a
  // session filled in; index 1 is the player who came second.
  const speaker = { endpoint: 'connector', player: game.players[1] } as Parameters<typeof game.answer>[0]
  expect(await game.answer(speaker, 'WispwoldArea.chatHandler.worldChat', { content: '三缺二，会救人的来' })).toEqual({ code: 0 })
  // Both windows must get the message, the speaker's as well as the other's.
  await Promise.all([first, second].map((visitor) => visitor.waitForText('三缺二，会救人的来')))
  expect(second.errors).toEqual([])
  await second.page.close()
})

it('the feedback form sends, and the lobby is back', async () => {
  await first.tap('btnFeedback')
  await first.tap('lstOption/check')
  await first.type('txtDesc', '灯笼很好看')
  await first.tap('btnSubmit')
  await first.find('btnStartGame')
  expect(site.server.game.players[0].userInfo.feedBack).toEqual({ dayCnt: 1 })
  expect(first.errors).toEqual([])
})
