import { FuiComponent } from '#platform/ui/FuiComponent'

export type TitleType = 'percent' | 'valueAndMax' | 'value' | 'max' | 'none'

export class FuiProgressBar extends FuiComponent {
  min = 0
  max = 100
  value = 0
  titleType: TitleType = 'percent'

  tweenValue(_to: number, _seconds: number): void {}
}
