/*
 * Steps the engine by hand through a headless clock and checks timers, tweens, frame listeners,
 * the view and scene changes. The application is booted once, while the module loads, and the
 * tests share it, so they depend on the state that earlier ones leave. That is why several end by
 * taking off a handler or by setting the frame rate or screen size again. A test sets something
 * up, lets milliseconds or frames pass, and then compares a log or a value. The restart comes
 * last, because it ends the timers of this shared application.
 */
import { expect, test, vi } from 'vitest'
import { app } from '#platform/engine/App'
import { lateListeners } from '#platform/engine/loop'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { timers } from '#platform/engine/time'
import { stopTweensOf, tween, tweenValue } from '#platform/engine/tween'
import { ResolutionPolicy } from '#platform/engine/view'
import { headlessPorts } from '#platform/headless/index'

const ports = headlessPorts()
const { clock } = ports
// Both scenes are empty, so the tests create the nodes they need themselves.
registerScene('first', () => {})
registerScene('second', () => {})
app.boot(ports, 'first')
clock.frame()

test('timers: zero and used ids are harmless, a late interval fires once, order is that of setting', () => {
  const log: string[] = []
  const every = timers.every(() => log.push('every'), 20)
  const once = timers.once(() => log.push('once'))
  expect(log).toEqual([])
  clock.frame(1)
  // Had the first frame not run `once` yet, this would remove it and the log would lack it. So the
  // check below also proves that a timer without a delay runs in the next frame.
  timers.clear(once)
  timers.clear(0)
  timers.clear(null)
  // A late interval doesn't catch up: 1000 ms hold 50 intervals of 20 ms, yet the log gets a
  // single `every`.
  clock.spend(1000)
  clock.frame(1)
  expect(log).toEqual(['once', 'every'])
  timers.clear(every)
  clock.advance(100)
  expect(log).toHaveLength(2)
})

// 30 days are 2,592,000,000 ms, more than the 2,147,483,647 that a browser's timer can count. The
// steps add up to 25, 29.9 and 30.1 days, so the timer has to stay silent past that limit and ring
// only at the last one.
test('a timer of a month waits in parts that a browser can count', () => {
  const day = 24 * 3600 * 1000
  const setTimer = vi.spyOn(clock, 'setTimer')
  let rung = 0
  timers.once(() => rung++, 30 * day)
  const rings = [25, 4.9, 0.2].map((days) => {
    clock.spend(days * day)
    clock.frame(1)
    return rung
  })
  expect(rings).toEqual([0, 0, 1])
  expect(Math.max(...setTimer.mock.calls.map(([, ms]) => ms))).toBeLessThan(2 ** 31)
  setTimer.mockRestore()
})

test('a timer that sets itself again with 0 ms is reported by the stepped clock', () => {
  // Has a clock of its own, because the endless timer would otherwise stay in the one that the
  // other tests step.
  const { clock } = headlessPorts()
  const again = () => void clock.setTimer(again, 0)
  again()
  expect(() => clock.frame()).toThrow('for ever')
})

test('a tween ends exactly on its value before its call, and carries what is left into the next step', () => {
  const node = new SceneNode()
  const seen: number[] = []
  // `backOut` runs past its end value before it comes back, so the call sees exactly 1 only if the
  // step sets its final value first.
  tween(node)
    .to(0.5, { x: 1 }, { easing: 'backOut' })
    .call(() => seen.push(node.x))
    .by(0.1, { x: 9 })
    .start()
  expect(node.x).toBe(0)
  // 30 frames of 17 ms make 510 ms, 10 more than the first step lasts. The second step has to use
  // them, which puts x above 1 already. After the next 200 ms it has added its whole 9 to the 1.
  for (let i = 0; i < 30; i++) clock.frame(17)
  expect(seen).toEqual([1])
  expect(node.x).toBeGreaterThan(1)
  clock.advance(200)
  expect(node.x).toBe(10)
})

test('stopping from its own call, a destroyed target and a colour', () => {
  const log: string[] = []
  const target = { x: 0 }
  const run = tween(target)
    .call(() => {
      log.push('a')
      // Stopping in the middle of the chain has to hold at once: neither `b` nor the step of 0 s
      // may still run, although both are due in the same frame.
      run.stop()
    })
    .call(() => log.push('b'))
    .to(0, { x: 5 })
    .start()
  const node = new SceneNode()
  tween(node)
    .to(1, { x: 100 })
    .call(() => log.push('dead'))
    .start()
  // Half of the second brings x to about 50. The check for more than 40 leaves room for how the
  // frames fall.
  clock.advance(500)
  const half = node.x
  node.destroy()
  clock.advance(1000)
  expect(log).toEqual(['a'])
  expect(target.x).toBe(0)
  expect(half).toBeGreaterThan(40)

  const tinted = new SceneNode()
  // The target is a plain object with three channels, hence the cast. 0, 10 and 20 are 00, 0a and
  // 14 in hex.
  tween(tinted)
    .to(0.1, { color: { r: 0, g: 10, b: 20 } as never })
    .start()
  clock.advance(200)
  expect(tinted.color.toHex()).toBe('#000a14')
})

test('a tween that starts itself anew goes on in the next frame, however short it is', () => {
  let rounds = 0
  // No step here takes time, so a restart that ran within the same frame would never come to an
  // end. Two frames give two rounds.
  const again = tween({}).call(() => {
    rounds++
    again.start()
  })
  again.start()
  clock.frame()
  clock.frame()
  again.stop()
  expect(rounds).toBe(2)
})

test('a value tween killed with completion gives its last value once, without completion nothing', () => {
  const log: unknown[] = []
  const options = { onStep: (v: number) => log.push(v), onEnd: () => log.push('end') }
  tweenValue(0, 10, 1, options).kill(true)
  tweenValue(0, 10, 1, options).kill()
  // Longer than the 1 s of both tweens, so one that had survived its `kill` would show in the log.
  clock.advance(2000)
  expect(log).toEqual([10, 'end'])
})

test('one broken frame listener is reported once and stops nobody; a place written in an update is there for the late listeners', () => {
  const errors: string[] = []
  app.onScriptError = (_file, _line, message) => errors.push(message)
  const log: string[] = []
  const owner = {}
  class Mover extends NodeComponent {
    override update() {
      this.node.x = 42
    }
  }
  const mover = app.scene.root.addComponent(Mover)
  app.onFrame(() => {
    // Takes off both listeners of `owner` while the frame is calling them. `next` must not run any
    // more in this frame, and the one without an owner must.
    app.offFrame(null, owner)
    throw new Error('broken')
  }, owner)
  app.onFrame(() => log.push('next'), owner)
  app.onFrame(() => log.push('other'))
  lateListeners.add(() => log.push(`x ${mover.node.x}`))
  clock.frame()
  expect(errors).toEqual(['broken'])
  expect(log).toEqual(['other', 'x 42'])
  mover.destroy()
  app.onScriptError = null
})

test('an error handler that fails itself costs no listener its turn', () => {
  app.onScriptError = () => {
    throw new Error('handler')
  }
  const owner = {}
  let ran = false
  app.onFrame(() => JSON.parse(''), owner)
  app.onFrame(() => (ran = true), owner)
  clock.frame()
  app.offFrame(null, owner)
  app.onScriptError = null
  expect(ran).toBe(true)
  // The listeners and the failing handler are gone by now, so what is thrown here is the handler's
  // error from the frame before, held back until the others had their turn.
  expect(() => clock.frame()).toThrow('handler')
})

test('the view follows canvas and policy, also when the resize callback changes it', () => {
  const sizes: number[][] = []
  app.setResizeCallback(() => {
    const { width, height } = app.getCanvasSize()
    // 1560 x 720 is wider than 16:9, so the height stays 720 and the width becomes 1560. 960 x 720
    // is narrower, so the width stays 1280 and the height becomes 1280 * 720 / 960 = 960.
    app.setDesignResolution(1280, 720, width / height < 16 / 9 ? ResolutionPolicy.FIXED_WIDTH : ResolutionPolicy.FIXED_HEIGHT)
    const size = app.getScreenSize()
    sizes.push([size.width, size.height])
  })
  ports.screen.resize(1560, 720)
  ports.screen.resize(960, 720)
  expect(sizes).toEqual([
    [1560, 720],
    [1280, 960],
  ])
  ports.screen.resize(1280, 720)
})

// The last number is the expected gap in display frames, the quotient of both rates rounded down:
// 90 / 59 gives 1 and 75 / 30 gives 2.
test.each([
  [90, 59, 1],
  [75, 30, 2],
])('on a display of %i Hz, frames for a rate of %i come evenly, although its own come a trifle early or late', (hertz, rate, every) => {
  app.setFrameRate(rate)
  const gaps = new Set<number>()
  let last = 0
  for (let i = 0; i < 2000; i++) {
    const before = app.frameCount
    // The sine shifts each frame by up to half a millisecond, slowly enough that many early or
    // late ones follow each other.
    clock.frame(1000 / hertz + Math.sin(i / 30) / 2)
    if (app.frameCount === before) continue
    // The first 300 frames don't count, so that only the steady rhythm is judged. One different
    // gap later would be a second entry in the set.
    if (i > 300) gaps.add(i - last)
    last = i
  }
  app.setFrameRate(59)
  expect([...gaps]).toEqual([every])
})

test('half the frame rate runs every second frame; an unknown scene leaves the old one', () => {
  clock.advance(3000)
  app.setFrameRate(30)
  const start = app.frameCount
  clock.advance(1000)
  expect(app.frameCount - start).toBe(30)
  app.setFrameRate(59)

  const errors: string[] = []
  app.onScriptError = (_file, _line, message) => errors.push(message)
  const old = app.scene.root
  app.loadScene('nowhere')
  clock.frame()
  expect(errors).toEqual(['unknown scene "nowhere"'])
  expect(app.scene.root).toBe(old)
  app.loadScene('second')
  // `loadScene` only notes the wish. The scene changes in the next frame, which also destroys the
  // old root.
  expect(app.scene.name).toBe('first')
  clock.frame()
  expect([app.scene.name, old.isValid]).toEqual(['second', false])
  app.onScriptError = null
})

test('tweens of a target can be ended together, and a restart ends every timer', () => {
  const target = { x: 0 }
  tween(target).to(1, { x: 1 }).start()
  // Still in its delay when the tweens are stopped, so waiting tweens have to be found as well.
  tween(target).delay(0.5).to(1, { x: 1 }).start()
  stopTweensOf(target)
  clock.advance(2000)
  expect(target.x).toBe(0)

  let late = false
  timers.once(() => {
    late = true
  }, 10)
  app.restart()
  clock.advance(100)
  expect([late, ports.restarts]).toEqual([false, 1])
})
