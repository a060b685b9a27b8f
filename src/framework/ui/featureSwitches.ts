import type { FUNCTION_SWITCH } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Toasts } from '#framework/ui/Toasts'

export const UNDER_MAINTENANCE = '功能正在维护升级中，敬请谅解'

/** Whether game managers have switched the feature off. */
export function isSwitchedOff(feature: FUNCTION_SWITCH): boolean {
  return !!GlobalValue.userInfo.gmFunctionSwitch[feature]
}

/** If the feature is switched off, shows a toast and returns true. */
export function showIfSwitchedOff(feature: FUNCTION_SWITCH): boolean {
  if (isSwitchedOff(feature)) Toasts.show(UNDER_MAINTENANCE)
  return isSwitchedOff(feature)
}
