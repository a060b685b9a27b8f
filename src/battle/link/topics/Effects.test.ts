import { expect, it, vi } from 'vitest'
import { battleClient, enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { EntitySubType } from '#battle/define/EntityType'
import { ghostOf, play, shownEffects, stampIn, watchHud } from '#battle/link/testing'
import { CustomizeType, RoleType } from '#common/define/Enums'
import { earned } from '#content/tables/customizations'
import { DBParser } from '#widgets/skins/DBParser'

const WEB = 2013
/** What a web leaves behind. */
const PUFF = 20_113
/** What a shot shows on its victim. */
const BURST = 20_112

it("takes the handler's bar away with a trap, and spares an effect whose uid merely ends alike", async () => {
  const battle = await enterBattle({ quiet: true })
  const calls = watchHud('HUD_PROGRESS_BAR')
  const { creator } = CombatApi
  const { x, y } = battle.hero.positionComp
  for (const effectUid of [915, 1915]) await play(battle, 'BATTLE_CREATE_EFFECT', { heroUid: ghostOf(battle).key, effectId: WEB, effectUid, pos: { x, y } })
  for (const key of ['915&a', '1915&a']) creator.createEffect(2014, { source: battle.hero, key })
  await play(battle, 'BATTLE_UPDATE_EFFECT', { effectUid: 915, pos: { x: x + 50, y } })
  await play(battle, 'BATTLE_START_HANDLE_EFFECT', { userID: battle.userID, effectUid: 915, dismantleTime: stampIn(2000) })
  const trap = creator.getEntity(915)
  expect([trap?.subType, trap?.positionComp?.x, trap?.skillItemEffectComp?.isOpening]).toEqual([EntitySubType.Trap, x + 50, true])

  await play(battle, 'BATTLE_REMOVE_EFFECT', { effectUid: 915 })
  const own = calls('setData').filter(([bar]) => (bar as { userId: string }).userId === battle.userID)
  expect(own).toMatchObject([[{ key: 'BAR_TYPE_DISMANTLE_EFFECT915', type: 4 }], [{ key: 'BAR_TYPE_DISMANTLE_EFFECT915', isRemove: 1 }]])
  expect(shownEffects()).toContain(PUFF)
  await battle.wait(1500)
  expect(['915', '915&a', '1915', '1915&a'].filter((key) => creator.getEntity(key))).toEqual(['1915', '1915&a'])
  await battle.leave()
})

it('runs the result scripts of a miss, and leaves those of a hit to its attack', async () => {
  const battle = await enterBattle({ quiet: true })
  const ghost = ghostOf(battle)
  const started = vi.spyOn(ghost.scriptComp, 'addScripts').mockImplementation(() => {})
  const hit = { heroUid: ghost.key, skillId: 2010 }
  await play(battle, 'BATTLE_SKILL_HIT_TRAGET', { ...hit, targetHeroUids: [] })
  await play(battle, 'BATTLE_SKILL_HIT_TRAGET', { ...hit, targetHeroUids: [battle.hero.key] })
  await play(battle, 'BATTLE_ATTACK', { ...hit, targetUid: battle.hero.key, damage: 300, damageType: 1, code: 1 })
  await play(battle, 'BATTLE_ATTACK', { ...hit, targetUid: battle.hero.key, damage: 300, damageType: 1 })
  expect(started.mock.calls).toMatchObject([-1, 1].map((damageType) => [[{ name: 'Skill_Result_1001' }], { damageType }]))
  started.mockRestore()
  await battle.leave()
})

it('a shot bursts on the role that it hits', async () => {
  const battle = await enterBattle({ quiet: true })
  const { match, seat } = battle
  const { hero, userID } = match.seats.find(({ roleType }) => roleType === RoleType.GHOST)!
  match.skills.startCoolDowns(hero, 0)
  await battle.place({ x: 1000, y: 960 })
  await battle.place({ x: 1200, y: 960 }, userID)
  match.act(userID, 'cast', { skillId: 2011, radian: Math.PI })
  await battle.until(() => seat.hero.statuses.size > 1)
  await battle.frames(3)
  expect(shownEffects()).toContain(BURST)
  await battle.leave()
})

it('shows a prop, a coffer and a rescue in the looks that the player has chosen', async () => {
  const { player } = await battleClient()
  const { itemFx, hallwayFx, reviveFx } = CustomizeType
  player.userInfo.useCustomize = { [itemFx]: { 803: earned('itemFx').id }, [reviveFx]: earned('reviveFx').id, [hallwayFx]: earned('hallwayFx').id }
  const battle = await enterBattle({ quiet: true, roleId: 101, itemIds: [803] })
  const drawn = vi.spyOn(DBParser.instance, 'getDbSkin')
  const { match, seat } = battle
  match.act(battle.userID, 'useItem', { itemId: match.bags.itemsOf(seat)[0].uid })
  const [coffer] = match.boxes.coffers
  await play(battle, 'BATTLE_BRO_OPEN_BOX_FINISH', { userID: battle.userID, boxId: coffer.uid })
  match.life.revive(seat.hero, 600)
  await battle.wait(500)
  const paths = drawn.mock.calls.map(([, path]) => path)
  expect(paths).toEqual(expect.arrayContaining(['pop_lamp_40_craneGilt', 'pop_lamp_60_gateFirework', 'glow_lamp_90Phoenix']))
  drawn.mockRestore()
  await battle.leave()
})
