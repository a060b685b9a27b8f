/*
 * Shows the player's VIP level with a progress bar, and opens the VIP screen on a tap. showUserVip
 * reads the user's record anew at each call, picks one of three states, and lets showProgress work
 * out the numbers in just one of them.
 */
import { BundleDefine, FixType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { NobleLevelUpExpConfig } from '#tables/readers/NobleLevelUpExpConfig'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

const TOP_LEVEL = 10

/** Pages of the controller "full". */
enum ProgressState {
  InProgress,
  Top,
  Dropped,
}

/** The player's VIP level and the way to the next one. A tap opens the VIP screen. */
export class StoreVipCom extends MyFuiComponent {
  private vipIcon!: FuiComponent
  private labLevel!: FuiObject
  private labEmoney!: FuiObject
  private labNextLevel!: FuiObject
  private labDownLevel!: FuiObject
  private progress!: FuiProgressBar

  override onConstruct(): void {
    super.onConstruct()
    this.showUserVip()
  }

  showUserVip(): void {
    const { level = 0, exp = 0, hisLevel = 0 } = GlobalValue.userInfo.noble ?? {}
    // Level 0 has no picture of its own here and borrows that of level 1, "1_b".
    showPicture(this.vipIcon, BundleDefine.VIP_ICON, `${Math.max(level, 1)}_b`).setFixed(FixType.FIX_HEIGHT)
    this.labLevel.text = level
    this.labDownLevel.text = hisLevel
    // A drop comes before all else: level 3 after an earlier 5 is Dropped, while level 10 with no
    // higher past is Top.
    const progressState = hisLevel > level ? ProgressState.Dropped : level < TOP_LEVEL ? ProgressState.InProgress : ProgressState.Top
    selectPage(this, 'full', progressState)
    if (progressState === ProgressState.InProgress) this.showProgress(level, exp)
    else this.progress.value = 100
  }

  private showProgress(level: number, exp: number): void {
    // A level without a row counts as 0 experience.
    const [from, to] = [level, level + 1].map((one) => NobleLevelUpExpConfig.inst.getTypeData(one)?.levelUpExp ?? 0)
    // Experience is a running total, so the start of the level is taken off. With levels at 100
    // and 300, 150 points fill 25 percent and leave 150 to go.
    this.progress.value = (100 * (exp - from)) / (to - from)
    this.labEmoney.text = to - exp
    this.labNextLevel.text = level + 1
  }

  @Click()
  openVip(): void {
    ModuleMgr.openModule(UIDefine.VIP, true)
  }
}
