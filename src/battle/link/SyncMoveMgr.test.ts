/*
 * Plays the server, the movement system and the battle clock around one `SyncMoveMgr`, and checks
 * where heroes end up. A test queues pushes, and `arrive` closes them into a frame that is played,
 * kept waiting or, if it was predicted already, applied at once. `pass` finishes the running logic
 * frame, after which the manager takes the next waiting frame or predicts one. Pushes therefore
 * have to be queued before the `arrive` of their frame, and a frame that comes while another is
 * running takes effect only with the next `pass`.
 */
import { expect, it } from 'vitest'
import { AttributeComp } from '#battle/comps/AttributeComp'
import { DisplayComp } from '#battle/comps/DisplayComp'
import { PositionComp } from '#battle/comps/PositionComp'
import { RoleMoveComp } from '#battle/comps/RoleMoveComp'
import { MoveState } from '#battle/define/BattleEnums'
import { EntityType } from '#battle/define/EntityType'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { CoreEntity } from '#battle/ecs/CoreEntity'
import { advance } from '#battle/frames/displacement'
import { snapTo } from '#battle/link/heroMoves'
import type { SyncWorld } from '#battle/link/SyncMoveMgr'
import { SyncMoveMgr } from '#battle/link/SyncMoveMgr'
import { MyBoolean } from '#common/MyBoolean'

/** Units a frame at the heroes' speed of 200. */
const STEP = 6.8

/** Two heroes on the x axis, with a simple clock and movement system. */
class TestWorld implements SyncWorld {
  readonly frameJam = new MyBoolean(false)
  /**
   * Keys are strings, because the manager looks roles up by `String(heroUid)`.
   */
  readonly heroes = new Map(['1', '2'].map((key) => [key, heroOf(key)]))
  readonly sync = new SyncMoveMgr(this)
  readonly errors: unknown[] = []
  readonly resumedWalks: string[] = []
  frameId = 0
  time = 1
  hasLagTip = false
  /**
   * Undefined means a live battle. An array means a replay, even when it is empty, and that is
   * what keeps the manager from predicting at the end of a record.
   */
  record: number[] | undefined

  roles = () => this.heroes
  now = () => this.time
  isReplay = () => this.record !== undefined
  report = (error: unknown) => void this.errors.push(error)
  resumeWalk = (role: RoleEntity) => void this.resumedWalks.push(role.key)
  /**
   * Answers within the call: `arrive` enters the manager again, which plays the frame before this
   * returns. With an empty record nothing arrives and the battle waits.
   */
  requestReplayFrame = () => {
    if (this.record?.length) this.arrive(this.record.shift()!)
  }

  onFrameBegin(frameId: number): void {
    this.frameId = frameId
  }

  showLagTip(isShown: boolean): void {
    this.hasLagTip = isShown
  }

  /**
   * The callback runs when its frame is played, or on arrival if that frame was predicted, not
   * when it is queued here.
   */
  push(apply: () => void): void {
    this.sync.addBattleData('push', {}, apply)
  }

  start(heroUid: number, from: number, to: number): void {
    this.push(() => this.sync.updateMoveState({ heroUid, beginPos: { x: from, y: 0 }, targetPos: { x: to, y: 0 }, rad: 0, speedScale: 1, moveState: 1 }))
  }

  stop(heroUid: number, x: number): void {
    this.push(() => this.sync.updateMoveState({ heroUid, targetPos: { x, y: 0 }, stopFlag: true }))
  }

  /** As the server does it to a hero whom it hasn't stopped before. */
  jump(heroUid: number, x: number): void {
    // Both steps share one push, and the place is set first, because `addFlashDelta` lets a cached
    // move continue from where the hero is.
    this.push(() => {
      snapTo(this.heroes.get(String(heroUid))!, { x, y: 0 })
      this.sync.addFlashDelta(heroUid, { x, y: 0 })
    })
  }

  /** The frame push, with the server's x of heroes by uid. */
  arrive(frameId: number, places: Record<string, number | undefined> = {}): void {
    // A hero left out of `places` gets no server position in this frame, so his place isn't
    // compared. An undefined x counts as 0.
    this.sync.onFrameUpdate({ frameId, heroPosList: Object.entries(places).map(([uid, x = 0]) => ({ uid: Number(uid), x, y: 0 })) })
  }

  /** Logic frames pass. */
  pass(count = 1, ms = 34): void {
    // The step has to be walked before `checkSyncAllComplete`, which may begin the next frame and
    // give the heroes new steps. The clock moves before it too, since a run of predictions notes
    // its starting time there.
    for (let i = 0; i < count; i++) {
      this.walk()
      this.time += ms
      this.sync.checkSyncAllComplete()
    }
  }

  /**
   * `setSyncMoveComplete` clears the step once it is taken, so a second call in the same frame
   * doesn't walk it again. That lets `x` be read at any time, with `pass` following.
   */
  walk(): void {
    for (const [key, { positionComp: position, roleMoveComp: mover }] of this.heroes) {
      position.x += mover.syncOffsetData.x
      if (mover.frameOffsetData.x) advance(position, mover.frameOffsetData.x, 0, mover.targetPos!)
      this.sync.setSyncMoveComplete(key)
    }
  }

  /** The hero's place at the end of the frame that is being played. */
  x(key: string): number {
    this.walk()
    return this.heroes.get(key)!.roleMoveComp.correctedPlace().x
  }
}

function heroOf(key: string): RoleEntity {
  const hero = Object.assign(new CoreEntity(), { key, type: EntityType.Role })
  for (const component of [new AttributeComp(), new PositionComp(), new DisplayComp()]) hero.addComponent(component)
  // 200 units a second over a frame of 34 ms give 200 × 0.034 = 6.8, the value of `STEP`.
  hero.addComponent(new RoleMoveComp()).moveSpeed = 200
  return hero as RoleEntity
}

/**
 * The first push sets the frame count to 999 and is played at once as 1000. Tests thus begin while
 * frame 1000 is running, and 1001 waits for the first `pass`.
 */
function newWorld(): TestWorld {
  const world = new TestWorld()
  world.arrive(1000)
  return world
}

it('plays nothing before the first frame push, that one at once, and each later push with its own frame', () => {
  const world = new TestWorld()
  const applied: number[] = []
  world.pass(3)
  expect(world.frameId).toBe(0)
  for (const frameId of [1000, 1001, 1002]) {
    world.push(() => applied.push(world.frameId))
    world.arrive(frameId)
  }
  // Frame 1000 is still running, so 1001 and 1002 wait with their pushes.
  expect(applied).toEqual([1000])
  world.pass(2)
  expect(applied).toEqual([1000, 1001, 1002])
})

it('moves a hero in every frame until a stop puts it on the place of the server', () => {
  const world = newWorld()
  world.start(1, 10, 500)
  for (const frameId of [1001, 1002, 1003]) world.arrive(frameId)
  world.stop(1, 33)
  world.arrive(1004)
  // The first pass ends frame 1000 and begins 1001, the third begins 1003. `x` then walks the
  // third step: 10 + 3 × 6.8 = 30.4.
  world.pass(3)
  expect(world.x('1')).toBeCloseTo(10 + 3 * STEP)
  // Frame 1004 brings the stop; the other two passes predict 1005 and 1006, in which the hero must
  // not walk on.
  world.pass(3)
  expect([world.x('1'), world.heroes.get('1')?.roleMoveComp.moveState]).toEqual([33, MoveState.Stop])
})

it('makes up for a step that a hero has lost, although nothing was predicted', () => {
  const world = newWorld()
  world.start(1, 0, 500)
  for (const frame of [1, 2, 3]) world.arrive(1000 + frame, { 1: frame * STEP })
  world.pass()
  // Drops the step of frame 1001 before it is walked. Only the server's places in the later frames
  // can bring those 6.8 units back.
  world.heroes.get('1')?.roleMoveComp.resetSyncFrameOffsetData()
  world.pass(2)
  expect(Math.abs(world.x('1') - 3 * STEP)).toBeLessThan(1)
})

it('predicts 50 frames and then stands still; their pushes apply at once, and only a later frame goes on', () => {
  const world = newWorld()
  // Passes 1 to 50 predict frames 1001 to 1050. Pass 51 finds the limit reached and sets the jam,
  // and the rest change nothing.
  world.pass(60)
  expect([world.frameId, world.frameJam.value]).toEqual([1050, true])
  let appliedIn = 0
  world.push(() => {
    appliedIn = world.frameId
  })
  // Each of these frames was predicted, so it is applied without starting a new one. Frame 1050
  // resets the count of predictions, but the jam stays until a frame arrives that can be played.
  for (let frameId = 1001; frameId <= 1050; frameId++) world.arrive(frameId)
  expect([appliedIn, world.frameId, world.frameJam.value]).toEqual([1050, 1050, true])
  world.arrive(1051)
  expect([world.frameId, world.frameJam.value, world.sync.forecastCnt]).toEqual([1051, false, 0])
})

it('never stands still while each frame comes just after it was due', () => {
  const world = newWorld()
  // 120 frames are far more than the limit of 50. Each arrival catches up with the one predicted
  // frame and sets the count back to 0, so it never adds up.
  for (let frameId = 1001; frameId <= 1120; frameId++) {
    world.pass()
    expect(world.frameId).toBe(frameId)
    world.arrive(frameId)
  }
})

it.each([
  ['has lost two frames', 340, 5],
  ['has kept pace', 272, 0],
])('eases displays by how far a run of eight predictions %s', (_, ms, easing) => {
  const world = newWorld()
  // The clock stands still here, so all eight predictions start at the same time and `ms` alone is
  // the measured delay. 340 / 34 − 8 = 2 lost frames, and 2.1 × 2 = 4.2 is rounded up to 5; 272 /
  // 34 − 8 = 0.
  world.pass(8, 0)
  world.time += ms
  world.arrive(1001)
  expect(world.sync.foreDelayTime).toBe(easing)
})

it('carries a hero who has come with a late frame to where the server has it', () => {
  const world = newWorld()
  world.pass(5)
  // The hero is created by the same late frame that moves him. Moves are looked up after all
  // pushes of the frame have run, so he is found, though no prediction knows him.
  world.push(() => world.heroes.set('3', heroOf('3')))
  world.start(3, 0, 500)
  for (const frame of [1, 2, 3, 4]) world.arrive(1000 + frame, { 3: frame * STEP })
  // The client is already in frame 1005, but the hero counts as standing in what was predicted, so
  // only the server's four steps show: 27.2.
  expect(world.x('3')).toBeCloseTo(4 * STEP)
})

it('eases a correction out over one drawn frame for every five units', () => {
  const world = newWorld()
  world.start(1, 0, 500)
  world.arrive(1001)
  world.pass(2)
  // The prediction for 1002 is 13.6 and the server says 13 + 12 = 25. That is over ten units of
  // error, so the part beyond two fives takes a third drawn frame.
  world.arrive(1002, { 1: Math.floor(2 * STEP) + 12 })
  expect(world.heroes.get('1')?.positionComp.compareSimTweenNum).toBe(3)
})

/** What the server does in frames 1001 to 1010, and where it has the two heroes after each of them. */
const STORIES: [string, (world: TestWorld, frame: number) => Record<string, number | undefined>, [number, number]][] = [
  [
    'two heroes who set out',
    (world, frame) => {
      // The first step belongs to the frame of the start itself. Frames 7 to 10 make four steps,
      // and frame 1011, which follows each story, makes the fifth.
      if (frame === 7) for (const uid of [1, 2]) world.start(uid, 0, 500)
      return frame < 7 ? {} : { 1: (frame - 6) * STEP, 2: (frame - 6) * STEP }
    },
    [5 * STEP, 5 * STEP],
  ],
  [
    'a hero who stops and sets out again',
    (world, frame) => {
      if (frame === 1 || frame === 6) world.start(1, frame === 1 ? 0 : 4 * STEP, 500)
      if (frame === 5) world.stop(1, 4 * STEP)
      // Frame 5 has no place in its list, since the stop itself carries it. One frame without a
      // step puts the hero one step behind the frame number from then on.
      return frame === 5 ? {} : { 1: (frame < 5 ? frame : frame - 1) * STEP }
    },
    [10 * STEP, 0],
  ],
  [
    'a hero who stands on its target',
    (world, frame) => {
      if (frame === 1) world.start(1, 0, 20)
      // The third step would reach 20.4, so it is cut to the target at 20.
      return { 1: Math.min(frame * STEP, 20) }
    },
    [20, 0],
  ],
  [
    'a hero who jumps and walks on',
    (world, frame) => {
      if (frame === 1) world.start(1, 0, 900)
      if (frame === 6) world.jump(1, 300)
      // The jump and a step fall into the same frame: frame 6 ends at 306.8, not at 300.
      return { 1: frame < 6 ? frame * STEP : 300 + (frame - 5) * STEP }
    },
    [300 + 6 * STEP, 0],
  ],
  [
    'a hero who sets out and jumps in the same frame',
    (world, frame) => {
      if (frame === 1) world.start(1, 0, 900)
      // The start has to be queued first. Pushes run in order, and the jump can only carry on a
      // move that is already in the cache.
      if (frame === 1) world.jump(1, 300)
      return { 1: 300 + frame * STEP }
    },
    [300 + 11 * STEP, 0],
  ],
  [
    'a hero who is put far beyond his target, and stands there',
    (world, frame) => {
      if (frame === 1) world.start(1, 0, 100)
      if (frame === 6) world.jump(1, 700)
      return { 1: frame < 6 ? frame * STEP : 700 }
    },
    [700, 0],
  ],
  [
    'a hero who is put a little beyond his target, and goes on',
    (world, frame) => {
      if (frame === 1) world.start(1, 0, 100)
      if (frame === 6) world.jump(1, 130)
      // Only 30 units past the target, he walks on for three steps to 150.4, whereas the hero of
      // the story before, 600 past his, stands at once.
      return { 1: frame < 6 ? frame * STEP : 130 + Math.min(frame - 5, 3) * STEP }
    },
    [130 + 3 * STEP, 0],
  ],
]

it.each(STORIES.flatMap(([name, ...story]) => [0, 1, 4].map((late) => [name, late, ...story] as const)))(
  'agrees with the server on %s, with frames %i late',
  (_, late, story, expected) => {
    const world = newWorld()
    // Predicts `late` frames ahead, so that the story's frames arrive after the client has played
    // them. With 0 they wait for their turn instead.
    world.pass(late)
    for (let frame = 1; frame <= 10; frame++) {
      // Has to run before `arrive`, because it queues the pushes that belong to this frame.
      const places = story(world, frame)
      world.arrive(1000 + frame, places)
      // The client is where the server has the hero, or as many steps ahead as it has predicted.
      const lead = world.frameId - 1000 - frame
      // With 0 frames late the client is still one frame behind here, so the lead is −1 and only
      // the final places are checked.
      for (const [key, x = 0] of lead < 0 ? [] : Object.entries(places)) {
        expect(world.x(key)).toBeGreaterThanOrEqual(x - 1)
        // Each predicted step may be up to one unit too long, on top of one unit of tolerance for
        // the place itself.
        expect(world.x(key)).toBeLessThanOrEqual(x + lead * (STEP + 1) + 1)
      }
      // The client stops at 1010. When four frames late it gets there after the sixth frame, and
      // the remaining ones reduce its lead to 0, so that 1011 isn't late.
      if (world.frameId < 1010) world.pass()
    }
    // One more frame that comes in time shows that nobody is pulled back to the beginning of a move.
    world.arrive(1011)
    world.pass()
    expect(['1', '2'].map((key, i) => Math.abs(world.x(key) - expected[i]) <= 1)).toEqual([true, true])
  },
)

it('takes up the move of a snapshot from where the hero is, after forgetting everything else', () => {
  const world = newWorld()
  world.start(2, 0, 500)
  world.arrive(1001)
  world.push(() => world.errors.push('a push from before the snapshot'))
  // Drops the waiting frame 1001 with the move of hero 2, and also the push in the frame that is
  // still open. Hence hero 2 stays at 0 and `errors` stays empty.
  world.sync.dispose()
  world.heroes.get('1')!.positionComp.x = 100
  world.sync.resumeMove(world.heroes.get('1')!, { heroUid: 1, beginPos: { x: 0, y: 0 }, targetPos: { x: 500, y: 0 }, moveState: 1 })
  // Any id may begin the new sequence. Hero 1 goes on from 100 and not from the move's `beginPos`
  // of 0, which gives 106.8.
  world.arrive(2000)
  expect([world.frameId, world.x('1'), world.x('2'), world.errors]).toEqual([2000, 100 + STEP, 0, []])
})

it('lets a corrected hero jump, and ask for its way again', () => {
  const world = newWorld()
  const { positionComp, roleMoveComp } = world.heroes.get('1')!
  positionComp.renderPosImmediately = false
  world.start(1, 0, 500)
  world.push(() => world.sync.flashPos(1, { x: 250, y: 0 }))
  world.arrive(1001)
  // The second pass predicts a frame. The single entry in `resumedWalks` shows that the correction
  // isn't carried out again in it.
  world.pass(2)
  expect([world.x('1'), positionComp.renderPosImmediately, roleMoveComp.afterAdjust, world.resumedWalks]).toEqual([250, true, true, ['1']])
})

it('reports a push that throws, and goes on with the other pushes and the moves of its frame', () => {
  const world = newWorld()
  world.push(() => JSON.parse('{'))
  // A move for an unknown hero is logged and skipped, not reported, so the thrown error remains
  // the only one in `errors`.
  world.start(99, 0, 500)
  world.start(1, 0, 500)
  // An id that isn't an integer is replaced by the last received one plus 1, here 1001.
  world.arrive(Number.NaN)
  world.pass()
  expect([world.errors.length, world.frameId, world.x('1')]).toEqual([1, 1001, STEP])
})

it('hurries after the echo of the own move until the next frame is played', () => {
  const world = newWorld()
  world.sync.fastForward()
  expect(world.sync.frameTimeScale).toBe(1.25)
  // The next frame is a predicted one here; it ends the hurry just as a received frame does.
  world.pass()
  expect(world.sync.frameTimeScale).toBe(1)
})

it('shows the lag tip from 81 waiting frames, until fewer than 10 wait', () => {
  const world = newWorld()
  for (let frameId = 1001; frameId <= 1080; frameId++) world.arrive(frameId)
  expect(world.hasLagTip).toBe(false)
  world.arrive(1081)
  // The length is tested before a frame is taken out. Pass 72 still finds 10 waiting and leaves
  // the tip; pass 73 finds 9 and hides it.
  world.pass(72)
  expect(world.hasLagTip).toBe(true)
  world.pass()
  expect(world.hasLagTip).toBe(false)
})

it('asks a record for one frame at a time, and predicts nothing when it has no more', () => {
  const world = newWorld()
  world.record = [1001, 1002]
  world.pass()
  expect([world.frameId, world.record]).toEqual([1001, [1002]])
  // The first of these passes takes 1002. The other four find the record empty, and the frame
  // number stays.
  world.pass(5)
  expect(world.frameId).toBe(1002)
})
