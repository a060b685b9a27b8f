/*
 * Plays the role scripts in one running battle, which the player enters as the ghost, and checks
 * what can be seen and heard of them. Spies record the sounds, volumes, effects and actions, and
 * updates have to run between a change and its check. The tests share the battle and its roles, so
 * scripts and links are taken back or run out, while positions and lost health carry over to the
 * next test.
 */
import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { MoveState } from '#battle/define/BattleEnums'
import { othersOf, shownEffects } from '#battle/link/testing'
import { attach, effectsOf, HALO, slices } from '#battle/scripts/testing'
import { StatusDefine } from '#common/define/StatusDefine'
import { AudioItem } from '#services/sound/AudioItem'
import { SoundMgr } from '#services/sound/SoundMgr'

const SQUARE = { x: 1300, y: 1000 }
const beside = (dx: number) => ({ x: SQUARE.x + dx, y: SQUARE.y })
const count = (effectId: number) => shownEffects().filter((id) => id === effectId).length
let battle: TestBattle

beforeAll(async () => {
  battle = await enterBattle({ as: 'ghost', quiet: true })
  await battle.place(SQUARE)
})
// Also gives the roles back the real `setAction` and `hasClientRuleType`, which two tests replace,
// and lets each test count its calls from zero.
afterEach(() => vi.restoreAllMocks())
afterAll(() => battle.leave())

it('a standing role turns to an opponent in range, and warns once for each approach', async () => {
  const played = vi.spyOn(SoundMgr.instance, 'playEffect')
  const warnings = []
  battle.hero.scriptComp.addScript({ name: 'role_1001', param: { distance: 10_000, sound_warn: 5203 } })
  // The parameter is squared, so 10_000 is a range of 100. At 100 the opponent is still outside,
  // 99 is the first approach, 60 continues it, 200 ends it, and 80 is the second one.
  for (const dx of [-100, -99, -60, -200, -80]) {
    await battle.place(beside(dx), othersOf(battle)[0].ownerBattleUserId)
    await battle.wait(1000)
    warnings.push(played.mock.calls.filter(([id]) => id === 5203).length)
  }
  expect(warnings).toEqual([0, 1, 1, 1, 2])
  // The opponent is last on the left, so the role faces half a turn. The cosine is the same for pi
  // and -pi.
  expect(Math.cos(battle.hero.displayComp.facing)).toBeCloseTo(-1)
  battle.hero.scriptComp.removeScript('role_1001')
})

it("each of the woman's lines starts at the volume of her distance", async () => {
  const [woman] = othersOf(battle)
  const volumes = vi.spyOn(AudioItem.prototype, 'setVolume')
  await battle.place(beside(90), woman.ownerBattleUserId)
  // The squared distance is three quarters of the squared range, 8100 of 10_800. The expected
  // volume, 0.5, is the root of the remaining quarter.
  woman.scriptComp.addScript({ name: 'role_1007', param: { distance: Math.sqrt(90 ** 2 / 0.75), startStatus: 802, talkSounds: [5202, 5203] } })
  // There are three line numbers but two sounds, so just two volumes are expected.
  for (const line of [1, 2, 3]) {
    woman.attributeComp.womanSoundId = line
    await battle.frames(1)
  }
  expect(volumes.mock.calls.filter(([volume]) => Math.abs(volume - 0.5) < 1e-6)).toHaveLength(2)
  woman.scriptComp.removeScript('role_1007')
})

it('the ghost sees the ring of a coffer only near it', async () => {
  const rings = CombatApi.creator.getEntityList().filter(({ effectComp }) => effectComp?.typeData.id === 20_134)
  const { x, y } = rings[0].positionComp!
  await battle.place({ x: x + 80, y })
  // `flatMap` drops the empty arrays, which leaves the indexes of the visible rings. The ghost
  // stands 80 beside the first one.
  expect(rings.flatMap((ring, i) => (ring.visibleComp?.visible ? i : []))).toEqual([0])
})

it('hits on a double leave one pair of effects, which outlasts a harmless hit and goes in time', async () => {
  const [owner, double] = othersOf(battle)
  const cell = { name: 'role_3002', param: { times: 100, target_effect_id: 8061 } }
  // This link makes the second role a double of the first. It is cleared at the end because the
  // battle goes on.
  double.attributeComp.onwerHeroUid = owner.key
  for (let i = 0; i < 2; i++) double.scriptComp.addScript(cell, { damageType: 1 })
  double.scriptComp.addScript(cell, { damageType: 2 })
  // Three scripts have been added, but there are two effects, not four or six. The last hit, of
  // the other damage type, has neither added nor removed any.
  expect(count(8061)).toBe(2)
  await battle.wait(200)
  expect(count(8061)).toBe(0)
  double.attributeComp.onwerHeroUid = ''
})

it('every hit shows, and the one that downs a human also frees a soul', async () => {
  const victim = othersOf(battle)[2]
  const made = vi.spyOn(CombatApi.creator, 'createEffect')
  // The spy still creates the effects. Its calls add up over all hits, so the ids are filtered
  // from the whole list each time.
  const madeByHits = () => made.mock.calls.map(([id]) => id).filter((id) => id === 20_101 || id === 20_102)
  const hit = async () => {
    battle.match.life.hit(battle.match.seatOf(victim.ownerBattleUserId)!.hero, 300, { caster: battle.seat.hero, cause: { skillId: 2010 }, radian: 0 })
    await battle.frames(2)
  }
  await hit()
  expect(madeByHits()).toEqual([20_101])
  while (victim.attributeComp.hp > 0) await hit()
  expect(madeByHits().filter((id) => id === 20_102)).toHaveLength(1)
})

it('a crow acts by its state, caws from the update after it has begun to, and looks where it flies', () => {
  const crow = battle.hero
  const { x, y } = crow.positionComp
  // The replaced method does nothing, so the crow's actions are recorded but not played.
  const actions = vi.spyOn(crow.roleActionComp, 'setAction').mockImplementation(() => {})
  const played = vi.spyOn(SoundMgr.instance, 'playEffect')
  attach(crow, 'role_1006', { distance: 600, soundId: 5202 })
  // State 1 lasts for three updates: the first brings no caw, the second brings one, and the third
  // doesn't repeat it. Each of the three states sets its action once.
  const caws = [0, 1, 1, 1, 2].map((crowStatus) => {
    Object.assign(crow.attributeComp, { crowStatus, destPos: { x, y: y - 100 } })
    slices()
    return played.mock.calls.filter(([id]) => id === 5202).length
  })
  expect([actions.mock.calls.flat(), caws, crow.displayComp.angle]).toEqual([[20_001, 20_002, 20_003], [0, 0, 1, 1, 1], -90])
  crow.scriptComp.removeScript('role_1006')
})

it('a role under the rock rule is one and the same rock whenever he stands', async () => {
  const { hero } = battle
  vi.spyOn(hero.statusComp, 'hasClientRuleType').mockImplementation((rule) => rule === StatusDefine.STATUS_TYPE_CHANGE_ROCK)
  attach(hero, 'role_3003', { effect_id: HALO })
  // The first value is the hero's, and one follows for each rock. A second rock would make the
  // list longer and fail the comparison.
  const seen = () => [hero, ...effectsOf(HALO)].map(({ visibleComp }) => visibleComp.visible)
  await battle.frames(2)
  expect(seen()).toEqual([false, true])
  battle.steer(Math.PI / 2)
  await battle.frames(4)
  expect(seen()).toEqual([true, false])
  // He stops behind a wall.
  hero.visibleComp.visibleBool.flag('wall')
  battle.release()
  await battle.until(() => hero.roleMoveComp.moveState === MoveState.Stop)
  await battle.frames(2)
  hero.visibleComp.visibleBool.unflag('wall')
  await battle.frames(2)
  // The script must still hide the hero once the wall no longer does, and show the rock it already
  // has.
  expect(seen()).toEqual([false, true])
  hero.scriptComp.removeScript('role_3003')
  await battle.frames(2)
  expect(seen()).toEqual([true])
})
