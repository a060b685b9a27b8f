import { RedDotId, RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { isAllDone, trialRecord } from '#modules/AdvancedTest/progress'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

const CLICKED_KEY = 'AdvancedTestIcon_click'

/** Has a dot until its first tap, and then for rewards that are new since the last tap. It is removed when nothing is left to do. */
export class AdvancedTestIcon extends BaseModuleIconMediator {
  override listNotificationInterests(): string[] {
    return [MainNotes.USER_DATA_UPDATE]
  }

  override handleNotification(): void {
    this.evaluate()
  }

  override initView(): void {
    this.redDotId(RedDotId.AdvancedTest)
    this.evaluate()
  }

  override onIconClick(): void {
    LocalStorageMgr.instance.setLocalStorage(CLICKED_KEY, 'true')
    MVCMgr.inputCacheProxy.advancedTesWaitAward = [...trialRecord().waitAward]
    this.redDotType(RedDotType.NONE)
    super.onIconClick()
  }

  private evaluate(): void {
    const cache = MVCMgr.inputCacheProxy
    const { waitAward } = trialRecord()
    if (waitAward.length === 0) cache.advancedTesWaitAward = []
    const hasNews = waitAward.some((id) => !cache.advancedTesWaitAward.includes(id)) || !LocalStorageMgr.instance.getLocalStorage(CLICKED_KEY)
    const isOver = isAllDone()
    this.redDotType(hasNews && !isOver ? RedDotType.EXCLAM : RedDotType.NONE)
    if (isOver) this.removeIcon()
  }
}
