/*
 * Ties the life of an icon to the reward of the first day. checkCreateSkin refuses to build it
 * once that reward is claimed, and updateAct, reached from both activity callbacks, removes it if
 * the claim comes later. A tap is kept in local storage, so updateAct doesn't bring the dot back
 * afterwards.
 */
import { ActivityId, RedDotId, RedDotType } from '#common/define/Enums'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { FieldInterests } from '#models/activity/BaseActivityWindow'
import { NewPlayerTaskConfig } from '#tables/readers/NewPlayerTaskConfig'
import { BaseActivityIconMediator } from '#widgets/icons/BaseActivityIconMediator'

const CLICKED = 'NewPlayerTaskIcon_click'

/** Shown until the reward of the first day is claimed, with a red dot until the first tap. */
export class NewPlayerTaskIcon extends BaseActivityIconMediator {
  override get listFieldInterests(): FieldInterests {
    return [ActivityId.NewPlayerTasks]
  }

  override checkCreateSkin(): boolean {
    return !NewPlayerTaskConfig.inst.firstTaskHasGet()
  }

  override initView(): void {
    this.redDotId(RedDotId.NewPlayerTask)
  }

  override onSetEmptyActivityInfo(): void {
    this.updateAct()
  }

  override onSetUserActivityInfo(): void {
    this.updateAct()
  }

  updateAct(): void {
    if (NewPlayerTaskConfig.inst.firstTaskHasGet()) this.removeIcon()
    else if (!LocalStorageMgr.instance.getLocalStorage(CLICKED)) this.redDotType(RedDotType.EXCLAM)
  }

  override onIconClick(): void {
    super.onIconClick()
    // Stored under the key that updateAct tests for any truthy value; without it, the next
    // activity update would set the dot again.
    LocalStorageMgr.instance.setLocalStorage(CLICKED, 'true')
    this.redDotType(RedDotType.NONE)
  }
}
