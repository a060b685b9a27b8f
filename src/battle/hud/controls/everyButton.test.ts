/** Every skill and item of the sample, from the finger on its button to the server's rules. */
import { beforeAll, describe, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { battleClient, enterBattle } from '#app/battles/testing'
import { finger, give, skillButton, slotOf } from '#battle/hud/controls/testing'
import { ItemSubType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Body } from '#server/answers'
import type { Point } from '#server/battle/points'
import { angleBetween, heading } from '#server/battle/points'
import { rows } from '#server/tables'

/**
 * When a request carries a position, expectAimed takes its heading from this point, so the hero
 * must still stand here when an aimed button is lifted.
 */
const OPEN_GROUND = { x: 900, y: 960 }
/**
 * Direction in radians in which the thumb is pushed. It isn't zero, so that a request which
 * ignores the push fails: 0 differs from 0.1 by more than the allowed 0.05.
 */
const AIM = 0.1
const CHILLED = 20_111
/** Only that map has things to be disguised as. */
const [HIDER, HIDERS_TOWN] = [119, 4]

/** Of roles with the same skills only the first is tested. */
const roles = rows('role').filter((role, i, all) => all.findIndex((other) => other.skills?.[0] === role.skills?.[0]) === i)
/**
 * An item needs a use count other than zero, and then either an effect or, as a super key, the key
 * colour 1. A super key of another colour that has no effects is left out.
 */
const items = rows('item').filter(({ useCnt, effects, misc }) => useCnt && (effects?.length || (misc?.isSuperKey && Number(misc.keyColor) === 1)))

/** What has to be so before it can be used, by skill or item. */
const STAGING: Record<number, ((battle: TestBattle) => unknown) | undefined> = {
  // The hero is named as the caster of his own hit, so no second role has to be in the battle.
  801: ({ match, seat: { hero } }) => match.life.hit(hero, 300, { caster: hero, cause: {}, radian: 0 }),
  // The run button is held for the whole walk and let go before use() puts its own finger on the
  // skill.
  804: async (battle) => {
    const run = finger(battle, 'runBtn')
    await battle.walk(0, 1000)
    run.lift()
  },
  // Places the hero beside the first door, not in its middle: for a door at (500, 700) he stands
  // at (540, 740), about 57 away.
  807: (battle) => {
    const { x, y } = battle.match.doors.all[0].shape.middle
    return battle.place({ x: x + 40, y: y + 40 })
  },
  808: ({ match, seat }) => match.statuses.give(seat.hero, CHILLED),
}

beforeAll(() => battleClient({ draw: false }))

/** Gives the body of the one request that the server has accepted. */
async function use(battle: TestBattle, id: number, button: string, isAimed: boolean): Promise<Body> {
  // Comes before the staging, which may move the hero on from here.
  await battle.place(OPEN_GROUND)
  await STAGING[id]?.(battle)
  await battle.wait(300)
  // The spy starts after the staging and the wait, so requests that these two caused aren't
  // counted as uses.
  const act = vi.spyOn(battle.host, 'act')
  const thumb = finger(battle, button)
  await battle.frames(2)
  if (isAimed) thumb.push(AIM)
  await battle.frames(4)
  thumb.lift()
  await battle.frames(2)
  // Lifting the thumb may open this map instead of ending the use; a tap on it then chooses the
  // place.
  if (battle.tester.sees('MapSelectPosUI')) await battle.tester.tap('MapSelectPosUI/mapComp')
  await battle.frames(2)
  // Calls and results of the spy have the same order, so index i joins a request with its reply.
  // Operations that match neither word are dropped by the empty array.
  const uses = act.mock.calls.flatMap(([, operation, body], i) => (/cast|Item/.test(operation) ? { body, reply: act.mock.results[i].value } : []))
  // Restored before the checks, so that a failed one doesn't leave the spy on the host.
  act.mockRestore()
  expect(uses.length, `requests of ${id}`).toBeGreaterThan(0)
  // Comparing the refused requests with an empty list prints them, with body and reply, when the
  // test fails.
  expect(uses.filter(({ reply }) => reply.code)).toEqual([])
  // The callers look at cooldowns and remaining uses only after this time.
  await battle.wait(2500)
  return uses.at(-1)!.body
}

/**
 * The direction comes from the chosen position if there is one, else from the sent angle. The
 * tolerance of 0.05 is just under 3 degrees.
 */
function expectAimed(body: Body, from: Point): void {
  const radian = body.pos ? heading(from, body.pos as Point) : Number(body.radian)
  expect(angleBetween(radian, AIM), JSON.stringify(body)).toBeLessThan(0.05)
}

describe('skills', () => {
  it.each(roles)('of role $id', async ({ id: roleId, norAttack }) => {
    const battle = await enterBattle({ as: norAttack ? 'ghost' : 'human', roleId, mapId: roleId === HIDER ? HIDERS_TOWN : undefined, quiet: true })
    const { skills } = battle.seat.hero
    battle.match.skills.startCoolDowns(battle.seat.hero, 0)
    for (const skill of skills.filter(({ row }) => row.skillType === TypeDefine.SKILL_TYPE_ACTIVE)) {
      const { id } = skill.row
      const isAimed = !!battle.hero.skillComp.getSkillInfo(id)?.skillTypeData.needJoystick
      const body = await use(battle, id, skillButton(battle, id), isAimed)
      expect(body.skillId).toBe(id)
      // A request with a skinId is exempt from the check of its direction.
      if (isAimed && !body.skinId) expectAimed(body, OPEN_GROUND)
      // Looked up again after the use, because the state before it says nothing about the
      // cooldown.
      const { isCd, status } = battle.hero.skillComp.getSkillInfo(id)!
      expect(isCd || status > 0, `${id} cools down, or waits for its second stage`).toBe(true)
    }
    await battle.leave()
  })
})

describe('items', () => {
  it.each(items)('$id', async ({ id, subType, misc, useCnt }) => {
    const battle = await enterBattle({ as: subType === ItemSubType.GuiJu ? 'ghost' : 'human', quiet: true })
    // Empties the bag, so that the item given next is the only one in it.
    for (const item of battle.match.bags.itemsOf(battle.seat)) battle.match.bags.remove(battle.seat, item)
    const item = await give(battle, id)
    const body = await use(battle, id, slotOf(battle, item), !!misc?.needJoystick)
    if (misc?.needJoystick) expectAimed(body, OPEN_GROUND)
    // A super key is checked by the stage it brings about, any other item by its count: one with 3
    // uses must have 2 left.
    if (misc?.isSuperKey) await battle.until(() => battle.seat.stages > 0)
    else expect(item.usesLeft).toBe(useCnt! - 1)
    await battle.leave()
  })
})
