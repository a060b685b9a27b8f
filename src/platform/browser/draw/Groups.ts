import { Container } from 'pixi.js'

/** The root containers of the render groups: of the scene, and of nodes that are drawn apart from their parents. */
export class Groups {
  /** The number of nodes. */
  nodes = 0
  private readonly roots = new Map<string, Container>()

  root(group: string): Container {
    let root = this.roots.get(group)
    if (!root) {
      root = new Container()
      this.roots.set(group, root)
    }
    return root
  }
}
