/*
 * Puts a currency icon into a container and chooses its picture through the controller "ctrlType".
 * The container's size is copied once at creation, and no relation is added here to follow later
 * changes, so a resized container needs another setSize.
 */
import type { MoneyType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { bindToCommUi } from '#framework/load/uiClasses'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { selectPage } from '#widgets/selectPage'

export class CurrencyIcon extends FuiComponent {
  /** An icon as large as the container. */
  static create(container: FuiComponent): CurrencyIcon {
    const icon = container.addChild(FuiPackage.create(UIDefine.commui, 'CurrencyIcon', CurrencyIcon)!)
    icon.setSize(container.width, container.height)
    return icon
  }

  set moneyType(kind: `${MoneyType}`) {
    selectPage(this, 'ctrlType', kind)
  }
}

bindToCommUi(CurrencyIcon, 'CurrencyIcon')
