import { BattleSingleton } from '#battle/context/BattleSingleton'
import type { BaseComponent, ComponentClass } from '#battle/ecs/BaseComponent'
import type { EntityHolder } from '#battle/ecs/BaseGameEntity'
import { BaseGameEntity } from '#battle/ecs/BaseGameEntity'
import type { BaseSystem } from '#battle/ecs/BaseSystem'
import type { CompNode, NodeClass } from '#battle/ecs/CompNode'
import { EcsIntervalMgr } from '#battle/ecs/EcsIntervalMgr'
import { EcsPoolMgr } from '#battle/ecs/EcsPoolMgr'
import { EntityIndex } from '#battle/ecs/EntityIndex'
import { NodeList } from '#battle/ecs/NodeList'
import { guard, reportError } from '#platform/engine/current'

type System = BaseSystem<ECSEngine>

/**
 * The time values of a slice, shared by all systems. The script engine stores a fraction in a field as a new object once the field has held
 * anything but numbers; that way it makes one for each slice instead of one for each system.
 */
class SharedTimes {
  slice = undefined as unknown as number
  engine = undefined as unknown as number
  tickLogic = undefined as unknown as number
  rawElapsed = undefined as unknown as number
}

/** Contains entities, updates the node lists of systems, and runs the systems in the slices of the battle clock. */
export class ECSEngine<Entity extends BaseGameEntity = BaseGameEntity> implements EntityHolder {
  /** Counter for new keys and hash codes. */
  static entityIncreased = 0

  /** Engines of lower priority run first in every slice. */
  priority = 0
  isPlaying = false
  isDisposed = false
  /** ms of the platform's clock at the latest update. */
  engineTime = 0
  entityClass = BaseGameEntity as new () => Entity

  /** In the order of adding. */
  protected readonly entities = new Set<Entity>()
  protected readonly index = new EntityIndex<Entity>()
  private systems: System[] = []
  private readonly nodeLists = new Map<NodeClass, NodeList<CompNode>>()
  private readonly pool = new EcsPoolMgr()
  private clock: EcsIntervalMgr | undefined
  private readonly times = new SharedTimes()

  /** Adds the engine to the battle clock. It runs after `play`. */
  initEngine(priority: number): void {
    this.priority = priority
    this.clock = BattleSingleton.getOrRegistSingle(EcsIntervalMgr)
    this.clock.addEngine(this)
  }

  play(): void {
    this.isPlaying = true
  }

  /** An update that is under way is still completed. */
  stop(): void {
    this.isPlaying = false
  }

  // --- systems

  /** With priority 0, the system's own counts. Systems of equal priority run in the order in which they were added. A class is added only once. */
  addSystem<S extends System>(type: new () => S, priority = 0): S {
    const known = this.getSystem(type)
    if (known) return known
    const system = new type()
    system.initSystem(this)
    if (priority !== 0) system.priority = priority
    this.systems = [...this.systems, system].sort((a, b) => a.priority - b.priority)
    return system
  }

  getSystem<S extends System>(type: new () => S): S | undefined {
    return this.systems.find((system): system is S => system.constructor === type)
  }

  getNodeList<N extends CompNode>(type: NodeClass<N>): NodeList<N> {
    let list = this.nodeLists.get(type)
    if (!list) {
      list = new NodeList<CompNode>(type)
      this.nodeLists.set(type, list)
      for (const entity of this.entities) list.review(entity)
    }
    return list as unknown as NodeList<N>
  }

  /** Runs the systems for one slice of a tick. */
  update(sliceMs: number, engineTime: number, tickLogicMs: number, rawElapsedMs: number, isLastSlice: boolean): void {
    this.engineTime = engineTime
    const { systems, times } = this
    times.slice = sliceMs
    times.engine = engineTime
    times.tickLogic = tickLogicMs
    times.rawElapsed = rawElapsedMs
    for (let i = 0; i < systems.length && this.systems.length > 0; i++) {
      const system = systems[i]
      if (system.lazy && !isLastSlice) continue
      try {
        system.update(times.slice, times.engine, times.tickLogic, times.rawElapsed)
      } catch (error) {
        reportError(error)
      }
    }
    if (isLastSlice) this.pool.recycle()
  }

  /** Runs all systems once, outside the clock. */
  excute(elapsedMs: number, engineTime: number): void {
    this.update(elapsedMs, engineTime, elapsedMs, elapsedMs, true)
  }

  // --- entities

  getNewEntity(): Entity {
    const entity = this.pool.take(this.entityClass)
    const number = ++ECSEngine.entityIncreased
    entity.key = `game_${number}_entity`
    entity.hashCode = `entity_${number}`
    return entity
  }

  getComp<C extends BaseComponent>(type: ComponentClass<C>, data?: Partial<NoInfer<C>>): C {
    const component = this.pool.take(type)
    if (data) component.setData(data)
    return component
  }

  /** The oldest entity of that key. */
  getEntity(key: string | number | null | undefined): Entity | undefined {
    return key === null || key === undefined || key === '' ? undefined : this.index.first(String(key))
  }

  addEntity(entity: Entity): void {
    if (entity.isAlive) return
    entity.holder = this
    this.entities.add(entity)
    this.index.add(entity.key, entity)
    for (const component of [...entity.components]) component.initComponent(this)
    this.review(entity)
  }

  /** Also removes the entity's group. */
  removeEntity(entity: Entity | null | undefined): void {
    if (!entity || !this.end(entity)) return
    for (const member of this.index.membersOf(entity.key)) this.end(member)
  }

  removeEntityByName(key: string | number | null | undefined): void {
    this.removeEntity(this.getEntity(key))
  }

  /** The entity of that key and the members of its group, whether or not there is such an entity. */
  removeEntityByGroup(key: string | number | null | undefined): void {
    if (key === null || key === undefined || key === '') return
    for (const entity of [...this.index.withKey(String(key)), ...this.index.membersOf(String(key))]) this.end(entity)
  }

  /** Entities are removed before the systems, because listeners of systems release what they have created for entities. */
  dispose(): void {
    this.stop()
    this.isDisposed = true
    this.clock?.removeEngine(this)
    for (const entity of this.entities) this.release(entity)
    for (const system of this.systems.splice(0)) guard(system.dispose, system)
    this.nodeLists.clear()
    this.pool.dispose()
  }

  // --- notifications by entities

  keyChanged(entity: Entity, oldKey: string): void {
    this.index.remove(oldKey, entity)
    this.index.add(entity.key, entity)
  }

  componentAdded(entity: Entity, component: BaseComponent): void {
    component.initComponent(this)
    this.review(entity)
  }

  componentRemoved(entity: Entity, component: BaseComponent): void {
    this.review(entity)
    this.disposeComponent(component)
  }

  /** Removes one entity without its group. Returns false if it isn't in the engine or will be removed later. */
  protected end(entity: Entity): boolean {
    if (entity.holder !== this) return false
    this.release(entity)
    return true
  }

  /** All components can be read until the last one has been disposed, because scripts still use them while they end. */
  protected release(entity: Entity): void {
    entity.holder = undefined
    this.entities.delete(entity)
    this.index.remove(entity.key, entity)
    this.review(entity)
    for (const component of [...entity.components].reverse()) if (entity.components.includes(component)) this.disposeComponent(component)
    entity.forgetComponents()
    this.pool.giveBack(entity)
  }

  private disposeComponent(component: BaseComponent): void {
    guard(component.dispose, component)
    this.pool.giveBack(component)
  }

  private review(entity: Entity): void {
    for (const list of this.nodeLists.values()) list.review(entity)
  }
}
