import { expect, it, onTestFinished, vi } from 'vitest'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { delayMessages, othersOf, play, shownEffects, stampIn, watchHud } from '#battle/link/testing'
import { BattlePromptConfig } from '#tables/readers/BattlePromptConfig'
import { StatusConfig } from '#tables/readers/StatusConfig'

/** A status with a lasting prompt and up to two layers; the herb clears it. */
const CHILL = 20_111
const HERB = 808
/** A status whose prompt disappears by itself. */
const FRIGHT = 201
const DASH = 105_001

it('prompts when a status comes, gains a layer or is cleared by an item, and ends lasting prompts with it', async () => {
  const battle = await enterBattle({ quiet: true })
  const list = CombatApi.hud('HUD_PROMPT_UI')!
  const added = vi.spyOn(list, 'addInfo')
  /** The prompts that were added since the last call, and whether the lasting one is shown. */
  const prompts = () => [added.mock.calls.splice(0).map(([id]) => id), list.getInfo(14) !== null]
  const chill = { targetUid: battle.hero.key, statusId: CHILL }
  await play(battle, 'BATTLE_ADD_STATUS', { ...chill, params: { floor: 1 } })
  for (const floor of [1, 2]) await play(battle, 'BATTLE_UPDATE_STATUS', { ...chill, params: { floor } })
  expect(prompts()).toEqual([[14, 14], true])

  const [other] = othersOf(battle)
  await play(battle, 'BATTLE_ADD_STATUS', { ...chill, targetUid: other.key })
  await play(battle, 'BATTLE_CLEAR_STATUS', { heroUid: other.key, statusId: CHILL, params: { skillId: 0 } })
  // The list leaves out what only the other player reads.
  expect(prompts()).toEqual([[14], true])
  await play(battle, 'BATTLE_CLEAR_STATUS', { heroUid: battle.hero.key, statusId: CHILL, params: { itemId: HERB } })
  expect([...prompts(), battle.hero.statusComp.hasStatus(CHILL)]).toEqual([[19], false, false])

  await play(battle, 'BATTLE_ADD_STATUS', { ...chill, params: { isClientRemove: true, endTime: stampIn(100) } })
  await battle.until(() => !battle.hero.statusComp.hasStatus(CHILL))
  expect(prompts()).toEqual([[14], false])
  await battle.leave()
})

it('tells of the latest status in a line that is there already, which blinks no more', async () => {
  const battle = await enterBattle({ quiet: true })
  const list = CombatApi.hud('HUD_PROMPT_UI')!
  const { statuses } = CombatApi.link
  const row = StatusConfig.inst.getTypeData(CHILL)!
  const [later, earlier] = ['后来', '先前'].map((desc, i) => {
    const status = battle.hero.statusComp.addStatus(990_001 + i)
    Object.assign(status, { statusTypeData: Object.create(row, { desc: { value: desc } }) })
    return status
  })
  statuses.addStatusPrompt(earlier, battle.hero)
  const line = list.getInfo(14)!
  const before = String(line.desc)
  statuses.addStatusPrompt(later, battle.hero)
  expect([list.getInfo(14) === line, before, String(line.desc)]).toEqual([true, '先前', '后来'])
  await battle.leave()
})

it('leaves no line about a status that is over, however many layers it had', async () => {
  const battle = await enterBattle({ quiet: true })
  const chill = { targetUid: battle.hero.key, statusId: CHILL }
  const row = BattlePromptConfig.inst.getTypeData(14)!
  onTestFinished(() => void Object.assign(row, { isOnlyOne: true }))
  Object.assign(row, { isOnlyOne: false })
  await play(battle, 'BATTLE_ADD_STATUS', { ...chill, params: { floor: 1 } })
  await play(battle, 'BATTLE_UPDATE_STATUS', { ...chill, params: { floor: 2 } })
  await play(battle, 'BATTLE_CLEAR_STATUS', { heroUid: battle.hero.key, statusId: CHILL })
  expect(CombatApi.hud('HUD_PROMPT_UI')!.getInfo(14)).toBeNull()
  await battle.leave()
})

it('leaves no line about the statuses of a player who is out', async () => {
  const battle = await enterBattle({ quiet: true })
  await play(battle, 'BATTLE_ADD_STATUS', { targetUid: battle.hero.key, statusId: CHILL, params: { floor: 1 } })
  await play(battle, 'BATTLE_USER_GAME_OVER', { userID: battle.userID })
  expect([battle.hero.statusComp.hasStatus(CHILL), CombatApi.hud('HUD_PROMPT_UI')!.getInfo(14)]).toEqual([false, null])
  await battle.leave()
})

it('shows only the lasting prompts of statuses that a snapshot brings back, and gives none to a hero who is out', async () => {
  const battle = await enterBattle({ quiet: true })
  const calls = watchHud('HUD_PROMPT_UI')
  const { hero } = battle
  for (const statusId of [FRIGHT, CHILL]) CombatApi.link.statuses.addStatusPrompt(hero.statusComp.addStatus(statusId, {}, '', 0), hero)
  expect(calls('addInfo').map(([id]) => id)).toEqual([14])

  const [other] = othersOf(battle)
  await play(battle, 'BATTLE_USER_GAME_OVER', { userID: other.ownerBattleUserId })
  await play(battle, 'BATTLE_ADD_STATUS', { targetUid: other.key, statusId: FRIGHT })
  expect(other.statusComp.hasStatus(FRIGHT)).toBe(false)
  await battle.leave()
})

it('takes the values that an attribute push names, and shows a heal only while it is not complete', async () => {
  const battle = await enterBattle({ quiet: true })
  const { key: heroUid, attributeComp, roleMoveComp, displayComp } = battle.hero
  const isHealing = () => shownEffects().includes(CombatDefine.EFFECT_ADD_HP)
  await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid, hp: 100, soul: 2, duWuFrame: 10, runState: 1, parcloses: ['7_2', '8_1'] })
  expect([attributeComp.soulNum, attributeComp.duWuTime, roleMoveComp.isRunning, displayComp.alpha]).toEqual([2, 340, true, 0.5])
  await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid, hp: 400, maxHp: 400, runningState: 0, parcloses: ['null'] })
  expect([isHealing(), attributeComp.soulNum, roleMoveComp.isRunning, displayComp.alpha]).toEqual([false, 2, true, 1])
  await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid, hp: 500, maxHp: 600 })
  expect(isHealing()).toBe(true)
  await battle.leave()
})

it('lands a hero whose dash begins and ends at once, or is broken behind the place that he has slid to', async () => {
  const battle = await enterBattle({ quiet: true })
  const [{ key, positionComp: at }] = othersOf(battle)
  const { x, y } = at
  const dash = (from: number, to: number) => ({ targetUid: key, statusId: DASH, params: { origin: { x: from, y }, terminus: { x: to, y }, speed: 1000 } })
  battle.push('BATTLE_ADD_STATUS', dash(x, x + 100))
  await play(battle, 'BATTLE_CLEAR_STATUS', { heroUid: key, statusId: DASH })
  expect(at.x).toBe(x + 100)

  await play(battle, 'BATTLE_ADD_STATUS', dash(x + 100, x))
  await battle.until(() => at.x === x)
  await play(battle, 'BATTLE_CLEAR_STATUS', { heroUid: key, statusId: DASH, params: { isBreak: true, terminus: { x: x + 40, y } } })
  expect(at.x).toBe(x + 40)
  await battle.leave()
})

it('lets a hero walk on from the end of a dash that was slid in predicted frames', async () => {
  const battle = await enterBattle({ quiet: true })
  const { match } = battle
  const { hero, userID } = match.seats.find((seat) => seat !== battle.seat)!
  await battle.place({ x: 900, y: 960 }, userID)
  delayMessages(battle, () => 700)
  await battle.wait(800)
  const params = { origin: hero.pos, terminus: { x: 1100, y: 960 }, speed: 1000 }
  battle.push('BATTLE_ADD_STATUS', { targetUid: hero.uid, statusId: DASH, params })
  await battle.frames(8)
  hero.pos = params.terminus
  battle.push('BATTLE_CLEAR_STATUS', { heroUid: hero.uid, statusId: DASH })
  match.moves.start(hero, { target: { x: 1100, y: 1000 } })
  let farthest = 0
  for (let frame = 0; frame < 40; frame++) {
    await battle.frames(1)
    farthest = Math.max(farthest, battle.heroOf(userID).positionComp.x)
  }
  expect(farthest).toBeCloseTo(1100, -1)
  await battle.leave()
})
