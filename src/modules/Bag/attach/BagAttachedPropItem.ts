import { StringUtil } from '#common/StringUtil'
import type { ItemEntry } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { tagged } from '#platform/ui/text/Tagged'
import { describeEntry } from '#widgets/features/items/equipment'
import { showPortrait } from '#widgets/features/roles/roleLooks'
import { selectPage } from '#widgets/selectPage'

export interface ActiveEntry {
  level: number
  entry: ItemEntry
}

const STAGES: Record<number, { numeral: string; color: string }> = { 4: { numeral: 'IV', color: '#AA9EED' }, 5: { numeral: 'V', color: '#FEBC49' } }
const SIZE = 20

/** An entry that the piece has gained. */
export class BagAttachedPropItem extends FuiComponent {
  initView({ level, entry }: ActiveEntry, isTips = true): void {
    const { numeral, color } = STAGES[level]
    const words = describeEntry(entry)
    const field = this.getChild<FuiTextField>('propTxt')
    field.text = words ? StringUtil.toUbbHEX(tagged`突破${numeral}级${isTips ? ',激活属性' : ''}\n${words}`, color, SIZE) : ''
    field.align = isTips ? 'left' : 'center'
    selectPage(this, 'state', !isTips)
    if (isTips) showPortrait(this.getChild('iconCom'), entry[0], 'tipSmallIcon')
  }
}
