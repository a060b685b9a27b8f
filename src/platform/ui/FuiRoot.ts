import type { AudioClip } from '#platform/engine/assets/AudioClip'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiGraph } from '#platform/ui/FuiGraph'
import { FuiInput } from '#platform/ui/FuiInput'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiWindow } from '#platform/ui/FuiWindow'
import { uiStage } from '#platform/ui/stage'

export class FuiRoot extends FuiComponent {
  readonly input = new FuiInput(this)
  windowLayer: FuiComponent = this
  readonly modalLayer = new FuiGraph()
  volumeScale = 1

  static create(): FuiRoot {
    return new FuiRoot()
  }

  static get inst(): FuiRoot {
    return uiStage.root as FuiRoot
  }

  addOnResize(): void {}

  showWindow(_window: FuiWindow): void {}

  removeWindowNow(_window: FuiWindow): void {}

  adjustWindowLayer(): void {}

  updateModalLayer(): void {}

  togglePopup(_popup: FuiObject, _target?: FuiObject | null, _direction?: PopupDirection): void {}

  /** None: all. */
  hidePopup(_popup?: FuiObject | null): void {}

  playOnce(_clip: AudioClip, _volume = 1): void {}
}

export type PopupDirection = 'auto' | 'up' | 'down'
