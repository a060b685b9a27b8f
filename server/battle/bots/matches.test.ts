/** Whole matches of bots: they end, both sides can win, and what they push is well formed. */
import { describe, expect, test } from 'vitest'
import { GameModeID, RoleType } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Body } from '#server/answers'
import { Bot } from '#server/battle/bots/Bot'
import { think } from '#server/battle/bots/Bots'
import { areaAt, clearance } from '#server/battle/Ground'
import type { Push } from '#server/battle/Match'
import { Match } from '#server/battle/Match'
import type { Battleground } from '#server/battle/modes/Battleground'
import { isStanding } from '#server/battle/rules/conditions'
import { planOf } from '#server/battle/seating'
import type { Seat } from '#server/battle/state'
import { rowOf } from '#server/tables'
import type { TableName } from '#tables/tableColumns'

const { BATTLE_TYPE_NORMAL: STANDARD, BATTLE_TYPE_BATTLE_GROUND: BATTLEGROUND, BATTLE_TYPE_BATTLE_HUNTING: HUNTING } = TypeDefine

/** What is started, by which field its starts and ends are paired, and what ends it. */
const LASTING: [start: string, key: string, ...ends: string[]][] = [
  ['BRO_OPEN_BOX', 'userID', 'BRO_OPEN_BOX_FINISH', 'BRO_CANCEL_OPEN_BOX'],
  ['BRO_RESCUE_START', 'heroUid', 'BRO_RESCUE_FINISH', 'BRO_RESCUE_CANCEL'],
  ['CAST', 'heroUid', 'OVER_CAST'],
  ['START_SKILL_BACKSWING', 'heroUid', 'FINISH_SKILL_BACKSWING'],
  ['BRO_SCENE_ELEMENT_START_HANDLE', 'uid', 'BRO_SCENE_ELEMENT_FINISH_HANDLE', 'BRO_SCENE_ELEMENT_INTERRUPT_HANDLE'],
  ['CREATE_EFFECT', 'effectUid', 'REMOVE_EFFECT'],
  ['EVALUATE_COUNTDOWN', 'triggerId', 'EVALUATE_CLEAR_COUNTDOWN'],
]
/** The same, but their ends also come without a start. */
const WIND_UPS: typeof LASTING = [
  ['PREPARE_CAST', 'heroUid', 'CAST', 'CANCEL_PREPARE_SKILL'],
  ['PREPARE_USE_ITEM', 'heroUid', 'USE_ITEM', 'CANCEL_PREPARE_USE_ITEM'],
  ['BEGIN_ITEM_ENERGY_STORAGE', 'heroUid', 'USE_ITEM', 'CANCEL_ITEM_ENERGY_STORAGE'],
]
/**
 * Fields of a push that name a table row, with the table in which the row must exist.
 */
const ROW_FIELDS: Record<string, TableName> = { skillId: 'skill', statusId: 'status', effectId: 'skill_item_effect', cid: 'item', evaluateId: 'evaluate' }

/**
 * Plays a match to its outcome, handing `watch` the pushes gathered before each step; the first
 * call thus sees those of the start, at frame 0. The time limit ends a match that finds no
 * outcome, and the callers' expectations then fail.
 */
function play(battleType: number, seed: number, watch: (match: Match, pushes: Push[]) => void = () => {}, botLevel?: number): Match {
  const plan = planOf({ mode: GameModeID.free, battleType }, [], 1, seed)
  const match = new Match({ ...plan, seats: plan.seats.map((seat) => ({ ...seat, botLevel })) })
  match.start(1e12)
  do {
    watch(match, match.takePushes())
    match.step()
  } while (!match.outcome && match.time <= match.mode.length + 1000)
  return match
}

/** Follows a match as a client would, and notes what doesn't add up. */
function newAuditor(faults: string[]): (match: Match, pushes: Push[]) => void {
  // All this state belongs to one match, so each match needs an auditor of its own. `open` holds
  // the start's name with the value of its key, for example `CAST 7` for a cast by hero 7.
  const open = new Set<string>()
  const hp = new Map<number, number>()
  // Heroes with an attack announced whose loss of hp hasn't been pushed yet.
  const attacked = new Set<number>()
  const still = new Map<number, number>()
  let frameId = 0
  const hear = (name: string, body: Body, fault: (what: string) => void) => {
    // The counter advances only on this push, and by one each time, so after a single gap the
    // later frames are reported as well.
    if (name === 'BRO_FRAME' && body.frameId !== ++frameId) fault('a gap')
    // Goes through every entry, because one push can play two parts: `CAST` begins a cast and also
    // ends `PREPARE_CAST`. An end without a start is a fault only for `LASTING`.
    for (const lasting of [...LASTING, ...WIND_UPS]) {
      const [start, key, ...ends] = lasting
      const id = `${start} ${body[key]}`
      if (name === start && open.has(id)) fault('started twice')
      if (name === start) open.add(id)
      else if (ends.includes(name) && !open.delete(id) && LASTING.includes(lasting)) fault('never started')
    }
    // A field that is missing or 0 names no row and is passed over.
    for (const [field, table] of Object.entries(ROW_FIELDS)) if (body[field] && !rowOf(table, body[field])) fault(`no such ${field}`)
    if (name === 'CREATE_HERO') hp.set(body.uid, body.attribs.hp)
    if (name === 'REMOVE_HERO' && !hp.delete(body.heroUid)) fault('no such hero')
    if (/MOVE$|STATUS|ATTRIBS|ATTACK/.test(name) && name !== 'LIMIT_MOVE' && !hp.has(body.targetUid ?? body.heroUid)) fault('no such hero')
    if (name === 'ATTACK') attacked.add(body.targetUid)
    if (name !== 'ATTRIBS_UPDATE' || body.hp === undefined) return
    // A loss uses up the attack noted for the hero, so a second loss needs another attack. Gains
    // in hp need none.
    if (body.hp < hp.get(body.heroUid)! && !attacked.delete(body.heroUid)) fault('hp without an attack')
    hp.set(body.heroUid, body.hp)
  }
  return (match, pushes) => {
    const fault = (what: string) => faults.push(`seed ${match.plan.seed}, frame ${match.frameId}: ${what}`)
    // Heroes present from the start are entered before the first pushes are heard, as those may
    // already refer to them.
    if (match.frameId === 0) for (const { uid, attribs } of match.heroes.all) hp.set(uid, attribs.hp)
    for (const { name, body } of pushes) hear(name.slice('BATTLE_'.length), body, (what) => fault(`${name}: ${what}`))
    // The checks of positions run on every tenth frame only, which is why `still` grows by 10.
    if (match.frameId % 10 !== 0) return
    for (const { uid, pos, move, owner } of match.heroes.all) {
      const isSolid = ({ group }: { group: string }) => group === 'wall' || group === 'table'
      if (match.ground.obstacles.some((obstacle) => isSolid(obstacle) && clearance(obstacle, pos) < 0)) fault(`hero ${uid} stands in an obstacle`)
      // A hero has arrived when `pos` is the very object `move.target`. If the move isn't ended
      // after that, he walks on the spot. Heroes with an owner are exempt.
      still.set(uid, move?.target === pos && !owner ? (still.get(uid) ?? 0) + 10 : 0)
      // Reached at the fifteenth sample in a row. The test for equality reports each standstill
      // once.
      if (still.get(uid) === 150) fault(`hero ${uid} is stuck`)
    }
  }
}

/**
 * Counts keys wherever they can be: in boxes, on the ground and in bags. Items whose colour comes
 * only from their row are left out.
 */
function keysOf({ boxes, bags, seats }: Match): number {
  const items = [...boxes.all.map(({ content }) => content), ...bags.onGround.map(({ item }) => item), ...seats.flatMap((seat) => bags.itemsOf(seat))]
  return items.filter((item) => item?.color).length
}

describe('standard matches', () => {
  const faults: string[] = []
  // The matches are played once, while the tests are being collected, and both tests below read
  // the results.
  const matches = Array.from({ length: 24 }, (_, i) => {
    const audit = newAuditor(faults)
    // The books open with five keys. A key appearing later adds to `dealt`, and a coffer opened
    // without an item adds to `used`.
    let [dealt, used] = [5, 0]
    const watch = (match: Match, pushes: Push[]) => {
      audit(match, pushes)
      for (const { name, body } of pushes) {
        if (name === 'BATTLE_BRO_BOX_APPEAR' && body.boxList[0].cid === 2) dealt++
        if (name === 'BATTLE_BRO_OPEN_BOX_FINISH' && !body.isUseItemOpen && match.boxes.coffers.some(({ uid }) => uid === body.boxId)) used++
      }
      // With two more keys dealt and three used, 5 + 2 - 3 = 4 must be found. The pushes are
      // counted first, so that both sides describe the same moment.
      if (match.frameId % 100 === 0 && keysOf(match) !== dealt - used) faults.push(`seed ${i + 1}: a key is lost`)
    }
    // Within a match all bots share one level; the 24 seeds give six matches for each of the
    // levels 1 to 4.
    return play(STANDARD, i + 1, watch, 1 + (i % 4))
  })

  test('are well formed, and lose no key', () => {
    expect(faults).toEqual([])
  })

  test('among equals are won by both sides, in four to six minutes', () => {
    const humanWins = matches.filter(({ outcome }) => outcome?.teamResult[RoleType.HUMAN] === BattleResult.WON).length
    // The median, taken as the upper of the two middle values: index 12 of 24. The number of
    // matches must be even, or the index would be a fraction and the result undefined.
    const minutes = matches.map(({ time }) => time / 60_000).sort((a, b) => a - b)[matches.length / 2]
    expect(matches.every(({ outcome }) => outcome)).toBe(true)
    // Of 24 matches the humans must win at least 6 and at most 18.
    expect(Math.min(humanWins, matches.length - humanWins)).toBeGreaterThanOrEqual(6)
    expect(minutes).toBeGreaterThan(4)
    expect(minutes).toBeLessThan(6)
  })
})

test('a human fetches the key of the fullest coffer first, though another lies nearer', () => {
  const match = new Match(planOf({ mode: GameModeID.free, battleType: STANDARD }, [], 1, 1))
  const { boxes, bags, seats } = match
  const [seat] = seats
  const key = rowOf('item', 800)!
  // Two stages make this the fullest coffer. The key of colour 1 then lies 100 from the bot as a
  // lure.
  boxes.setStages(boxes.coffers[2], 2)
  bags.putDown(bags.newItem(key, 1), { x: seat.hero.pos.x + 100, y: seat.hero.pos.y })
  bags.putDown(bags.newItem(key, 3), match.ground.places.human[4])
  const bot = new Bot(match, seat)
  match.start(1e12)
  think(bot)
  // Boxes are included because the bot also knows their contents and may choose a key of colour 3
  // inside one.
  const finds = [...bags.onGround.map(({ item, pos }) => ({ item, pos })), ...boxes.all.map(({ content, pos }) => ({ item: content, pos }))]
  expect(finds.find(({ pos }) => pos === bot.walker.goal)?.item?.color).toBe(3)
})

test('a ghost that comes upon a novice after his rescue leaves him alone for ten seconds', () => {
  const match = new Match(planOf({ mode: GameModeID.free, battleType: TypeDefine.BATTLE_TYPE_NOVICEHUMAN }, [], 1, 1))
  const [{ hero: novice }, { hero: helper }] = match.seats
  const { hero: ghost } = match.seats.at(-1)!
  match.start(1e12)
  novice.attribs.hp = 0
  // A copy, so that the two heroes don't share one point object.
  helper.pos = { ...novice.pos }
  match.life.rescue(helper, { targetHeroUid: novice.uid })
  while (!isStanding(novice)) match.step()
  const risen = match.time
  // Throws away what was pushed up to the rescue, so that an earlier chase can't end the loop
  // below.
  match.takePushes()
  do {
    // The ghost is put on top of the novice before every step, so distance can't explain the
    // delay.
    ghost.pos = { ...novice.pos }
    match.step()
  } while (!match.takePushes().some(({ name }) => name === 'BATTLE_AI_CHASE'))
  expect(match.time - risen).toBeGreaterThan(10_000)
})

test.each([
  ['battleground', BATTLEGROUND, 6],
  ['hunting', HUNTING, 3],
])('%s matches are well formed, and end with every team ranked', (_name, battleType, teams) => {
  const faults: string[] = []
  for (let seed = 1; seed <= 5; seed++) {
    const { outcome, mode } = play(battleType, seed, newAuditor(faults))
    // A rank is one more than the number of better teams: 1, 1, 3 passes, while 1, 1, 2 fails
    // because two teams are ahead of the third.
    const ranks = Object.values(mode.teamRank)
    // Teams may share a rank.
    expect([ranks.length, ranks.map((rank) => 1 + ranks.filter((other) => other < rank).length)]).toEqual([teams, ranks])
    // Each team ranked first must supply two winners, so a shared first place yields four.
    expect(outcome?.winners.map(({ camp }) => mode.teamRank[camp])).toEqual(ranks.flatMap((rank) => (rank === 1 ? [1, 1] : [])))
  }
  expect(faults).toEqual([])
})

test('in the battleground nobody leaves a safe room while the fog lasts', () => {
  let sheltered: Seat[] = []
  let count = 0
  play(BATTLEGROUND, 1, ({ seats, frame, mode }) => {
    const { safeRooms, fields } = mode as Battleground
    const isFoggy = safeRooms.length > 0 && frame > fields.duWuStartFrameId
    const standing = isFoggy ? seats.filter(({ hero }) => isStanding(hero)) : []
    const inside = standing.filter(({ hero }) => areaAt(safeRooms, hero.pos))
    // Compares with the frame before: whoever was inside and still stands must be inside now.
    // Heroes downed meanwhile are not counted.
    expect(sheltered.filter((seat) => standing.includes(seat) && !inside.includes(seat))).toEqual([])
    sheltered = inside
    count = Math.max(count, inside.length)
  })
  // Without this the test would also pass if nobody ever took shelter.
  expect(count).toBeGreaterThan(4)
})

test('through the fog nobody goes to help a teammate in another safe room', () => {
  const match = new Match(planOf({ mode: GameModeID.free, battleType: BATTLEGROUND }, [], 1, 1))
  const mode = match.mode as Battleground
  const [own, other] = match.ground.rooms
  const [helper, fallen] = match.campOf(1)
  match.start(1e12)
  mode.safeRooms = [own, other]
  // With the fog starting at frame 0 no time is left, so `seekShelter` applies at once.
  mode.fields = { duWuStartFrameId: 0 }
  const goalWith = (room: typeof own) => {
    helper.hero.pos = { ...own.middle }
    fallen.hero.pos = { x: room.middle.x + 60, y: room.middle.y }
    fallen.hero.attribs.hp = 0
    // A new bot for each case, so that no goal remains from the one before.
    const bot = new Bot(match, helper)
    think(bot)
    return bot.walker.goal
  }
  expect([goalWith(own) === fallen.hero.pos, goalWith(other) === fallen.hero.pos]).toEqual([true, false])
})

test('the same seed gives the same pushes, and neither pushes nor snapshots change after they were sent', () => {
  const streamOf = (seed: number) => {
    const out: unknown[] = []
    const asSent: string[] = []
    play(STANDARD, seed, (match, pushes) => {
      out.push(match.frameId % 500 === 0 ? [pushes, match.snapshot()] : pushes)
      // Kept as text at the moment of sending. If the match later altered an object it had handed
      // out, turning that object into text again below would give something else.
      asSent.push(JSON.stringify(out.at(-1)))
    })
    expect(out.findIndex((one, i) => JSON.stringify(one) !== asSent[i])).toBe(-1)
    return asSent.join()
  }
  const first = streamOf(3)
  // The other seed shows that the streams do depend on it, so the equality means something.
  expect([streamOf(3) === first, streamOf(4) === first]).toEqual([true, false])
})
