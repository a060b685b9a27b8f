/** The whole client without a page, in matches of bots: what a tick costs with all systems, sight, scripts and the HUD. */

import { performance } from 'node:perf_hooks'
import type { BattleClient, TestBattle } from '#app/battles/testing'
import { battleClient, enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { EcsIntervalMgr } from '#battle/ecs/EcsIntervalMgr'
import { MeshMap } from '#battle/geometry/MeshMap'
import { BattleTime } from '#common/BattleTime'
import { AUDIENCE_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { wireLog } from '#net/wireLog'
import type { BundleIndex } from '#platform/engine/assets/format'
import type { TiledFile, TiledObject } from '#platform/engine/assets/TiledMapAsset'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import type { Result } from './measure'

const SEED = 7
const PLAYED_MS = 30_000
/** In this time the script engine compiles most of a battle's code. The ghost's first minute, with its clock in the HUD, is over then too. */
const WARM_UP_MS = 60_000
const MAX_MATCH_MS = 900_000
const GOALS = { speed: 30, quietBytes: 2000, largeMap: 1.3 }

/** Where the three copies of the town stand, as multiples of the map's width and height. */
const COPIES = [
  [1, 0],
  [0, 1],
  [1, 1],
]

function fourTowns(town: TiledFile): TiledFile {
  const [width, height] = [town.width * town.tilewidth, town.height * town.tileheight]
  const copy = (object: TiledObject, [right, down]: number[], n: number): TiledObject => ({
    ...object,
    x: (object.x ?? 0) + right * width,
    y: (object.y ?? 0) + down * height,
    properties: object.properties?.map((one) => (one.name === 'doorId' ? { ...one, value: Number(one.value) + 100 * (n + 1) } : one)),
  })
  const layers = town.layers.map(({ objects = [], ...layer }) => ({
    ...layer,
    objects:
      layer.name === 'mapArea'
        ? objects.map((area) => ({ ...area, width: 2 * width, height: 2 * height }))
        : [...objects, ...COPIES.flatMap((place, n) => objects.map((object) => copy(object, place, n)))],
  }))
  return { ...town, width: 2 * town.width, height: 2 * town.height, layers }
}

/** Maps stand as text in the index of their bundle, which is read anew for each battle. */
function withFourTowns(file: string): string {
  if (!file.includes('tilewidth')) return file
  const index = JSON.parse(file) as BundleIndex
  for (const [, , , extra] of index.assets) {
    if (typeof extra?.text === 'string' && extra.text.includes('"tilewidth"')) extra.text = JSON.stringify(fourTowns(JSON.parse(extra.text)))
  }
  return JSON.stringify(index)
}

function copyBoxes({ match }: TestBattle): void {
  const { mapWidth, mapHeight } = CombatApi.meshMap
  for (const [n, [right, down]] of COPIES.entries()) {
    for (const box of match.snapshot().boxList ?? []) {
      CombatApi.creator.createrBox({
        ...box,
        boxId: Number(box.boxId) + 100_000 * (n + 1),
        pos: { x: box.pos.x + (right * mapWidth) / 2, y: box.pos.y + (down * mapHeight) / 2 },
      })
    }
  }
}

/** While `play` runs, each tick of the battle's clock is passed to `around`. */
async function withTicks(around: (tick: () => void) => void, play: () => Promise<void>): Promise<void> {
  const { tick } = EcsIntervalMgr.prototype
  EcsIntervalMgr.prototype.tick = function (ms) {
    around(() => tick.call(this, ms))
  }
  await play()
  EcsIntervalMgr.prototype.tick = tick
}

/**
 * Bytes that a quiet tick allocates, garbage included. In a battle's first seconds they are more, because the script engine hasn't compiled the
 * code of a tick yet.
 */
async function quietBytes(): Promise<{ atFirst: number; later: number }> {
  const heapSize = () => process.memoryUsage().heapUsed
  const grown: number[] = []
  const measured = (tick: () => void) => {
    const start = heapSize()
    const before = heapSize()
    tick()
    const after = heapSize()
    // Ticks with a garbage collection are left out: the heap is smaller after them. Reading the size also costs some bytes.
    if (after >= before) grown.push(after - before - (before - start))
  }
  const bytes = { atFirst: 0, later: 0 }
  await withTicks(measured, async () => {
    const calm = await enterBattle({ seed: SEED, as: 'ghost', quiet: true })
    const mean = async (ms: number) => {
      grown.length = 0
      await calm.wait(ms)
      return Math.round(grown.reduce((sum, one) => sum + one, 0) / grown.length)
    }
    bytes.atFirst = await mean(WARM_UP_MS)
    bytes.later = await mean(10_000)
    await calm.quit()
  })
  return bytes
}

/** The player walks in circles among the bots, as the ghost, because it can't be eliminated. */
async function walkAround(battle: TestBattle, ms: number): Promise<void> {
  for (let step = 0; step < ms / 1000 && !battle.match.outcome; step++) {
    battle.steer(step)
    await battle.wait(1000)
  }
  battle.release()
}

async function tickTime(prepare?: (battle: TestBattle) => void): Promise<number> {
  const battle = await enterBattle({ seed: SEED, as: 'ghost' })
  prepare?.(battle)
  const times: number[] = []
  const timed = (tick: () => void) => {
    const before = performance.now()
    tick()
    times.push(performance.now() - before)
  }
  await withTicks(timed, () => walkAround(battle, PLAYED_MS))
  await battle.quit()
  return times.sort((a, b) => a - b)[times.length >> 1]
}

/** The sample record from its first frame to its settlement. Only the time in which the thread works counts: a stepped clock sleeps while a socket is open. */
async function replaySpeed({ tester, ports, server }: BattleClient): Promise<number> {
  await AudienceTvHandler.instance.getVideoUrl('sample', null, null, (url) =>
    RecordPlayer.inst.watchWholeRecord(url, server.game.residents[0].userID, AUDIENCE_TYPE.RECORD),
  )
  await tester.until(() => ModuleMgr.moduleIsOpen(UIDefine.BattleModule) && BattleTime.inst.passedTime > 0)
  const [before, played] = [performance.eventLoopUtilization(), ports.clock.now()]
  await tester.until(() => ModuleMgr.moduleIsOpen(UIDefine.GameoverAnim), MAX_MATCH_MS)
  return (ports.clock.now() - played) / performance.eventLoopUtilization(before).active
}

export async function measureMatch(): Promise<Result[]> {
  // Draws nothing, because the tests' drawing port writes every change down as text, which would be counted as the client's cost.
  const client = await battleClient({ draw: false })
  // As for every player who isn't a tester.
  wireLog.on = false
  const bytes = await quietBytes()
  const usual = await tickTime()
  const { assets } = client.ports
  const readText = assets.readText.bind(assets)
  assets.readText = async (url) => withFourTowns(await readText(url))
  MeshMap.STATIC_QUAD_TREE.clear()
  let times = 0
  const large = await tickTime((next) => {
    times = (CombatApi.meshMap.mapWidth / 2880) ** 2
    copyBoxes(next)
  })
  assets.readText = readText
  MeshMap.STATIC_QUAD_TREE.clear()
  const speed = await replaySpeed(client)
  await client.close()

  return [
    { line: `match: a record plays ${speed.toFixed(0)} times faster than real time (goal ${GOALS.speed})`, isGood: speed >= GOALS.speed },
    {
      line: `match: a quiet tick allocates ${bytes.later} bytes (goal ${GOALS.quietBytes}; in the first ${WARM_UP_MS / 1000} seconds ${bytes.atFirst})`,
      isGood: bytes.later <= GOALS.quietBytes,
    },
    {
      line: `match: a tick on a map ${times} times as large: ${(large / usual).toFixed(2)} (goal ${GOALS.largeMap}; ${large.toFixed(3)} ms beside ${usual.toFixed(3)} ms)`,
      isGood: large / usual <= GOALS.largeMap,
    },
  ]
}
