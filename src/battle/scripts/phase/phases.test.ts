/** The scripts of a cast's phases, and the common ones that stand beside them. */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { ghostOf, othersOf, watchHud } from '#battle/link/testing'
import { attach, BURST, effectsOf, HALO, slices } from '#battle/scripts/testing'
import { BattleTime } from '#common/BattleTime'
import { GlobalValue } from '#common/GlobalValue'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'

/** A skill with a wind-up. */
const HEAL = 1021
/**
 * Ids of actions. They must differ from each other, because the tests tell by the id alone which
 * script acted last.
 */
const [HIT, CAST, GATHER] = [7, 12, 13]

let battle: TestBattle

// A new battle for each test, since the tests change the hero's skills, attributes and components
// directly.
beforeEach(async () => {
  battle = await enterBattle({ quiet: true, roleId: 102 })
})
afterEach(() => battle.leave())

const actionId = () => battle.hero.roleActionComp.actionTypeData?.id

it('sets an action after its delay, or after the one that is playing', async () => {
  attach(battle.hero, 'Skill_Comm_1001', { action_id: CAST, after_time: 100 })
  // A script that is done at once doesn't replace the one that waits.
  attach(battle.hero, 'Skill_Comm_1001', { action_id: GATHER })
  // `step` compares the delay before it subtracts the slice, so the action comes one slice after
  // the 100 ms are used up.
  slices(3)
  expect(actionId()).toBe(GATHER)
  slices()
  // Attached while another action is playing, so HIT has to wait until CAST has run to its end.
  attach(battle.hero, 'Skill_Comm_1005', { action_id: HIT })
  slices()
  expect(actionId()).toBe(CAST)
  await battle.until(() => actionId() === HIT, 2000)
})

it('stretches action and effect to what is left of a wind-up, and shows nothing of one that is over', async () => {
  const { hero } = battle
  const skill = hero.skillComp.getSkillInfo(HEAL)!
  // Sets the end of the wind-up as if it had begun `ago` ms before now. With a wind-up of 1000 ms,
  // 400 leaves 600 and 1000 leaves nothing. The cast is returned because the script writes the
  // effect's offsets into it.
  const windUp = (ago: number) => {
    const cast = { skillId: HEAL }
    skill.singingEndTime = BattleTime.inst.passedTime - ago + skill.skillTypeData.singingTime
    attach(hero, 'Skill_Swing_1001', { totalTime: 1000, action_id: GATHER }, cast)
    attach(hero, 'Skill_Swing_1002', { totalTime: 1000, effect_id: 10_211, offset: 100 }, cast)
    return cast
  }
  windUp(1000)
  expect([actionId(), effectsOf(10_211).length]).toEqual([undefined, 0])
  hero.displayComp.mustAngle = -45
  // An offset of 100 at 45 degrees is about 70.7 on both axes, which arrives here as the whole
  // numbers 70 and 71.
  expect(windUp(400)).toMatchObject({ offsetX: 70, offsetY: 71 })
  // Slices in which the figure has not taken the action up yet.
  slices(2)
  await battle.frames(3)
  const states = [hero, effectsOf(10_211)[0]].map(({ displayComp }) => displayComp.content.animationState!)
  // Length divided by speed is the time that the animation really takes, here in ms. Figure and
  // effect must both fill the 600 ms that are left.
  expect(states.map(({ totalTime, timeScale }) => Math.round((1000 * totalTime) / timeScale))).toEqual([600, 600])
  attach(hero, 'Skill_Comm_1003', { effect_list: [10_211] }, { skillId: HEAL })
  expect(effectsOf(10_211).length).toBe(0)

  const calls = watchHud('HUD_PROGRESS_BAR')
  for (const name of ['Skill_Swing_1003', 'Skill_Back_Swing_1003']) attach(hero, name, { barType: 5 }, { skillId: 2014 })
  // Both bars read the same skill: the first takes its `singingTime` of 1000, the second its
  // `backswingTime` of 600. Only the second asks to be removed by itself.
  expect(calls('setData')).toMatchObject([[{ key: 'BAR_TYPE_PRE_SINGING', totalTime: 1000 }], [{ totalTime: 600, autoRemove: true }]])
})

it('reacts to the result of a blow', () => {
  const [human, soulless] = othersOf(battle)
  soulless.attributeComp.ghostHitEatSoul = false
  // Each row holds the `damageType`, the target and the expected action. A type of 0 has no
  // outcome and leaves the hero without an action. A hit without a known target still counts as a
  // hit, but one on a ghost or on a human who yields no soul becomes a miss.
  const results = [
    [-1, undefined, CAST],
    [0, human, undefined],
    [1, human, HIT],
    [1, undefined, HIT],
    [1, soulless, CAST],
    [1, ghostOf(battle), CAST],
    [2, human, GATHER],
  ] as const
  const param = { hit_action: HIT, hit_effectId: BURST, noHit_action: CAST, hitNoDamage_action: GATHER }
  const actions = results.map(([damageType, target]) => {
    // Clears the action of the row before, which could otherwise pass for the result of this one.
    battle.hero.roleActionComp.setAction(0)
    attach(battle.hero, 'Skill_Result_1001', param, { skillId: HEAL, damageType, targetUid: target?.key })
    return actionId()
  })
  expect(actions).toEqual(results.map((result) => result[2]))
  // Only the two rows that end in HIT have an effect. Both effects bear the same key, without the
  // effect's id.
  expect(effectsOf(BURST).map(({ key }) => key)).toEqual(Array(2).fill(`skill_${battle.hero.key}${HEAL}`))
})

it("zooms for the player's own hero only, and comes back also when zoom and return overtake each other", () => {
  const scale = () => SceneViewPortMgr.inst.getSceneScale()
  const basic = scale()
  const zoom = (hero = battle.hero) => attach(hero, 'comm_1006', { cameraRadius: GlobalValue.getScreenSize().height, tweenValue: 0.02 })
  const back = () => attach(battle.hero, 'comm_1005', { tweenValue: 0.02 })
  const after = (count: number, act: () => void) => {
    act()
    slices(count)
    return scale()
  }
  expect(after(5, () => zoom(ghostOf(battle)))).toBe(basic)
  // Five slices with a step of 0.02 each make 0.1.
  expect(after(5, zoom)).toBeCloseTo(basic - 0.1)
  expect(after(60, back)).toBe(basic)
  // Zoom, return and zoom again follow so closely that none has finished when the next begins. The
  // last one must win.
  after(10, zoom)
  after(2, back)
  // Steps of 0.02 needn't land exactly on 0.5, so a little more than half a step is tolerated.
  expect(Math.abs(after(60, zoom) - 0.5)).toBeLessThan(0.011)
  expect(after(60, back)).toBe(basic)
})

it('shrinks and pales the shadow, holds it, and brings it back', () => {
  const { hero } = battle
  const shadow = CombatApi.creator.getEntity(`shadowEffect${hero.key}58`)!.displayComp!
  // The speeds count per ms. In a slice of 10 ms the scale falls by 0.25 and the alpha by 0.5; on
  // the way back they gain 0.5 and 0.25.
  const halves = {
    targetScale: 0.5,
    scaleSpeed: 0.025,
    resumeScaleSpeed: 0.05,
    scaleDelayTime: 10,
    targetAlpha: 0.5,
    alphaSpeed: 0.05,
    resumeAlphaSpeed: 0.025,
  }
  attach(hero, 'comm_1013', halves)
  const course = Array.from({ length: 7 }, () => {
    slices(1, 10)
    return `${shadow.content.scaleX} ${shadow.alphaInt.value}`
  })
  // Scale and alpha run separately. The alpha is back at 1 in the fourth slice, while the scale is
  // held at 0.5 until the fifth.
  expect(course).toEqual(['0.75 0.5', '0.5 0.5', '0.5 0.75', '0.5 1', '1 1', '1 1', '1 1'])
  expect(hero.scriptComp.hasScript('comm_1013')).toBe(false)
})

it('fits an end effect into the time that is left, and puts effects on the target and the double', async () => {
  const { hero } = battle
  const [target, double] = othersOf(battle)
  // Moves the start of the skill `ago` ms into the past. Of the 1000 ms, 400 leave 600 for the
  // effect, and 1000 leave none, so that no effect appears.
  const end = (ago: number) => {
    hero.skillComp.getSkillInfo(HEAL)!.startTime = BattleTime.inst.passedTime - ago
    attach(hero, 'Skill_End_1001', { effect_id: 10_211, time: 1000 }, { skillId: HEAL })
    return effectsOf(10_211)
  }
  expect(end(1000)).toEqual([])
  const skin = end(400)[0].displayComp.content
  await battle.until(() => !hero.scriptComp.hasScript('Skill_End_1001'), 500)
  expect(skin.getTotalTime() / skin.animationState!.timeScale).toBeCloseTo(600)

  // `Skill_Swing_2001` finds the double by this owner.
  double.attributeComp.onwerHeroUid = hero.key
  attach(hero, 'Skill_Comm_1004', { effect_id: HALO }, { skillId: HEAL, clientData: { targetHeroUid: target.key } })
  attach(hero, 'Skill_Swing_2001', { effect_list: [HALO, HALO] }, { skillId: HEAL })
  // Removes the effect on the caster only. Those on the target and the double have keys with their
  // own role and must remain.
  attach(hero, 'Skill_Comm_1003', { effect_list: [HALO] }, { skillId: HEAL })
  expect(effectsOf(HALO).map(({ key, followComp }) => [key, followComp?.target?.key])).toEqual(
    [target, double].map(({ key }) => [`skill_${key}${HEAL}${HALO}`, key]),
  )
})

it('hides a role and lengthens his light for a time, and takes its own effects away again', () => {
  const { hero } = battle
  const light = hero.fanViewComp!
  const [setScope, removeScope] = [vi.spyOn(light, 'setFanScope'), vi.spyOn(light, 'removeFanScope')]
  for (const role of [ghostOf(battle), hero]) {
    attach(role, 'comm_1007', { viewScope: 900 })
    attach(role, 'comm_1008', { delay: '100' })
  }
  attach(hero, 'comm_1001', { time: 100 })
  attach(hero, 'comm_1012', { effect_list: [HALO] })
  // Whether the hero is visible, how often his light was reset, and how many halos there are.
  const seen = () => [hero.visibleComp.visibleBool.value, removeScope.mock.calls.length, effectsOf(HALO).length]
  slices(2)
  // The range is passed on divided by the hero's scaling, hence the product. The single call shows
  // that the ghost's script left the hero's light alone.
  expect([setScope.mock.calls.map(([range]) => range * hero.attributeComp.scaling), seen()]).toEqual([[900], [true, 0, 1]])
  slices()
  expect(seen()).toEqual([false, 1, 1])
  attach(hero, 'comm_1002')
  attach(hero, 'comm_1011', { effect_list: [HALO] })
  expect(seen()).toEqual([true, 1, 0])
  // The next charge begins before the light of the last one has ended.
  attach(hero, 'comm_1008', { delay: 100 })
  slices()
  // The new charge cancels the end that is still waiting, so the count stays at 1 even after four
  // more slices.
  attach(hero, 'comm_1007', { viewScope: 900 })
  slices(4)
  expect(seen()).toEqual([true, 1, 0])
  // A cell may name the end first.
  attach(hero, 'comm_1008', { delay: 100 })
  attach(hero, 'comm_1007', { viewScope: 900 })
  slices(4)
  // No slice has passed between the two scripts this time, so the end is kept and the count rises
  // to 2.
  expect(seen()).toEqual([true, 2, 0])
  vi.restoreAllMocks()
})
