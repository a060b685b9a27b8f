import type { BaseGameEntity } from '#battle/ecs/BaseGameEntity'
import type { CompNode, NodeClass } from '#battle/ecs/CompNode'
import type { ECSEngine } from '#battle/ecs/ECSEngine'
import type { NodeHandler, NodeList } from '#battle/ecs/NodeList'
import type { Creator } from '#battle/world/Creator'

/** Code that an engine runs in every tick. Listeners are called with the system as `this`, and are removed together with the engine. */
export class BaseSystem<Engine extends ECSEngine<BaseGameEntity> = Creator> {
  /** Lower ones run first. */
  priority = 0
  /** Whether it runs only in the last slice of a tick. */
  lazy = false
  engine!: Engine

  initSystem(engine: Engine): void {
    this.engine = engine
  }

  /**
   * A lazy system that adds up time takes `tickLogicMs`, the logic time of the whole tick.
   * `rawElapsedMs` is the real time since the last tick, neither limited nor scaled.
   */
  update(_sliceMs: number, _engineTimeMs: number, _tickLogicMs: number, _rawElapsedMs: number): void {}

  getNodeList<N extends CompNode>(type: NodeClass<N>): NodeList<N> {
    return this.engine.getNodeList(type)
  }

  /** The handler is called for nodes that are added from now on. */
  addAddedListener<N extends CompNode>(type: NodeClass<N>, handler: NodeHandler<N>): void {
    this.getNodeList(type).on('added', handler, this)
  }

  /** When the handler is called, the node's components haven't been disposed yet. */
  addRemovedListner<N extends CompNode>(type: NodeClass<N>, handler: NodeHandler<N>): void {
    this.getNodeList(type).on('removed', handler, this)
  }

  removeAddedListener<N extends CompNode>(type: NodeClass<N>, handler: NodeHandler<N>): void {
    this.getNodeList(type).off('added', handler, this)
  }

  removeRemovedListener<N extends CompNode>(type: NodeClass<N>, handler: NodeHandler<N>): void {
    this.getNodeList(type).off('removed', handler, this)
  }

  dispose(): void {}
}
