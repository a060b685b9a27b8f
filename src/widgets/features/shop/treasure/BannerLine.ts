import { softerQualityColors } from '#common/qualityColors'
import { showColorAs } from '#platform/ui/color'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { escapeMarkup } from '#platform/ui/text/markup'

export interface Win {
  broColor: number
  userName: string
  itemName: string
}

const DEFAULT_COLOR = '#00CCFF'
/** The colours of the two shops, each from green to orange. On the screen, they are those of the four better qualities. */
const BRIGHT_COLORS = [
  ['#00CC00', '#00CCFF', '#CC33CC', '#FF9900'],
  ['#40FF5E', '#41EBFF', '#F469FF', '#FFEF24'],
]
for (const colors of BRIGHT_COLORS) {
  for (const [i, shown] of Object.values(softerQualityColors).entries()) showColorAs(colors[i], shown)
}

/** A line of the banner of wins. */
export abstract class BannerLine extends FuiComponent {
  /** By `broColor`. */
  protected abstract readonly colors: Readonly<Record<number, string>>

  setData({ broColor, userName, itemName }: Win): void {
    const color = this.colors[broColor] ?? DEFAULT_COLOR
    this.getChild('title').text = `[color= #FFFFFF]${escapeMarkup(userName)}[/color]幸运地获得[color= ${color}]${escapeMarkup(itemName)}[/color]`
  }
}
