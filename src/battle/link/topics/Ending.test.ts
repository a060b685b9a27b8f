import { expect, it, onTestFinished, vi } from 'vitest'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { settlementEntries } from '#battle/link/settlementQueue'
import { ghostOf, humanOf, play, watchHud, watchNotification } from '#battle/link/testing'
import { GuideSeqType, KICK_TYPE } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import type { IBattleSettlement } from '#common/define/settlement'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { RESULT_SCREENS } from '#session/battle/overBattle'

const CALLED_OFF = { 1: 7, 2: 7 }

function settlement(more: Partial<IBattleSettlement> = {}): IBattleSettlement {
  return { frameId: 1, battleStatus: 6, battleType: 3, teamResult: { 1: 2, 2: 1 }, userData: {}, ...more }
}

it('takes a player out of play once, with all that follows the hero, and names whose turn is next', async () => {
  const battle = await enterBattle({ as: 'ghost', quiet: true })
  const [calls, updates] = [watchHud('HUD_PROMPT_UI', 'HUD_MISC_UI'), watchNotification(CombatDefine.EVT_ALIVE_UPDATE)]
  const out = (element: number) => {
    const userID = humanOf(battle, element).ownerBattleUserId
    battle.push('BATTLE_USER_ATTRIB_UPDATE', { userID, isOver: true })
    return play(battle, 'BATTLE_USER_GAME_OVER', { userID, attackUserID: battle.userID })
  }
  const hero = humanOf(battle, 1)
  await play(battle, 'BATTLE_ADD_STATUS', { targetUid: hero.key, statusId: 201 })
  for (const element of [2, 1, 1]) await out(element)

  expect(calls('addInfo').filter(([id]) => id === CombatDefine.PROMPT_TYPE_OUT)).toEqual([[9, hero.ownerBattleUserId, { five1: '金', five2: '水' }]])
  expect([calls('WhoOutWho').length, updates.length, CombatApi.battleProxy.getAliveHumNum()]).toEqual([2, 2, 3])
  expect([hero.attributeComp.isOver, hero.collisionComp.enable, hero.apertureComp, hero.statusComp.hasStatus(201)]).toEqual([true, false, undefined, false])
  expect(CombatApi.creator.getEntityList().filter(({ followComp }) => followComp?.followKey === hero.key)).toEqual([])
  await battle.leave()
})

it('chooses the screens by the kind of settlement and of player', async () => {
  const battle = await enterBattle({ quiet: true })
  const titled = { [battle.userID]: { titleList: [{ id: 1, cnt: 1 }] } } as never
  const isNew = vi.spyOn(GlobalValue.userInfo, 'isNewPlayer')
  const cases: [more: Partial<IBattleSettlement>, who: 'player' | 'new' | 'new human' | 'audience', screens: string][] = [
    [{ userData: titled }, 'player', 'GameoverAnim - BattleTitle Evaluate DanUpdate Settlement -'],
    [{ battleStatus: 4, teamResult: {} }, 'player', '- Evaluate DanUpdate Settlement -'],
    [{ battleStatus: 4, battleType: 9 }, 'new', 'GameoverAnim - Evaluate DanUpdate HuttingSettlement -'],
    [{ teamResult: CALLED_OFF }, 'player', '- Evaluate DanUpdate -'],
    [{}, 'new', 'GameoverAnim'],
    [{}, 'new human', 'GameoverAnim - Evaluate DanUpdate Settlement -'],
    [{ teamResult: CALLED_OFF }, 'new human', ''],
    [{ userData: titled }, 'audience', 'GameoverAnim - - Settlement -'],
    [{ battleType: 8 }, 'audience', 'GameoverAnim - Settlement'],
  ]
  const chosen = cases.map(([more, who]) => {
    isNew.mockReturnValue(who.startsWith('new'))
    GlobalValue.userInfo.guideSeqType = who === 'new human' ? GuideSeqType.GhostFirst : GuideSeqType.HumanFirst
    GlobalValue.isAudience = who === 'audience'
    return settlementEntries(settlement(more), CombatApi.battleProxy).map((entry) => ('module' in entry ? entry.module : '-'))
  })
  GlobalValue.isAudience = false
  isNew.mockRestore()
  expect(chosen.map((screens) => screens.join(' '))).toEqual(cases.map(([, , screens]) => screens))
  await battle.leave()
})

it("ignores another player's settlement; at the end it shows the ghost and opens one screen after the other", async () => {
  const battle = await enterBattle({ quiet: true })
  const [settled, exits] = [watchNotification(MainNotes.GAME_SETTLEMENT), watchNotification(MainNotes.EXIT_BATTLE)]
  const open = vi.spyOn(ModuleMgr, 'openModule').mockImplementation(() => {})
  onTestFinished(() => open.mockRestore())
  battle.stalled = true
  await play(battle, 'BATTLE_SETTLEMENT', settlement({ frameId: battle.match.frameId + 1, battleStatus: 4, settlementUserID: 'AI1' }))
  expect([settled, GlobalValue.isInSettlement]).toEqual([[], false])

  await play(battle, 'BATTLE_SETTLEMENT', settlement({ frameId: battle.match.frameId + 2 }))
  expect([settled.length, GlobalValue.isInSettlement, CombatApi.viewEntity?.key]).toEqual([1, true, ghostOf(battle).key])
  for (const screen of ['GameoverAnim', 'Evaluate', 'DanUpdate', 'Settlement']) {
    expect([open.mock.calls, exits]).toMatchObject([[[screen, false, { data: { battleMode: 2 } }]], []])
    const { delayCookie } = open.mock.calls.pop()![2] as { delayCookie: number }
    if (screen === 'Settlement') open.mockRestore()
    MVCMgr.delayProxy.delDelayNotice(delayCookie)
  }
  await battle.leave()
})

it('lets a new player out of a match that was called off, which has no screen to do that', async () => {
  const battle = await enterBattle({ quiet: true })
  const exits = watchNotification(MainNotes.EXIT_BATTLE)
  const isNew = vi.spyOn(GlobalValue.userInfo, 'isNewPlayer').mockReturnValue(true)
  onTestFinished(() => isNew.mockRestore())
  battle.stalled = true
  battle.push('BATTLE_SETTLEMENT', { ...settlement({ frameId: battle.match.frameId + 1, teamResult: CALLED_OFF }) })
  await battle.until(() => exits.length > 0)
  isNew.mockRestore()
  await battle.until(() => !battle.window)
  expect(exits).toMatchObject([{ teamResult: CALLED_OFF }])
  await battle.leave()
})

it.for([
  ['ends, and he returns long afterwards', 40],
  ['ends, and he returns before the server has closed the connection', 0],
  ['goes on without him, because his team is out', 'out'],
] as const)('a player who has looked elsewhere for eight minutes, while his match %s, sees the results soon', async ([, ending]) => {
  const battle = await enterBattle({ quiet: true })
  const { client, host } = battle
  // A page in the background gets messages, but no frames.
  client.ports.screen.show(false)
  battle.stalled = true
  host.advance(14_000)
  if (ending === 'out') {
    battle.push('BATTLE_SETTLEMENT', { ...settlement({ battleStatus: 4, settlementUserID: battle.userID, frameId: 14_001 }) })
    client.server.game.kick(client.player, KICK_TYPE.GAME_OVER, 'battle')
  } else {
    host.abort()
    host.advance(ending)
  }
  await vi.waitFor(() => expect(GlobalValue.isInSettlement).toBe(true), 20_000)
  client.ports.clock.spend(8 * 60_000)
  client.ports.screen.show(true)
  const seesResults = () => RESULT_SCREENS.some((id) => ModuleMgr.moduleIsOpen(id))
  await battle.until(seesResults, 5000)
  await battle.wait(3000)
  expect(seesResults()).toBe(true)
  await battle.leave()
})
