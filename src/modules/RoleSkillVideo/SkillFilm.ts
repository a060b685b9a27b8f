import { Config } from '#common/Config'
import { ResVersionMgr } from '#framework/load/ResVersionMgr'
import { app } from '#platform/engine/App'
import type { SceneNode } from '#platform/engine/SceneNode'
import { WebView } from '#platform/engine/widgets/WebView'
import { removePlayer, repeatingPlayer } from '#services/video/VideoPlayerCtrl'

/** Plays a skill's film over a node: in the phone app with a web page of the resource host, in browsers with the engine's player. */
export class SkillFilm {
  constructor(private readonly node: SceneNode) {}

  play(movieName: string): void {
    const url = ResVersionMgr.instance.getVersionedURL(`${Config.remoteAppResUrl}skillVideo/${movieName}.mp4`)
    if (app.isNative) this.playInPage(url)
    else this.playMovieH5(url)
  }

  remove(): void {
    const view = this.node.getComponent(WebView)
    if (view) this.node.removeComponent(view)
    removePlayer(this.node)
  }

  private playInPage(url: string): void {
    const view = this.node.getComponent(WebView) ?? this.node.addComponent(WebView)
    view.url = `${Config.remoteAppResUrl}video.html?ver=${Math.random()}&url=${encodeURIComponent(url)}`
  }

  private playMovieH5(url: string): void {
    const player = repeatingPlayer(this.node)
    player.source = { url }
    player.play()
  }
}
