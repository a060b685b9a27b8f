/*
 * Shows a bonus as an icon and an amount, for tabs and task rows alike.
 */
import { MoneyType } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { Activity40TypeData } from '#tables/readers/Activity40Config'
import { CurrencyIcon } from '#widgets/money/CurrencyIcon'

/** A task's one currency in the children "currencyBox" and "txtAmount". */
export function showBonus(view: FuiComponent, { bonus }: Activity40TypeData, prefix = ''): void {
  // Only the last entry counts; an empty or missing bonus shows 0 of the ordinary money.
  const [currency, amount] = Object.entries(bonus ?? {}).at(-1) ?? [MoneyType.money, 0]
  const holder = view.getChild<FuiComponent>('currencyBox')
  // Views are filled again on each refresh, so an icon already there is reused instead of stacking
  // another on it.
  const icon = holder.children.find((child) => child instanceof CurrencyIcon) ?? CurrencyIcon.create(holder)
  icon.moneyType = currency as MoneyType
  view.getChild('txtAmount').text = `${prefix}${amount}`
}
