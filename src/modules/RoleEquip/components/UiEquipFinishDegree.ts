import { EquipTipsScreen } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { OldRoleInfo } from '#models/RoleProxy'
import type { RoleInfo } from '#models/vo/RoleInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { SoundMgr } from '#services/sound/SoundMgr'
import { cardOfRole } from '#widgets/features/items/EquipCard'
import { CountUp } from '#widgets/features/results/CountUp'

const COUNT_SECONDS = 1

/** Shows the score of the role's equipment, with a button for sharing it. */
export class UiEquipFinishDegree {
  private readonly countUp = new CountUp()
  private role: RoleInfo | undefined = undefined
  private target = 0

  constructor(private readonly view: FuiComponent) {
    view.getChild('btnShare').onClick(() => this.onShare())
  }

  /** Does nothing if the text is already counting up to this score. */
  setFinishDegreeData(role: RoleInfo): void {
    if (role === this.role && role.equipsValue === this.target) return
    this.role = role
    this.count(role.equipsValue ?? 0, role.equipsValue ?? 0)
  }

  updateFinishDegreeData({ equipsValue }: RoleInfo, old: OldRoleInfo, isAnimated: boolean): void {
    const rises = isAnimated && equipsValue > old.equipsValue
    if (rises) SoundMgr.instance.playEffect(SoundEnum.DEGREE_UP)
    this.count(rises ? old.equipsValue : equipsValue, equipsValue)
  }

  private count(from: number, to: number): void {
    this.target = to
    this.countUp.run(from < to ? COUNT_SECONDS : 0, (share) => {
      this.score.text = String(Math.floor(from + (to - from) * share))
    })
  }

  private get score(): FuiComponent {
    return this.view.getChild<FuiLoader>('finishDegree').component!
  }

  private onShare(): void {
    if (this.role) ModuleMgr.openModule(UIDefine.EquipTips, false, { type: EquipTipsScreen.SHARE, msgWorldItem: cardOfRole(this.role) })
  }

  stop(): void {
    this.countUp.stop()
  }
}
