import { NodeComponent, registerClass } from '#platform/engine/NodeComponent'
import type { SceneNode } from '#platform/engine/SceneNode'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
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
    } else if (event === 'clicked' && !player.fullScreen) {
      if (player.isPlaying()) player.pause()
      else player.play()
    }
  }
}

registerClass('VideoPlayerCtrl', VideoPlayerCtrl)

export function removePlayer(node: SceneNode): void {
  for (const component of [node.getComponent(VideoPlayerCtrl), node.getComponent(VideoPlayer)]) if (component) node.removeComponent(component)
}

/** The node's player, made on first use, with a control that repeats the film. */
export function repeatingPlayer(node: SceneNode): VideoPlayer {
  const known = node.getComponent(VideoPlayer)
  if (known) return known
  const player = node.addComponent(VideoPlayer)
  const control = node.addComponent(VideoPlayerCtrl)
  control.videoPlayer = player
  control.autoRepeat = true
  player.eventHandlers.push({ component: 'VideoPlayerCtrl', handler: 'onVideoPlayerEvent' })
  return player
}
