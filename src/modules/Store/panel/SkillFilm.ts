import { BundleDefine } from '#common/define/Enums'
import { LoadMgr } from '#framework/load/LoadMgr'
import { Toasts } from '#framework/ui/Toasts'
import { BufferAsset } from '#platform/engine/assets/BufferAsset'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { repeatingPlayer, VideoPlayerCtrl } from '#services/share/VideoPlayerCtrl'
import { LatestRequest } from '#widgets/features/LatestRequest'

/** Repeats a skill's film in a box, which has a player only while it does. */
export class SkillFilm {
  private readonly loads = new LatestRequest()

  constructor(private readonly box: FuiComponent) {}

  play(movieName: string): void {
    const isCurrent = this.loads.begin()
    const player = repeatingPlayer(this.box.node)
    const arrived = (clip: BufferAsset) => {
      if (!isCurrent()) return
      player.source = { clip }
      player.play()
    }
    LoadMgr.getInstance().loadRes(BundleDefine.SKILL_VIDEO, movieName, BufferAsset, arrived, () => {
      if (isCurrent()) this.fail()
    })
  }

  private fail(): void {
    Toasts.show('视频加载失败')
    this.hide()
  }

  hide(): void {
    const { node } = this.box
    this.loads.cancel()
    node.getComponent(VideoPlayer)?.destroy()
    node.getComponent(VideoPlayerCtrl)?.destroy()
  }
}
