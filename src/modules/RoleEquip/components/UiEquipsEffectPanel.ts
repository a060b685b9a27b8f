import { UIDefine } from '#common/define/UIDefine'
import type { DivDescSum } from '#models/EquipModel'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { Tagged } from '#platform/ui/text/Tagged'
import { writeColored } from '#widgets/features/items/writeColored'
import { showAttributeTile } from '#widgets/features/roles/showAttributeTile'
import { selectPageIfThere } from '#widgets/selectPage'

const [AT_CAP, BELOW_CAP] = ['#D5AD5C', '#7EA8BF']

/** Shows the sum and its maximum, if it has one. Only the unit "%" is added to the text. */
export function describeEffect({ value, maxValue, unit }: Pick<DivDescSum, 'value' | 'maxValue' | 'unit'>): { text: string; isAtCap: boolean } {
  const sign = unit === '%' ? unit : ''
  const exact = Math.round(value * 100) / 100
  const [sum, cap] = sign ? [Math.round(exact), Math.round(maxValue)] : [exact, maxValue]
  const isAtCap = cap > 0 && Math.abs(sum) >= cap
  return { text: `${Math.abs(isAtCap ? cap : sum)}${sign}${cap > 0 ? `/${cap}${sign}` : ''}`, isAtCap }
}

/** Lists the total bonuses of the role's equipment. */
export class UiEquipsEffectPanel extends FuiComponent {
  override onConstruct(): void {
    super.onConstruct()
    this.getChild<FuiList>('descList').setVirtual()
  }

  setData(sums: readonly DivDescSum[]): void {
    const list = this.getChild<FuiList>('descList')
    list.itemRenderer = (index, row: FuiComponent) => {
      const { text, isAtCap } = describeEffect(sums[index])
      const color = isAtCap ? AT_CAP : BELOW_CAP
      writeColored(row.getChild('txtDesc'), Tagged.of(sums[index].desc), color)
      writeColored(row.getChild('txtValue'), text, color)
      showAttributeTile(row, UIDefine.RoleEquip, sums[index])
    }
    list.numItems = sums.length
    selectPageIfThere(this, 'empty', sums.length === 0)
  }
}
