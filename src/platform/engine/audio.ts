import type { AudioClip } from '#platform/engine/assets/AudioClip'
import { guard, ports } from '#platform/engine/current'
import { life } from '#platform/engine/life'
import type { TimerId } from '#platform/engine/time'
import { now, timers } from '#platform/engine/time'
import type { AudioPort, AudioVoice } from '#platform/ports'

export type SoundState = 'error' | 'playing' | 'paused' | 'stopped'

interface Sound {
  id: number
  clip: AudioClip
  loop: boolean
  volume: number
  /** Left and right; null: both in full. */
  channels: [number, number] | null
  paused: boolean
  /** null while it runs silently: paused, an echo, or while the page must not make sound. */
  voice: AudioVoice | null
  /** The sound that is heard in place of this one. */
  echoOf: Sound | null
  /** Seconds into the clip at the moment `since`. */
  offset: number
  since: number
  /** Ends a sound that runs silently. */
  timer: TimerId
  finish: (() => void) | null
}

/** ms in which an effect is heard only once: ten coins that drop together would add up to one crash. */
const MOMENT = 30

const sounds = new Map<number, Sound>()
let lastId = 0
let music: Sound | null = null
let musicVolume = 1
/** The port that tells us when sound is allowed. */
let heard: AudioPort | null = null

function place(sound: Sound): number {
  if (sound.paused) return sound.offset
  const seconds = sound.voice ? sound.voice.position() : sound.offset + (now() - sound.since) / 1000
  return sound.loop && sound.clip.duration > 0 ? seconds % sound.clip.duration : seconds
}

function ended(sound: Sound): void {
  if (sounds.get(sound.id) !== sound) return
  forget(sound)
  if (sound.finish) guard(sound.finish)
}

function forget(sound: Sound): void {
  sounds.delete(sound.id)
  timers.clear(sound.timer)
  sound.voice = null
  if (music === sound) music = null
}

/** Goes on from `offset`: aloud, or by the clock alone while the page must not make sound: before the first touch, and in the background. */
function run(sound: Sound): void {
  const port = ports().audio
  sound.since = now()
  sound.echoOf = heardInstead(sound)
  if (port.unlocked && !sound.echoOf) {
    sound.voice = port.start(sound.clip, sound.offset, sound.loop, sound.volume, () => ended(sound))
    if (sound.channels) sound.voice.setChannels(...sound.channels)
    return
  }
  if (!sound.loop) sound.timer = timers.once(() => ended(sound), Math.max(0, sound.clip.duration - sound.offset) * 1000)
  if (port.unlocked || heard === port) return
  heard = port
  port.onUnlock(unlock)
}

function heardInstead({ clip, loop, offset, volume, since }: Sound): Sound | null {
  if (loop) return null
  for (const other of sounds.values()) {
    const isAsLoud = other.voice && other.clip === clip && !other.loop && other.volume >= volume
    if (isAsLoud && other.offset === offset && since - other.since < MOMENT) return other
  }
  return null
}

/** A sound has been silenced before its end: its echoes are heard now. */
function freeEchoes(sound: Sound): void {
  for (const echo of sounds.values()) {
    if (echo.echoOf !== sound || echo.paused) continue
    echo.offset = place(echo)
    timers.clear(echo.timer)
    run(echo)
  }
}

/** The page may make sound from now on: music and loops start where they would be by now; effects that began silently stay silent. */
function unlock(): void {
  for (const sound of sounds.values()) {
    if (sound.voice || sound.paused || (!sound.loop && sound !== music)) continue
    sound.offset = place(sound)
    timers.clear(sound.timer)
    run(sound)
  }
}

function begin(clip: AudioClip, loop: boolean, volume: number): Sound {
  const sound: Sound = {
    id: ++lastId,
    clip,
    loop,
    volume,
    channels: null,
    paused: false,
    voice: null,
    echoOf: null,
    offset: 0,
    since: 0,
    timer: 0,
    finish: null,
  }
  sounds.set(sound.id, sound)
  run(sound)
  return sound
}

function pause(sound: Sound | null | undefined): void {
  if (!sound || sound.paused) return
  sound.offset = place(sound)
  sound.paused = true
  timers.clear(sound.timer)
  sound.voice?.stop()
  sound.voice = null
  freeEchoes(sound)
}

function resume(sound: Sound | null | undefined): void {
  if (!sound?.paused) return
  sound.paused = false
  run(sound)
}

function stop(sound: Sound | null | undefined): void {
  if (!sound) return
  const voice = sound.voice
  forget(sound)
  voice?.stop()
  freeEchoes(sound)
}

function forEffects(fn: (sound: Sound) => void): void {
  for (const sound of [...sounds.values()]) if (sound !== music) fn(sound)
}

/** Ids are whole numbers from 1 up, never reused; -1 means none. Unknown and ended ids are fine everywhere. */
export const audio = {
  /** There is only one channel: the new music replaces the old one without a fade, from the start. */
  playMusic(clip: AudioClip, loop: boolean): number {
    stop(music)
    music = begin(clip, loop, musicVolume)
    return music.id
  },
  pauseMusic(): void {
    pause(music)
  },
  resumeMusic(): void {
    resume(music)
  },
  stopMusic(): void {
    stop(music)
  },
  isMusicPlaying(): boolean {
    return music !== null && !music.paused
  },
  setMusicVolume(v: number): void {
    musicVolume = v
    if (music) audio.setVolume(music.id, v)
  },

  /** Instances of one clip overlap. */
  playEffect(clip: AudioClip, loop: boolean): number {
    return audio.play(clip, loop, 1)
  },
  play(clip: AudioClip, loop: boolean, volume: number): number {
    return begin(clip, loop, volume).id
  },

  setVolume(id: number, v: number): void {
    const sound = sounds.get(id)
    if (!sound || sound.volume === v) return
    sound.volume = v
    sound.voice?.setVolume(v)
  },
  /** Factors of its volume. */
  setChannelVolumes(id: number, left: number, right: number): void {
    const sound = sounds.get(id)
    if (!sound) return
    sound.channels = [left, right]
    sound.voice?.setChannels(left, right)
  },
  getVolume(id: number): number {
    return sounds.get(id)?.volume ?? 0
  },
  /** Seconds. */
  getDuration(id: number): number {
    return sounds.get(id)?.clip.duration ?? 0
  },
  isLoop(id: number): boolean {
    return sounds.get(id)?.loop ?? false
  },
  getState(id: number): SoundState {
    const sound = sounds.get(id)
    if (!sound) return 'error'
    return sound.paused ? 'paused' : 'playing'
  },
  /** Called once at the natural end, not after `stop`, and never for a loop. */
  setFinishCallback(id: number, fn: (() => void) | null): void {
    const sound = sounds.get(id)
    if (sound) sound.finish = fn
  },

  pause(id: number): void {
    pause(sounds.get(id))
  },
  resume(id: number): void {
    resume(sounds.get(id))
  },
  stop(id: number): void {
    stop(sounds.get(id))
  },
  pauseAllEffects(): void {
    forEffects(pause)
  },
  resumeAllEffects(): void {
    forEffects(resume)
  },
  stopAllEffects(): void {
    forEffects(stop)
  },
  pauseAll(): void {
    for (const sound of sounds.values()) pause(sound)
  },
  resumeAll(): void {
    for (const sound of sounds.values()) resume(sound)
  },
  stopAll(): void {
    for (const sound of [...sounds.values()]) stop(sound)
  },
  /** Stops everything and frees decoded sound; clips play again later. */
  uncacheAll(): void {
    audio.stopAll()
    ports().audio.unload(null)
  },
}

life.on('hide', () => ports().audio.suspend())
life.on('show', () => ports().audio.resume())
life.on('stop', () => audio.stopAll())
