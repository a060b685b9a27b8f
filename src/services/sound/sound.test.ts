/*
 * Plays rows of the music table through the one sound manager of a started client, lets its clock
 * run on, and compares what is sounding, or the log of what was started, with what a player should
 * hear. Instances and log are cleared between tests, but the player, the switches, the volumes and
 * the loaded clips stay. The tests therefore depend on their order: the first makes 123 the player
 * and leaves effects at 0.7 and music at 0.4, which later ones expect, and some sounds start at
 * once because an earlier test has loaded their clip.
 */
import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import type { StartedClient } from '#app/testing'
import { startClient } from '#app/testing'
import { CallBackVo } from '#common/CallBackVo'
import { SoundEnum } from '#common/define/SoundEnum'
import { GlobalValue } from '#common/GlobalValue'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { UserInfo } from '#models/vo/UserInfo'
import { audio } from '#platform/engine/audio'
import { storage } from '#platform/engine/storage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { AudioItem } from '#services/sound/AudioItem'
import { SkinSoundMgr } from '#services/sound/SkinSoundMgr'
import { SoundMgr } from '#services/sound/SoundMgr'

const { Lobby_BGM, Matching, Scene_Wind, Raining, Item_Got, buttonSound, ShiQuDaoJu, Five_Win, Role_LvUp, HuanManXinTiao } = SoundEnum
const sounds = SoundMgr.instance
let client: StartedClient

/** What comes out of the speakers: "clip volume". */
const heard = () => client.ports.audio.playing.map(({ clip, volume }) => `${clip} ${volume}`)
const pass = (ms: number) => client.ports.clock.advance(ms)

/**
 * Waits for the clip, not for the sound: an item that was stopped or given up while loading gets
 * here too, without having played.
 */
async function loaded(item: AudioItem | undefined): Promise<AudioItem> {
  await client.tester.until(() => item!.loadComplete)
  return item!
}

beforeAll(async () => {
  client = await startClient()
  // The login screen would begin a login of its own.
  ModuleMgr.closeModule('Agreement')
})

beforeEach(() => {
  client.ports.facts.isNative = false
  sounds.uncacheAll()
  client.ports.audio.log.length = 0
})

it('is silent until the player is known, and then has his switches and volumes', async () => {
  await loaded(sounds.playEffect(Scene_Wind))
  expect(heard()).toEqual(['wind 0'])
  GlobalValue.userInfo = Object.assign(new UserInfo(), { uid: '123' })
  // The key of a stored volume has the uid twice. A stored '0' counts as a volume and isn't
  // replaced by the default of 0.5, which the effects get because nothing is stored for them.
  storage.setItem('123123bgVolume', '0')
  sounds.init()
  expect([heard(), sounds.getMusicVolume(), storage.getItem('123soundNow'), storage.getItem('123soundBg')]).toEqual([
    ['wind 0.5'],
    0,
    'open_music',
    'open_music',
  ])
  sounds.setEffectsVolume(0.7, true)
  sounds.setMusicVolume(0.4)
  expect([storage.getItem('123123effectVolume'), storage.getItem('123123bgVolume'), FuiRoot.inst.volumeScale]).toEqual(['0.7', '0', 0.7])
})

it('keeps the chosen volumes while the switches are off', async () => {
  await loaded(sounds.playMusic(Lobby_BGM))
  sounds.playEffect(Scene_Wind)
  sounds.pauseMusic(true)
  sounds.pauseEffectSound(true)
  // Without `persist` no switch is turned back on, so the track stays paused and is missing from
  // `heard`, while the wind goes on at 0.
  sounds.resumeMusic()
  sounds.resumeEffectSound()
  expect([heard(), storage.getItem('123soundBg'), FuiRoot.inst.volumeScale]).toEqual([['wind 0'], 'close_music', 0])
  // While the switch is off, 0.8 reaches the playing sounds but is neither kept nor stored, so
  // turning effects on brings back 0.7.
  sounds.setEffectsVolume(0.8, true)
  sounds.resumeMusic(true)
  sounds.resumeEffectSound(true)
  expect([heard(), storage.getItem('123123effectVolume')]).toEqual([['wind 0.7', 'town 0.4'], '0.7'])
})

it('gives the lobby its own music when the player turns it on there after a battle without', async () => {
  sounds.pauseMusic(true)
  await loaded(sounds.playMusic(Scene_Wind))
  sounds.uncacheAll()
  // Unloading has marked the battle's track as stopped, so the lobby's starts here, at volume 0
  // until the switch is turned.
  sounds.playLobbyMusic()
  sounds.resumeMusic(true)
  expect(heard()).toEqual(['town 0.4'])
})

it('whoever has switched effects off hears none that is played again, and no button at his next visit', async () => {
  const item = await loaded(sounds.playEffect(Item_Got, { cache: false }))
  // The tune ends here, and the next effect drops it from the manager's set, so the switch no
  // longer reaches it. Its `onPlay` fetches the current volume when it is played again.
  pass(2000)
  sounds.playEffect(Scene_Wind)
  sounds.pauseEffectSound(true)
  item.play()
  FuiRoot.inst.volumeScale = 1
  sounds.useLastVolume()
  expect([heard(), FuiRoot.inst.volumeScale]).toEqual([['wind 0', 'reward 0'], 0])
  sounds.resumeEffectSound(true)
  sounds.useLastVolume()
  expect([heard(), FuiRoot.inst.volumeScale]).toEqual([['wind 0.7', 'reward 0.7'], 0.7])
})

it('restores the volume after any number of pauses, and after none', () => {
  sounds.playEffect(Scene_Wind)
  sounds.pauseEffectSound()
  // The second pause finds a volume of 0 and must not remember that in place of 0.7.
  sounds.pauseEffectSound()
  expect(heard()).toEqual(['wind 0'])
  sounds.resumeEffectSound()
  sounds.resumeEffectSound()
  expect(heard()).toEqual(['wind 0.7'])
})

it('a slow load brings back neither an older track nor an older volume', async () => {
  const slow = sounds.playMusic(Matching)
  sounds.playMusic(Lobby_BGM)
  const beat = sounds.playEffect(HuanManXinTiao)
  sounds.pauseEffectSound()
  // The older track was marked as stopped when the newer one began, so its clip arrives without
  // playing. The heartbeat takes the volume set during its loading, 0, not the 0.7 it was asked
  // with.
  await loaded(slow)
  await loaded(beat)
  expect(heard()).toEqual(['town 0.4', 'heartbeat 0'])
  // The manager outlives the test, so later ones would find the effects still at 0.
  sounds.resumeEffectSound()
})

it('gives up an item that is asked for again while it loads, and overlaps a loaded one', async () => {
  const done = vi.fn()
  const first = sounds.playEffect(Item_Got, { completion: new CallBackVo(done) })
  const second = await loaded(sounds.playEffect(Item_Got))
  const ready = vi.fn()
  pass(100)
  // A loaded item plays even with `loadOnly`, and hands over its clip before the call returns.
  expect(sounds.playEffect(Item_Got, { loaded: ready, loadOnly: true })).toBe(second)
  expect(ready.mock.calls).toEqual([[second.audioClip]])
  expect([first?.disposed, heard()]).toEqual([true, ['reward 0.7', 'reward 0.7']])
  pass(2000)
  expect([heard(), second.isPlayComplete, done.mock.calls]).toEqual([[], true, []])
})

it.each([false, true])('plays a list of sounds to its end, by timer: %s; an unknown id ends it', async (byTimer) => {
  const done = vi.fn()
  sounds.playMulEffect([buttonSound, ShiQuDaoJu, buttonSound], { completion: new CallBackVo(done), byTimer })
  await client.tester.until(() => done.mock.calls.length > 0)
  // The unknown id is reached after the first click. Nothing follows it and `done` isn't called
  // again, so its count stays at 1.
  sounds.playMulEffect([buttonSound, 999_999, ShiQuDaoJu], { completion: new CallBackVo(done), byTimer })
  pass(3000)
  expect([client.ports.audio.log.map(({ clip }) => clip), done.mock.calls.length]).toEqual([['click', 'pickUp', 'click', 'click'], 1])
})

it('joins the passes of a seamless loop 300 ms before their end, fades them together and stops them all', async () => {
  const rain = await loaded(sounds.playEffect(Raining))
  const counts: Record<number, number> = { 0: 0, 1: 0, 2: 0 }
  // Takes 64 samples, 100 ms apart. An overlap of 300 ms spans about three of them, and none may
  // find silence.
  for (let ms = 0; ms < 6400; ms += 100) {
    counts[heard().length]++
    pass(100)
  }
  expect(counts[0]).toBe(0)
  expect(counts[2]).toBe(7)
  // The sound has no volume of its own yet, so the fade first takes over the present 0.7. Halfway
  // to 0.4 that makes 0.55, checked to within about 0.1.
  rain.setVolumeLerp(0.4, 0.08)
  pass(40)
  expect(client.ports.audio.playing[0].volume).toBeCloseTo(0.55, 0.7)
  pass(60)
  expect(heard()).toEqual(['rain 0.4', 'rain 0.4'])
  rain.stopEffect()
  expect(heard()).toEqual([])
  pass(5000)
  expect(client.ports.audio.log).toHaveLength(4)
})

it('stops a loop that a phone has only just started a moment later, and keeps one instance of it', () => {
  client.ports.facts.isNative = true
  sounds.playEffect(HuanManXinTiao)
  const beat = sounds.playEffect(HuanManXinTiao)!
  // The second start replaced the timer of the first. 200 ms later it stops every instance but the
  // newest.
  pass(210)
  expect(heard()).toHaveLength(1)
  sounds.playEffect(HuanManXinTiao)
  pass(100)
  // Only 100 ms after the start, so the stop is put off by 200 ms: the loop still sounds after 190
  // and is gone after 210.
  beat.stopEffect()
  pass(190)
  expect(heard()).not.toEqual([])
  pass(20)
  expect(heard()).toEqual([])
})

it('repeats a counted sound', async () => {
  const done = vi.fn()
  const item = await loaded(sounds.playEffect(buttonSound, { cache: false }))
  item.loopNum = 3
  // The instance that loading has started is the first pass. Its end and the second's each lead to
  // a replay after 20 ms, and the third end calls back.
  item.setSoundCompleteCountCb(new CallBackVo(done))
  pass(1000)
  expect([client.ports.audio.log.length, done.mock.calls.length]).toEqual([3, 1])
})

it('lets only the result’s tune play into the settlement, and begins the music anew after unloading', async () => {
  await Promise.all([sounds.playMusic(Lobby_BGM), sounds.playEffect(Five_Win), sounds.playEffect(Role_LvUp), sounds.playEffect(Scene_Wind)].map(loaded))
  sounds.stopAllMusicWhenSettlement()
  expect(heard()).toEqual(['win 0.7'])
  // Unloading clears the track's instance id, so resuming has nothing to continue and plays the
  // track from its beginning.
  sounds.uncacheAll()
  sounds.resumeMusic()
  expect(heard()).toEqual(['town 0.4'])
})

it('a role says another line each time, and nothing after it has left the screen', async () => {
  // Always picks the last line. When that was also said last, the choice wraps round to the first,
  // hence the greeting after the cheer. A change of role forgets the last line.
  vi.spyOn(Math, 'random').mockReturnValue(0.99)
  const { log } = client.ports.audio
  for (const [i, skin] of [10101, 10102, 10101, 10201].entries()) {
    SkinSoundMgr.inst.playSound(skin, 100)
    await client.tester.until(() => log.length > i)
    expect(heard()).toHaveLength(1)
  }
  SkinSoundMgr.inst.playSound(30101, 500)
  pass(400)
  // Comes 100 ms before the line is due and clears its timer, so the log gets no fifth entry.
  SkinSoundMgr.inst.stopSound()
  await client.tester.wait(1000)
  expect([log.map(({ clip }) => clip), client.errors]).toEqual([['cheer', 'greeting', 'cheer', 'cheer'], []])
})

// In a browser distance counts: 10 * 0.8 / √400 = 0.4, all of it in the ear on that side. Phones
// only pan, so that ear keeps the full 0.8.
it.each([
  ['browser', 0.4],
  ['android', 0.8],
  ['ios', 0.8],
] as const)('lets a sound at the side be heard on that side, its volume counted once: %s', async (place, loudness) => {
  const item = await loaded(sounds.playEffect(Scene_Wind))
  // The spy stays in place from row to row, so the calls of the row before are dropped.
  const channels = vi.spyOn(audio, 'setChannelVolumes').mockClear()
  vi.spyOn(OpenTarnApi, 'getApkVersion').mockReturnValue('1.2')
  Object.assign(client.ports.facts, { isNative: place !== 'browser', os: place === 'ios' ? 'ios' : 'android' })
  item.setGlobalVolume(0.8)
  for (const x of [400, -400]) item.set3DVolume({ x: 0, y: 0 }, { x, y: 0 })
  // The ears are factors of the instance's volume. For the browser 0.5 * 0.8 gives 0.4; a factor
  // that still contained the volume would count it twice.
  expect(channels.mock.calls.map(([, ...ears]) => ears.map((ear) => ear * item.getVolume()))).toEqual([
    [0, loudness],
    [loudness, 0],
  ])
})
