import { NodeComponent } from '#platform/engine/NodeComponent'

/** Emits an event on its node in every frame, after all other updates. The battle, for instance, runs by it. */
export class MainTimer extends NodeComponent {
  static override updateOrder = 1000
  static readonly ON_TIMER = 'ON_TIMER'
  static instance: MainTimer

  override update(dt: number): void {
    this.node.emit(MainTimer.ON_TIMER, dt)
  }
}
