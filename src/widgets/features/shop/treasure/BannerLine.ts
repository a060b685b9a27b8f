import { softenQualityColors } from '#common/qualityColors'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { tagged } from '#platform/ui/text/Tagged'

export interface Win {
  broColor: number
  userName: string
  itemName: string
}

/** From green to orange, for each of the two shops. */
export const DARK_COLORS = ['#00CC00', '#00CCFF', '#CC33CC', '#FF9900']
export const LIGHT_COLORS = ['#40FF5E', '#41EBFF', '#F469FF', '#FFEF24']
for (const colors of [DARK_COLORS, LIGHT_COLORS]) softenQualityColors(colors)

const [, DEFAULT_COLOR] = DARK_COLORS

/** A line of the banner of wins. */
export abstract class BannerLine extends FuiComponent {
  /** For `broColor` 1 to 4. */
  protected abstract readonly colors: readonly string[]

  setData({ broColor, userName, itemName }: Win): void {
    const color = this.colors[broColor - 1] ?? DEFAULT_COLOR
    this.getChild('title').text = tagged`[color= #FFFFFF]${userName}[/color]幸运地获得[color= ${color}]${itemName}[/color]`
  }
}
