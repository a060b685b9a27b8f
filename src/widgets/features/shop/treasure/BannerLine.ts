import { softenQualityColors } from '#common/qualityColors'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { tagged } from '#platform/ui/text/Tagged'

export interface Win {
  broColor: number
  userName: string
  itemName: string
}

const DEFAULT_COLOR = '#00CCFF'
// The colours of the two shops.
softenQualityColors(['#00CC00', '#00CCFF', '#CC33CC', '#FF9900'])
softenQualityColors(['#40FF5E', '#41EBFF', '#F469FF', '#FFEF24'])

/** A line of the banner of wins. */
export abstract class BannerLine extends FuiComponent {
  /** By `broColor`. */
  protected abstract readonly colors: Readonly<Record<number, string>>

  setData({ broColor, userName, itemName }: Win): void {
    const color = this.colors[broColor] ?? DEFAULT_COLOR
    this.getChild('title').text = tagged`[color= #FFFFFF]${userName}[/color]幸运地获得[color= ${color}]${itemName}[/color]`
  }
}
