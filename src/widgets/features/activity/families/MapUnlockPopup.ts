/*
 * Fills its reward list from the activity's args on opening, and claims that reward with a tap on
 * the button, closing once the request is through.
 */
import { above } from '#common/above'
import { SoundEnum } from '#common/define/SoundEnum'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { activityArgs } from '#models/activity/activityStates'
import type { FuiList } from '#platform/ui/FuiList'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import { RewardRow } from '#widgets/features/RewardRow'

/** Reminds of the reward for a map that has opened. It closes when the server has answered, even after a refusal. */
export class MapUnlockPopup extends MyModuleWindow {
  private lstReward!: FuiList
  /**
   * Kept from the start record, because the tap that claims comes later; 0 until then.
   */
  private activityId = 0

  override onStartUp({ activityId }: { activityId: number }): void {
    this.activityId = activityId
    new RewardRow(this.lstReward).show(RewardUtil.analysisBonus(activityArgs(activityId).bonus))
    above.SoundMgr?.instance.playEffect(SoundEnum.NEW_MAP_POPUP)
  }

  @Click('btnGet')
  onGet(): void {
    const { activityId } = this
    void this.closeAfter(`reward ${activityId}`, async () => {
      // The answer isn't looked at: `true` is returned whatever it says, which lets `closeAfter`
      // close the window.
      await ActivityHandler.instance.getReward(activityId, {})
      return true
    })
  }
}
