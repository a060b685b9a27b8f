/** What the player sees when the next screen's files don't come for a while. */
import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import type { BattleClient, TestBattle } from '#app/battles/testing'
import { battleClient, beginBattleBy, enterBattle } from '#app/battles/testing'
import { Config } from '#common/Config'
import { BundleDefine, GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GuideBattle } from '#modules/guide/battle/GuideBattle'
import { assets } from '#platform/engine/assets/assets'
import type { BattleHost } from '#server/battle/BattleHost'
import { battleHostOf } from '#server/battles'
import { BattlePreloadMgr } from '#services/preload/BattlePreloadMgr'
import { abandonLoading, isSingleBarShown, replaceIfMissing } from '#session/battle/loadingScreens'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'

const { HudMain, RoomModule, RoleBook, Store, BattleModule, BattleLoadModule } = UIDefine

let client: BattleClient
/**
 * Names the bundle whose files are held back. The patched readers check it at the start of a read,
 * so resetting it lets later reads through, while one that is already waiting still fails.
 */
let withheld = ''
/** Until then, they don't fail either. */
let arrival = Promise.resolve()

beforeAll(async () => {
  client = await battleClient({ server: { guest: 'seasoned' } })
  // Also disposes modules that are otherwise kept, so that their files are needed again.
  Config.useModuleCache = false
  const { assets: files } = client.ports
  for (const name of ['readText', 'readBytes'] as const) {
    // Taken before the replacement below and bound, because the new function calls it without
    // `files` as its receiver.
    const read = files[name].bind(files) as (url: string) => Promise<never>
    files[name] = async (url: string) => {
      // The slashes make this match a whole path segment, so a bundle whose name merely contains
      // the withheld one stays readable.
      if (!withheld || !url.includes(`/${withheld}/`)) return read(url)
      await arrival
      throw new Error(`${url} is gone`)
    }
  }
})

// The failed loads are provoked, so errors logged about them would only clutter the output.
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))

/** The files of this bundle don't come. */
function withhold(bundle: string): void {
  // Whatever is still in memory would be used without a read, and nothing would fail. So the
  // module goes first, then its assets, then the bundle itself.
  ModuleMgr.disposeModule(bundle)
  const loaded = assets.getBundle(bundle)
  loaded?.releaseAll()
  if (loaded) assets.removeBundle(loaded)
  withheld = bundle
}

/** They fail only when the returned function is called. */
function withholdFirst(bundle: string): () => void {
  let fail = () => {}
  // The executor runs at once, so `fail` is the real resolver before this function returns.
  // `arrival` must be replaced before `withhold`, or the first reads would fail immediately.
  arrival = new Promise((done) => {
    fail = done
  })
  withhold(bundle)
  return fail
}

const exitBattle = (exit = {}) => MVCMgr.facade.sendNotification('EXIT_BATTLE', exit)

/**
 * Disposes the lobby at the end, so that leaving this screen has to open it again.
 */
async function openAlone(id: string): Promise<void> {
  ModuleMgr.openModule(id)
  await client.tester.until(() => ModuleMgr.moduleIsOpen(id) && client.tester.sees('btnClose'))
  ModuleMgr.disposeModule(HudMain)
}

async function openRoomAlone(): Promise<void> {
  MatchHandler.instance._createTeamRoom(RoleType.HUMAN, GameModeID.match5v1)
  await client.tester.until(() => ModuleMgr.moduleIsOpen(RoomModule) && client.tester.sees('startBtn'))
  ModuleMgr.disposeModule(HudMain)
}

// In the last row, role 101 and skin 10101 are both given, so without an `exitBattleOpen` the
// trial leads to the role book. If either were missing, it would lead to the lobby.
it.each<[from: string, to: string, begin: () => unknown, leave: () => unknown]>([
  [RoomModule, HudMain, openRoomAlone, () => MatchHandler.instance.exitTeamRoom()],
  [Store, HudMain, () => openAlone(Store), () => client.tester.tap('btnClose')],
  [RoleBook, HudMain, () => openAlone(RoleBook), () => client.tester.tap('btnClose')],
  [BattleModule, HudMain, enterBattle, exitBattle],
  [BattleModule, RoleBook, enterBattle, () => exitBattle({ battleType: TypeDefine.BATTLE_TYPE_TRY_TO_PLAY, roleID: 101, skinID: 10101 })],
])('%s stays until %s can be opened, and the player is asked about that', async (from, to, begin, leave) => {
  const { tester } = client
  await begin()
  // Only now, because `begin` may itself pass through the lobby.
  withhold(to)
  await leave()
  await tester.reads('加载失败，请检查网络后重试')
  await tester.tap('AlertManager/sureBtn')
  // The first retry runs while the files are still withheld, so the question has to come up a
  // second time.
  await tester.wait(1000)
  await tester.reads('加载失败，请检查网络后重试')
  expect([ModuleMgr.moduleIsOpen(from), ModuleMgr.moduleIsOpen(to)]).toEqual([true, false])
  // Must precede the tap, because that answer starts the attempt that is expected to succeed.
  withheld = ''
  await tester.tap('AlertManager/sureBtn')
  await tester.until(() => ModuleMgr.moduleIsOpen(to) && !ModuleMgr.moduleIsOpen(from))
  // Leaves the lobby open for the next row, and opens it before the other screen goes.
  if (to !== HudMain) ModuleMgr.syncOpenModule(HudMain).syncDisposeModule(to)
  await tester.until(() => ModuleMgr.moduleIsOpen(HudMain) && !tester.sees('AlertManager'))
})

/** Begins the matching and finds a match while the loading screen is still being opened. */
async function findMatch({ server: { game }, player, tester }: BattleClient): Promise<BattleHost> {
  const fail = withholdFirst(BattleLoadModule)
  await openRoomAlone()
  MatchHandler.instance.TeamRoomMatch()
  // `startDue` comes only after the room has been queued, so that there is a match to start.
  await tester.until(() => game.matchmaker.isWaiting(game.rooms.of(player)!))
  game.matchmaker.startDue()
  await tester.until(() => GlobalValue.isInBattle)
  // Gives the loading screen time to open if it could. The check then proves that the battle was
  // found first and the failure comes afterwards.
  await tester.wait(500)
  expect(ModuleMgr.moduleIsOpen(BattleLoadModule)).toBe(false)
  fail()
  return battleHostOf(player, game)!
}

it('a player gets into his match and back to it without its loading screen', async () => {
  const found = await beginBattleBy(findMatch)
  await found.until(() => found.isRunning)
  // `findMatch` leaves the bundle withheld, so coming back has to work without the loading screen
  // too.
  const battle = await enterBattle()
  await battle.joinAnew()
  await battle.quit()
})

it.each([true, false])('without its loading screen, a match that is being made has a plain bar, unless a tutorial waits for it: %s', async (waits) => {
  const tutorial = new GuideBattle(true, () => null)
  if (waits) tutorial.awaitServerBattle()
  withhold(BattleLoadModule)
  // No battle is passed, as while the match is still being made. With no tutorial waiting and no
  // room open, the failure then shows the plain bar.
  replaceIfMissing(BattleLoadModule)
  ModuleMgr.openModule(BattleLoadModule)
  await client.tester.until(() => !ModuleMgr.isWanted(BattleLoadModule))
  expect(isSingleBarShown()).toBe(!waits)
  withheld = ''
  // Removes the bar and abandons waiting tutorials, so that neither case affects the other.
  abandonLoading()
})

it.each<[when: string, tryAgain: (battle: TestBattle) => unknown]>([
  ['he agrees', ({ tester }) => tester.tap('AlertManager/sureBtn')],
  ['his line is back', () => client.server.game.drop(client.player)],
])('a player is asked about a missing map; when %s, his match is loaded, and only once', async (_when, tryAgain) => {
  const battle = await enterBattle()
  MVCMgr.facade.sendNotification('EXIT_BATTLE')
  await battle.until(() => ModuleMgr.moduleIsOpen(HudMain) && !ModuleMgr.moduleIsOpen(BattleModule))
  withhold(BundleDefine.MAP)
  PlayerHandler.instance.selectReconnect(1)
  await battle.tester.reads('对局加载失败')
  withheld = ''
  // Spying again on a method that is already spied on returns the same mock, so the calls of the
  // previous case have to be cleared.
  const load = vi.spyOn(BattlePreloadMgr.getInstance(), 'load').mockClear()
  await tryAgain(battle)
  await battle.until(() => battle.isRunning)
  // Exactly one load: the answer and the returning line must not both start one, and the question
  // must be gone either way.
  expect([load.mock.calls.length, battle.tester.sees('AlertManager')]).toEqual([1, false])
  await battle.quit()
})

it.each(['online', 'offline'])(
  'a match that can’t be loaded, and that the player leaves while he is %s, doesn’t come back, nor with his next search',
  async (line) => {
    const { tester, player, server } = client
    const battle = await beginBattleBy(async (lobby) => {
      const host = await findMatch(lobby)
      // From here on the map is withheld instead of the loading screen, and its reads hang until
      // `fail` is called.
      const fail = withholdFirst(BundleDefine.MAP)
      await tester.until(() => BattlePreloadMgr.getInstance().isLoading)
      // As after a lost line, if others haven't signed in yet.
      server.game.push(player, 'prepareStartBattle', host.battleData, 'battle')
      // Lets the repeated push arrive while the first load is still pending.
      await tester.wait(100)
      fail()
      return host
    })
    await tester.reads('对局加载失败')
    // With the files available again, a load that wrongly came back would succeed and be noticed
    // below.
    withheld = ''
    if (line === 'offline') {
      // Added before the line is dropped, so that it already applies when the client tries to
      // reconnect.
      server.game.faults.add({ at: 'connector:open', drop: true })
      server.game.drop(player)
      await tester.until(() => !MatchHandler.instance.isConnected())
    }
    await tester.tap('AlertManager/cancelBtn')
    await tester.until(() => ModuleMgr.moduleIsOpen(HudMain) && !server.game.battles.has(player))
    // Leaves time for a delayed retry or reconnection to bring the battle back.
    await tester.wait(8000)
    expect(GlobalValue.isInBattle).toBe(false)
    await openRoomAlone()
    const load = vi.spyOn(BattlePreloadMgr.getInstance(), 'load').mockClear()
    MatchHandler.instance.TeamRoomMatch()
    await tester.reads('审判者匹配中')
    await tester.wait(1000)
    // Load data kept from the abandoned battle would show up here as a call, although the new
    // search has found nothing yet.
    expect(load).not.toHaveBeenCalled()
    MatchHandler.instance.TeamRoomCancelMatch()
    await battle.quit()
  },
)
