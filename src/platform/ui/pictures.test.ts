/*
 * Checks which frame a movie clip shows as time goes on, and which points a drawn graph covers.
 * The app boots once, with headless ports, and the tests share its scene, its clock and one set of
 * five frames. Clip tests advance the clock by hand and read the clip between steps, while the
 * graph test asks the drawing directly.
 */
import { expect, test } from 'vitest'
import { app } from '#platform/engine/App'
import { Graphics } from '#platform/engine/render/Graphics'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { Texture } from '#platform/engine/render/Texture'
import { registerScene } from '#platform/engine/scenes'
import { headlessPorts } from '#platform/headless/index'
import { FuiGraph } from '#platform/ui/FuiGraph'
import { FuiMovieClip } from '#platform/ui/FuiMovieClip'

const ports = headlessPorts()
registerScene('empty', () => {})
app.boot(ports, 'empty')
ports.clock.advance(20)

const texture = new Texture(64, 64)
const frames = Array.from({ length: 5 }, () => new SpriteFrame(texture))

/**
 * `members` is assigned last, so it overrides the interval of 0.1 seconds and the frames, even
 * with null.
 */
function makeClip(members: Partial<FuiMovieClip> = {}): FuiMovieClip {
  const clip = new FuiMovieClip()
  app.scene.root.addChild(clip.node)
  return Object.assign(clip, { interval: 0.1, frames }, members)
}

/** The frame that is shown in the middle of each interval. */
function watch(clip: FuiMovieClip, count: number): number[] {
  // Half an interval first, so that readings fall at 50, 150, 250 ms and not on a change of
  // frames.
  ports.clock.advance(50)
  return Array.from({ length: count }, () => {
    const { frame } = clip
    ports.clock.advance(100)
    return frame
  })
}

// A `repeatDelay` of 0.2 holds frame 0 for two more intervals, hence 0, 0, 0. The end 99 stops at
// frame 4.
test.each<[string, Partial<FuiMovieClip>, Parameters<FuiMovieClip['playFrames']> | null, number[]]>([
  ['all, without end', {}, null, [0, 1, 2, 3, 4, 0, 1]],
  ['there and back', { swing: true }, null, [0, 1, 2, 3, 4, 3, 2, 1, 0, 1]],
  ['with a pause between the rounds', { repeatDelay: 0.2 }, null, [0, 1, 2, 3, 4, 0, 0, 0, 1]],
  ['a part, twice', {}, [1, 2, 2], [1, 2, 1, 2, 2, 2]],
  ['there and back, twice, ends on the end frame', { swing: true }, [1, 3, 2], [1, 2, 3, 2, 1, 2, 3, 3]],
  ['an end beyond the last frame', {}, [3, 99], [3, 4, 4, 4]],
])('a clip plays %s', (_, members, play, expected) => {
  const clip = makeClip(members)
  if (play) clip.playFrames(...play)
  expect(watch(clip, expected.length)).toEqual(expected)
  expect(clip.playing).toBe(play === null)
  clip.dispose()
})

test('the end of a run comes once; a new run drops the old callback; a clip without pictures ends as well', () => {
  const log: string[] = []
  const clip = makeClip()
  // Five frames need 500 ms, so this run is still under way when the next one replaces it after
  // 200 ms.
  clip.playFrames(0, -1, 1, () => log.push('dropped'))
  ports.clock.advance(200)
  clip.playFrames(3, 4, 1, () => log.push(`at ${clip.frame}, playing ${clip.playing}`))
  makeClip({ frames: null }).playFrames(0, -1, 1, () => log.push('nothing shown'))
  ports.clock.advance(2000)
  expect(log).toEqual(['nothing shown', 'at 4, playing false'])
  // Resuming goes on from frame 4 through all frames, no longer just 3 to 4.
  clip.playing = true
  expect(watch(clip, 3)).toEqual([4, 0, 1])
  expect(texture.wrap).toBe('repeat')
})

test.each<[string, object, [x: number, y: number][], [x: number, y: number][]]>([
  [
    'a box',
    { shape: 'rect' },
    [
      [1, 1],
      [99, 49],
    ],
    [
      [-1, 1],
      [50, 51],
    ],
  ],
  [
    'an ellipse',
    { shape: 'ellipse' },
    [
      [50, 1],
      [2, 25],
    ],
    [
      [5, 5],
      [95, 45],
    ],
  ],
  [
    'points',
    {
      shape: [
        [0, 0],
        [100, 0],
        [0, 50],
      ],
    },
    [
      [1, 1],
      [20, 30],
    ],
    [[90, 40]],
  ],
])('%s is drawn from the top left corner, whatever its pivot, and follows its size', (_, set, inside, outside) => {
  const graph = new FuiGraph()
  // Set up at 10 by 10, so a drawing that ignored the later `setSize` would miss [99, 49].
  graph.fuiSetup({ is: 'graph', at: [0, 0], size: [10, 10], set: { ...set, fill: '#ffffff' } })
  graph.setSize(100, 50)
  graph.setPivot(0.5, 1)
  const drawn = graph.node.getComponent(Graphics) as Graphics
  // The pivot puts the origin at the bottom middle with y up: [1, 1] becomes (-49, 49).
  const holds = ([x, y]: [number, number]) => drawn.engHolds(x - 50, 50 - y)
  expect([inside.every(holds), outside.some(holds)]).toEqual([true, false])
  graph.drawRect(null)
  expect(inside.some(holds)).toBe(false)
})
