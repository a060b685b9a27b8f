import { NodeComponent, registerClass } from '#platform/engine/NodeComponent'
import type { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import type { VideoEvent } from '#platform/ports'

/** Starts a film when it is ready and lets a tap pause it. Its player names it as `{ component: 'VideoPlayerCtrl', handler: 'onVideoPlayerEvent' }`. */
export class VideoPlayerCtrl extends NodeComponent {
  videoPlayer: VideoPlayer | null = null
  autoRepeat = false
  onComplete: (() => void) | null = null

  onVideoPlayerEvent(sender: VideoPlayer, event: VideoEvent): void {
    const player = this.videoPlayer ?? sender
    if (event === 'ready-to-play') player.play()
    else if (event === 'completed') {
      if (this.autoRepeat) player.play()
      this.onComplete?.()
    } else if (!player.fullScreen) {
      if (player.isPlaying()) player.pause()
      else player.play()
    }
  }
}

registerClass('VideoPlayerCtrl', VideoPlayerCtrl)
