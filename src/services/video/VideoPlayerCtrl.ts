import { Toasts } from '#framework/ui/Toasts'
import { NodeComponent, registerClass } from '#platform/engine/NodeComponent'
import type { SceneNode } from '#platform/engine/SceneNode'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import type { VideoEvent } from '#platform/ports'

/** Where a message begins to rise, and where it stops: above the films, which lie over all that is drawn and keep their last picture when they break off. */
const MESSAGE_Y = [160, 60] as const

/** Starts a film when it is ready, and lets a tap pause it, or try again if it couldn't be loaded. Its player names it as `{ component: 'VideoPlayerCtrl', handler: 'onVideoPlayerEvent' }`. */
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
    } else if (event === 'failed') Toasts.show('视频加载失败，点击重试', '', ...MESSAGE_Y)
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
