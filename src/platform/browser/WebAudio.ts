import type { AudioClip } from '#platform/engine/assets/AudioClip'
import type { AssetPort, AudioPort, AudioVoice } from '#platform/ports'

/** Sounds are faded in and out over this time, because a sudden change makes a click. */
const FADE_SECONDS = 0.015
const TOUCHES = ['pointerdown', 'pointerup', 'keydown'] as const

/**
 * Plays sound with the browser's audio context. Browsers allow that only after the first touch; phones stop it during a
 * call, until the next touch.
 */
export class WebAudio implements AudioPort {
  private readonly context = new AudioContext()
  private readonly decoded = new Map<AudioClip, Promise<AudioBuffer>>()
  private readonly listeners: (() => void)[] = []
  private isInBackground = false

  constructor(private readonly assets: AssetPort) {
    const touched = () => {
      if (!this.unlocked) this.wake()
    }
    for (const type of TOUCHES) window.addEventListener(type, touched, true)
    this.context.addEventListener('statechange', () => {
      if (this.unlocked) for (const fn of this.listeners) fn()
    })
  }

  get unlocked(): boolean {
    return this.context.state === 'running'
  }

  onUnlock(fn: () => void): void {
    this.listeners.push(fn)
  }

  start(clip: AudioClip, offset: number, loop: boolean, volume: number, ended: () => void, patience: number): AudioVoice {
    const context = this.context
    const askedAt = context.currentTime
    const gain = context.createGain()
    gain.gain.value = volume
    gain.connect(context.destination)
    const source = context.createBufferSource()
    source.loop = loop
    source.connect(gain)
    source.onended = () => {
      gain.disconnect()
      if (!stopped) ended()
    }
    let stopped = false
    let startedAt = -1
    let sides: GainNode[] | undefined
    this.decode(clip).then(
      (buffer) => {
        if (stopped) return
        startedAt = context.currentTime
        const isMissed = startedAt - askedAt > patience
        source.buffer = isMissed ? context.createBuffer(1, buffer.length, buffer.sampleRate) : buffer
        source.start(0, loop && buffer.duration > 0 ? offset % buffer.duration : offset)
      },
      (error) => {
        // A sound that can't be decoded ends at once, because the next one may wait for its end.
        console.warn(`sound ${clip.name} cannot be played`, error)
        if (!stopped) ended()
      },
    )
    return {
      setVolume: (v) => gain.gain.setTargetAtTime(v, context.currentTime, FADE_SECONDS),
      setChannels: (...levels) => {
        sides ??= this.split(gain)
        for (const [i, side] of sides.entries()) side.gain.setTargetAtTime(levels[i], context.currentTime, FADE_SECONDS)
      },
      position: () => (startedAt < 0 ? offset : offset + context.currentTime - startedAt),
      stop() {
        if (stopped) return
        stopped = true
        if (startedAt < 0) {
          gain.disconnect()
          return
        }
        // Fades out, because a sudden end makes a click. In the background time stands still for the fade, so there the sound is stopped at once.
        gain.gain.setTargetAtTime(0, context.currentTime, FADE_SECONDS / 5)
        source.stop(context.state === 'running' ? context.currentTime + FADE_SECONDS : 0)
      },
    }
  }

  unload(clip: AudioClip | null): void {
    if (clip) this.decoded.delete(clip)
    else this.decoded.clear()
  }

  suspend(): void {
    this.isInBackground = true
    this.context.suspend()
  }

  /** After a call, iPhones may stay silent although the context is "running". It helps to suspend it once more. */
  resume(): void {
    this.isInBackground = false
    const suspended = () => {
      if (!this.isInBackground) this.wake()
    }
    this.context.suspend().then(suspended, console.warn)
  }

  /** Phones may refuse for a moment, as after a call; the next touch tries again. */
  private wake(): void {
    this.context.resume().catch(console.warn)
  }

  /** Connects a sound to the speakers, with a volume for each side. */
  private split(sound: AudioNode): GainNode[] {
    const merger = this.context.createChannelMerger(2)
    merger.connect(this.context.destination)
    sound.disconnect()
    return [0, 1].map((channel) => {
      const side = this.context.createGain()
      sound.connect(side).connect(merger, 0, channel)
      return side
    })
  }

  private decode(clip: AudioClip): Promise<AudioBuffer> {
    let buffer = this.decoded.get(clip)
    if (!buffer) {
      const file = clip.takeFile()
      const bytes = file ? Promise.resolve(file) : this.assets.readBytes(clip.nativeUrl)
      buffer = bytes.then(({ buffer }) => this.context.decodeAudioData(buffer as ArrayBuffer))
      buffer.catch(() => this.decoded.delete(clip))
      this.decoded.set(clip, buffer)
    }
    return buffer
  }
}
