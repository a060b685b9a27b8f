/*
 * Measures what the game really plays instead of asking the game about it. An injected script
 * replaces two Web Audio methods before the game starts, leads everything bound for the speakers
 * through one node, and collects loudness and started sounds in the global `ear`. The tests reset
 * and read that object. They share one player and depend on their order: the first needs an
 * untouched page, the second logs in, and the last two edit the choices stored by then and reload.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { Site } from './Site'
import type { Visitor } from './Visitor'

/** What has reached the speakers since both were last set to 0, and the gain of each sound as it began. */
declare const ear: { loudest: number; blocks: number; started: { loop: boolean; gain: number }[] }

/** Far below the quietest clip at half volume. */
const AUDIBLE = 0.01
/** Blocks of sound that are listened to: a second. */
const A_WHILE = 11

let site: Site
let player: Visitor

/** Runs beside the page, because a busy page would miss short sounds: tells the loudest sample of each block. */
const LISTENER = `registerProcessor('listener', class extends AudioWorkletProcessor {
  loudest = 0
  count = 0
  process([[samples = []]]) {
    for (const sample of samples) this.loudest = Math.max(this.loudest, Math.abs(sample))
    if (++this.count % 32 === 0) {
      this.port.postMessage(this.loudest)
      this.loudest = 0
    }
    return true
  }
})`

/** Runs in the page: listens to whatever is connected to the speakers. */
function listen(listener: string): void {
  // A reload runs this function again, so the lists and counts start empty with each load.
  const ear = { loudest: 0, blocks: 0, started: [] as { loop: boolean; gain: number }[] }
  // Remembers where each node leads, since Web Audio offers no way to ask; the weak keys let
  // finished sounds be collected.
  const next = new WeakMap<AudioNode, AudioNode>()
  // The original method is kept for the connections made here, which would otherwise run into the
  // replacement again.
  const { connect } = AudioNode.prototype as { connect(this: AudioNode, to: AudioNode): AudioNode }
  // Made once and shared by all sounds, so they are measured as a mix. It belongs to the context
  // that first reaches its speakers, and nodes of another context can't be connected to it.
  let tap: GainNode | undefined
  const eavesdrop = async (from: AudioNode) => {
    await (from.context as AudioContext).audioWorklet.addModule(URL.createObjectURL(new Blob([listener], { type: 'text/javascript' })))
    const node = new AudioWorkletNode(from.context, 'listener')
    node.port.onmessage = ({ data }) => {
      ear.blocks++
      // Keeps the maximum over all blocks until loudest() sets it back to 0.
      ear.loudest = Math.max(ear.loudest, data)
    }
    connect.call(from, node)
    // The processor writes no output, so this adds only silence, but a node that leads nowhere may
    // not be run at all.
    connect.call(node, from.context.destination)
  }
  const tapped = function (this: AudioNode, to: AudioNode) {
    next.set(this, to)
    if (to !== this.context.destination) return connect.call(this, to)
    if (!tap) {
      tap = this.context.createGain()
      // The tap leads to the speakers at once, so sound passes while the listener is still
      // loading.
      connect.call(tap, to)
      void eavesdrop(tap)
    }
    return connect.call(this, tap)
  }
  Object.assign(AudioNode.prototype, { connect: tapped })
  const { start } = AudioBufferSourceNode.prototype
  AudioBufferSourceNode.prototype.start = function (...args) {
    // Relies on a source being connected straight to its gain node before it starts. The value is
    // read now, so a later change of volume doesn't show.
    ear.started.push({ loop: this.loop, gain: (next.get(this) as GainNode).gain.value })
    start.apply(this, args)
  }
  Object.assign(window, { ear })
}

/**
 * A block is 32 rounds of 128 samples, so 11 blocks make 45,056 samples, about 0.94 seconds at 48
 * kHz. The first block may have begun before the reset and still carry older sound, which is why
 * silence is polled for.
 */
async function loudest(): Promise<number> {
  await player.page.evaluate(() => Object.assign(ear, { loudest: 0, blocks: 0 }))
  await player.page.waitForFunction((count) => ear.blocks >= count, A_WHILE)
  return player.page.evaluate(() => ear.loudest)
}

const started = () => player.page.evaluate(() => ear.started)

async function enterLobby(): Promise<void> {
  await player.logInAgain()
  // A looping sound marks the music, so the lobby counts as entered once one has started.
  await expect.poll(started).toContainEqual(expect.objectContaining({ loop: true }))
}

/** Stores what the player has chosen, and comes back another day. */
async function comeBackWith(choices: (uid: string) => Record<string, string>): Promise<void> {
  const keys = await player.page.evaluate(() => Object.keys(localStorage))
  // The stored keys begin with the player's id: `7soundBg` gives `7`. Such a key must already
  // exist, so this works only after an earlier login.
  const uid = keys.find((key) => key.endsWith('soundBg'))!.replace('soundBg', '')
  await player.page.evaluate((values) => void Object.assign(localStorage, values), choices(uid))
  // The choices are written first, so that the reloaded game finds them when it starts.
  await player.page.reload()
  await enterLobby()
}

beforeAll(async () => {
  site = await Site.open()
  // The listener is loaded from a blob URL, which a content policy could forbid, hence the bypass.
  // Its source is passed as an argument because the injected function can't see this file.
  player = await site.visit({ bypassCSP: true, prepare: (page) => page.addInitScript(listen, LISTENER) })
})
afterAll(() => site.close())

test('the page is silent until the first touch, then its buttons are heard, and it fetches no music before the login', async () => {
  await player.find('btnCloseWeb')
  expect(await started()).toEqual([])
  const fetched = await player.page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name))
  expect(fetched.filter((name) => /music\/.*wav/.test(name))).toEqual([])
  await player.tap('btnCloseWeb')
  await player.waitUntilGone('btnCloseWeb')
  // The listener loads asynchronously; a short click before its first block would go unheard.
  await player.page.waitForFunction(() => ear.blocks > 0)
  await player.tap('btnCheck')
  await expect.poll(() => player.page.evaluate(() => ear.loudest)).toBeGreaterThan(AUDIBLE)
})

test('the lobby has its music, which gives way to a recording and to other pages, and comes back', async () => {
  await enterLobby()
  expect(await started()).toContainEqual({ loop: true, gain: 0.5 })
  await expect.poll(loudest).toBeGreaterThan(AUDIBLE)
  await player.page.evaluate('OpenTarnApi.pauseMusic()')
  // Exactly 0, not merely quiet: paused music must leave no samples behind.
  await expect.poll(loudest).toBe(0)
  await player.page.evaluate('OpenTarnApi.resumeMusic()')
  await expect.poll(loudest).toBeGreaterThan(AUDIBLE)
  await player.page.evaluate(() => {
    // Both states are played through in one go, so this proves the return of the music and not the
    // silence in between. The property must be configurable to be defined a second time.
    for (const value of ['hidden', 'visible']) {
      Object.defineProperty(document, 'visibilityState', { value, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
  })
  await expect.poll(loudest).toBeGreaterThan(AUDIBLE)
})

test('music and effects have the volumes that the player has chosen', async () => {
  // The volumes are stored under the id written twice, unlike the switches below, which have it
  // once.
  await comeBackWith((uid) => ({ [`${uid}${uid}bgVolume`]: '0.25', [`${uid}${uid}effectVolume`]: '0.75' }))
  await player.tap('btnFeedback')
  await expect.poll(started).toEqual(
    expect.arrayContaining([
      { loop: true, gain: 0.25 },
      { loop: false, gain: 0.75 },
    ]),
  )
})

test('with both switches off nothing is heard', async () => {
  await comeBackWith((uid) => ({ [`${uid}soundBg`]: 'close_music', [`${uid}soundNow`]: 'close_music' }))
  await expect.poll(loudest).toBe(0)
  await player.tap('btnFeedback')
  // The effect is still started, but with a gain of 0, so it shows up in the list and yet makes no
  // sound.
  await expect.poll(async () => (await started()).at(-1)).toEqual({ loop: false, gain: 0 })
  expect([await loudest(), player.errors]).toEqual([0, []])
})
