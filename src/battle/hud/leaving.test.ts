/*
 * Checks that a player can leave a battle through the HUD and ends on the right screen. The cases
 * cover standing, downed and eliminated players, a lost connection and a try-out battle. Each test
 * brings the hero into its state on the server side, waits for the HUD to follow, taps the buttons
 * by name and then waits until the battle module is closed and the next one open. Where results
 * are due, passResults taps through them first.
 */
import { expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { DamageType, KICK_TYPE } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MatchHandler } from '#session/handlers/MatchHandler'

const BY_SETTINGS = ['settingBtn', 'btnExit']
/** ms in which nobody may give up. */
const LOCKED = 61_000

/** The match's result, which also a player who is out already gets; taps through its screens. */
async function passResults(battle: TestBattle): Promise<void> {
  await battle.until(() => ModuleMgr.moduleIsOpen(UIDefine.GameoverAnim))
  // Each round waits a second and taps at most one button, since the screens come one after
  // another. The limit of 20 rounds keeps a stuck screen from looping for ever.
  for (let i = 0; i < 20 && ModuleMgr.moduleIsOpen(UIDefine.BattleModule); i++) {
    await battle.wait(1000)
    const next = ['hint', 'tfCount', 'btnNext', 'btnOK', 'btnClose'].find((name) => battle.tester.sees(name))
    if (next) await battle.tester.tap(next)
  }
}

it.each([
  { state: 'standing', taps: BY_SETTINGS },
  { state: 'down', taps: BY_SETTINGS },
  { state: 'out', taps: BY_SETTINGS },
  { state: 'out', taps: ['btnExit2'] },
])('a player who is $state leaves the battle by $taps', async ({ state, taps }) => {
  const battle = await enterBattle({ quiet: true })
  const { life } = battle.match
  // Moves the start of the battle 61 seconds back, so that the time in which giving up is locked
  // has already passed.
  CombatApi.sceneProxy.beginTime -= LOCKED
  if (state !== 'standing') life.damage(battle.seat.hero, 9999, DamageType.DenseFog)
  await battle.frames(4)
  // A player who is out has gone through both steps: first the damage that downs him, then the
  // elimination.
  if (state === 'out') life.eliminate(battle.seat.hero)
  await battle.wait(3200)

  for (const name of [...taps, 'sureBtn']) await battle.tester.tap(name)
  if (state === 'out') await passResults(battle)
  await battle.until(() => !ModuleMgr.moduleIsOpen(UIDefine.BattleModule) && ModuleMgr.moduleIsOpen(UIDefine.HudMain))
  // Leaving must send exactly one request, and the settings from which it was started must not
  // stay open.
  expect([battle.sent('exitTeamRoom').length, ModuleMgr.moduleIsOpen(UIDefine.BattleSettingModule)]).toEqual([1, false])
  // `leave` would take what the first results add to the lobby for a leak.
  await battle.quit()
  expect(battle.takeErrors()).toEqual([])
})

it('a player who is out and leaves without a line is back in the running battle with it, and can leave then', async () => {
  const battle = await enterBattle({ quiet: true })
  const { server, player } = battle.client
  CombatApi.sceneProxy.beginTime -= LOCKED
  battle.match.life.eliminate(battle.seat.hero)
  await battle.wait(3200)
  // The fault is set before the connection is cut, so that it is already in place when the client
  // tries to connect again.
  server.game.faults.add({ at: 'connector:open', drop: true })
  server.game.drop(player)
  await battle.until(() => !MatchHandler.instance.isConnected())
  // These taps happen while the client is offline. The battle is still running on the server, so
  // the player has to leave once more after the reconnection.
  for (const name of [...BY_SETTINGS, 'sureBtn']) await battle.tester.tap(name)
  await battle.until(() => MatchHandler.instance.isConnected() && server.game.isOnline(player, 'battle'))
  for (const name of ['btnExit2', 'sureBtn']) await battle.tester.tap(name)
  await passResults(battle)
  await battle.until(() => !ModuleMgr.moduleIsOpen(UIDefine.BattleModule) && ModuleMgr.moduleIsOpen(UIDefine.HudMain))
  await battle.quit()
})

it.each([
  { taps: BY_SETTINGS, next: UIDefine.RoleBook },
  { taps: ['btnExit2', 'sureBtn'], next: UIDefine.HudMain },
])('a player who is out leaves a try-out by $taps, without results', async ({ taps, next }) => {
  const battle = await enterBattle({ quiet: true, battleType: TypeDefine.BATTLE_TYPE_TRY_TO_PLAY })
  battle.match.life.eliminate(battle.seat.hero)
  await battle.wait(3200)
  // On a slow phone the server's kick comes before the next screen is open.
  const open = ModuleMgr.syncOpenModule.bind(ModuleMgr)
  // Kicks the player just before the next screen opens, which forces the order that is otherwise
  // rare. The real function was bound before the spy replaced it; calling it through ModuleMgr
  // here would run the mock again without end.
  const opened = vi.spyOn(ModuleMgr, 'syncOpenModule').mockImplementation((...module) => {
    battle.client.server.game.kick(battle.client.player, KICK_TYPE.NO_BATTLE_OBJ, 'battle')
    return open(...module)
  })
  for (const name of taps) await battle.tester.tap(name)
  await battle.until(() => !ModuleMgr.moduleIsOpen(UIDefine.BattleModule) && ModuleMgr.moduleIsOpen(next))
  // Gives a screen that the kick might open by mistake time to appear before the calls are
  // counted.
  await battle.wait(4000)
  expect(opened.mock.calls.map(([id]) => id)).toEqual([next])
  opened.mockRestore()
  expect([UIDefine.GameoverAnim, UIDefine.Evaluate, UIDefine.BattleModule].filter((id) => ModuleMgr.moduleIsOpen(id))).toEqual([])
  await battle.quit()
  expect(battle.takeErrors()).toEqual([])
})
