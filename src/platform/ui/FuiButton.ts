import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { ColorValue, FuiObject } from '#platform/ui/FuiObject'

export type ButtonState = 'up' | 'down' | 'over' | 'selected' | 'disabled' | 'selectedDisabled'

export class FuiButton extends FuiComponent {
  title = ''
  titleColor: ColorValue = '#ffffff'
  mode: 'common' | 'check' | 'radio' = 'common'
  selected = false
  changeStateOnClick = true
  sound = ''
  soundVolumeScale = 1
  relatedController: FuiController | null = null
  relatedPageId = ''
  linkedPopup: FuiObject | null = null

  link(_controller: FuiController | null, _pageName?: string): void {}

  get buttonController(): FuiController | null {
    return this.getController('button')
  }

  setState(_state: ButtonState): void {}

  hasState(_state: ButtonState): boolean {
    return false
  }

  resetState(): void {}

  protected onPress(_event: FuiEvent): void {}

  protected onTap(_event: FuiEvent): void {}
}
