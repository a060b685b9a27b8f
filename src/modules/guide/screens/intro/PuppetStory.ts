/*
 * Loads three skeleton layers and a piece of music, then plays them together in the story's box.
 * The constructor fills and starts a task queue whose callback is play(), and the end of the front
 * layer's animation leads to the stage's ended(). Disposal may come at any point between, so
 * play() and the delayed end both check isOver.
 */
import { BundleDefine } from '#common/define/Enums'
import { TaskQueueHelper } from '#common/TaskQueueHelper'
import { LoadMgr } from '#framework/load/LoadMgr'
import type { Story, StoryView } from '#modules/guide/screens/intro/Story'
import { PingMgr } from '#net/PingMgr'
import { AudioClip } from '#platform/engine/assets/AudioClip'
import { timers } from '#platform/engine/time'
import type { AudioItem } from '#services/sound/AudioItem'
import { SoundMgr } from '#services/sound/SoundMgr'
import { retryUntilLoaded } from '#session/guide/retryLoading'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { ON_ANI_PLAY_COMPLETE } from '#widgets/skins/AniDbSkin'
import { DBAssetLoader } from '#widgets/skins/DBAssetLoader'
import { DBParser } from '#widgets/skins/DBParser'

/** From the back to the front; the story is over when the last one is. */
const LAYERS = ['video/video3', 'video/video2', 'video/video1']
const MUSIC = { id: 125, asset: 'Guide25' }
const STAGE = { width: 1280, height: 720 }

/** The story as three skeletons over each other, for phone browsers that would take a film out of the page. */
export class PuppetStory implements Story {
  private readonly loaders: DBAssetLoader[] = []
  private layers: AniDbSkin[] = []
  private music: AudioItem | undefined
  private isOver = false

  constructor(private readonly stage: StoryView) {
    const queue = new TaskQueueHelper(() => this.play())
    // A task is finished only through `done`. A failed layer goes back to retryUntilLoaded, while
    // the music passes `done` for failure too and so is never retried.
    const add = (task: string, load: (done: () => void, failed: () => void) => void) =>
      queue.addTask(() => retryUntilLoaded((failed) => load(() => queue.finishTask(task), failed)), 1, task, 25)
    for (const path of LAYERS) {
      const loader = new DBAssetLoader()
      loader.expectsPreload = false
      this.loaders.push(loader)
      add(path, (done, failed) => loader.load(BundleDefine.GUIDE, path, done, failed))
    }
    // The story can do without its music.
    add(MUSIC.asset, (done) => LoadMgr.getInstance().loadRes(BundleDefine.MUSIC_URL, MUSIC.asset, AudioClip, done, done))
    queue.start()
  }

  canEnd(): boolean {
    // Unlike the film, it can be skipped while it is still loading or without a connection.
    return true
  }

  dispose(): void {
    // Loads under way may still complete the queue later; play() then returns before it creates
    // anything.
    this.isOver = true
    this.music?.stopAllEffect()
    // splice(0) empties the list as it hands out the items, so a second dispose() finds nothing to
    // release.
    for (const layer of this.layers.splice(0)) layer.dispose()
    for (const loader of this.loaders.splice(0)) loader.destroy()
  }

  private play(): void {
    if (this.isOver) return
    const { view, box } = this.stage
    PingMgr.instance.startPingCollect()
    // Centres the stage without scaling: a view of 1600 x 720 gives (160, 0). A narrower view
    // gives a negative x, so both sides are cut equally.
    box.setPosition((view.width - STAGE.width) / 2, (view.height - STAGE.height) / 2)
    // A path without a skin is left out instead of leaving a gap in the list.
    this.layers = LAYERS.flatMap((path) => DBParser.instance.getDbSkin(BundleDefine.GUIDE, path) ?? [])
    for (const layer of this.layers) {
      box.addChild(layer).setPosition(STAGE.width / 2, STAGE.height / 2)
      layer.show()
      layer.play('newAnimation', 1)
    }
    // A moment later, because the skeleton is still being updated.
    this.layers.at(-1)?.node.once(ON_ANI_PLAY_COMPLETE, () =>
      timers.once(() => {
        if (!this.isOver) this.stage.ended()
      }),
    )
    this.music = SoundMgr.instance.playEffect(MUSIC.id, { cache: false })
  }
}
