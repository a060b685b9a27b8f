/*
 * Enters test battles, steers the client's hero and checks how he walks, both as he is drawn and
 * in relation to his place on the server. The pattern is mostly the same: place the hero, perhaps
 * add lag, steer, let some frames pass, then measure. The battle holds both sides, so a test can
 * change the hero of the server and watch the client follow. The last tests leave the stick alone
 * and drive the movement system, a guided walk and the clock directly. A battle is left at the end
 * of each test.
 */
import { describe, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { BattleSingleton } from '#battle/context/BattleSingleton'
import { CombatApi } from '#battle/context/CombatApi'
import { MoveState } from '#battle/define/BattleEnums'
import { EcsIntervalMgr } from '#battle/ecs/EcsIntervalMgr'
import { FrameData } from '#battle/frames/FrameData'
import { LightImgCam } from '#battle/light/LightImgCam'
import { MoveSystem } from '#battle/world/systems/MoveSystem'
import { MainNotes } from '#common/define/MainNotes'
import { MathUtil } from '#common/MathUtil'
import { angleBetween } from '#server/battle/points'

/** A long free street, and a place below a wall that ends at x 2600. */
const STREET = { x: 200, y: 960 }
const OPEN_GROUND = { x: 1000, y: 960 }
const BELOW_WALL = { x: 2400, y: 840 }
const ROOTED = 2011

/** How far the figure is drawn from its last place, in each of this many frames of the server. */
async function strides(battle: TestBattle, count: number): Promise<number[]> {
  // Measures the drawn figure and not positionComp, because a jerk matters where the player sees
  // it.
  const { content } = battle.hero.displayComp
  const lengths: number[] = []
  for (let i = 0; i < count; i++) {
    // Copied before the frame passes, since the same content object is moved on.
    const { x, y } = content
    await battle.frames(1)
    lengths.push(Math.hypot(content.x - x, content.y - y))
  }
  return lengths
}

/** Requests reach the server this much later, and its frames come in bursts. */
function addLag(battle: TestBattle, ms: number): void {
  // Without lag the battle stays unpatched, so the same tests also cover the plain case.
  if (ms === 0) return
  const { link, scope } = CombatApi
  // The original has to be bound before the spy replaces it, or the mock would call itself.
  const notify = link.NotifySyncFrame.bind(link)
  vi.spyOn(link, 'NotifySyncFrame').mockImplementation((...args) => void scope.once(() => notify(...args), ms))
  const advance = battle.host.advance.bind(battle.host)
  // Frames owed to the server. They are delayed but never dropped.
  let held = 0
  let tick = 0
  vi.spyOn(battle.host, 'advance').mockImplementation(() => {
    held++
    // In each round of seven ticks the first three pass one frame each, the next three are held,
    // and the seventh passes four at once. That makes seven frames for seven ticks, so the server
    // doesn't fall behind in the long run.
    if (++tick % 7 > 3) return
    advance(held)
    held = 0
  })
}

function gapToServer(battle: TestBattle): number {
  // The key is a string, so the uid is converted before the comparison.
  const { pos } = battle.match.snapshot().heroList.find(({ uid }) => String(uid) === battle.hero.key)!
  return Math.hypot(pos.x - battle.hero.positionComp.x, pos.y - battle.hero.positionComp.y)
}

// Runs the whole group twice, once undisturbed and once with the lag.
describe.each([0, 170])('a held stick, with a lag of %d ms', (lag) => {
  it('walks on for as long as it is held, without a pause or a leap', async () => {
    const battle = await enterBattle({ quiet: true })
    await battle.place(STREET)
    // Added after the hero is placed, so that the placing isn't delayed.
    addLag(battle, lag)
    battle.steer(0)
    // A run-up, so that the start of the walk doesn't enter the average.
    await battle.frames(20)
    const lengths = await strides(battle, 90)
    const usual = lengths.reduce((sum, length) => sum + length) / lengths.length
    // A frame lasts 34 ms, so the limit lies slightly below a full step. At a speed of 300 the
    // step is 10.2 and the average must exceed 9.6.
    expect(usual).toBeGreaterThan(battle.hero.roleMoveComp.moveSpeed * 0.032)
    // No single stride may drop to 60 percent of the average, which would show as a pause. With an
    // average of 10 the shortest must be above 6 and the longest below 18.
    expect(Math.min(...lengths)).toBeGreaterThan(usual * 0.6)
    // A frame of the server covers two ticks of the client, and now and then three.
    expect(Math.max(...lengths)).toBeLessThan(usual * 1.8)
    // A stick held still must not send a request per frame; 110 frames have passed by now.
    expect(battle.sent('startMove').length).toBeLessThan(8)
    battle.release()
    await battle.frames(14)
    // Once he stands, client and server must agree exactly. The 14 frames leave time for the stop
    // to travel even with the lag.
    expect([gapToServer(battle), battle.hero.roleMoveComp.moveState]).toEqual([0, MoveState.Stop])
    await battle.leave()
  })

  it('goes on from wherever the server puts the walking hero', async () => {
    const battle = await enterBattle({ quiet: true })
    await battle.place(STREET)
    addLag(battle, lag)
    battle.steer(0)
    await battle.frames(20)
    // Once ahead of the hero and once behind him, as a pull backwards is the harder case for a
    // client that has already walked on.
    for (const by of [300, -200]) {
      const { hero } = battle.seat
      // Moves the hero of the server first. The message then tells the client the same place.
      hero.pos = { x: hero.pos.x + by, y: hero.pos.y }
      battle.match.push('BATTLE_FLASH_POS', { heroUid: hero.uid, pos: hero.pos })
      const { x } = hero.pos
      await battle.frames(40)
      // Counted from the new place: after the pull back by 200 he needs to have come 150 further
      // from there, not from where he was.
      expect(battle.hero.positionComp.x).toBeGreaterThan(x + 150)
      // While he walks, the client may be a little ahead or behind. Exact agreement is asked for
      // only after the release.
      expect(gapToServer(battle)).toBeLessThan(40)
    }
    battle.release()
    await battle.frames(14)
    expect(gapToServer(battle)).toBe(0)
    await battle.leave()
  })

  it('slides along a wall and goes on round its end', async () => {
    const battle = await enterBattle({ quiet: true })
    await battle.place(BELOW_WALL)
    addLag(battle, lag)
    // To the right and upwards, into the wall, since y grows downwards.
    battle.steer(-0.6)
    await battle.frames(18)
    const lengths = await strides(battle, 40)
    // Late frames may hold a turn back for a moment; the server never has to cut a leg short.
    expect(lengths.filter((length) => length < 3).length).toBeLessThanOrEqual(lag ? 6 : 1)
    // Later requests must not carry an adjustPos. The first one is skipped because it belongs to
    // the start.
    expect(
      battle
        .sent('startMove')
        .slice(1)
        .filter(({ adjustPos }) => adjustPos),
    ).toEqual([])
    // Beyond the wall's end at 2600, and with the next check also above the height at which he
    // started. Sliding alone would meet the first check but not the second.
    expect(battle.hero.positionComp.x).toBeGreaterThan(2610)
    expect(battle.hero.positionComp.y).toBeLessThan(780)
    await battle.leave()
  })
})

// Where two walls meet, a seam in the outer side would count as the nearer corner by turns.
it.each([
  ['a house', 1, { x: 145, y: 415 }, 0, 'x', 260],
  ["the learner's quarter", 2, { x: 830, y: 1000 }, Math.PI / 2, 'y', 1100],
] as const)('who walks straight at a wall of %s goes on round its corner', async (_wall, mapId, start, ahead, axis, beyond) => {
  const battle = await enterBattle({ quiet: true, mapId })
  await battle.place(start)
  // Straight at the wall, so the stick gives no hint of a side. The hero has to find the way round
  // by himself.
  battle.steer(ahead)
  await battle.frames(90)
  // The limit lies behind the wall on the axis of the walk: from x 145 to beyond 260 at the house,
  // from y 1000 to beyond 1100 in the other case.
  expect(battle.hero.positionComp[axis]).toBeGreaterThan(beyond)
  await battle.leave()
})

it('stands soon after the stick is let go, at whatever moment of a frame', async () => {
  const battle = await enterBattle({ quiet: true })
  await battle.place(STREET)
  const { content } = battle.hero.displayComp
  let glides = 0
  // Shifts the release within a frame of 34 ms, so that no lucky moment decides the result.
  for (const phase of [0, 9, 18, 27]) {
    // Odd phases walk left and even ones right, which keeps the hero on the same stretch of
    // street.
    battle.steer(phase % 2 ? Math.PI : 0)
    await battle.tester.wait(700 + phase)
    const { x } = content
    battle.release()
    await battle.frames(10)
    // The distance covered after the release, whichever way he walked. The limit below applies to
    // the average of the four.
    glides += Math.abs(content.x - x)
  }
  // Two frames of walking on average, of which the server's answer takes one.
  expect(glides / 4).toBeLessThan(0.068 * battle.hero.roleMoveComp.moveSpeed)
  await battle.leave()
})

it('the lantern sways a little with the stick, in whatever direction the hero walks', async () => {
  const battle = await enterBattle({ quiet: true })
  await battle.place(OPEN_GROUND)
  const turnFrom = (radian: number) => {
    // Turns the angle of the light's image into a heading: an angle of -90 gives 0, which is to
    // the right.
    const lit = MathUtil.deg2Rad(-90 - LightImgCam.imgNode!.angle)
    return angleBetween(lit, radian)
  }
  for (const ahead of [0, Math.PI / 2, Math.PI, -Math.PI / 2]) {
    battle.steer(ahead)
    await battle.frames(14)
    // Starts anew for each direction, so a wide swing in one can't hide a stiff lantern in
    // another.
    let widest = 0
    for (const sway of [0.2, -0.2]) {
      battle.steer(ahead + sway)
      for (let i = 0; i < 8; i++) {
        await battle.frames(1)
        widest = Math.max(widest, turnFrom(ahead))
      }
    }
    // With one digit the tolerance is 0.05, so between 0.15 and 0.25 passes. The lantern must
    // follow the sway of 0.2 but not swing beyond it.
    expect(widest, `walking at ${ahead}`).toBeCloseTo(0.2, 1)
  }
  await battle.leave()
})

describe('a rooted hero', () => {
  it('stands, and goes on by himself afterwards if the stick is still held', async () => {
    const battle = await enterBattle({ quiet: true })
    await battle.place(STREET)
    battle.steer(0)
    await battle.frames(10)
    // Given on the server's side. The six frames after it let the status reach the client before
    // the place is noted.
    battle.match.statuses.give(battle.seat.hero, ROOTED)
    await battle.frames(6)
    const { x } = battle.hero.positionComp
    await battle.frames(20)
    // Compared exactly, as the slightest creeping would be a fault while the stick is held.
    expect(battle.hero.positionComp.x).toBe(x)
    await battle.wait(2500)
    // Nothing steers again in between, so this distance can only come from the stick that was held
    // all along.
    expect(battle.hero.positionComp.x).toBeGreaterThan(x + 250)
    await battle.leave()
  })
})

describe('the movement system', () => {
  it('walks the step of a frame exactly however it is sliced, and stops on the target', async () => {
    const battle = await enterBattle({ quiet: true })
    const { positionComp: position, roleMoveComp: move } = battle.hero
    const system = CombatApi.creator.getSystem(MoveSystem)!
    // Walks one frame from the origin and returns the x reached. The old offsets are cleared
    // first, so the calls don't influence each other.
    const endOf = (targetX: number) => {
      position.moveTo(0, 0)
      move.resetSyncFrameOffsetData()
      move.setData({ syncBeginPos: { x: 0, y: 0 }, targetPos: { x: targetX, y: 0 } })
      move.frameOffsetData.x = 10
      // The slices add up to the 34 ms of one frame, so together they must make the whole step of
      // 10.
      for (const slice of [10, 10, 14]) system.update(slice, 0, 34)
      return position.x
    }
    // A far target gives the plain step of 10, and one at 3.5 isn't overshot. One at 11.5 is
    // reached although it lies 1.5 beyond the step, so a small rest is closed within the frame.
    expect([endOf(100), endOf(3.5), endOf(11.5)]).toEqual([10, 3.5, 11.5])
    // While any flag is set here the hero must not move, even with a target and a step waiting.
    move.moveTypeBoo.flag('test')
    expect(endOf(100)).toBe(0)
    await battle.leave()
  })

  it('leads a guided walk to its point and announces the arrival', async () => {
    const battle = await enterBattle({ quiet: true })
    await battle.place(STREET)
    const arrived = vi.fn()
    // Listens before the walk begins, so that an early arrival would be counted too.
    CombatApi.scope.listen(CombatApi.facade, MainNotes.GUIDE_ROLE_MOVE_POINT, arrived)
    battle.hero.roleMoveComp.guideMoveToTarget({ x: 300, y: 960 }, true, 400, MoveState.Moving, 6)
    await battle.wait(400)
    expect([battle.hero.positionComp.x, battle.hero.displayComp.alpha, arrived.mock.calls.length]).toEqual([300, 0, 1])
    // The list must have exactly one element, so a second report of the place would fail here.
    expect(battle.sent('ATHandle')).toMatchObject([{ oper: 'setHeroPosByClient', args: { pos: { x: 300, y: 960 } } }])
    await battle.leave()
  })
})

it('the clock limits a long tick, and adds frames while many wait', async () => {
  const battle = await enterBattle({ quiet: true })
  const clock = BattleSingleton.getSingle(EcsIntervalMgr)!
  // The spy lets the calls through, so the battle really advances. The third argument of the last
  // call is the time read below.
  const updates = vi.spyOn(CombatApi.creator, 'update')
  const logicTimeOf = (rawMs: number) => {
    clock.tick(rawMs)
    return updates.mock.lastCall?.[2]
  }
  // A tick of 700 ms is cut to 500.
  expect(logicTimeOf(700)).toBe(500)
  for (let i = 0; i < 7; i++) CombatApi.sync.frameBuffer.push(new FrameData(0))
  // With seven frames waiting, two more of 34 ms are added to the 16 ms of the tick, which makes
  // 84.
  expect(logicTimeOf(16)).toBe(16 + 68)
  await battle.leave()
})
