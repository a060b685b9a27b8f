/*
 * Checks how a transition writes to its targets over time, on a clock that the tests move by hand.
 * The app boots once with headless ports and an empty scene, and its frame callback drives
 * `uiMotion`, which steps the transitions. Before each test a fresh component is built from one
 * small package, so hooks, speeds and half-finished runs don't carry over. Callbacks append to a
 * shared log, whose order is compared together with the properties of the box.
 */
import { beforeEach, expect, test } from 'vitest'
import { app } from '#platform/engine/App'
import { registerScene } from '#platform/engine/scenes'
import { tween } from '#platform/engine/tween'
import { headlessPorts } from '#platform/headless/index'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTransition } from '#platform/ui/FuiTransition'
import type { TransitionData } from '#platform/ui/format'
import { uiMotion } from '#platform/ui/frame'
import { addTestPackage } from '#platform/ui/testing'

const ports = headlessPorts()
registerScene('empty', () => {})
app.boot(ports, 'empty')
// Playing only registers a step with `uiMotion`. Without this callback no transition would get
// past its first moment.
app.onFrame((dt) => uiMotion.run(dt))
ports.clock.advance(20)

/**
 * Keys are time in seconds, value and optional easing. A key without easing makes a step: the
 * earlier value stands until its time comes. Transitions with the same item data share one
 * compiled plan.
 */
const transitions: TransitionData[] = [
  {
    name: 'fade',
    tracks: [
      {
        target: 'box',
        prop: 'alpha',
        keys: [
          [0, 0],
          [0.25, 1, 'quadOut'],
        ],
      },
    ],
  },
  {
    name: 'slide',
    tracks: [
      {
        target: 'box',
        prop: 'shift',
        keys: [
          [0, [-80, 0]],
          [0.5, [0, 0], 'sineOut'],
        ],
      },
    ],
  },
  {
    name: 'story',
    labels: { start: 0, half: 0.5, end: 1 },
    tracks: [
      {
        target: 'box',
        prop: 'position',
        keys: [
          [0, [0, 0]],
          [1, [100, 50], 'linear'],
        ],
      },
      {
        target: 'box',
        prop: 'visible',
        keys: [
          [0, false],
          [0.25, true],
        ],
      },
      { target: 'inner/words', prop: 'text', keys: [[0.5, 'later']] },
      {
        target: 'inner/words',
        prop: 'color',
        keys: [
          [0, '#000000'],
          [1, '#ff8000', 'linear'],
        ],
      },
      { prop: 'transition', keys: [[0.75, 'fade']] },
    ],
  },
  { name: 'still', tracks: [] },
]
// The box ends exactly at the right edge (180 + 20 = 200), and the relation keeps it there when
// the width changes. Its gear sets alpha only for page 1, so fades have to get along with a
// controller.
addTestPackage('stage', {
  play: {
    kind: 'component',
    size: [200, 100],
    transitions,
    controllers: [
      {
        name: 'light',
        pages: [
          ['0', 'day'],
          ['1', 'night'],
        ],
      },
    ],
    children: [
      { is: 'graph', name: 'box', at: [180, 10], size: [20, 20], relations: [['right-right']], gears: { look: { by: 'light', pages: { 1: { alpha: 0.5 } } } } },
      { is: 'component', name: 'inner', item: 'inner', at: [0, 0] },
    ],
  },
  inner: { kind: 'component', size: [50, 50], children: [{ is: 'text', name: 'words', at: [0, 0], set: { text: 'now' } }] },
})

let stage: FuiComponent
let box: FuiObject
let log: string[]
/**
 * Looks the transition up in the present `stage`, so it must be called inside a test.
 */
const named = (name: string) => stage.getTransition(name) as FuiTransition

beforeEach(() => {
  stage = FuiPackage.create('stage', 'play') as FuiComponent
  box = stage.getChild('box') as FuiObject
  log = []
})

test('the end finds the exact values, playing over, and comes once', () => {
  const fade = named('fade')
  fade.onEnd = () => log.push('standing')
  fade.play(() => log.push(`alpha ${box.alpha}, playing ${fade.playing}`))
  expect([box.alpha, fade.playing]).toEqual([0, true])
  ports.clock.advance(100)
  expect(box.alpha).toBeGreaterThan(0.3)
  expect(box.alpha).toBeLessThan(1)
  ports.clock.advance(1000)
  // The transition halts before it runs its callbacks, so they may start it again. The callback of
  // this run comes before `onEnd`.
  expect(log).toEqual(['alpha 1, playing false', 'standing'])
})

test('playing again drops the earlier callback; stopping runs none unless told', () => {
  const fade = named('fade')
  fade.play(() => log.push('a'))
  ports.clock.advance(50)
  fade.play(() => log.push('b'))
  ports.clock.advance(1000)
  fade.play(() => log.push('c'))
  fade.stop()
  expect(box.alpha).toBe(1)
  fade.play(() => log.push('d'))
  ports.clock.advance(100)
  const half = box.alpha
  fade.stop(false)
  ports.clock.advance(1000)
  expect([box.alpha, fade.playing]).toEqual([half, false])
  fade.play(() => log.push('e'))
  fade.stop(true, true)
  // The second call finds nothing playing and returns early, so 'e' is logged once.
  fade.stop(true, true)
  expect(log).toEqual(['b', 'e'])
})

test('the first moment stands at once, also with a delay, and the end never comes in the frame of the call', () => {
  named('fade').play(null, 1, 0.5)
  expect(box.alpha).toBe(0)
  ports.clock.advance(450)
  expect(box.alpha).toBe(0)
  // 850 ms have passed in all, more than the 0.5 s of delay and the 0.25 s of fading.
  ports.clock.advance(400)
  expect(box.alpha).toBe(1)

  app.onFrame(function begin() {
    app.offFrame(begin)
    // This transition has no length, so its first counted step already ends it.
    named('still').play(() => log.push(`frame ${app.frameCount}`))
  })
  ports.clock.frame()
  const began = app.frameCount
  ports.clock.frame()
  expect(log).toEqual([`frame ${began + 1}`])
})

test('it goes on without a stage, as tweens do, and ends silently with its owner', () => {
  const parent = FuiPackage.create('stage', 'inner') as FuiComponent
  parent.addChild(stage)
  named('fade').play(() => log.push('done'))
  tween(stage).to(0.2, { x: 30 }).start()
  parent.removeChild(stage)
  ports.clock.advance(500)
  expect([log, box.alpha, stage.x]).toEqual([['done'], 1, 30])
  named('fade').play(() => log.push('again'))
  stage.dispose()
  ports.clock.advance(500)
  expect([log, named('fade').playing]).toEqual([['done'], false])
})

test('a page that is left half way keeps its own look, not what the animation had reached', () => {
  const light = stage.getController('light')
  named('fade').play()
  ports.clock.advance(100)
  light.selectedPage = 'night'
  ports.clock.advance(500)
  light.selectedPage = 'day'
  expect(box.alpha).toBe(1)
  light.selectedPage = 'night'
  expect(box.alpha).toBe(0.5)
})

test('a slide leaves x and y alone and ends at the place that a resize gives meanwhile', () => {
  named('slide').play()
  // The shift moves only the node: 180 - 80 = 100.
  expect([box.x, box.node.x]).toEqual([180, 100])
  ports.clock.advance(250)
  stage.width = 300
  expect(box.x).toBe(280)
  ports.clock.advance(500)
  expect([box.x, box.node.x]).toEqual([280, 280])
})

test('steps, texts and colours of inner children, hooks and inner transitions by time', () => {
  const story = named('story')
  const words = stage.getChild<FuiComponent>('inner')?.getChild('words') as FuiObject
  for (const label of ['start', 'half', 'end', 'unknown']) story.hook(label, () => log.push(`${label} ${words.text}`))
  story.play(() => log.push('done'), 2)
  // `play` writes the tracks at the starting time but runs no cues, so even the label at 0 waits
  // for the first step.
  expect([box.node.active, words.text, log]).toEqual([false, 'now', []])
  ports.clock.advance(600)
  // Tracks are written before cues run, so the hook at 0.5 reads the text that is set at 0.5.
  expect([box.visible, words.text, log]).toEqual([true, 'later', ['start now', 'half later']])
  // The step at 0.25 was already written in this round and isn't repeated, so a value set by code
  // survives until the next round.
  box.visible = false
  ports.clock.advance(300)
  expect([box.visible, named('fade').playing]).toEqual([false, true])
  ports.clock.advance(1500)
  // The second round begins with 'later', because the text track has no key before 0.5 that would
  // bring 'now' back.
  expect(log).toEqual(['start now', 'half later', 'end later', 'start later', 'half later', 'end later', 'done'])
  expect([box.x, box.y, words.color]).toEqual([100, 50, { r: 255, g: 128, b: 0, a: 255 }])
})

test('a part of it, endless rounds, another speed', () => {
  const story = named('story')
  story.play(() => log.push('part'), 1, 0, 0.4, 0.6)
  // 0.4 of the way from 0 to 100.
  expect(box.x).toBeCloseTo(40)
  ports.clock.advance(300)
  expect([box.x, log]).toEqual([60, ['part']])
  story.timeScale = 0
  story.play(null, -1)
  ports.clock.advance(5000)
  expect(box.x).toBe(0)
  story.timeScale = 10
  ports.clock.advance(5000)
  expect(story.playing).toBe(true)
  // The page was in the background for an hour.
  story.hook('half', () => log.push('half'))
  log.length = 0
  ports.clock.frame(3600_000)
  // The round under way may still pass the label once. Of the remaining time only the part within
  // one round is kept, which can pass it once more, so two is the most.
  expect(log.length).toBeLessThan(3)
  // Replaces the earlier hook. Stopping changes the run's number, by which the step that called
  // the hook notices that it must not go on.
  story.hook('half', () => story.stop(false))
  ports.clock.advance(200)
  expect(story.playing).toBe(false)
})
