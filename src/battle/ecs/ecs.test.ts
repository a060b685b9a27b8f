/*
 * Checks how a tick is cut into slices, and how an engine runs its systems, keeps its node lists,
 * removes groups and reuses objects. The engine tests share one small component and a node that
 * requires it, so an entity is in the list exactly while it has that component and is in the
 * engine. Each test makes its own engine. Removed objects come back from the pool after a call of
 * `excute`, which the reuse test therefore makes between removal and reuse.
 */
import { describe, expect, it } from 'vitest'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import { BaseSystem } from '#battle/ecs/BaseSystem'
import { CompNode } from '#battle/ecs/CompNode'
import { ECSEngine } from '#battle/ecs/ECSEngine'
import { playSlices } from '#battle/frames/slices'
import { MyBoolean } from '#common/MyBoolean'

/**
 * The fields cover the kinds of content that a pooled component must get back: a plain value, a
 * list, a record, an object of another class and a field without a first value.
 */
class MarkComp extends BaseComponent {
  static override readonly field = 'markComp'
  count = 0
  list: number[] = []
  readonly spot = { x: 0 }
  readonly flag = new MyBoolean(false)
  late?: string
}

class MarkNode extends CompNode {
  markComp!: MarkComp

  getDefine() {
    return { markComp: MarkComp }
  }
}

function add(engine: ECSEngine, key: string) {
  const entity = engine.getNewEntity()
  entity.key = key
  entity.addComponent(engine.getComp(MarkComp))
  engine.addEntity(entity)
  return entity
}

const keysOf = (engine: ECSEngine) => Array.from(engine.getNodeList(MarkNode), (node) => node.entity.key)

describe('slices', () => {
  // The first number is the time already played of a frame of 34 ms. With 20 played, 14 complete
  // the frame and 2.7 of the 16.7 are left for the next one. In the third row 4 + 34 + 34 + 8 make
  // 80. The fourth row reaches the boundary with inexact sums, and no tiny extra slice may follow.
  it.each([
    [20, 16.7, ['14', 'frame', '2.7 last']],
    [0, 34, ['34 last', 'frame']],
    [30, 80, ['4', 'frame', '34', 'frame', '34', 'frame', '8 last']],
    [34 - 0.1 - 0.2, 0.3, ['0.3 last', 'frame']],
    [10, 0, []],
  ])('with %d ms played, %d ms more', (logicFramePassTime, elapsed, expected) => {
    const seen: string[] = []
    const updateLogic = (ms: number, isLast: boolean) => seen.push(`${+ms.toFixed(3)}${isLast ? ' last' : ''}`)
    playSlices({ logicFramePassTime, updateLogic, checkSyncAllComplete: () => seen.push('frame') }, elapsed)
    expect(seen).toEqual(expected)
  })
})

describe('an engine', () => {
  it('runs systems by priority, equal ones in the order of adding, lazy ones only in the last slice', () => {
    const engine = new ECSEngine()
    let ran = ''
    const system = (name: string, lazy: boolean) =>
      class extends BaseSystem<ECSEngine> {
        override lazy = lazy
        override update(): void {
          ran += name
        }
      }
    engine.addSystem(system('c', false), 5)
    engine.addSystem(system('a', false), 1)
    engine.addSystem(system('d', false), 5)
    engine.addSystem(system('b', true), 1)
    engine.update(10, 0, 20, 20, false)
    engine.update(10, 0, 20, 20, true)
    // The first update is not the last slice, so it gives "acd" without the lazy "b". The second
    // gives "abcd", where "b" follows "a" because both have priority 1 and "a" was added earlier.
    expect(ran).toBe('acdabcd')
  })

  it('follows components that come and go, and tells of a removal while the entity is whole', () => {
    const engine = new ECSEngine()
    const entity = add(engine, 'a')
    const seen: unknown[] = []
    engine.getNodeList(MarkNode).on('removed', (node) => seen.push(node.markComp.childValidate), engine)
    expect(() => entity.addComponent(new MarkComp())).toThrow('已经存在对应MarkComp的组件，不能重复添加')
    entity.removeComponent(MarkComp)
    expect(keysOf(engine)).toEqual([])
    entity.addComponent(engine.getComp(MarkComp))
    expect(keysOf(engine)).toEqual(['a'])
    engine.removeEntity(entity)
    // Both removals were reported, the one of the component and the one of the entity, and each
    // time the handler could still read the component from the node.
    expect([seen, entity.getComponent(MarkComp)]).toEqual([[true, true], undefined])
  })

  it('lets a walk go on when it removes its own node and the next ones', () => {
    const engine = new ECSEngine()
    for (const key of 'abcd') add(engine, key)
    let walked = ''
    for (const { entity } of engine.getNodeList(MarkNode)) {
      walked += entity.key
      // The loop stands on "a" while "a", "b" and "c" go, so it has to find its way from a removed
      // node to "d".
      if (entity.key === 'a') for (const key of 'abc') engine.removeEntityByName(key)
    }
    expect(walked).toBe('ad')
  })

  it('removes a group by the beginning of its keys, also after a renaming and without its head', () => {
    const engine = new ECSEngine()
    // "115&30" must survive, because "15" is compared as a whole part of the key and not as a run
    // of characters. "9&1" goes although no entity has the key "9".
    for (const key of ['15', '115&30', '15&7', '15&7&2', '9&1']) add(engine, key)
    add(engine, 'loose').key = '15&8'
    engine.removeEntityByName(15)
    engine.removeEntityByGroup('9')
    expect([keysOf(engine), engine.getEntity('loose')]).toEqual([['115&30'], undefined])
  })

  it('uses entities and components again from the next tick on, as good as new', () => {
    const engine = new ECSEngine()
    const entity = add(engine, 'a')
    const { hashCode } = entity
    const mark = entity.getComponent(MarkComp)!
    const row = [1, 2]
    mark.list.push(7)
    mark.setData({ count: 3, list: row, late: 'x' })
    mark.spot.x = 4
    mark.flag.flag('why')
    engine.removeEntity(entity)
    // Before the next tick the pool must not hand out the removed entity, as other code may still
    // read it.
    expect(engine.getNewEntity()).not.toBe(entity)
    engine.excute(0, 0)
    expect(engine.getNewEntity()).toBe(entity)
    expect([entity.key, entity.hashCode === hashCode]).toEqual([expect.stringMatching(/^game_\d+_entity$/), false])
    expect(engine.getComp(MarkComp)).toBe(mark)
    // The component has its own first list again, emptied, while the foreign `row` keeps its
    // content. `toEqual` treats an undefined field like an absent one, which suits `late`.
    expect([mark, row]).toEqual([new MarkComp(), [1, 2]])
  })
})
