/*
 * Runs single status scripts in an entered battle and compares what they do to roles, effects and
 * the HUD with exact numbers. Most tests attach a script straight to a role and then drive only
 * the script system with slices of a chosen length, so nothing else shifts the timing. Real
 * waiting is used where a skeleton must load or where a status has to run its natural course. The
 * battle is entered anew for each test and left after it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { StatusInfo } from '#battle/comps/StatusInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { MoveState } from '#battle/define/BattleEnums'
import { ghostOf, othersOf, watchHud } from '#battle/link/testing'
import { skeletonOf } from '#battle/scripts/pointing'
import { statusWith } from '#battle/scripts/status/testing'
import { attach, BURST, effectsOf, HALO, makeEffect, slices } from '#battle/scripts/testing'
import { StatusDefine } from '#common/define/StatusDefine'
import { CommConfig } from '#tables/readers/CommConfig'
import { StatusConfig } from '#tables/readers/StatusConfig'

let battle: TestBattle

beforeEach(async () => {
  battle = await enterBattle({ quiet: true })
  // The expected places and distances below are counted from this point.
  await battle.place({ x: 1200, y: 1440 })
})
afterEach(() => battle.leave())

it('slides to the terminus, and ends there also when the server cuts the dash short', () => {
  const { hero } = battle
  const place = hero.positionComp
  const dash = (speed: number) => {
    const condition = { origin: { x: place.x, y: place.y }, terminus: { x: place.x + 300, y: place.y + 400 }, speed }
    attach(hero, 'status_2007', null, statusWith({ condition }))
    return condition
  }
  dash(1000)
  slices(5, 20)
  expect([place.sceneX, place.sceneY]).toEqual([1260, 1520])
  slices(20, 20)
  expect([place.x, place.y, hero.scriptComp.hasScript('status_2007')]).toEqual([1500, 1840, false])
  // Speed 0 makes the duration infinite and the velocity 0, so the role stays where it is and the
  // script keeps running.
  const stuck = dash(0)
  slices(5)
  expect(place.x).toBe(1500)
  // Changes the very object that the script reads. Its release looks up the end point again and so
  // lands on the new one.
  stuck.terminus = { x: 1510, y: 1850 }
  hero.scriptComp.removeScript('status_2007')
  expect([place.x, place.y]).toEqual([1510, 1850])
})

it('points the compass at the nearest friend who stands, never at the bearer, and again after a search in vain', async () => {
  const { hero, userID } = battle
  const others = othersOf(battle)
  attach(hero, 'status_1001', { selfCamp: 1, start_effect_id: 812 }, statusWith())
  const [face] = effectsOf(812)
  // The slots and bones read below exist only once the skeleton is there.
  await battle.until(() => !!skeletonOf(face))
  const skin = skeletonOf(face)!
  // Runs one slice, then tells who is marked on the user's small map, whether the arrow shows, and
  // which picture the text slot has.
  const reading = () => {
    slices()
    const marked = [hero, ...others].filter(({ visibleComp }) => visibleComp.getShowInSmallMapByFlag('SEARCH') && visibleComp.getShowInSmallMap(userID))
    return [marked.map(({ key }) => key), skin.getSlot('arrorSlot')?.visible, skin.getSlot('txtSlot')?.displayIndex]
  }
  const [near, far] = others
  // Straight along y from the hero, 100 units away, hence the angle of π/2 in the expected
  // rotation.
  near.positionComp.moveTo(1200, 1540)
  expect(reading()).toEqual([[near.key], true, near.attributeComp.index - 1])
  expect(skin.armature?.getBone('knowBone')?.origin.rotation).toBeCloseTo(Math.PI / 2 - 4.71)
  // With nobody standing, the arrow is hidden. The picture of the text slot then doesn't matter
  // and is cut from the comparison.
  for (const { attributeComp } of others) attributeComp.hp = 0
  expect(reading().slice(0, 2)).toEqual([[], false])
  // One friend stands again, which shows that the search goes on after finding nobody. With
  // `beRescueCount` at 1, the text slot is expected to count from 4 by `FiveElements` instead of
  // by the index.
  Object.assign(far.attributeComp, { hp: 1, beRescueCount: 1 })
  expect(reading()).toEqual([[far.key], true, 4 + far.attributeComp.FiveElements])
})

it('goes on with the action of a second status that takes over the scripts of the first', () => {
  const { hero } = battle
  const [first, second] = [805, 811].map((id) => hero.statusComp.addStatus(id))
  // Attaches both scripts in the name of one status, as the second call must replace those of the
  // first, and returns the action that is now running.
  const begin = (status: StatusInfo, action_id: number) => {
    attach(hero, 'status_1005', { action_id }, status)
    attach(hero, 'status_1003', { action_id: 0 }, status)
    return hero.roleActionComp.actionTypeData?.id
  }
  expect([begin(first, 12), begin(second, 14)]).toEqual([12, 14])
  // The status goes first and its script after it. The action 14 mustn't outlive them.
  hero.statusComp.removeStatus(second.id)
  hero.scriptComp.removeScript('status_1003')
  expect(hero.roleActionComp.actionTypeData?.id).not.toBe(14)
})

it('notices humans up to the edge of the alert area, which grows with the eliminated', async () => {
  const ghost = ghostOf(battle)
  const { hero } = battle
  attach(ghost, 'status_2001', { distance: 500, percent: 10, start_effect_id: 8111, end_effect_id: 8112 }, statusWith())
  // Puts the ghost at a distance along x from the hero, runs one slice, and returns the scope with
  // the effects that are on display.
  const scopeAt = (distance: number) => {
    hero.visibleComp.rotatePointViewData = undefined
    ghost.positionComp.moveTo(1200 + distance, 1440)
    slices()
    return [ghost.attributeComp.humanScope, [8111, 8112].filter((id) => effectsOf(id)[0]?.displayComp.content.parent)]
  }
  // The edge itself belongs to the area: 500 is noticed and 501 isn't, whichever was tried before.
  expect([501, 500, 501].map(scopeAt)).toEqual([
    [0, [8111]],
    [500, [8112]],
    [0, [8111]],
  ])
  await battle.until(() => !!skeletonOf(effectsOf(8112)[0]))
  // Has to watch before the users are eliminated, or the call to `addInfo` would be missed.
  const calls = watchHud('HUD_PROMPT_UI')
  for (const { ownerBattleUserId } of othersOf(battle).slice(0, 2)) CombatApi.battleProxy.setUserOver(ownerBattleUserId)
  // Two eliminated at 10 percent each make 500 grow by 20 percent to 600. The first slice still
  // works with the old area, so only the second one notices the human at 600.
  expect([600, 600].map(scopeAt)).toEqual([
    [0, [8111]],
    [600, [8112]],
  ])
  expect(calls('addInfo')).toEqual([[11, ghost.ownerBattleUserId, { num: 2, percent: 20 }]])
  expect(effectsOf(8112)[0].displayComp.content.curretnAnimationName).toBe('loop2')
})

it('fades by a time table, by stealth and between the effects of standing and running', () => {
  const { hero } = battle
  const { roleMoveComp: move, visibleComp, displayComp } = hero
  attach(hero, 'status_2006', {
    list: [
      { time: 1000, alpha: 0.2 },
      { time: 3000, alpha: 0.6 },
    ],
  })
  // A row holds until its time is reached: 999 ms gives 0.2, and the 1000th ms already gives 0.6.
  // After the last row its alpha stays.
  const alphas = [999, 1, 5000].map((ms) => {
    slices(1, ms)
    return displayComp.alpha
  })
  expect(alphas).toEqual([0.2, 0.6, 0.6])

  const cloak = makeEffect(BURST, { source: hero })
  attach(hero, 'status_1008', { alphaSpeed: 0.0015, meAlpha: 0.3 }, statusWith({ startEffectKey: cloak.key }))
  // Rounds to three places, because repeated subtraction leaves small errors in the alpha.
  const stealth = (state: MoveState, count: number) => {
    move.moveState = state
    slices(count)
    return [Number(cloak.displayComp.alphaInt.value.toFixed(3)), visibleComp.visible]
  }
  // A slice of 34 ms at 0.0015 a ms changes the alpha by 0.051. Nothing happens in the first 14
  // slices of standing, or 476 ms. The 15th gives 0.949, and 20 more stop at the lower limit of
  // 0.3, where the role counts as invisible.
  expect([stealth(MoveState.Stop, 14), stealth(MoveState.Stop, 1), stealth(MoveState.Stop, 20)]).toEqual([
    [1, true],
    [0.949, true],
    [0.3, false],
  ])
  // Three slices of running leave 0.3 as it is. The slice after them adds 0.051, and with 0.351
  // the role is visible again.
  expect([stealth(MoveState.Running, 3), stealth(MoveState.Moving, 1)]).toEqual([
    [0.3, false],
    [0.351, true],
  ])

  attach(hero, 'status_1007', { standEffectId: HALO, runEffectId: 3052 })
  for (const state of [MoveState.Running, MoveState.Stop]) stealth(state, 4)
  // Four slices after the stop, the standing effect is full while the running one is still at
  // 0.80, so the change is gradual.
  expect([HALO, 3052].map((id) => effectsOf(id).map(({ displayComp }) => displayComp.alphaInt.value.toFixed(2)))).toEqual([['1.00'], ['0.80']])
})

it("switches ripples with the move, and doesn't give a hidden role away; some roles have none in water", () => {
  const { hero } = battle
  const shown = (state: MoveState) => {
    hero.roleMoveComp.moveState = state
    slices()
    return [3011, 3012].filter((id) => effectsOf(id).some(({ visibleComp }) => visibleComp.visible))
  }
  // Set before the script is attached, so that its effects are hidden from their first moment on.
  hero.visibleComp.visibleBool.flag('hidden')
  attach(hero, 'status_1009', { effect_list: [3011, 3012] })
  expect([MoveState.Stop, MoveState.Moving].map(shown)).toEqual([[], []])
  hero.visibleComp.visibleBool.unflag('hidden')
  expect([MoveState.Running, MoveState.Stop].map(shown)).toEqual([[3012], [3011]])

  hero.scriptComp.removeScript('status_1009')
  vi.spyOn(CommConfig.inst, 'noWaterEffect', 'get').mockReturnValue([hero.attributeComp.roleTypeData.id])
  // Takes status 301 with its real table row, as `statusWith` would leave the row null.
  attach(hero, 'status_1009', { effect_list: [3011, 3012] }, new StatusInfo(301, StatusConfig.inst.getTypeData(301)))
  expect([MoveState.Running, MoveState.Stop].map(shown)).toEqual([[], []])
})

it('wraps a figure in a cocoon for as long as its status lasts', async () => {
  const { content } = battle.hero.displayComp
  const layer = content.parent
  // Given through the match instead of attached by hand, so that the status also ends by itself,
  // between the two waits.
  battle.match.statuses.give(battle.seat.hero, 2013)
  await battle.wait(1000)
  expect([!!content.parent, effectsOf(20_135).length]).toEqual([false, 1])
  // The figure must return to the same parent that it was taken from.
  await battle.wait(1500)
  expect([content.parent === layer, effectsOf(20_135).length]).toEqual([true, 0])

  // Out of sight, another action may cut off the one that wraps him.
  content.play('cast', 1)
  attach(battle.hero, 'status_2002', { action_start_id: 12, effect_id: HALO })
  slices()
  expect([!!content.parent, effectsOf(HALO).length]).toEqual([true, 0])
  // Once the figure is idle, the next slice takes it off its parent and creates the effect.
  content.play('idle')
  slices()
  expect([!!content.parent, effectsOf(HALO).length]).toEqual([false, 1])
})

it('prompts a new player to run, once in a battle', () => {
  const { hero } = battle
  const prompt = () => {
    attach(hero, 'status_2005', { num: 100, time: 100, power: 0.8, desc: '跑' })
    // Three slices of 34 ms make 102, just over the time of 100, so the hint appears in the third.
    slices(3)
    return String(hero.attributeComp.runPromptDesc)
  }
  expect(prompt()).toBe('跑')
  hero.roleMoveComp.moveState = MoveState.Running
  slices()
  // Without this, running alone could end the second script, and its missing hint would prove
  // nothing about the stored battle.
  hero.roleMoveComp.moveState = MoveState.Stop
  expect([hero.attributeComp.runPromptDesc, prompt()]).toEqual(['', ''])
})

it('shows the effect on who has set a status off to its audience only, and hands it to the status', () => {
  const ghost = ghostOf(battle)
  const status = statusWith({ addHeroUid: ghost.key, condition: { triggerHeroUid: ghost.key } })
  // Effects of earlier rounds stay, so the numbers are running totals: types 1 and 3 add none for
  // this viewer, types 2 and 0 one each.
  const counts = [1, 3, 2, 0].map((type) => {
    attach(battle.hero, 'status_1002', { effect_id: HALO, type }, status)
    return effectsOf(HALO).filter(({ effectComp }) => !effectComp?.isForOthers).length
  })
  // The status holds the key of the effects' group. Removing that group must leave none, not even
  // those meant for others.
  CombatApi.creator.removeEntityByGroup(status.startEffectKey)
  expect([...counts, effectsOf(HALO).length]).toEqual([0, 0, 1, 2, 0])
})

it("shows flagged roles to the bearer's player, and the bearer's enemies to who has given the status", () => {
  const ghost = ghostOf(battle)
  const [flagged, other] = othersOf(battle)
  // The key is the id that `statusWith` gives, followed by the constant for this reason.
  const seenBy = (user: string) => [ghost, flagged, other].map(({ visibleComp }) => visibleComp.getShowInSceneByKey(user, '800000SCENE_SHOW_BY_STATUS'))
  // Only this one role is marked, so the other must stay unseen by the ghost's player.
  const rule = vi.spyOn(flagged.statusComp, 'hasClientRuleType').mockImplementation((name) => name === StatusDefine.STATUS_MINMAP_FLAG_PLAYER)
  attach(ghost, 'status_1006', { selfCamp: 0 }, statusWith())
  attach(other, 'status_2003', null, statusWith({ addHeroUid: battle.hero.key }))
  slices()
  expect([seenBy(ghost.ownerBattleUserId), seenBy(battle.userID)]).toEqual([
    [false, true, false],
    [true, false, false],
  ])
  // Tests both ways of hiding: the lost mark is noticed by the next step, while the other script
  // withdraws its entries on release.
  rule.mockRestore()
  other.scriptComp.removeScript('status_2003')
  slices()
  expect([...seenBy(ghost.ownerBattleUserId), ...seenBy(battle.userID)]).not.toContain(true)
})
