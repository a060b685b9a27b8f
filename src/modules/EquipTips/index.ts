/*
 * Registers one module that stands for four windows. The mediator picks a window by the `type` of
 * the start parameters and hands it the whole parameter object, from which the window takes the
 * fields that it needs.
 */
import { EquipTipsScreen } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { WindowClass } from '#framework/module/WindowOpening'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { EquipRuleWindow } from '#modules/EquipTips/EquipRuleWindow'
import { EquipShareWindow } from '#modules/EquipTips/EquipShareWindow'
import { EquipTipsWindow } from '#modules/EquipTips/EquipTipsWindow'
import { EquipUpgradeCardWindow } from '#modules/EquipTips/EquipUpgradeCardWindow'
import type { EquipCard } from '#widgets/features/items/EquipCard'

export interface EquipTipsOpenParams {
  /** Without one, or for any other number: the introduction. */
  type?: EquipTipsScreen
  msgWorldItem?: EquipCard
  /** The card comes from the chat. */
  chatOpen?: boolean
  /** The upgrade card that was used. */
  itemInfo?: ItemInfo
}

/**
 * Merges the parameters into the shared `StartRecords` interface under the module's name. This
 * exists for the type checker and leaves nothing at run time.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    EquipTips: EquipTipsOpenParams
  }
}

/**
 * Pairs a window class with the name of its component. A new screen needs an entry here, or it
 * falls back to the introduction.
 */
const WINDOWS: Record<number, [WindowClass, string] | undefined> = {
  [EquipTipsScreen.RULES]: [EquipRuleWindow, 'RuleUI'],
  [EquipTipsScreen.SHARE]: [EquipShareWindow, 'ShareUI'],
  [EquipTipsScreen.UPGRADE_CARD]: [EquipUpgradeCardWindow, 'EquipUpgradeCard'],
}

class EquipTipsMediator extends MyModuleMediator<EquipTipsOpenParams> {
  override startModule(params?: EquipTipsOpenParams, isPreload = false): void {
    super.startModule(params, isPreload)
    const [type, component] = WINDOWS[params?.type ?? 0] ?? [EquipTipsWindow, 'MainUI']
    // The module is reported as open when the window is ready, not when it is requested.
    this.openModuleWindow(type, component, { showLoading: true, startArgs: [params], ready: () => this.dispatchModuleOpenComplete() })
  }
}

export const register = defineModule(UIDefine.EquipTips, EquipTipsMediator)
