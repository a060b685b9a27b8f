/*
 * Drives the audio module through headless ports, where moving a clock by hand passes the time and
 * the port's `log` and `playing` lists show what was started. The tests share the ports, the clock
 * and the list of sounds, so their order matters: music looping at the end of the first test plays
 * until the second replaces it, and later sounds are heard because the first one unlocked the
 * port.
 */
import { expect, test, vi } from 'vitest'
import { app } from '#platform/engine/App'
import { AudioClip } from '#platform/engine/assets/AudioClip'
import { audio } from '#platform/engine/audio'
import { headlessPorts } from '#platform/headless/index'

const ports = headlessPorts()
const { clock } = ports
app.boot(ports, 'none')
app.onScriptError = () => {}

/**
 * Duplicates are found by comparing clip objects, so two calls with the same name never give equal
 * sounds.
 */
const clip = (name: string, duration: number) => ({ name, duration }) as AudioClip

test('before the first touch effects end on time in silence, and music comes in where it would be', () => {
  ports.audio.unlocked = false
  const ends: string[] = []
  const effect = audio.playEffect(clip('ding', 0.5), false)
  audio.setFinishCallback(effect, () => ends.push('ding'))
  const music = audio.playMusic(clip('song', 60), true)
  expect([audio.getState(effect), audio.getDuration(effect), ports.audio.log.length]).toEqual(['playing', 0.5, 0])
  // A timer ends the silent effect after 500 ms and it is forgotten, hence the state 'error'; the
  // loop gets no timer.
  clock.advance(600)
  expect([ends, audio.getState(effect)]).toEqual([['ding'], 'error'])
  ports.audio.unlock()
  expect(ports.audio.log).toEqual([{ clip: 'song', loop: true, volume: 1 }])
  expect(audio.getState(music)).toBe('playing')
})

test('music that begins in the background comes in when the player is back', () => {
  audio.playMusic(clip('lobby', 60), true)
  ports.screen.show(false)
  audio.playMusic(clip('result', 60), true)
  expect(ports.audio.playing).toEqual([])
  ports.screen.show(true)
  expect(ports.audio.playing.map((sound) => sound.clip)).toEqual(['result'])
})

test('a clip that is released takes its decoded sound along', () => {
  const unload = vi.spyOn(ports.audio, 'unload')
  const creak = new AudioClip(1)
  creak.destroy()
  expect(unload.mock.calls).toEqual([[creak]])
})

test('music has one channel and begins anew; a stopped or looping sound never calls back', () => {
  const song = clip('song', 2)
  const calls: string[] = []
  const first = audio.playMusic(song, false)
  audio.setFinishCallback(first, () => calls.push('first'))
  const second = audio.playMusic(song, false)
  expect(second).not.toBe(first)
  expect(audio.getState(first)).toBe('error')
  const loop = audio.play(clip('wind', 0.2), true, 0)
  audio.setFinishCallback(loop, () => calls.push('loop'))
  audio.setFinishCallback(second, () => calls.push('second'))
  clock.advance(1000)
  audio.pauseMusic()
  // The pause keeps the song's offset at 1 s, so these 5 s don't count and 1.1 s after resuming
  // finish it.
  clock.advance(5000)
  expect(calls).toEqual([])
  audio.resumeMusic()
  clock.advance(1100)
  expect([calls, audio.isMusicPlaying()]).toEqual([['second'], false])
  audio.stopAll()
  expect(audio.getState(loop)).toBe('error')
})

test('an effect whose moment has passed stays silent and ends; a loop and a tune that is only a little late are heard', () => {
  const ended = vi.fn()
  ports.audio.log.length = 0
  // Patience is the larger of 0.2 s and a quarter of the clip, minus the lateness: -0.1 s for the
  // click, 0.45 s for the fanfare.
  audio.setFinishCallback(audio.play(clip('click', 0.1), false, 1, 0.3), ended)
  audio.play(clip('steps', 0.5), true, 1, 3)
  audio.play(clip('fanfare', 3), false, 1, 0.3)
  clock.advance(200)
  expect([ports.audio.log.map((sound) => sound.clip), ended.mock.calls.length]).toEqual([['steps', 'fanfare'], 1])
  audio.stopAll()
})

test('of several taps that wait for their clip, the last one is played', () => {
  const stop = vi.fn()
  // A position that never moves is that of a voice still waiting for its clip, so a tap 150 ms
  // later silences it and starts its own.
  const start = vi.spyOn(ports.audio, 'start').mockImplementation((_, offset) => ({ setVolume() {}, setChannels() {}, position: () => offset, stop }))
  const click = clip('click', 0.1)
  for (let i = 0; i < 3; i++) {
    audio.playEffect(click, false)
    clock.advance(150)
  }
  // Counted before `stopAll`, which stops the third voice too.
  expect([start.mock.calls.length, stop.mock.calls.length]).toEqual([3, 2])
  audio.stopAll()
  start.mockRestore()
})

test('an effect that starts many times in one moment is heard once, until the last of them is stopped or over', () => {
  const coin = clip('coin', 1)
  const heard = () => ports.audio.playing.filter((sound) => sound.clip === 'coin').length
  const ends: number[] = []
  const coins = [0, 1, 2, 3].map(() => audio.playEffect(coin, false))
  for (const id of coins) audio.setFinishCallback(id, () => ends.push(id))
  expect(heard()).toBe(1)
  audio.stop(coins[0])
  expect(heard()).toBe(1)
  clock.advance(100)
  // `coins[2]` takes over at 0.1 s with `coins[3]` as its duplicate; the new coin begins at 0, so
  // it isn't equal and gets its own voice.
  audio.stop(coins[1])
  audio.playEffect(coin, false)
  expect(heard()).toBe(2)
  clock.advance(1000)
  expect([heard(), ends]).toEqual([0, coins.slice(2)])
})
