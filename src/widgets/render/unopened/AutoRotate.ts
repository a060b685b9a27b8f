import { NodeComponent } from '#platform/engine/NodeComponent'

/** Degrees for each frame, however long the frame took. */
const DEGREES = 0.2

/** Turns its node clockwise. */
export class AutoRotate extends NodeComponent {
  override update(): void {
    this.node.angle -= DEGREES
  }
}
