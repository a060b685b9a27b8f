/** A player whose way into the game, and whose connection later, isn't smooth: what he is told, and where he is afterwards. */
import { expect, it } from 'vitest'
import { reachLoginScreen } from '#app/testing'
import { sameEverywhere } from '#app/tour/sameEverywhere'
import type { Step } from '#app/tour/together/StepNotes'
import { StepNotes } from '#app/tour/together/StepNotes'
import { KICK_TYPE, StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { grant } from '#server/belongings'

it('a bad connection', async () => {
  // Starts at the login screen, not in the town, since the way in is part of what is tested.
  const client = await reachLoginScreen(await sameEverywhere('plain'))
  const { tester, server, errors } = client
  const { game } = server
  const { entrance, faults } = game
  const notes = new StepNotes(tester)
  // The server's view of the player, looked up afresh at each call. It works only after the login,
  // when the client knows its own userID.
  const player = () => game.findPlayer(GlobalValue.userInfo.userID)!
  const wait = (title: string, ms: number): Step => [title, () => tester.wait(ms)]
  const text = await notes.take([
    [
      'the town is full',
      async () => {
        // Set before the tap, so that the very first attempt to enter already meets a full town.
        entrance.state = 'full'
        await tester.tap('btnCheck')
        await tester.tap('comClick')
        await tester.until(() => !FullViewLoading.instance)
      },
    ],
    'comClick',
    wait('he waits', 61_000),
    [
      'somebody leaves',
      async () => {
        entrance.state = 'open'
        // Waits for both: the button may already exist while the loading view still covers it.
        await tester.until(() => tester.sees('btnStartGame') && !FullViewLoading.instance)
      },
    ],
    ['open the shop', () => ModuleMgr.openModule(UIDefine.Store, false, { gotoPage: StorePage.BinFen })],
    [
      'the connection is lost, and no new one is answered',
      async () => {
        // Must be in place before the connection drops, or the client could reconnect before the
        // silence begins.
        faults.add({ at: 'connector.reconnectHandler.reconnect', silent: true })
        game.drop(player())
        await tester.wait(3000)
      },
    ],
    [
      'meanwhile he gets money; the next try succeeds',
      async () => {
        // Written straight into the server's record, without a message to the client. He is
        // offline, so the new amount can reach him only with the reconnection.
        player().userInfo.emoney += 500
        await tester.until(() => game.isOnline(player()))
        await tester.wait(5000)
      },
    ],
    [
      'it is lost twice in a row, the second time for longer',
      async () => {
        game.drop(player())
        // Waits for the loss first. Asking only whether he is online could be answered yes before
        // the drop has taken effect.
        await tester.until(() => !game.isOnline(player()))
        await tester.until(() => game.isOnline(player()))
        // Just long enough to be back for a moment: the second loss comes 200 ms after the first
        // recovery.
        await tester.wait(200)
        faults.add({ at: 'connector.reconnectHandler.reconnect', silent: true })
        game.drop(player())
        await tester.wait(4000)
      },
    ],
    [
      'and is back',
      async () => {
        await tester.until(() => game.isOnline(player()))
        await tester.wait(5000)
      },
    ],
    'stock4',
    [
      'the connection is lost while he buys',
      async () => {
        // Tied to the purchase itself, so the connection breaks at the request that the next tap
        // sends, not before it.
        faults.add({ at: 'WispwoldArea.shopBFHandler.buy', drop: true })
        await tester.tap('winCom/sureBtn')
        await tester.wait(5000)
      },
    ],
    [
      'the server has forgotten the session, but not the gift that he gets',
      async () => {
        // This time the attempt is answered, but with a kick instead of a session, unlike the
        // silent faults above.
        faults.add({ at: 'connector.reconnectHandler.reconnect', kick: KICK_TYPE.RECONNET_FAIL })
        player().userInfo.emoney += 30
        game.drop(player())
        await tester.wait(8000)
      },
    ],
    ['a reward', () => grant(player(), { money: 5 }, game)],
    'ItemGainUI/txtClose',
    'stock2',
    'winCom/sureBtn',
    'ItemGainUI/txtClose',
    [
      'no server answers any more',
      async () => {
        // Breaks the handshake, which comes before any reconnect request, and does so a hundred
        // times, to outlast the repeated attempts.
        faults.add({ at: 'connector:handshake', drop: true, times: 100 })
        game.drop(player())
        // These 3 seconds and the 57 of the next step add up to the minute in its title.
        await tester.wait(3000)
      },
    ],
    wait('after a minute', 57_000),
  ])
  await expect(text).toMatchFileSnapshot('records/bad connection.txt')
  // However bad the connection was, none of it may have surfaced as an error in the client.
  expect(errors).toEqual([])
})
