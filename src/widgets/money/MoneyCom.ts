import type { CallBackVo } from '#common/CallBackVo'
import { MoneyType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { bindToCommUi } from '#framework/load/uiClasses'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiGroup } from '#platform/ui/FuiGroup'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FunctionSwitchConfig } from '#tables/readers/FunctionSwitchConfig'
import { currencies } from '#widgets/money/currencies'
import { selectPage } from '#widgets/selectPage'

const USUAL_KINDS: readonly MoneyType[] = [MoneyType.money, MoneyType.smoney, MoneyType.emoney]

/** The bar that shows how much the player has of each currency. Its window has to call `updateMoney` after changes. */
export class MoneyCom extends FuiComponent {
  private readonly buttons = new Map<MoneyType, FuiButton>()
  private readonly callbacks = new Map<MoneyType, CallBackVo>()

  /** `fits`: the bar gets the container's size. */
  static create(container: FuiComponent, fits = true, kinds = USUAL_KINDS): MoneyCom {
    const bar = container.addChild(FuiPackage.create(UIDefine.commui, 'MoneyCom', MoneyCom)!)
    bar.init(kinds)
    if (fits) bar.setSize(container.width, container.height)
    return bar
  }

  /** If the same kinds are shown already, only their buttons are enabled again. */
  init(kinds = USUAL_KINDS): void {
    this.findChild('dummyBtn')?.dispose()
    if (kinds.length !== this.buttons.size || !kinds.every((kind) => this.buttons.has(kind))) {
      for (const button of this.buttons.values()) button.dispose()
      this.buttons.clear()
      for (const kind of kinds) this.buttons.set(kind, this.addButton(kind))
      this.ensureSize()
      this.updateMoney()
    }
    this.setChargeBtnVisible()
  }

  private addButton(kind: MoneyType): FuiButton {
    const group = this.getChild<FuiGroup>('grpItem')
    const button = this.addChild(FuiPackage.create<FuiButton>(UIDefine.commui, 'MoneyItem')!)
    button.name = kind
    selectPage(button, 'moneyType', kind)
    button.setPosition(group.x, group.y)
    button.group = group
    button.onClick(() => this.press(kind))
    return button
  }

  private press(kind: MoneyType): void {
    const callback = this.callbacks.get(kind)
    if (callback) callback.apply()
    else currencies[kind].getMore()
  }

  updateMoney(): void {
    for (const [kind, button] of this.buttons) button.title = currencies[kind].amount()
  }

  /** Without a kind, changes all buttons. Buttons for currencies that cost real money stay disabled while these purchases are switched off. */
  setChargeBtnVisible(kind?: MoneyType | null, enabled = true): void {
    for (const [its, button] of this.buttons) {
      if (!kind || kind === its) button.enabled = enabled && (its !== MoneyType.emoney || FunctionSwitchConfig.inst.enableShopRMB)
    }
  }

  /** A tap on the button calls this instead of opening the shop. */
  setChargeBtnCb(kind: MoneyType, callback: CallBackVo): void {
    this.callbacks.set(kind, callback)
  }
}

bindToCommUi(MoneyCom, 'MoneyCom')
