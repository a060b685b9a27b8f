import { expect, it, onTestFinished } from 'vitest'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { ghostOf, othersOf, play, shownEffects, watchHud, watchNotification, watchScripts } from '#battle/link/testing'
import { DamageType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'

/** A lasting effect that nobody else has. */
const GLOW = 3051

it('counts and announces only the hit that downs a standing hero', async () => {
  const battle = await enterBattle({ quiet: true })
  const calls = watchHud('HUD_MISC_UI')
  const [ghost, [target]] = [ghostOf(battle), othersOf(battle)]
  watchScripts(target)
  for (const hp of [300, 0, 0]) {
    battle.push('BATTLE_ATTACK', { heroUid: ghost.key, targetUid: target.key, damage: 300, damageType: 1 })
    await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid: target.key, hp })
  }
  expect(calls('WhoKillWho')).toEqual([[ghost.ownerBattleUserId, target.ownerBattleUserId, 1]])
  expect(CombatApi.battleProxy.getRoleInfo(ghost.ownerBattleUserId)?.killNum).toBe(1)
  await battle.leave()
})

it("lists the battleground's falls without letting a name bring tags", async () => {
  const battle = await enterBattle({ quiet: true })
  const calls = watchHud('HUD_PROMPT_UI')
  const [striker, target] = othersOf(battle)
  const name = '[size=90]大'
  const blow = (damageType: number) => play(battle, 'BATTLE_ATTACK', { heroUid: striker.key, targetUid: target.key, damage: 600, damageType })
  watchScripts(target)
  CombatApi.battleProxy.battleType = TypeDefine.BATTLE_TYPE_BATTLE_GROUND
  CombatApi.battleProxy.userDataUpdate({ userID: striker.ownerBattleUserId, userName: '甲' })
  CombatApi.battleProxy.userDataUpdate({ userID: target.ownerBattleUserId, userName: name })
  await blow(1)
  await blow(DamageType.DenseFog)
  target.attributeComp.beRescueCount = 2
  await blow(1)
  expect(calls('addInfo').map(([id, , data]) => [id, data])).toEqual([
    [33, { desc: `甲 击倒 ${name}` }],
    [34, { name }],
    [33, { desc: `甲 淘汰 ${name}` }],
  ])
  await battle.leave()
})

it('gives a disguised ghost the figure, seat and camp of a human, and its own back', async () => {
  const battle = await enterBattle({ quiet: true })
  const camps = watchNotification(CombatDefine.BATTLE_USER_CHANGED_CAMP)
  const [ghost, model] = [ghostOf(battle), othersOf(battle).at(-1)!]
  const { attributeComp: attributes, roleActionComp: actions, displayComp } = ghost
  const ownSkin = attributes.roleSkinTypeData.id
  const look = () => [
    attributes.index,
    attributes.changedCamp,
    actions.humanTypeData !== null,
    ghost.roleMoveComp.collisionRadius,
    displayComp.content.parent !== null,
  ]
  const own = look()
  attributes.scaling = 1.5
  const modelSkin = model.attributeComp.roleSkinTypeData
  modelSkin.glowEffectId = GLOW
  onTestFinished(() => {
    modelSkin.glowEffectId = 0
  })
  const glows = () => shownEffects().filter((id) => id === GLOW).length
  await play(battle, 'BATTLE_EFFECT_CHANGE_HERO_SKIN', {
    heroUid: ghost.key,
    skinId: modelSkin.id,
    tragetUserId: model.ownerBattleUserId,
  })
  expect([...look(), displayComp.content.scaleX, glows()]).toEqual([model.attributeComp.index, 1, true, model.roleMoveComp.collisionRadius, true, 1.5, 1])
  for (let i = 0; i < 2; i++) await play(battle, 'BATTLE_EFFECT_CHANGE_HERO_SKIN', { heroUid: ghost.key, skinId: ownSkin })
  expect(glows()).toBe(0)
  expect([look(), camps]).toMatchObject([own, [{ camp: 1 }, { camp: 2 }, { camp: 0 }]])
  await battle.leave()
})

it('a paper double goes up in smoke when it is hit', async () => {
  const battle = await enterBattle({ quiet: true, itemIds: [810] })
  const { match, seat } = battle
  match.act(battle.userID, 'useItem', { itemId: seat.bags.item[0]!.uid, radian: 0 })
  await battle.wait(1000)
  const double = match.heroes.all.find(({ owner }) => owner === seat.hero)!
  match.life.hit(double, 300, { caster: match.seats.at(-1)!.hero, cause: { skillId: 2010 }, radian: 0 })
  const seen = new Set<number>()
  for (let frame = 0; frame < 10; frame++) {
    await battle.frames(1)
    for (const id of shownEffects()) seen.add(id)
  }
  expect([...seen]).toContain(8102)
  await battle.leave()
})
