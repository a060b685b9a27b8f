import { FuiComponent } from '#platform/ui/FuiComponent'
import type { TitleType } from '#platform/ui/FuiProgressBar'

export class FuiSlider extends FuiComponent {
  min = 0
  max = 100
  value = 0
  titleType: TitleType = 'percent'
  wholeNumbers = false
  changeOnClick = true
  reverse = false
}
