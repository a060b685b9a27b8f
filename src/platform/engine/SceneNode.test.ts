/*
 * Drives a booted app through headless ports and checks how scene nodes place points, pass events,
 * hold components and come apart. Time stands still until a test moves `ports.clock`, so component
 * starts, updates and tweens happen just where a frame or an advance is written. All tests share
 * one app, one scene root and one error list. Nodes hung under the root are therefore taken out
 * again before a test ends, and tests that count errors empty the list first.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { app } from '#platform/engine/App'
import { NodeComponent, registerClass } from '#platform/engine/NodeComponent'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { tween } from '#platform/engine/tween'
import { headlessPorts } from '#platform/headless/index'

const ports = headlessPorts()
const errors: unknown[] = []

beforeAll(() => {
  app.onScriptError = (_file, _line, _message, error) => errors.push(error)
  registerScene('nodes', () => {})
  app.boot(ports, 'nodes')
  // Runs one frame after booting, before any test uses `app.scene.root`.
  ports.clock.frame()
})

function add(parent: SceneNode, name = ''): SceneNode {
  const node = new SceneNode(name)
  parent.addChild(node)
  return node
}

test('the anchor is the origin: children stand from it and stay when size or anchor change', () => {
  const ui = add(app.scene.root)
  ui.setSize(1280, 720)
  ui.setAnchor(0, 1)
  ui.setPosition(0, 720)
  const child = add(ui)
  child.setPosition(640, -360)
  // The child's place is added to the parent's anchor point: 0 + 640 and 720 - 360. Size and
  // anchor don't enter the matrix, so the later changes move nothing.
  expect(child.toWorld(0, 0)).toEqual({ x: 640, y: 360 })
  ui.width = 300
  ui.anchorX = 0.5
  expect(child.toWorld(0, 0)).toEqual({ x: 640, y: 360 })
  ui.destroy()
})

test('places through turned, scaled, moved and exchanged parents', () => {
  const far = add(app.scene.root)
  const near = add(far)
  const leaf = add(near)
  far.setPosition(100, 50)
  near.angle = 90
  near.setScale(2, 1)
  leaf.setPosition(10, 0)
  const at = () => {
    const p = leaf.toWorld(1, 1)
    // Converting back checks the inverse against the same matrix at every stage below.
    const back = leaf.toLocal(p.x, p.y)
    expect(back.x).toBeCloseTo(1)
    expect(back.y).toBeCloseTo(1)
    return [Math.round(p.x), Math.round(p.y)]
  }
  // The point (1, 1) is (11, 1) in `near`, (22, 1) after scaling, (-1, 22) after the quarter turn
  // and (99, 72) from `far`.
  expect(at()).toEqual([99, 72])
  // Only the grandparent moves, so the leaf must notice that a matrix above it has changed
  // although its own values haven't.
  far.x = 200
  expect(at()).toEqual([199, 72])
  near.angle = 0
  expect(at()).toEqual([222, 51])
  app.scene.root.addChild(near)
  expect(at()).toEqual([22, 1])
  near.setScale(0)
  // Scale 0 has no inverse, so `toLocal` answers with the origin, and a flat node is never hit.
  expect(leaf.toLocal(5, 5)).toEqual({ x: 0, y: 0 })
  expect(near.hits(0, 0)).toBe(false)
  far.destroy()
  near.destroy()
})

class Probe extends NodeComponent {
  log: string[] = []
  override start() {
    this.log.push('start')
  }
  override onEnable() {
    this.log.push('on')
  }
  override onDisable() {
    this.log.push('off')
  }
  override update() {
    this.log.push('update')
  }
  override onDestroy() {
    this.log.push('destroy')
  }
  take(): string {
    // Empties the log while reading it, so each expectation sees just the hooks since the last
    // one.
    return this.log.splice(0).join(' ')
  }
}

test('taking a node out keeps everything on it; with clean-up listeners and tweens go', () => {
  const node = add(app.scene.root)
  const probe = node.addComponent(Probe)
  const heard = vi.fn()
  node.on('hello', heard)
  tween(node).to(1, { x: 100 }).start()
  node.removeFromParent()
  // No frame has run yet, so the component was enabled and disabled without starting.
  expect(probe.take()).toBe('on off')
  add(app.scene.root).addChild(node)
  ports.clock.advance(500)
  node.emit('hello')
  expect(heard).toHaveBeenCalledTimes(1)
  // Half of the one-second tween has passed; it went on because the node was taken out without
  // clean-up.
  expect(node.x).toBeGreaterThan(40)
  expect(probe.take()).toMatch(/^on start update/)

  const x = node.x
  // Clean-up is asked of the parent and reaches the node through the subtree.
  node.parent?.removeFromParent(true)
  ports.clock.advance(500)
  node.emit('hello')
  expect(heard).toHaveBeenCalledTimes(1)
  expect(node.x).toBe(x)
  expect(probe.isValid).toBe(true)
})

test('destroying a parent ends every descendant once, also from inside its own event', () => {
  const parent = add(app.scene.root)
  const child = add(parent)
  const probe = child.addComponent(Probe)
  const later = vi.fn()
  parent.on('go', () => parent.destroy())
  parent.on('go', later)
  parent.emit('go')
  // `emit` checks validity before it begins, so a listener that destroys the node doesn't silence
  // the ones after it.
  expect(later).toHaveBeenCalledTimes(1)
  expect([parent.isValid, child.isValid, probe.isValid]).toEqual([false, false, false])
  expect(probe.take()).toBe('on off destroy')

  // From here on everything acts on dead nodes: each call must return quietly and leave no trace.
  parent.destroy()
  child.addChild(new SceneNode())
  child.active = false
  child.addComponent(Probe)
  child.emit('go')
  expect(child.children).toEqual([])
  expect(child.parent).toBe(null)
  expect([child.hits(0, 0), child.x, child.getComponent(Probe)]).toEqual([false, 0, null])
  ports.clock.frame()
  expect(probe.take()).toBe('')
})

test('a component may empty its node while that is being destroyed', () => {
  class Emptying extends NodeComponent {
    override onDestroy() {
      // The whole subtree is already invalid here, so `removeFromParent` returns at once and the
      // child stays listed for its own release.
      this.node.removeAllChildren()
    }
  }
  const node = new SceneNode()
  const child = new SceneNode()
  node.addChild(child)
  node.addComponent(Emptying)
  node.destroy()
  expect(child.isValid).toBe(false)
})

test('a component that is added in an update starts in the next frame, before its first update', () => {
  const node = add(app.scene.root)
  let added: Probe | null = null
  class Adder extends NodeComponent {
    override update() {
      added ??= node.addComponent(Probe)
    }
  }
  node.addComponent(Adder)
  ports.clock.frame()
  // The cast is needed because the compiler doesn't follow the assignment inside `update` and
  // still takes `added` for null.
  expect((added as unknown as Probe).take()).toBe('on')
  ports.clock.frame()
  expect((added as unknown as Probe).take()).toBe('start update')
  node.destroy()
})

test('a component starts when its node first becomes active, and only once', () => {
  const node = add(app.scene.root)
  node.active = false
  const probe = add(node).addComponent(Probe)
  for (let i = 0; i < 10; i++) ports.clock.frame()
  expect(probe.take()).toBe('')
  node.active = true
  ports.clock.frame()
  expect(probe.take()).toBe('on start update')
  probe.enabled = false
  ports.clock.frame()
  probe.enabled = true
  ports.clock.frame()
  expect(probe.take()).toBe('off on update')
  node.destroy()
})

test('updates run by their order, those of a class without one as they were enabled; one that fails or goes stops nobody', () => {
  const log: string[] = []
  const node = add(app.scene.root)
  const make = (name: string, order: number, act?: () => void) => {
    // The order is static, so each call needs a class of its own.
    class One extends NodeComponent {
      static override updateOrder = order
      override update() {
        log.push(name)
        act?.()
      }
    }
    return node.addComponent(One)
  }
  make('timer', 100)
  make('bad', 0, () => {
    throw new Error('broken')
  })
  // `victim` is declared below, which works because this runs only in the frame, after the
  // declaration.
  make('killer', 0, () => victim.destroy())
  const victim = make('victim', 0)
  make('last', 0)
  errors.length = 0
  ports.clock.frame()
  expect(log).toEqual(['bad', 'killer', 'last', 'timer'])
  expect(errors).toHaveLength(1)
  node.destroy()
})

test('hooks that switch their own node back leave every component in step with it', () => {
  const node = add(app.scene.root)
  class Shy extends NodeComponent {
    override onEnable() {
      this.node.active = false
    }
  }
  node.active = false
  node.addComponent(Shy)
  const probe = node.addComponent(Probe)
  const below = add(node).addComponent(Probe)
  node.active = true
  // Activation queues all three components, but `Shy` switches the node off first. The other two
  // then read the present state, find it inactive and run no hook.
  expect(node.activeInHierarchy).toBe(false)
  expect(probe.take()).toBe('')
  expect(below.take()).toBe('')
  node.destroy()
})

test('components by class name; an unknown name is reported and answers with one that does nothing', () => {
  registerClass('Probe', Probe)
  const node = new SceneNode()
  expect(node.addComponent('Probe')).toBeInstanceOf(Probe)
  errors.length = 0
  expect(node.addComponent('Missing').isValid).toBe(true)
  expect(errors).toHaveLength(1)
  expect(new Probe().node).toBe(null)
})

test('events go down by capture, then up; plain emission stays on the node', () => {
  const top = new SceneNode('top')
  const leaf = add(top, 'leaf')
  const log: string[] = []
  for (const node of [top, leaf]) {
    node.on('x', () => log.push(node.name))
    node.on('x', () => log.push(`${node.name} first`), undefined, true)
  }
  leaf.dispatchEvent('x', true)
  expect(log.splice(0)).toEqual(['top first', 'leaf first', 'leaf', 'top'])
  leaf.emit('x')
  expect(log).toEqual(['leaf first', 'leaf'])
})

test('the tree: lifting, inserting, finding, and no node inside itself', () => {
  const top = new SceneNode()
  const [a, b, c] = ['a', 'b', 'c'].map((name) => add(top, name))
  // The index 3 is taken while `a` is still listed and clamped to 2 once it has left: b, c, a.
  top.addChild(a)
  top.insertChild(c, 0)
  expect(top.children.map((node) => node.name)).toEqual(['c', 'b', 'a'])
  const deep = add(b, 'deep')
  expect(top.find('b/deep')).toBe(deep)
  expect(top.find('b/none')).toBe(null)
  errors.length = 0
  // Refused before `top` is touched, so the tree stays as it was.
  deep.addChild(top)
  expect([errors.length, top.parent]).toEqual([1, null])
})

test('the group in force holds for the subtree and can be put back', () => {
  const top = new SceneNode()
  const node = add(top)
  const child = add(node)
  const old = node.group
  node.group = 'CaptureScreen'
  expect([child.group, add(child).group]).toEqual(['CaptureScreen', 'CaptureScreen'])
  // Writing back the inherited "default" clears the node's own group, so a later change on `top`
  // reaches the child.
  node.group = old
  top.group = 'ShadowMap'
  expect(child.group).toBe('ShadowMap')
})

test('colours and opacity are held and copied', () => {
  const node = new SceneNode()
  const color = node.color
  color.r = 7
  expect(node.color.r).toBe(255)
  node.color = color
  color.r = 9
  expect(node.color.r).toBe(7)
  node.opacity = 300
  expect(node.opacity).toBe(255)
})
