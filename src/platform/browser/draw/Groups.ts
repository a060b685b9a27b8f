import { Container } from 'pixi.js'

/** The roots of what is drawn together: the scene, and each group of subtrees that are drawn apart from it. */
export class Groups {
  /** How many nodes there are. */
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
