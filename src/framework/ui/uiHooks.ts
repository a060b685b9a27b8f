import { alwaysFilled } from '#common/registrations'
import type { BaseWindow } from '#framework/module/BaseWindow'
import type { dialogs } from '#widgets/dialogs/dialogs'

/** Explains a skill while its icon is pressed. */
export interface SkillPanel extends BaseWindow {
  showSkillInfo(skillId: number, roleId: number, closeOnRelease: boolean, closeOnMove: boolean): void
}

/** Functions of higher floors that this one calls. Their owners put them here when their files load. */
export const uiHooks = alwaysFilled('uiHooks', {
  createSkillPanel: (): SkillPanel | null => null,

  /** The dialogs that show items and decorations. */
  dialogs: null as typeof dialogs | null,
})

/** They are loaded with the widgets, before any screen needs them. */
export function loadedDialogs(): typeof dialogs {
  if (!uiHooks.dialogs) throw new Error('the dialogs of the widgets are not loaded')
  return uiHooks.dialogs
}
