import { BundleDefine } from '#common/define/enums/BundleDefine'
import { TaskQueueHelper } from '#common/TaskQueueHelper'
import { LoadMgr } from '#framework/load/LoadMgr'
import type { Story, StoryView } from '#modules/guide/screens/intro/Story'
import { PingMgr } from '#net/PingMgr'
import { AudioClip } from '#platform/engine/assets/AudioClip'
import { timers } from '#platform/engine/time'
import type { AudioItem } from '#services/sound/AudioItem'
import { SoundMgr } from '#services/sound/SoundMgr'
import { untilLoaded } from '#session/guide/untilLoaded'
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
  private readonly _loaders: DBAssetLoader[] = []
  private _layers: AniDbSkin[] = []
  private _music: AudioItem | undefined
  private _isOver = false

  constructor(private readonly _stage: StoryView) {
    const queue = new TaskQueueHelper(() => this._play())
    const add = (task: string, load: (done: () => void, failed: () => void) => void) =>
      queue.addTask(() => untilLoaded((failed) => load(() => queue.finishTask(task), failed)), 1, task, 25)
    for (const path of LAYERS) {
      const loader = new DBAssetLoader()
      loader.expectsPreload = false
      this._loaders.push(loader)
      add(path, (done, failed) => loader.load(BundleDefine.GUIDE, path, done, failed))
    }
    // The story can do without its music.
    add(MUSIC.asset, (done) => LoadMgr.getInstance().loadRes(BundleDefine.MUSIC_URL, MUSIC.asset, AudioClip, done, done))
    queue.start()
  }

  canEnd(): boolean {
    return true
  }

  dispose(): void {
    this._isOver = true
    this._music?.stopAllEffect()
    for (const layer of this._layers.splice(0)) layer.dispose()
    for (const loader of this._loaders.splice(0)) loader.destroy()
  }

  private _play(): void {
    if (this._isOver) return
    const { view, box } = this._stage
    PingMgr.instance.startPingCollect()
    box.setPosition((view.width - STAGE.width) / 2, 0)
    this._layers = LAYERS.flatMap((path) => DBParser.instance.getDbSkin(BundleDefine.GUIDE, path, 'Armature') ?? [])
    for (const layer of this._layers) {
      box.addChild(layer).setPosition(STAGE.width / 2, STAGE.height / 2)
      layer.show()
      layer.play('newAnimation', 1)
    }
    // A moment later, because the skeleton is still being updated.
    this._layers.at(-1)?.node.once(ON_ANI_PLAY_COMPLETE, () => timers.once(() => this._isOver || this._stage.ended()))
    this._music = SoundMgr.instance.playEffect(MUSIC.id, undefined, false, false)
  }
}
