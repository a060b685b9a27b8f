/*
 * Filters the music table to rows that carry a preload mark and no positive `prePlay`, then works
 * through their urls in up to twelve chains that share one list. A chain pops a url, loads its
 * clip, plays it and moves on after `PLAY_MS`.
 */
import { BundleDefine } from '#common/define/Enums'
import { AudioClip } from '#platform/engine/assets/AudioClip'
import { assets } from '#platform/engine/assets/assets'
import { audio } from '#platform/engine/audio'
import { now, timers } from '#platform/engine/time'
import { MusicConfig } from '#tables/readers/MusicConfig'

const MAX_AT_ONCE = 12
/** How long each sound plays. */
const PLAY_MS = 200

/** Starts every preloaded sound, silently, and warns of those whose start takes at least `threshold` ms. */
export function testSounds(threshold: number): void {
  const urls = MusicConfig.inst.dicList.filter((row) => !(row.prePlay > 0) && (row.commPreLoad || row.itemPreLoadList || row.rolePreLoad)).map(({ url }) => url)

  assets.loadBundle(BundleDefine.MUSIC_URL, null, (_error, bundle) => {
    const next = (): void => {
      const url = urls.pop()
      if (url === undefined) return
      bundle?.load(url, AudioClip, (_failure, clip) => {
        if (clip) play(clip, url)
        else console.log(`%c音效的加载失败的的audioClip:${url}`)
        // Runs after a failed load too, so one bad url does not end its chain.
        timers.once(next, PLAY_MS)
      })
    }
    for (let i = 0; i < MAX_AT_ONCE; i++) next()
  })

  function play(clip: AudioClip, url: string): void {
    const before = now()
    const id = audio.playEffect(clip, false)
    // Covers the call to `playEffect` alone; the loading time is not in it.
    const took = now() - before
    if (took >= threshold) console.warn(`------- soundtime : ${took}     url: ${url}`)
    // The volume is set by id, which exists only once the sound has started.
    audio.setVolume(id, 0)
    timers.once(() => audio.stop(id), PLAY_MS)
  }
}
