/*
 * Plays short battles against a test server and checks when the client shows a cast. Each test
 * compares three things: the scripts added to a hero, the current skill, and the casts sent. The
 * waits between the checks let the server's pushes and replies arrive, so an expectation before a
 * wait covers the local prediction and one after it the combined result.
 */
import { expect, it } from 'vitest'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { EntitySubType } from '#battle/define/EntityType'
import { delayMessages, ghostOf, play, watchScripts } from '#battle/link/testing'
import { RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { BattleOptions } from '#server/battle/testing'
import { SkillConfig } from '#tables/readers/SkillConfig'

const INSTANT = { roleId: 103, skillId: 1031 }
/** A skill that winds up for 800 ms, which a move interrupts. */
const SUNG = { roleId: 102, skillId: 1021 }

/**
 * `started` is a live list that keeps growing while the battle runs. Tests that check a second
 * phase empty it with splice(0), which keeps the same array in use.
 */
async function enterWith({ skillId, ...seat }: BattleOptions & { skillId: number }) {
  const battle = await enterBattle({ quiet: true, ...seat })
  await battle.frames(5)
  const skills = battle.hero.skillComp
  const skill = skills.getSkillInfo(skillId)!
  return { battle, skills, skill, row: skill.skillTypeData, started: watchScripts(battle.hero), cast: () => CombatApi.link.skills.cast({ skillId }) }
}

it('shows an instant skill at once and only once; the echo brings the cool-down, and a refusal restores the current skill', async () => {
  const { battle, skills, skill, row, started, cast } = await enterWith(INSTANT)
  cast()
  // No frame has passed, so this is the client's own doing. The cool-down is still false because
  // only a push from the server updates the skill's state.
  expect([started, skills.curSkillInfo, skill.isCd]).toEqual([[row.startClientScripts], skill, false])
  await battle.frames(4)
  // The length stays 1 because the echo of an own instant cast updates the skill without adding
  // its start scripts again.
  expect([started.length, skills.curSkillInfo, skill.isCd]).toEqual([1, null, true])

  cast()
  // The client shows this cast too, although the skill is cooling down; the refusal takes it back
  // a few frames later.
  expect(skills.curSkillInfo).toBe(skill)
  await battle.frames(4)
  expect([battle.sent('cast').length, skills.curSkillInfo]).toEqual([2, null])

  // A skill that ends before the refusal doesn't come back.
  for (const ends of [false, true]) {
    const other = skills.getSkillInfo(1032)!
    skills.curSkillInfo = other
    cast()
    // The other skill is no longer the current one, so its end only clears `before` in the
    // unanswered cast. The refusal then restores null instead of a skill that is over.
    if (ends) CombatApi.link.skills.$BATTLE_OVER_CAST({ heroUid: battle.hero.key, skillId: other.skillId })
    await battle.frames(4)
    expect(skills.curSkillInfo).toBe(ends ? null : other)
  }
  await battle.leave()
})

it('winds up at once, takes effect with the server, and rolls a refused wind-up back', async () => {
  const { battle, skills, skill, row, started, cast } = await enterWith(SUNG)
  cast()
  await battle.frames(4)
  expect([started, skill.isInPreAction]).toEqual([[row.preStartClientScripts], true])
  await battle.wait(900)
  // The start scripts come from the server's push: a skill with a singing time isn't treated as an
  // echo there. 900 ms is enough for the wind-up of 800 ms.
  expect([started.splice(0), skills.curSkillInfo]).toEqual([[row.preStartClientScripts, row.startClientScripts], null])

  cast()
  await battle.frames(4)
  // The refusal runs the cancel scripts and resets the end time, so no wind-up is left behind.
  expect([started, skill.singingEndTime, skills.curSkillInfo]).toEqual([[row.preStartClientScripts, row.preCancleClientScripts], 0, null])
  await battle.leave()
})

it('leaves no bar of a wind-up that came too late for a hunter’s round', async () => {
  const battle = await enterBattle({ quiet: true, battleType: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING, camp: 2, roleId: 302 })
  const { seat, tester } = battle
  await battle.until(() => seat.hero.roleType === RoleType.GHOST)
  // The delay keeps the client behind the server. When the seat's hero turns human, the client
  // still has the ghost and can start his skill.
  delayMessages(battle, () => 100)
  await battle.until(() => seat.hero.roleType === RoleType.HUMAN, 110_000)
  CombatApi.link.skills.cast({ skillId: 302201 })
  expect(battle.hero.skillComp.curSkillInfo?.skillId).toBe(302201)
  await battle.wait(1000)
  // By now the caster is gone, so the reply can't cancel through the hero. It has to remove the
  // bar by the user's id.
  expect([battle.hero.subType, tester.sees('progressBar')]).toEqual([EntitySubType.Hum, false])
  await battle.leave()
})

it.for(['a move', 'a second tap'])('cancels a wind-up once when %s breaks it, although the server says so too', async (deed) => {
  const { battle, skills, row, started, cast } = await enterWith(SUNG)
  cast()
  await battle.frames(5)
  if (deed === 'a move') await battle.walk(Math.PI / 2, 100)
  else CombatApi.link.skills.cancelPreCast(SUNG.skillId)
  // Longer than the wind-up, so start scripts would show up here if the server hadn't cancelled as
  // well. Its push adds no second cancel script, because the end time is already 0.
  await battle.wait(1000)
  expect([started, skills.curSkillInfo]).toEqual([[row.preStartClientScripts, row.preCancleClientScripts], null])
  await battle.leave()
})

it('sends nothing during a wind-up that cannot be broken, and leaves a forbidden skill to the server', async () => {
  const { battle, skills, skill, started, cast } = await enterWith({ as: 'ghost', roleId: 301, skillId: 2010 })
  const sealing = skills.getSkillInfo(2014)!
  skills.curSkillInfo = sealing
  // An end time this far off keeps the sealing skill in its wind-up, so the first cast stops
  // before anything is sent.
  sealing.singingEndTime = Number.MAX_SAFE_INTEGER
  cast()
  sealing.singingEndTime = 0
  // A forbidden skill is sent but not shown locally. That accounts for the single request and the
  // empty script list below.
  skill.isForbided.flag('test')
  cast()
  await battle.frames(2)
  expect([battle.sent('cast'), started]).toEqual([[{ skillId: 2010 }], []])
  await battle.leave()
})

it("plays another hero's cast in full, and the start scripts of a passive skill once for everybody", async () => {
  const { battle, started } = await enterWith(INSTANT)
  const ghost = ghostOf(battle)
  const ghosts = watchScripts(ghost)
  await play(battle, 'BATTLE_CAST', { heroUid: ghost.key, skillId: 2010, clientData: { radian: 0 } })
  expect([ghosts.splice(0), Math.round(ghost.displayComp.angle)]).toEqual([[SkillConfig.inst.getTypeData(2010)?.startClientScripts], -90])

  // No sample row gives a passive skill start scripts.
  const passive = SkillConfig.inst.getTypeData(1032)!
  passive.startClientScripts = [{ name: 'comm_1003' }]
  // The ghost gets the scripts through the full cast. For the player's own hero the push counts as
  // an echo, and the branch for passive skills adds them.
  for (const { key } of [ghost, battle.hero]) await play(battle, 'BATTLE_CAST', { heroUid: key, skillId: passive.id })
  // The row is shared configuration, so it is reset before the expectation, which could fail and
  // end the test.
  passive.startClientScripts = null
  expect([ghosts.length, started.length]).toEqual([1, 1])
  await battle.leave()
})
