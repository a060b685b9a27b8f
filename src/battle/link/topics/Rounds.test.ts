/*
 * Checks how pushes about rounds, safe rooms, heroes shown on the minimap, doubles and skill hits
 * change the client's state. Each test plays its pushes into a fresh battle and reads proxies,
 * components or HUD calls afterwards. Several of them let frames or time pass between two pushes,
 * because the outcome depends on whether a deadline has been reached.
 */
import { expect, it } from 'vitest'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import type { BattleData } from '#battle/define/snapshot'
import { ghostOf, othersOf, play, stampIn, watchHud } from '#battle/link/testing'

it('keeps the times that a round does not name, and names safe rooms only before the fog', async () => {
  const battle = await enterBattle({ quiet: true })
  const calls = watchHud('HUD_MISC_UI')
  // 85 frames of 34 ms are 2890 ms, which the prompt rounds to 3 seconds.
  const duWuStartFrameId = battle.match.frameId + 85
  await play(battle, 'BATTLE_ROUND', { roundNum: 1, duWuStartFrameId })
  await play(battle, 'BATTLE_SAFE_ROOM', { safeRooms: [2, 5] })
  await play(battle, 'BATTLE_ROUND', { roundNum: 2 })
  // The second round names no start of the fog, so the first one's stays, while the safe rooms are
  // emptied.
  expect(CombatApi.sceneProxy).toMatchObject({ roundNum: 2, duWuStartTime: duWuStartFrameId * 34, safeRooms: [] })
  await battle.frames(85)
  await play(battle, 'BATTLE_SAFE_ROOM', { safeRooms: [5] })
  // By now the fog has started: the second push still stores room 5, but the only prompt is the
  // one from the first push.
  expect([calls('duWuPrompt'), CombatApi.sceneProxy.safeRooms]).toEqual([[['毒雾3秒后弥散，请尽快前往蓝色战术区']], [5]])
  await battle.leave()
})

it('shows a hero until its time is over, and a later show is not ended by the timer of an earlier one', async () => {
  const battle = await enterBattle({ quiet: true })
  const { key: showUid, visibleComp } = ghostOf(battle)
  const shownAfter = async (ms: number) => {
    await battle.wait(ms)
    return visibleComp.getShowInScene(battle.userID)
  }
  await play(battle, 'BATTLE_BRO_MINIMAP_SHOW_HERO', { showUid, endTime: stampIn(600) })
  // The waits add up: 300 ms lies before the end at 600, and 700 ms lies after it.
  expect([await shownAfter(300), await shownAfter(400)]).toEqual([true, false])
  await play(battle, 'BATTLE_BRO_MINIMAP_SHOW_HERO', { showUid, endTime: stampIn(600) })
  // Without an end time the hero stays visible. The timer of the show just before would fire
  // within the next 1000 ms and must not hide him.
  await play(battle, 'BATTLE_BRO_MINIMAP_SHOW_HERO', { showUid })
  expect(await shownAfter(1000)).toBe(true)
  await play(battle, 'BATTLE_BRO_MINIMAP_UNSHOW_HERO', { showUid })
  expect(await shownAfter(0)).toBe(false)
  // The push that hides him again may be missed.
  await play(battle, 'BATTLE_BRO_MINIMAP_SHOW_HERO', { showUid })
  // A reconnect must drop the show that has no end, as no later push would do it.
  await battle.reconnect()
  expect(await shownAfter(0)).toBe(false)
  await battle.leave()
})

it('lets a double come, walk and go without a trace', async () => {
  const battle = await enterBattle({ quiet: true })
  const [owner] = (battle.match.snapshot() as unknown as BattleData).heroList
  const { battleProxy, creator, sync } = CombatApi
  const traces = () =>
    [creator.getEntity(900), battleProxy.getHeroInfoByUid(900), battleProxy.getMoveEnityData().get('900'), sync.getStateCache(900)].map(Boolean)
  await play(battle, 'BATTLE_CREATE_HERO', { ...owner, uid: 900, heroType: 'Summon', onwerHeroUid: owner.uid, summonSkillId: 1 })
  // The double has to walk once, so that there is a cached move state whose removal can be
  // checked.
  await play(battle, 'BATTLE_BRO_START_MOVE', { heroUid: 900, pos: owner.pos, target: { x: owner.pos.x + 90, y: owner.pos.y }, rad: 0, speed: 1, moveState: 1 })
  expect(traces()).toEqual([true, true, true, true])
  await play(battle, 'BATTLE_REMOVE_HERO', { heroUid: 900 })
  expect(traces()).toEqual([false, false, false, false])
  await battle.leave()
})

it('takes the first human who still stands as the prey of the chase music', async () => {
  const battle = await enterBattle({ as: 'ghost', quiet: true })
  const [downed, standing, third] = othersOf(battle)
  await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid: downed.key, hp: 0 })
  await battle.place(standing.positionComp)
  // The downed human is listed first and must be skipped. The third stands as well, so the result
  // also shows that the search ends at the first match.
  await play(battle, 'BATTLE_SKILL_HIT_TRAGET', { heroUid: battle.hero.key, skillId: 2010, targetHeroUids: [downed.key, standing.key, third.key] })
  expect(battle.hero.soundComp.zhuiAttactEntity?.key).toBe(standing.key)
  await battle.leave()
})
