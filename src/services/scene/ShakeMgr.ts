import { ShakeTask } from '#common/ShakeTask'
import { MainTimer } from '#framework/MainTimer'
import type { Vec2 } from '#platform/util/geometry'
import { Shaker } from '#services/scene/Shaker'

/** Shakes single objects of a screen about their places. */
export class ShakeMgr extends Shaker {
  private static _inst: ShakeMgr | undefined

  static get inst(): ShakeMgr {
    ShakeMgr._inst ??= new ShakeMgr()
    return ShakeMgr._inst
  }

  randomShake(target: Vec2, amplitude: number, seconds: number): void {
    const task = new ShakeTask('global', seconds, amplitude, 0, target)
    // A target that is shaking already is off its place, so the place before that shake is used.
    Object.assign(task.originPos, this.tasks.find((running) => running.target === target)?.originPos)
    this.add(task)
  }

  /** Running shakes end at once. */
  dispose(): void {
    MainTimer.instance.node.off(MainTimer.ON_TIMER, this.update, this)
    if (ShakeMgr._inst === this) ShakeMgr._inst = undefined
  }

  protected move({ target, originPos }: ShakeTask, x: number, y: number): void {
    if (!target) return
    target.x = originPos.x + x
    target.y = originPos.y + y
  }

  protected finish(task: ShakeTask): void {
    this.move(task, 0, 0)
  }
}
