import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { FuiObject } from '#platform/ui/FuiObject'
import { registerKind } from '#platform/ui/kinds'

export class FuiMovieClip extends FuiObject {
  frames: SpriteFrame[] | null = null
  /** Seconds. */
  interval = 0
  /** There and back. */
  swing = false
  /** Seconds. */
  repeatDelay = 0
  playing = true
  frame = 0

  /** `end` -1: the last frame; `times` 0: endless. */
  playFrames(_start = 0, _end = -1, _times = 1, _onEnd: (() => void) | null = null): void {}
}

registerKind('movieClip', FuiMovieClip)
