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
  /** Factors for the left and right speaker; null means 1 for both. */
  channels: [number, number] | null
  paused: boolean
  /** null while the sound is silent: paused, a duplicate, or not allowed by the browser yet. */
  voice: AudioVoice | null
  /** The equal sound that began a moment earlier and is played instead of this one. */
  duplicateOf: Sound | null
  /** Seconds into the clip at `offsetTime`. */
  offset: number
  offsetTime: number
  /** Ends a silent sound when its clip would be over. */
  timer: TimerId
  onFinish: (() => void) | null
}

/** An effect that starts again within this time isn't played twice, because ten coins that drop together would be far too loud. */
const DUPLICATE_SECONDS = 0.03
/** An effect whose clip comes later than this stays silent, because nobody would know what it belongs to. */
const PATIENCE_SECONDS = 0.2
/** A long one, such as a tune, may be late by this share of its length. */
const PATIENCE_SHARE = 0.25

const sounds = new Map<number, Sound>()
let lastId = 0
let music: Sound | null = null
let musicVolume = 1
/** The audio port on which `unlock` is registered. */
let unlockSource: AudioPort | null = null

function positionOf(sound: Sound): number {
  if (sound.paused) return sound.offset
  const seconds = sound.voice ? sound.voice.position() : sound.offset + (now() - sound.offsetTime) / 1000
  return sound.loop && sound.clip.duration > 0 ? seconds % sound.clip.duration : seconds
}

function ended(sound: Sound): void {
  if (sounds.get(sound.id) !== sound) return
  forget(sound)
  if (sound.onFinish) guard(sound.onFinish)
}

function forget(sound: Sound): void {
  sounds.delete(sound.id)
  timers.clear(sound.timer)
  sound.voice = null
  if (music === sound) music = null
}

/**
 * Plays from `offset` on; `late`: how many seconds ago it should have begun. A timer stands in for the playing if it is too late, or while browsers
 * don't allow sound (before the first touch, and in the background).
 */
function playOn(sound: Sound, late = 0): void {
  const port = ports().audio
  sound.offsetTime = now()
  const patience = goesOn(sound) ? Number.POSITIVE_INFINITY : Math.max(PATIENCE_SECONDS, PATIENCE_SHARE * sound.clip.duration) - late
  const canBeHeard = port.unlocked && patience > 0
  sound.duplicateOf = canBeHeard ? findDuplicate(sound) : null
  if (canBeHeard && !sound.duplicateOf) {
    sound.voice = port.start(sound.clip, sound.offset, sound.loop, sound.volume, () => ended(sound), patience)
    if (sound.channels) sound.voice.setChannels(...sound.channels)
    return
  }
  endInSilence(sound)
  if (port.unlocked || unlockSource === port) return
  unlockSource = port
  port.onUnlock(unlock)
}

function endInSilence(sound: Sound): void {
  if (!sound.loop) sound.timer = timers.once(() => ended(sound), Math.max(0, sound.clip.duration - sound.offset) * 1000)
}

/** Music and loops are heard whenever they can be. */
function goesOn(sound: Sound): boolean {
  return sound.loop || sound === music
}

/**
 * An equal sound that has only just begun. If one still waits for its clip, both would begin at the same moment. Then that one becomes the duplicate, because
 * its clip may come too late for it and still in time for the new one.
 */
function findDuplicate(sound: Sound): Sound | null {
  const { clip, loop, offset, volume } = sound
  if (loop) return null
  for (const other of sounds.values()) {
    const isEqual = other.clip === clip && !other.loop && other.volume >= volume && other.offset === offset
    if (!isEqual || !other.voice || other.voice.position() - offset >= DUPLICATE_SECONDS) continue
    if (now() - other.offsetTime < 1000 * DUPLICATE_SECONDS) return other
    other.voice.stop()
    other.voice = null
    other.duplicateOf = sound
    endInSilence(other)
  }
  return null
}

/** Called when a sound stops before its end: its duplicates are played now. */
function resumeDuplicates(sound: Sound): void {
  for (const echo of sounds.values()) {
    if (echo.duplicateOf !== sound || echo.paused) continue
    echo.offset = positionOf(echo)
    timers.clear(echo.timer)
    playOn(echo)
  }
}

/** The browser allows sound now. Music and loops start at the position they would have reached; effects that began before stay silent. */
function unlock(): void {
  for (const sound of sounds.values()) {
    if (sound.voice || sound.paused || !goesOn(sound)) continue
    sound.offset = positionOf(sound)
    timers.clear(sound.timer)
    playOn(sound)
  }
}

function make(clip: AudioClip, loop: boolean, volume: number): Sound {
  const sound: Sound = {
    id: ++lastId,
    clip,
    loop,
    volume,
    channels: null,
    paused: false,
    voice: null,
    duplicateOf: null,
    offset: 0,
    offsetTime: 0,
    timer: 0,
    onFinish: null,
  }
  sounds.set(sound.id, sound)
  return sound
}

function pause(sound: Sound | null | undefined): void {
  if (!sound || sound.paused) return
  sound.offset = positionOf(sound)
  sound.paused = true
  timers.clear(sound.timer)
  sound.voice?.stop()
  sound.voice = null
  resumeDuplicates(sound)
}

function resume(sound: Sound | null | undefined): void {
  if (!sound?.paused) return
  sound.paused = false
  playOn(sound)
}

function stop(sound: Sound | null | undefined): void {
  if (!sound) return
  const voice = sound.voice
  forget(sound)
  voice?.stop()
  resumeDuplicates(sound)
}

function forEffects(fn: (sound: Sound) => void): void {
  for (const sound of [...sounds.values()]) if (sound !== music) fn(sound)
}

/** Sounds have ids from 1 up, which are never reused; -1 means none. All functions ignore unknown ids and those of ended sounds. */
export const audio = {
  /** Replaces the music that plays, without a fade. */
  playMusic(clip: AudioClip, loop: boolean): number {
    stop(music)
    music = make(clip, loop, musicVolume)
    playOn(music)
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

  /** A clip can be played several times at once. */
  playEffect(clip: AudioClip, loop: boolean): number {
    return audio.play(clip, loop, 1)
  },
  /** `late`: how many seconds ago it should have begun, because its clip had to be loaded. */
  play(clip: AudioClip, loop: boolean, volume: number, late = 0): number {
    const sound = make(clip, loop, volume)
    playOn(sound, late)
    return sound.id
  },

  setVolume(id: number, v: number): void {
    const sound = sounds.get(id)
    if (!sound || sound.volume === v) return
    sound.volume = v
    sound.voice?.setVolume(v)
  },
  /** Factors from 0 to 1 by which the volume is multiplied. */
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
    if (sound) sound.onFinish = fn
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
  /** Stops everything and frees the decoded sounds. Clips are decoded again when they are next played. */
  uncacheAll(): void {
    audio.stopAll()
    ports().audio.unload(null)
  },
}

life.on('hide', () => ports().audio.suspend())
life.on('show', () => ports().audio.resume())
life.on('stop', () => audio.stopAll())
