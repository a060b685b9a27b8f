/*
 * Follows the connection between a visitor and the server through its troubles: a full server, a
 * cut, a second login and the way into a battle. The tests steer the server from within, by
 * setting its entrance, adding faults, dropping connections and pushing messages, and then watch
 * what the page shows. They share one site, so each puts back what it has changed on the server
 * and closes its pages.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { BATTLE_STATUS, GameModeID } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { sendIntoBattle } from '#server/battles'
import { Site } from './Site'
import { VISITOR_TIMEOUT_MS } from './Visitor'

const RECONNECT = 'connector.reconnectHandler.reconnect'

let site: Site

beforeAll(async () => {
  site = await Site.open()
})

afterAll(() => site.close())

async function loggedIn() {
  const visitor = await site.visit()
  await visitor.logIn()
  // The newest player is taken for the one who has just logged in, so no one else may be logging
  // in at the same time.
  return { visitor, game: site.server.game, player: site.server.game.players.at(-1)! }
}

test('a new player reads the privacy policy, waits in the queue and is let in', async () => {
  const { entrance } = site.server.game
  // Set before the visit, so that the login meets a full server. Opening it again below also
  // serves the later tests.
  entrance.state = 'full'
  const visitor = await site.visit()
  await visitor.page.frameLocator('iframe').getByText('游戏进度').waitFor()
  await visitor.reachGate()
  await visitor.tap('comClick')
  await visitor.waitForText('预计排队时间')
  entrance.state = 'open'
  await visitor.find('btnStartGame')
  expect(visitor.errors).toEqual([])
  await visitor.page.close()
})

test('a cut connection comes back with fresh data', async () => {
  const { visitor, game, player } = await loggedIn()
  // Changed on the server alone, so the page can show this name only after it has fetched the data
  // anew.
  player.userInfo.userName = '夜归人'
  // Without a limit every attempt to reconnect fails, which keeps the notice on the screen until
  // the faults are cleared.
  game.faults.add({ at: RECONNECT, silent: true, times: Number.POSITIVE_INFINITY })
  game.drop(player)
  await visitor.waitForText('正在重新连接')
  game.faults.clear()
  await visitor.waitForText('夜归人')
  expect(visitor.errors).toEqual([])
  await visitor.page.close()
})

test('a login in a second tab ends the first, whose button leads back to the login screen', async () => {
  const { visitor, game } = await loggedIn()
  // The count must be the same at the end: the second login takes over the player instead of
  // adding one.
  const players = game.players.length
  const second = await site.visitAgain(visitor)
  await second.logInAgain()
  await second.page.close()
  await visitor.waitForText('你的账号已在异地登录')
  await visitor.tap('sureBtn')
  await visitor.find('comClick')
  expect([game.players.length, visitor.errors]).toEqual([players, []])
  await visitor.page.close()
})

test('the battle server is reached, and reached again after a cut; nobody leaves the page by mistake', async () => {
  const { visitor, game, player } = await loggedIn()
  const { page } = visitor
  // dispatchEvent returns false when a listener has prevented a cancelable event, so the negation
  // reads as "the page asks".
  const asksBeforeLeaving = () => page.evaluate(() => !dispatchEvent(new Event('beforeunload', { cancelable: true })))
  expect(await asksBeforeLeaving()).toBe(false)
  const answer = vi.spyOn(game, 'answer')
  // Tests both directions: the request has to reach the server, and a message sent back has to
  // reach the screen. The spy remembers all calls since the start, so each use needs an operation
  // that hasn't been called before.
  const hearsAfter = async (operation: string, content: string) => {
    await vi.waitUntil(() => answer.mock.calls.some(([, route]) => route === `WispwoldBattle.battleHandler.${operation}`), VISITOR_TIMEOUT_MS)
    game.push(player, 'tipConfirm', { type: TypeDefine.TIP_CONFIRM_TYPE_SURE, content }, 'battle')
    await visitor.waitForText(content)
  }
  const battleData = { mode: GameModeID.free, battleType: TypeDefine.BATTLE_TYPE_NORMAL, battleStatus: BATTLE_STATUS.WAIT_USER_REQUEST_START }
  sendIntoBattle(player, { battleData }, game)
  await hearsAfter('entry', '天黑请点灯')
  expect(await asksBeforeLeaving()).toBe(true)
  // Phones don't ask. A page that is left there hears nothing more.
  const touch = () => page.evaluate(() => dispatchEvent(new PointerEvent('pointerup', { pointerType: 'touch' })))
  await touch()
  // The page has to survive this Back, since the next message is awaited on it.
  await page.goBack()
  // Only the battle connection is cut, and the client returns by another route than at its first
  // entry.
  game.drop(player, 'battle')
  await hearsAfter('loginBattle', '欢迎回来')
  expect(visitor.errors).toEqual([])

  // Where there is no match to lose, as under a notice that the game has failed, a single Back is enough.
  await touch()
  // Showing the notice is enough to make the page give up its hold on Back.
  await page.evaluate(() => document.getElementById('notice')?.removeAttribute('hidden'))
  await page.goBack()
  await page.waitForURL('about:blank')
  await page.close()
})
