/*
 * Lets the player bind a phone through the channel and then collect a reward from the server. The
 * channel's answers choose the `state` page.
 */
import { ChannelFun } from '#common/ChannelFun'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { isAccepted } from '#net/reply'
import type { FuiList } from '#platform/ui/FuiList'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import { CommConfig } from '#tables/readers/CommConfig'
import { RewardRow } from '#widgets/features/RewardRow'
import { selectPage } from '#widgets/selectPage'

const CELL_SCALE = 0.85

/** The channel binds the phone; the server gives the reward. */
export class BindPhoneWindow extends MyModuleWindow {
  override _autoSize = false
  protected override frameOptions = { showClose: true }
  private lstBonus!: FuiList

  protected override initView(): void {
    super.initView()
    // A missing table entry at any step gives an empty row of rewards.
    const bonus = CommConfig.inst.getTypeData('mobileBindingReward')?.list?.bonus
    new RewardRow(this.lstBonus, CELL_SCALE).show(RewardUtil.analysisBonus(bonus) ?? [])
  }

  override onStartUp(): void {
    // A channel without this function is never asked, and the page stays as it is.
    ChannelFun.hasBindPhone?.((isBound) => this.showBound(isBound))
  }

  private showBound(isBound: boolean): void {
    // The answer may come after the window has been disposed.
    if (!this.isDisposed) selectPage(this, 'state', isBound)
  }

  @Click('btnBind')
  onBind(): void {
    ChannelFun.bindPhone?.((code) => {
      // Any code but 0 leaves the page unchanged.
      if (code === 0) this.showBound(true)
    })
  }

  @Click('btnGet')
  onGet(): void {
    void this.closeAfter('reward', () => isAccepted((answered) => PlayerHandler.instance.mobileBindingReward(answered)))
  }
}
