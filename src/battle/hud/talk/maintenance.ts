import { refuse } from '#battle/context/player'
import type { FUNCTION_SWITCH } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'

/** Whether the game's managers have switched the feature off. */
export function isSwitchedOff(feature: FUNCTION_SWITCH): boolean {
  return Boolean(GlobalValue.userInfo.gmFunctionSwitch[feature])
}

/** Tells the player when it is not. */
export function checkInService(feature: FUNCTION_SWITCH): boolean {
  return !isSwitchedOff(feature) || refuse('功能正在维护升级中，敬请谅解')
}
