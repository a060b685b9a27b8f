import { BundleDefine } from '#common/define/Enums'
import { LoadMgr } from '#framework/load/LoadMgr'
import { Toasts } from '#framework/ui/Toasts'
import { BufferAsset } from '#platform/engine/assets/BufferAsset'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { removePlayer, repeatingPlayer } from '#services/video/VideoPlayerCtrl'
import { LatestRequest } from '#widgets/features/LatestRequest'

/** Plays a skill's film from a bundle in a box, again and again. The video player exists only while the film is shown. */
export class BundledSkillFilm {
  private readonly loading = new LatestRequest()

  constructor(private readonly box: FuiComponent) {}

  play(movieName: string): void {
    const isCurrent = this.loading.begin()
    const player = repeatingPlayer(this.box.node)
    const onLoaded = (clip: BufferAsset) => {
      if (!isCurrent()) return
      player.source = { clip }
      player.play()
    }
    LoadMgr.getInstance().loadRes(BundleDefine.SKILL_VIDEO, movieName, BufferAsset, onLoaded, () => {
      if (isCurrent()) this.fail()
    })
  }

  private fail(): void {
    Toasts.show('视频加载失败')
    this.hide()
  }

  hide(): void {
    this.loading.cancel()
    removePlayer(this.box.node)
  }
}
