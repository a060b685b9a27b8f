/*
 * Puts a video player on the component's own node, outside full-screen mode, and sets the address
 * of its film. onConstruct creates the player, so it must run before loadVideo.
 */
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** A small film from the web. */
export class UiSkillMovieBox extends FuiComponent {
  private player!: VideoPlayer

  override onConstruct(): void {
    super.onConstruct()
    this.player = this.node.addComponent(VideoPlayer)
    this.player.fullScreen = false
  }

  loadVideo(url: string): void {
    this.player.source = { url }
  }
}
