import type { BaseComponent, ComponentClass } from '#battle/ecs/BaseComponent'
import type { BaseGameEntity } from '#battle/ecs/BaseGameEntity'
import type { CompNode, NodeClass } from '#battle/ecs/CompNode'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { guard } from '#platform/engine/current'

export type NodeHandler<N> = (node: N) => void

interface Listener<N> {
  handler: NodeHandler<N>
  owner: object
}

/**
 * The entities that have all components of a kind of node, oldest first. Entities may be added and removed during a loop.
 * Code that runs in every frame loops without allocating: `for (let node = list.head; node; node = node.next)`.
 */
export class NodeList<N extends CompNode> {
  head: N | undefined = undefined
  tail: N | undefined = undefined
  private readonly listeners = { added: [] as Listener<N>[], removed: [] as Listener<N>[] }
  private readonly nodes = new Map<BaseGameEntity, N>()
  private readonly parts: { field: string; type: ComponentClass }[]

  constructor(private readonly nodeClass: NodeClass<N>) {
    this.parts = Object.entries(new nodeClass().getDefine()).map(([field, type]) => ({ field, type }))
  }

  get length(): number {
    return this.nodes.size
  }

  *[Symbol.iterator](): Generator<N> {
    for (let node = this.head; node; node = node.next) yield node
  }

  on(event: 'added' | 'removed', handler: NodeHandler<N>, owner: object): void {
    this.off(event, handler, owner)
    this.listeners[event].push({ handler, owner })
  }

  off(event: 'added' | 'removed', handler: NodeHandler<N>, owner: object): void {
    this.listeners[event] = this.listeners[event].filter((listener) => listener.handler !== handler || listener.owner !== owner)
  }

  /** Adds or removes the entity, depending on its present components. */
  review(entity: BaseGameEntity): void {
    const fits = entity.isAlive && this.suits(entity)
    const node = this.nodes.get(entity)
    if (fits && !node) this.add(entity)
    else if (!fits && node) this.remove(node)
  }

  /** Asked for every list when an entity comes or its components change, so this loop allocates nothing. */
  private suits(entity: BaseGameEntity): boolean {
    for (let i = 0; i < this.parts.length; i++) if (!entity.getComponent(this.parts[i].type)) return false
    return true
  }

  private add(entity: BaseGameEntity): void {
    const node = new this.nodeClass()
    node.entity = entity as CoreEntity
    const fields = node as unknown as Record<string, BaseComponent | undefined>
    for (const { field, type } of this.parts) fields[field] = entity.getComponent(type)
    node.before = this.tail
    if (this.tail) this.tail.after = node
    else this.head = node
    this.tail = node
    this.nodes.set(entity, node)
    for (const { handler, owner } of this.listeners.added) guard(handler, owner, node)
  }

  private remove(node: N): void {
    if (node.before) node.before.after = node.after
    else this.head = node.after
    if (node.after) node.after.before = node.before
    else this.tail = node.before
    node.isRemoved = true
    this.nodes.delete(node.entity)
    for (const { handler, owner } of this.listeners.removed) guard(handler, owner, node)
  }
}
