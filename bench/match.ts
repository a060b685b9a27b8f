/** The whole client without a page, in matches of bots: what a tick costs with all systems, sight, scripts and the HUD. */
import { getHeapStatistics } from 'node:v8'
import type { TestBattle } from '#app/battles/testing'
import { battleClient, enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { EcsIntervalMgr } from '#battle/ecs/EcsIntervalMgr'
import { MeshMap } from '#battle/geometry/MeshMap'
import type { TiledFile, TiledObject } from '#platform/engine/assets/TiledMapAsset'
import type { Result } from './measure'

const SEED = 7
const PLAYED = 90_000
const GOALS = { speed: 30, quietBytes: 2000, largeMap: 1.3 }

/** Where the three copies of the town stand, in map widths and heights. */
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

/** What `read` grows by in each tick of the battle's clock while `play` runs; the median, which a collection of garbage doesn't move. */
async function perTick(read: () => number, play: () => Promise<void>): Promise<number> {
  const { tick } = EcsIntervalMgr.prototype
  const values: number[] = []
  EcsIntervalMgr.prototype.tick = function (ms) {
    const before = read()
    tick.call(this, ms)
    values.push(read() - before)
  }
  await play()
  EcsIntervalMgr.prototype.tick = tick
  return values.sort((a, b) => a - b)[values.length >> 1]
}

/** The player walks in circles among the bots; as the ghost, whom nobody can put out. */
async function wander(battle: TestBattle, ms: number): Promise<void> {
  for (let step = 0; step < ms / 1000 && !battle.match.outcome; step++) {
    battle.steer(step)
    await battle.wait(1000)
  }
  battle.release()
}

async function tickTime(prepare?: (battle: TestBattle) => void): Promise<number> {
  const battle = await enterBattle({ seed: SEED, as: 'ghost' })
  prepare?.(battle)
  const ms = await perTick(
    () => performance.now(),
    () => wander(battle, PLAYED / 3),
  )
  await battle.quit()
  return ms
}

export async function measureMatch(): Promise<Result[]> {
  const client = await battleClient()
  const battle = await enterBattle({ seed: SEED, as: 'ghost' })
  // The process's own time, so that waiting for sockets doesn't count; the server's share does.
  const [cpu, start] = [process.cpuUsage(), client.ports.clock.now()]
  await wander(battle, PLAYED)
  const { user, system } = process.cpuUsage(cpu)
  const speed = (client.ports.clock.now() - start) / ((user + system) / 1000)

  battle.match.quiet = true
  await battle.wait(5000)
  const used = () => getHeapStatistics().used_heap_size
  const ofReading = -used() + used()
  const bytes = (await perTick(used, () => battle.wait(5000))) - ofReading
  await battle.quit()

  const usual = await tickTime()
  const { assets } = client.ports
  const readText = assets.readText.bind(assets)
  assets.readText = async (url) => {
    const text = await readText(url)
    return text.includes('"tilewidth"') ? JSON.stringify(fourTowns(JSON.parse(text))) : text
  }
  MeshMap.STATIC_QUAD_TREE.clear()
  let times = 0
  const large = await tickTime((next) => {
    times = (CombatApi.meshMap.mapWidth / 2880) ** 2
    copyBoxes(next)
  })
  await client.close()

  return [
    { line: `match: ${speed.toFixed(0)} times faster than real time (goal ${GOALS.speed})`, isGood: speed >= GOALS.speed },
    { line: `match: a quiet tick allocates ${bytes} bytes (goal ${GOALS.quietBytes})`, isGood: bytes <= GOALS.quietBytes },
    {
      line: `match: a tick on a map ${times} times as large: ${(large / usual).toFixed(2)} (goal ${GOALS.largeMap}; ${large.toFixed(3)} ms beside ${usual.toFixed(3)} ms)`,
      isGood: large / usual <= GOALS.largeMap,
    },
  ]
}
