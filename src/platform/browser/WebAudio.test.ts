/*
 * Checks how `WebAudio` treats clips that are decoded late, with a fake audio context whose clock
 * is `time.now`. Sources that start are collected in `started`, in the order of their start.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { WebAudio } from '#platform/browser/WebAudio'
import { AudioClip } from '#platform/engine/assets/AudioClip'
import type { AssetPort } from '#platform/ports'

const CLICK = { length: 100, sampleRate: 1000 }
const SILENCE = { length: 100 }

const time = { now: 0 }
const started: { buffer: unknown; onended: () => void }[] = []
const node = () => ({ gain: {}, connect: () => {}, disconnect: () => {} })

/** The least of an audio context that a sound needs. */
class Context extends EventTarget {
  state = 'running'
  createGain = node
  createBuffer = () => SILENCE
  decodeAudioData = async () => CLICK
  get currentTime(): number {
    return time.now
  }
  createBufferSource() {
    const source = { ...node(), buffer: null, onended: () => {}, start: () => started.push(source) }
    return source
  }
}

afterEach(() => vi.unstubAllGlobals())

it('a tap whose clip comes too late isn’t heard, but ends; a loop begins whenever it can', async () => {
  vi.stubGlobal('window', new EventTarget())
  // Has to be stubbed before `WebAudio` is constructed, because that creates its context at once.
  vi.stubGlobal('AudioContext', Context)
  let arrive = () => {}
  const bytes = new Promise<Uint8Array>((done) => {
    arrive = () => done(new Uint8Array())
  })
  const port = new WebAudio({ readBytes: () => bytes } as unknown as AssetPort)
  const ended = vi.fn()
  const clip = new AudioClip(0.1)
  port.start(clip, 0, false, 1, ended, 0.2)
  port.start(clip, 0, true, 1, ended, Number.POSITIVE_INFINITY)
  time.now = 1.9
  port.start(clip, 0, false, 1, ended, 0.2)
  time.now = 2
  arrive()
  // The bytes arrive at 2. The first tap has waited 2 seconds, more than its 0.2, and gets
  // silence. The loop's patience is infinite, and the last tap has waited just 0.1.
  await vi.waitFor(() => expect(started.map(({ buffer }) => buffer)).toEqual([SILENCE, CLICK, CLICK]))
  started[0].onended()
  expect(ended).toHaveBeenCalledOnce()
})
