/*
 * Turns the shakes that `Shaker` runs on the main timer into offsets of the scene's view, stored
 * under the key of each shake. While a shake runs, each update overwrites its offset; when it
 * ends, the key is removed. Shakes that share a key also share one offset, so the last one moved
 * in an update wins.
 */
import { ShakeTask } from '#common/ShakeTask'
import { atStartUp } from '#framework/startUp'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'
import { Shaker } from '#services/scene/Shaker'

/** Shakes the battle's view. */
export class ShakeViewPortMgr extends Shaker {
  private static _inst: ShakeViewPortMgr | undefined

  static get inst(): ShakeViewPortMgr {
    ShakeViewPortMgr._inst ??= new ShakeViewPortMgr()
    return ShakeViewPortMgr._inst
  }

  randomShake(key: string, amplitude: number, seconds: number): void {
    this.add(new ShakeTask(key, seconds, amplitude))
  }

  setViewPortOffset(key: string, x: number, y: number): void {
    SceneViewPortMgr.inst.setOffsetX(x, key)
    SceneViewPortMgr.inst.setOffsetY(y, key)
  }

  removeViewPortOffset(key: string): void {
    SceneViewPortMgr.inst.removeOffsetX(key)
    SceneViewPortMgr.inst.removeOffsetY(key)
  }

  protected move({ key }: ShakeTask, x: number, y: number): void {
    this.setViewPortOffset(key, x, y)
  }

  protected finish({ key }: ShakeTask): void {
    this.removeViewPortOffset(key)
  }
}

// Created early, so that in each frame it is updated before the battle reads the offsets.
atStartUp('started', () => ShakeViewPortMgr.inst)
