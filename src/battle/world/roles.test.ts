/** What the systems make of a role: its halo, figure, steps, contacts and the rules of its statuses. */
import { afterEach, describe, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import type { Contact } from '#battle/comps/Contacts'
import { ActionPhase } from '#battle/comps/RoleActionComp'
import { SkillConditionDefine } from '#battle/comps/SkillConditionDefine'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntityType } from '#battle/define/EntityType'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { BattlePreItem } from '#battle/hud/notices/BattlePreItem'
import { humanOf, othersOf, play, shownEffects, stampIn } from '#battle/link/testing'
import { effectRow, rowLike, statusRow } from '#battle/world/testing'
import { BattleTime } from '#common/BattleTime'
import { MainNotes } from '#common/define/MainNotes'
import { ShaderDefine } from '#common/define/ShaderDefine'
import { StatusDefine } from '#common/define/StatusDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import type { BattleOptions } from '#server/battle/testing'
import { STATUS } from '#server/battle/tuning'
import type { InstanceTypeData } from '#tables/readers/InstanceConfig'
import { RoleActionConfig } from '#tables/readers/RoleActionConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { SkillConditionConfig } from '#tables/readers/SkillConditionConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import { SkillItemEffectConfig } from '#tables/readers/SkillItemEffectConfig'

const { EFFECT_HALO, EFFECT_FRIEND_HALO, EFFECT_ENEMY_HALO, EFFECT_DOWNED_MARK, EFFECT_DUE_MARK, EFFECT_WAITING_MARK } = CombatDefine
const POTION_TRAIL = 802
/** Open ground, with room to the right. */
const SQUARE = { x: 1000, y: 960 }

/**
 * Holds the battle of the running test. `enter` sets it, so a test has to await `enter` before it
 * uses `battle`, and `afterEach` relies on it too when it leaves.
 */
let battle: TestBattle

/**
 * `options` is spread after `quiet: true`, so a test can still ask for a battle that isn't quiet.
 */
async function enter(options?: BattleOptions): Promise<RoleEntity> {
  battle = await enterBattle({ quiet: true, ...options })
  return battle.hero
}

/** Battles of this match's kind have other switches. */
function changeInstance(switches: Partial<InstanceTypeData>): void {
  // The new object has the current row as its prototype, so the given switches hide the row's
  // values without writing to the row, and the other fields are still read through it. Calls stack
  // up: a second call inherits from the first, and a switch set earlier holds until a later call
  // names it again.
  const model = CombatApi.battleProxy
  model.instanceTypeData = Object.create(model.instanceTypeData, Object.getOwnPropertyDescriptors(switches))
}

afterEach(async () => {
  // Spies go first, so that leaving runs on the real methods.
  vi.restoreAllMocks()
  await battle.leave()
})

describe('a halo', () => {
  // Looks the halo up anew by its key each time, because `ApertureSystem` removes the old effect
  // and creates another under the same key when the id changes. The result is undefined if no
  // effect is there, which is how "no mark" appears in the expectations below.
  const haloOf = ({ apertureComp }: RoleEntity) => CombatApi.creator.getEntity(apertureComp?.haloKey)?.effectComp?.typeData.id

  it('gives no element away until a fall has shown it or the player has worked it out', async () => {
    const hero = await enter()
    const [fallen, guessed, stranger] = othersOf(battle)
    // The guess is stored with the hero's own role info, which is where `isElementKnown` looks for
    // the viewer's knowledge.
    CombatApi.battleProxy.getMyRoleInfo()?.setGuessFiveElemId(guessed.ownerBattleUserId)
    await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid: fallen.key, hp: 0 })
    // A coloured halo's id is `EFFECT_HALO` plus the number of the element, and an unknown element
    // adds 0. The hero gets the plain halo as well, because he knows no more about himself than
    // about the stranger. The fallen role has no halo at all while he is down, but the mark.
    expect([hero, stranger, guessed, fallen].map(haloOf)).toEqual([
      EFFECT_HALO,
      EFFECT_HALO,
      EFFECT_HALO + guessed.attributeComp.FiveElements,
      EFFECT_DOWNED_MARK,
    ])
    // `beRescueCount` above 0 is what makes the element known to every viewer. Without it the halo
    // would go back to the plain one once `hp` is above 0.
    await play(battle, 'BATTLE_BRO_REVIVE', { heroUid: fallen.key, hp: 300, beRescueCount: 1 })
    expect(haloOf(fallen)).toBe(EFFECT_HALO + fallen.attributeComp.FiveElements)
  })

  it('tells friend from enemy where teams play', async () => {
    const hero = await enter({ battleType: TypeDefine.BATTLE_TYPE_BATTLE_GROUND })
    const others = CombatApi.creator.getEntityList().filter((entity): entity is RoleEntity => entity.isRole() && entity !== hero)
    expect(haloOf(hero)).toBe(EFFECT_HALO)
    // Both ids must have a row in the table of effects. Otherwise `ifExists` falls back to the
    // plain halo, and this comparison fails.
    for (const other of others) expect(haloOf(other)).toBe(other.camp === hero.camp ? EFFECT_FRIEND_HALO : EFFECT_ENEMY_HALO)
  })

  // The three marks belong to the values 0, 1 and 2 of `helpMcVisibleType`. With 0 both viewers
  // see a mark. With 1 only the fallen human's own camp does, so the ghost's entry is undefined.
  // With 2 `markOfDowned` returns 0 for both.
  it.each([
    { as: 'human', marks: [EFFECT_DOWNED_MARK, EFFECT_DOWNED_MARK, undefined] },
    { as: 'ghost', marks: [EFFECT_WAITING_MARK, undefined, undefined] },
  ] as const)('calls for a fallen human: in some battles not before the enemy, in others not at all ($as)', async ({ as, marks }) => {
    await enter({ as })
    const fallen = humanOf(battle, 2)
    await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid: fallen.key, hp: 0 })
    const shown: unknown[] = []
    for (const helpMcVisibleType of [0, 1, 2]) {
      changeInstance({ helpMcVisibleType })
      // The switch is only read when the system updates the role, so frames have to pass before
      // the halo is looked up.
      await battle.frames(2)
      shown.push(haloOf(fallen))
    }
    expect(shown).toEqual(marks)
  })

  // The halo takes its colour only if three things come together: the element has been exposed by
  // the fall, the human is in view, and he is near enough. The first placement fails on distance
  // alone.
  it('shows the ghost the element after that of a fallen human from close by, which the server is told once', async () => {
    await enter({ as: 'ghost' })
    const next = humanOf(battle, 3)
    await battle.place(SQUARE)
    // The limit is 200, compared as a square: 260 gives 67,600, which is above 40,000, so the halo
    // stays plain. The later distance of 90 gives 8,100, which is within it.
    await battle.place({ x: SQUARE.x + 260, y: SQUARE.y }, next.ownerBattleUserId)
    await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid: humanOf(battle, 2).key, hp: 0 })
    expect(haloOf(next)).toBe(EFFECT_HALO)
    await battle.place({ x: SQUARE.x + 90, y: SQUARE.y }, next.ownerBattleUserId)
    await battle.wait(300)
    // Many frames pass during the wait, yet the list holds a single request. `ghostKnows` sets
    // `isReported` before it sends, and returns early from then on.
    expect([haloOf(next), battle.sent('knowFiveElem')]).toEqual([EFFECT_HALO + 3, [{ userID: next.ownerBattleUserId }]])
    await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid: humanOf(battle, 1).key, hp: 0 })
    // Reads the marks of the humans with the elements 1 and 2, in this order. Both are down by
    // now.
    const marks = () => [1, 2].map((element) => haloOf(humanOf(battle, element)))
    // In the first minute he may eliminate nobody.
    expect(marks()).toEqual([EFFECT_WAITING_MARK, EFFECT_WAITING_MARK])
    // The status is lifted in the match, not on the client, and the frames after it let the change
    // arrive. Only the human whose element is the ghost's current one then changes to the due
    // mark. The other one keeps waiting, as his element doesn't match.
    battle.match.statuses.clear(battle.seat.hero, STATUS.truce)
    await battle.frames(3)
    expect(marks()).toEqual([EFFECT_DUE_MARK, EFFECT_WAITING_MARK])
  })
})

it('the effect of some battles marks the heroes of the own side from their creation', async () => {
  const hero = await enter()
  const teamMateEffectId = effectRow({})
  const rivals = CombatApi.creator.getEntityList().filter((entity): entity is RoleEntity => entity.isRole() && entity.camp !== hero.camp)
  // The switch has to be set before the roles are made again, since the mark is given at creation.
  // The roles that came with the battle were made without it.
  changeInstance({ teamMateEffectId })
  const entries = battle.match.snapshot().heroList
  // The three are the hero, another role of his side and a rival. Each is removed and then created
  // from the server's own entry for it, found by comparing `uid` as a string with the entity's
  // key.
  const marked = [hero, othersOf(battle)[0], rivals[0]].map(({ key }) => {
    CombatApi.creator.removeEntityByGroup(key)
    const anew = CombatApi.creator.createRole(entries.find(({ uid }) => String(uid) === key)!)
    // Comparing the source with the new entity, not with its key, keeps an effect of the removed
    // role from counting.
    return CombatApi.creator.getEntityList().some(({ effectComp }) => effectComp?.typeData.id === teamMateEffectId && effectComp.source === anew)
  })
  expect(marked).toEqual([true, true, false])
})

describe('a figure', () => {
  const shownBy = (role: RoleEntity) => role.displayComp.content.curretnAnimationName
  const nameOf = (actionId: number | undefined) => RoleActionConfig.inst.getTypeData(actionId ?? 0)?.name

  it('stands, walks, runs and crawls, each with its steps, which a status can mute', async () => {
    const hero = await enter()
    const actions = hero.roleActionComp.humanTypeData!
    const skin = hero.attributeComp.roleSkinTypeData
    // Pairs the animation with the sound of the steps, so that each expectation checks that the
    // two change together. The sound id is 0 while the role makes no steps.
    const state = () => [shownBy(hero), hero.soundComp.stepSoundId]
    await battle.place(SQUARE)
    expect(state()).toEqual([nameOf(actions.standAni), 0])
    battle.steer(0)
    await battle.frames(5)
    expect(state()).toEqual([nameOf(actions.moveAni), skin.sound_walk])
    await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid: hero.key, runState: 1 })
    expect(state()).toEqual([nameOf(actions.runAni), skin.sound_run])
    await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid: hero.key, hp: 0 })
    // The stick is let go so that the injured stand can be seen. Steering again below turns it
    // into the crawl.
    battle.release()
    await battle.frames(3)
    expect(state()).toEqual([nameOf(actions.injuredStandAni), 0])
    battle.steer(0)
    await battle.frames(5)
    expect(state()).toEqual([nameOf(actions.injuredClimbAni), skin.sound_crawl])
    // The hero is still being steered, so he goes on crawling, and the 0 comes from the status and
    // not from a halt.
    hero.statusComp.addStatus(statusRow({ clientRule: [StatusDefine.STATUS_TYPE_MUTE_MOVE_SOUND] }))
    await battle.frames(1)
    expect(hero.soundComp.stepSoundId).toBe(0)
  })

  it('is heard walking only while frames come, and until the player leaves', async () => {
    const hero = await enter()
    await battle.place(SQUARE)
    battle.steer(0)
    battle.stalled = true
    // The jam is only noticed after some time without frames, so the test waits for the flag
    // instead of counting. The hero is steered all along, which means that the sound can only stop
    // because of the jam.
    await battle.until(() => CombatApi.frameJam.value)
    await battle.frames(2)
    expect(hero.soundComp.stepAudio).toBeNull()
    battle.stalled = false
    await battle.until(() => !CombatApi.frameJam.value)
    await battle.frames(2)
    expect(hero.soundComp.stepAudio).not.toBeNull()
    CombatApi.facade.sendNotification(MainNotes.EXIT_BATTLE)
    await battle.frames(1)
    // The window is checked along with the sound to show that the battle still exists. The silence
    // thus follows from the notification and not from the battle being taken down.
    expect([battle.window !== undefined, hero.soundComp.stepAudio]).toEqual([true, null])
  })

  it('of a ghost in a fury runs instead of walking, and stands when he does', async () => {
    const ghost = await enter({ as: 'ghost' })
    const { standAniId, runStatusAnid } = ghost.roleActionComp.ghostTypeData!
    await battle.place(SQUARE)
    ghost.statusComp.addStatus(statusRow({ clientRule: [StatusDefine.STATUS_TYPE_CHANGE_ROLE_RUN_ACTION] }))
    await battle.frames(2)
    expect(shownBy(ghost)).toBe(nameOf(standAniId))
    battle.steer(0)
    await battle.frames(5)
    expect(shownBy(ghost)).toBe(nameOf(runStatusAnid))
  })

  it('does not walk on the spot after the server has ended its move to carry it off', async () => {
    await enter()
    const [other] = othersOf(battle)
    const { key: heroUid, positionComp: at } = other
    // At a speed of 1 the 50 units to the target take far longer than the test, so the move is
    // certain to be under way when the role is carried off.
    await play(battle, 'BATTLE_BRO_START_MOVE', { heroUid, pos: { x: at.x, y: at.y }, target: { x: at.x + 50, y: at.y }, rad: 0, speed: 1, moveState: 1 })
    expect(other.roleMoveComp.isMove).toBe(true)
    await battle.place(SQUARE, other.ownerBattleUserId)
    expect([other.roleMoveComp.isMove, other.positionComp.x]).toEqual([false, SQUARE.x])
  })

  it('plays the start, the loop and the end of a timed action, and then stands again', async () => {
    const hero = await enter()
    const { rescueData, standAni } = hero.roleActionComp.humanTypeData!
    const { startActionId, loopActionId, endActionId } = rescueData!
    hero.roleActionComp.setOtherActionInfo({
      finishTime: BattleTime.inst.passedTime + 2500,
      endLength: 300,
      actionIds: [startActionId, loopActionId, endActionId],
    })
    const played = new Set<number | undefined>()
    // `played.add` returns the set, which is truthy, so its negation is false and the second half
    // is evaluated too. The condition therefore notes the current action at each check and ends
    // the wait once the timed action has been cleared.
    await battle.until(() => !played.add(hero.roleActionComp.actionTypeData?.id) || !hero.roleActionComp.otherActionInfo, 5000)
    // A set keeps the order of insertion, so this checks the order as well. The expected ids go
    // through a set too, in case two parts of the action share one id. `filter(Boolean)` drops the
    // moments without an action.
    expect([[...played].filter(Boolean), shownBy(hero)]).toEqual([[...new Set([startActionId, loopActionId, endActionId])], nameOf(standAni)])
  })

  it('skips the start of a resumed action, unless another one was running', async () => {
    const { roleActionComp: actions } = await enter()
    // The last argument marks the action as resumed. The infinite finish time keeps it from
    // running out, so the phase depends only on what ran before.
    const resume = (loopId: number) => {
      actions.setOtherActionInfo({ finishTime: Number.POSITIVE_INFINITY, endLength: 0, actionIds: [1, loopId, 3] }, true)
      return actions.otherActionInfo!.phase
    }
    const phases = [resume(2)]
    actions.otherActionInfo!.phase = ActionPhase.END
    // The first call repeats the ids of the running action and enters the loop again, even from
    // its end phase. The second has another loop id, so it counts as a different action and plays
    // from the start.
    phases.push(resume(2), resume(4))
    expect(phases).toEqual([ActionPhase.LOOP, ActionPhase.LOOP, ActionPhase.START])
  })
})

it('a role that the client moves walks at its speed, stops at a wall and asks no server', async () => {
  const { roleMoveComp: move, positionComp: at } = await enter()
  await battle.place(SQUARE)
  move.clientMove = true
  move.handleJoyStickMove(0)
  await battle.wait(1500)
  // Distance divided by speed gives the seconds walked. A precision of 0.7 allows a difference of
  // about 0.1 (half of 10 to the power of -0.7), so anything from about 1.45 to 1.65 passes for a
  // wait of 1.5 seconds plus some frames.
  expect((at.x - SQUARE.x) / move.moveSpeed).toBeCloseTo(1.55, 0.7)
  // Walks back to the left for long enough to meet the wall. The role must then still be on
  // reachable ground and not inside the obstacle.
  move.handleJoyStickMove(Math.PI)
  await battle.wait(9000)
  move.stopJoyStickMove()
  expect([at.x > 0, CombatApi.meshMap.isReachableCirc(at.x, at.y, 3, 3), move.isMove, battle.sent('startMove')]).toEqual([true, true, false, []])
})

it('a role touches a door near its outline, of which the one that can be used is lit, and a turned rectangle where it lies', async () => {
  const hero = await enter()
  const { creator } = CombatApi
  // Follows the contacts as they come and go: `collide` adds an entity and `leave` deletes it.
  // Both events are registered for doors and for effects, so one set serves the whole test.
  const touched = new Set<CoreEntity>()
  for (const event of [CombatDefine.EVENT_USER_DOOR_POINT, CombatDefine.EVENT_USER_EFFECT_POINT]) {
    hero.collisionComp.addCollideEventListener('collide', event, (contacts: Contact[]) => contacts.map(({ entity }) => touched.add(entity)))
    hero.collisionComp.addCollideEventListener('leave', event, (contacts: Contact[]) => contacts.map(({ entity }) => touched.delete(entity)))
  }
  const touches = async ({ positionComp: at }: CoreEntity, dx: number, dy: number) => {
    await battle.place({ x: at!.x + dx, y: at!.y + dy })
    // Compares the position components by identity, so it asks about this very entity and not
    // about another one at the same place.
    return [...touched].some(({ positionComp }) => positionComp === at)
  }
  const [door, other] = creator.getEntitysByType(EntityType.Door)
  // With the same list, the second door counts as touched at the first one's place. That gives two
  // candidates, of which only one may be lit.
  other.doorComp!.list = door.doorComp!.list
  const areLit = () => [door, other].map(({ displayComp }) => displayComp?.isLight)
  // The order in the array matters: `touches` moves the hero first, and the other two entries read
  // the state this leaves behind.
  expect([await touches(door, 45, 45), touched.has(other), areLit()]).toEqual([true, true, [true, false]])
  expect([await touches(door, 200, 200), areLit()]).toEqual([false, [false, false]])

  const trap = Object.values(SkillItemEffectConfig.inst.dic).find((row) => row.collisionData)!
  await play(battle, 'BATTLE_CREATE_EFFECT', { heroUid: hero.key, effectId: trap.id, effectUid: 9001, pos: SQUARE })
  const round = creator.getEntity(9001)!
  // The hero is 100 away the first time and about 141 the second, so the edge of the round area
  // lies between the two.
  expect([await touches(round, 100, 0), await touches(round, 100, 100)]).toEqual([true, false])
  // The round effect is removed because the next one is created at the same place, and only the
  // rectangle should be there to touch.
  creator.removeEntity(round)
  // A thin strip around the effect's position: it reaches 10 to each side and 200 up and down. Its
  // shape makes the angle matter, as a turned strip covers quite different points.
  const shape = { type: 1, offsetX: -10, offsetY: -200, width: 20, height: 400 }
  const wall = rowLike(SkillItemEffectConfig.inst, trap.id, { misc: { ...trap.misc, collisionData: shape } })
  await play(battle, 'BATTLE_CREATE_EFFECT', { heroUid: hero.key, effectId: wall, effectUid: 9002, pos: SQUARE })
  const beam = creator.getEntity(9002)!
  // Facing down and to the right.
  beam.displayComp!.mustAngle = -135
  // Both points are about 141 from the centre, within the strip's reach of 200. The first lies
  // along the turned strip, the second at a right angle to it and far beyond its half width of 10.
  expect([await touches(beam, 100, 100), await touches(beam, 100, -100)]).toEqual([true, false])
})

it('moves on in a new figure, even if that has the same skeleton', async () => {
  const { key: heroUid, displayComp, attributeComp, roleActionComp } = await enter()
  await battle.until(() => displayComp.content.isPlaying)
  // Without `setAction` no action can start an animation, so what plays afterwards must have been
  // started by the change of figure itself. The spy comes after the wait, since the first figure
  // needs the real method to begin playing.
  vi.spyOn(roleActionComp, 'setAction').mockImplementation(() => {})
  await play(battle, 'BATTLE_EFFECT_CHANGE_HERO_SKIN', { heroUid, skinId: attributeComp.roleSkinTypeData.id })
  await battle.frames(2)
  expect([displayComp.content.isPlaying, displayComp.content.curretnAnimationName]).toEqual([true, 'idle'])
})

it("the viewed role's shadow is lit as before when a disguise without one ends", async () => {
  const { key: heroUid, attributeComp } = await enter()
  // Finds the shadow by its key each time, as the disguise takes it away and the return to the own
  // skin brings a new one.
  const look = () => CombatApi.creator.getEntity(attributeComp.shadowKey)?.displayComp?.content.materialVariant?.name
  const looks = [look()]
  const disguise = RoleSkinConfig.inst.dicList.find(({ shadowEffectId }) => !shadowEffectId)!
  for (const skinId of [disguise.id, attributeComp.roleSkinTypeData.id]) {
    await play(battle, 'BATTLE_EFFECT_CHANGE_HERO_SKIN', { heroUid, skinId })
    looks.push(look())
  }
  expect(looks).toEqual([expect.stringContaining(ShaderDefine.MainRoleMat), undefined, looks[0]])
})

it('who is down stays a shadow for a player who has followed him, until he turns into a spirit', async () => {
  const hero = await enter()
  const [other] = othersOf(battle)
  await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid: other.key, hp: 0 })
  const look = () => other.displayComp.content.materialVariant?.name
  const asShadow = look()
  // Moves the view to the fallen role and back to the hero. Each change of view may touch the look
  // of the roles, and the shadow has to survive both.
  for (const { key } of [other, hero]) CombatApi.facade.sendNotification(MainNotes.BATTLE_CHANGE_VIEW, key)
  expect([asShadow?.startsWith(ShaderDefine.Shadow), look()]).toEqual([true, asShadow])
  other.statusComp.addStatus(statusRow({ clientRule: [StatusDefine.STATUS_TYPE_GHOST_STATE] }))
  await battle.frames(1)
  expect(look()).not.toBe(asShadow)
})

it('the rules of a status hold while it lasts, and no longer', async () => {
  const hero = await enter()
  const { roleMoveComp: move, displayComp: display, statusComp: statuses, viewVisibleComp: view, visibleComp: visible } = hero
  // The checks are functions because each is called twice, once during the status and once after
  // it. The two rules about `alpha` both dim the figure, which is why the statuses must not
  // overlap.
  const cases: [rule: string, holds: () => unknown][] = [
    [StatusDefine.STATUS_TYPE_FORBID_SEND_MOVE, () => move.isForbidSendMove],
    [StatusDefine.STATUS_TYPE_ACCOSS_OBSTACLE, () => move.ignoreHinder],
    [StatusDefine.STATUS_MOVE_BY_SKILL, () => move.isAutoMove.value],
    [StatusDefine.STATUS_NO_ANGLE, () => !display.angleBool],
    [StatusDefine.STATUS_NO_HARM, () => display.content.alpha === 0.5],
    [StatusDefine.STATUS_TYPE_VISIBLE_CAMP, () => display.content.alpha < 1],
    [StatusDefine.STATUS_TYPE_AWAYS_SEEN, () => !view.enable],
    [StatusDefine.STATUS_SHOW_IN_SMALLMAP_BY_ADDHERO, () => visible.getShowInSmallMap(othersOf(battle)[0].ownerBattleUserId)],
  ]
  for (const [rule, holds] of cases) {
    const id = statusRow({ clientRule: [rule] })
    // The third argument names the giver. The last rule in the list needs it, since it shows the
    // bearer on the small map of that player.
    statuses.addStatus(id, undefined, othersOf(battle)[0].key)
    await battle.frames(1)
    const during = Boolean(holds())
    statuses.removeStatus(id)
    await battle.frames(1)
    // The rule is part of the compared value so that a failure names the case in which it
    // happened.
    expect([rule, during, Boolean(holds())]).toEqual([rule, true, false])
  }
})

it('a status that several players have given reveals its bearer to none of them when it ends', async () => {
  const { statusComp: statuses, visibleComp: visible } = await enter()
  const givers = othersOf(battle).slice(0, 2)
  const seenBy = () => givers.map(({ ownerBattleUserId }) => visible.getShowInSmallMap(ownerBattleUserId))
  const id = statusRow({ clientRule: [StatusDefine.STATUS_SHOW_IN_SMALLMAP_BY_ADDHERO] })
  // The same status is added twice with different givers, and a frame passes after each so that
  // both are taken in separately.
  for (const { key } of givers) {
    statuses.addStatus(id, undefined, key)
    await battle.frames(1)
  }
  expect(seenBy()).toEqual([true, true])
  // A single removal ends the status for both givers, so the role must forget the first one as
  // well as the latest.
  statuses.removeStatus(id)
  await battle.frames(1)
  expect(seenBy()).toEqual([false, false])
})

it('who falls while a trail takes the place of his footprints leaves none when it has ended, until he stands again', async () => {
  const { key: heroUid } = await enter()
  // The trail must exist before the fall and go only after it. Its end would otherwise bring the
  // footprints back, and this order checks that it doesn't do so for someone who is down.
  const trail = CombatApi.creator.createEffect(POTION_TRAIL, { source: battle.hero })!
  await battle.frames(2)
  await play(battle, 'BATTLE_ATTRIBS_UPDATE', { heroUid, hp: 0 })
  CombatApi.creator.removeEntity(trail)
  const leavesPrints = async (x: number) => {
    await battle.place({ x, y: SQUARE.y })
    await battle.frames(2)
    return shownEffects().includes(CombatDefine.EFFECT_FOOTPRINT)
  }
  expect(await leavesPrints(SQUARE.x)).toBe(false)
  await play(battle, 'BATTLE_BRO_REVIVE', { heroUid, hp: 300, beRescueCount: 1 })
  // He is placed 100 further on, because the earlier check left him at `SQUARE.x` and the same
  // spot would mean no step.
  expect(await leavesPrints(SQUARE.x + 100)).toBe(true)
})

it('a tap sets off the skill of a condition only while the required skill is in its stage', async () => {
  const { skillComp: skills } = await enter()
  const [tapped] = skills.skillDic.keys()
  const [effectId] = Object.keys(SkillItemEffectConfig.inst.dic).map(Number)
  const followUp = rowLike(SkillConfig.inst, tapped, {})
  const condition = { id: 1, conditionType: SkillConditionDefine.ET_CLICK_SKILL, conditionScript: 1001, conditionArg: { skills: [tapped] } }
  // The spy answers with this condition whatever id is asked for, so the `conditions: [1]` below
  // needs no row in the real table.
  vi.spyOn(SkillConditionConfig.inst, 'getTypeData').mockReturnValue(condition as never)
  const effects = [rowLike(SkillItemEffectConfig.inst, effectId, { applyScript: 3014, applyArg: { skillId: followUp } })]
  skills.addSkill({ skillId: followUp })
  // This skill joins the parts: it carries the condition, requires the tapped skill to be in
  // status 1, and its effect names `followUp` as the skill to set off.
  skills.addSkill({ skillId: rowLike(SkillConfig.inst, tapped, { conditions: [1], requireArg: { skillId: tapped, status: 1 }, effects }) })
  const setOffBy = (skillId: number) => skills.checkUseByskillCondition(skillId, SkillConditionDefine.ET_CLICK_SKILL)?.info.skillId
  expect(setOffBy(tapped)).toBeUndefined()
  skills.updateSkill({ skillId: tapped, status: 1 })
  // Only `tapped` is listed in the condition's `skills`, so a tap on `followUp` sets off nothing,
  // although the stage is now right.
  expect([setOffBy(tapped), setOffBy(followUp)]).toEqual([followUp, undefined])
})

it('a box in sight points a new player to itself, and shows an announced item until its time is over', async () => {
  await enter()
  const [box] = CombatApi.creator.getEntitysByType(EntityType.ItemBox)
  const { positionComp: at, displayComp: display } = box
  // The spy only listens. The notifications still go through, which the display of the item
  // depends on.
  const made = vi.spyOn(CombatApi.facade, 'sendNotification')
  await battle.place({ x: at!.x, y: at!.y + 100 })
  await battle.until(() => display?.content.curretnAnimationName === 'arrowIdle', 3000)
  // Forgets what was sent while the arrow appeared, so that the search below covers only the
  // announcement.
  made.mockClear()
  await play(battle, 'BATTLE_BRO_ITEM_PRE_SHOW', { showInfo: [{ boxUid: box.key, endTime: stampIn(500), preItem: [{ cid: 802 }] }] })
  // The pop-up isn't reachable from the box here, so it is picked out of the notification bodies
  // by its class.
  const pop = made.mock.calls.map(([, body]) => (body as { display?: unknown } | undefined)?.display).find((shown) => shown instanceof BattlePreItem)
  expect([pop?.getTypeData()?.id, pop?.visible, Boolean(pop?.parent)]).toEqual([802, true, true])
  // The announcement ends 500 ms after it was stamped, so 600 ms are enough for it to be taken off
  // its parent.
  await battle.wait(600)
  expect(pop?.parent).toBeFalsy()
})
