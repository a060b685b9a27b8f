/*
 * Plays server pushes into a test battle and checks what falls, rescues and revivals leave behind
 * in attributes, effects, prompts and the player's notes about elements. Each test enters a battle
 * of its own, watches the HUD or notifications before the pushes that matter, and leaves at the
 * end. The pushes are awaited one by one, since their order is part of what is tested.
 */
import { expect, it } from 'vitest'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { humanOf, othersOf, play, shownEffects, stampIn, watchHud, watchNotification } from '#battle/link/testing'

it('shows one effect over a downed human through a cancelled and a finished rescue', async () => {
  const battle = await enterBattle({ quiet: true })
  const [downed, rescuer] = othersOf(battle)
  const pair = { heroUid: rescuer.key, targetHeroUid: downed.key }
  const start = () => play(battle, 'BATTLE_BRO_RESCUE_START', { ...pair, finishTime: stampIn(10_000) })
  // A function, because the attributes and the list of effects must be read afresh after each
  // push.
  const state = () => [
    downed.attributeComp.isRescueing,
    rescuer.attributeComp.rescueUserId,
    shownEffects().filter((id) => id === CombatDefine.EFFECT_BEIJIU).length,
  ]
  await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid: downed.key, hp: 0 })
  await start()
  await play(battle, 'BATTLE_BRO_RESCUE_CANCEL', pair)
  // The flags are cleared, yet the effect still counts as one: a cancelled rescue keeps it for the
  // next attempt.
  expect(state()).toEqual([false, '', 1])
  await start()
  // A count of 2 would mean that the second start had created another effect instead of reusing
  // the first.
  expect(state()).toEqual([true, downed.ownerBattleUserId, 1])

  const calls = watchHud('HUD_PROMPT_UI')
  // The revival comes before the finish, so the clean-up of the downed human runs twice and has to
  // bear that.
  await play(battle, 'BATTLE_BRO_REVIVE', { heroUid: downed.key, beRescueCount: 1, hp: 300 })
  await play(battle, 'BATTLE_BRO_RESCUE_FINISH', pair)
  expect([...state(), downed.attributeComp.hp, downed.viewVisibleComp.ignoreLostView]).toEqual([false, '', 0, 300, false])
  // `num` is the remaining count plus one, so 2 here means that one rescue remains.
  expect(calls('addInfo')).toMatchObject([[CombatDefine.PROMPT_TYPE_REVIVE, downed.ownerBattleUserId, { num: 2 }]])
  await battle.leave()
})

it('shows the signs of a rescue and of an encounter over the heads', async () => {
  const battle = await enterBattle({ quiet: true })
  const [downed, rescuer] = othersOf(battle)
  await play(battle, 'BATTLE_BRO_RESCUE_START', { heroUid: rescuer.key, targetHeroUid: downed.key, finishTime: stampIn(10_000) })
  CombatApi.link.elements.markEncounter(downed.ownerBattleUserId)
  // Positive if the entity has a smaller sceneY than the downed human.
  const over = ({ positionComp }: CoreEntity) => downed.positionComp.sceneY - positionComp!.sceneY
  const { height } = downed.attributeComp.roleSkinTypeData
  // 33 is the effect that the start of a rescue creates. The expected list has room for exactly
  // two effects, so a duplicate would fail as well.
  const effects = CombatApi.creator.getEntityList().filter(({ effectComp }) => [33, 76].includes(effectComp?.typeData.id ?? 0))
  expect([CombatApi.creator.getEntity(`${downed.key}ROLE_ANI_UI_RESCUE`)!, ...effects].map(over)).toEqual([height, height - 40, height - 40])
  await battle.leave()
})

// Metal feeds water and holds back wood; fire is fed by wood and held back by water.
it.for([
  { rescued: 3, prompt: [8, { five1: '金' }], line: '救了水，与之相生，你是金', marks: [2, 0, 0, 0, 0] },
  { rescued: 2, prompt: [7, { five1: '金' }], line: '救了木，与之相克，你是金', marks: [2, 0, 0, 0, 0] },
  { rescued: 4, prompt: [18, { desc: '土/金' }], line: '救了火，无相生相克，你不是水/木', marks: [0, 1, 1, 0, 0] },
])('lets a player of metal learn from the rescue of element $rescued', async ({ rescued, prompt: [id, data], line, marks }) => {
  const battle = await enterBattle({ quiet: true })
  const calls = watchHud('HUD_PROMPT_UI')
  const [other] = othersOf(battle)
  // Both elements have to be known before the finish, because the hint is worked out from the pair
  // at that moment.
  await play(battle, 'BATTLE_USER_ATTRIB_UPDATE', { userID: battle.userID, fiveElemId: 1 })
  await play(battle, 'BATTLE_USER_ATTRIB_UPDATE', { userID: other.ownerBattleUserId, fiveElemId: rescued })
  await play(battle, 'BATTLE_BRO_RESCUE_FINISH', { heroUid: battle.hero.key, targetHeroUid: other.key })
  expect(calls('addInfo')).toEqual([[id, battle.userID, data]])
  // In the marks, 2 stands at the player's own element once it is certain and 1 at those ruled
  // out. After the rescue of element 4, positions 2 and 3, wood and water, are ruled out.
  expect(CombatApi.battleProxy.getHelpData()).toMatchObject({ descList: [line], meList: marks })
  await battle.leave()
})

it('exposes the element of a human who falls, and gives the next one away unless that one is known already', async () => {
  const battle = await enterBattle({ as: 'ghost', quiet: true })
  const falls = watchNotification(CombatDefine.EVT_SOMEONE_HURT_ON_FLOOR)
  const told = () => [1, 2, 3, 4, 5].filter((element) => humanOf(battle, element).attributeComp.preFallDownKnowFive > 0)
  const fall = (element: number) => play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid: humanOf(battle, element).key, hp: 0 })
  // The first fall of 5 gives away 1, the next in the circle. The repeated push changes nothing,
  // as that human is down already. The fall of 4 would give away 5, who is known by then. That
  // leaves [1] and two reported falls.
  for (const element of [5, 5, 4]) await fall(element)
  expect([told(), falls.length, shownEffects().includes(89)]).toEqual([[1], 2, true])
  expect(CombatApi.battleProxy.getHelpData().descList.at(-1)).toBe(`${humanOf(battle, 4).attributeComp.index}号倒地，暴露五行:火`)
  await battle.leave()
})

it('tells a player who watches a teammate whose element a fall has revealed', async () => {
  const battle = await enterBattle({ quiet: true })
  const [mate] = othersOf(battle)
  CombatApi.viewEntity = mate
  await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid: mate.key, hp: 0 })
  // The view returns to the player's own hero before the notes are read, so the line must have
  // outlasted the change of view.
  CombatApi.viewEntity = battle.hero
  expect(CombatApi.battleProxy.getHelpData().descList).toEqual([expect.stringContaining(`${mate.attributeComp.index}号倒地`)])
  await battle.leave()
})
