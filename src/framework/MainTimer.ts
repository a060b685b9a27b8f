import { NodeComponent } from '#platform/engine/NodeComponent'

/** Tells every frame, after all other updates. The battle and others that move by themselves listen on its node. */
export class MainTimer extends NodeComponent {
  static override updateOrder = 1000
  static readonly ON_TIMER = 'ON_TIMER'
  static instance: MainTimer

  override update(dt: number): void {
    this.node.emit(MainTimer.ON_TIMER, dt)
  }
}
