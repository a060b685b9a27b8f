/*
 * Works through the obstacle list in short timed slices, starting by itself on construction. Each
 * run adds some obstacles and sends the share done. The end is reported by a separate run that
 * finds nothing left, one interval after the progress has reached 1. Disposing earlier stops the
 * work without that final notification.
 */
import { CombatApi } from '#battle/context/CombatApi'
import type { SceneProxy } from '#battle/model/SceneProxy'
import type { Obstacle } from '#battle/scene/map/mapObjects'
import { MainNotes } from '#common/define/MainNotes'
import { Log } from '#common/Log'
import { now, timers } from '#platform/engine/time'

const RUN_INTERVAL_MS = 30
const MAX_RUN_MS = 1

/** Puts a map's obstacles into the mesh map a few at a time, so that the loading screen keeps moving, and reports how far it is. */
export class ObstacleFeeder {
  private added = 0
  private readonly startTime = now()
  private readonly timer = timers.every(() => this.divCreateHinder(), RUN_INTERVAL_MS)

  constructor(
    private readonly map: SceneProxy,
    private readonly obstacles: readonly Obstacle[],
  ) {}

  dispose(): void {
    timers.clear(this.timer)
  }

  private divCreateHinder(): void {
    const total = this.obstacles.length
    // Tested before the loop, which would otherwise read past the end of an empty list.
    if (this.added === total) {
      this.dispose()
      CombatApi.facade.sendNotification(MainNotes.MESH_MAP_INITED)
      Log.i('初始化地图碰撞数据花费:', now() - this.startTime)
      return
    }
    const begin = now()
    // The time is checked after each obstacle, so every run adds at least one. At 0.3 ms each, a
    // run adds four and stops at 1.2 ms.
    do this.add(this.obstacles[this.added++])
    while (this.added < total && now() - begin <= MAX_RUN_MS)
    CombatApi.facade.sendNotification(MainNotes.MESH_MAP_PROGRESS, this.added / total)
  }

  private add({ pList, hinderType, crossRange = 0, tiledType }: Obstacle): void {
    const poly = CombatApi.meshMap.addHinder(pList, hinderType, this.map.mapId)
    poly.crossRange = crossRange
    if (tiledType === 'airWall') this.map.airWallPolyList.push(poly)
  }
}
