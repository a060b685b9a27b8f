import { FuiComponent } from '#platform/ui/FuiComponent'
import type { ColorValue } from '#platform/ui/FuiObject'

export class FuiLabel extends FuiComponent {
  title = ''
  titleColor: ColorValue = '#ffffff'
}
