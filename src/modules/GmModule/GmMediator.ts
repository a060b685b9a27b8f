/*
 * Decides which window a start of the module leads to. A notice for the punished player opens at
 * once from code that is already here, while a manager's page is first loaded and then looked up
 * by its tap. Each start clears the windows of the one before, and a failed load closes the
 * module.
 */
import { GmTap } from '#common/define/Enums'
import { loadScript } from '#framework/load/loadScript'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GmSealUserTipsWin, PLAYER_NOTICES } from '#modules/GmModule/GmSealUserTipsWin'
import type { GmParams } from '#modules/GmModule/GmWindow'
import { OverBattleMediator } from '#widgets/features/social/OverBattleMediator'

/** Punished players open this module too, and see the notice. The code of the managers' windows is loaded only when one of them is opened. */
export class GmMediator extends OverBattleMediator<GmParams> {
  override closeModuleWhenNoneView = false

  override startModule(params: GmParams = {}, isPreload = false): void {
    super.startModule(params, isPreload)
    this.closeWin()
    const isNotice = params.type === GmTap.sealOrBanUserTap
    if (isNotice && PLAYER_NOTICES.includes(params.subIdx ?? 0)) this.openOverBattle(GmSealUserTipsWin, 'SealUserTipsWin', true)
    else this.openTool(params).catch(() => this.closeModule())
  }

  private async openTool(params: GmParams): Promise<void> {
    const { pages } = await loadScript(() => import('#modules/GmModule/tools/pages'))
    // Loading takes time. If the module was closed or started again with other parameters
    // meanwhile, this request is out of date and must not open its window over the newer one.
    if (params !== this.startUpParams || !ModuleMgr.moduleIsOpen(this.moduleName)) return
    this.openOverBattle(...pages[params.type ?? GmTap.searchUserTap], true)
  }

  private closeWin(): void {
    this.clearOpenWindowQueue()
    // Goes through a copy, because disposing of a window may take it out of the list during the
    // loop.
    for (const window of [...this.relatedViews]) window.dispose()
  }

  override onClose(): void {
    this.closeWin()
    super.onClose()
  }
}
