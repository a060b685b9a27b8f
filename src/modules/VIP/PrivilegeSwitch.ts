import { Click, Controller } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { myNoble, wornFor } from '#modules/VIP/noble'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { FrameHandler } from '#session/handlers/FrameHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { FrameConfig } from '#tables/readers/FrameConfig'
import type { NoblePrivilegeTypeData } from '#tables/readers/NoblePrivilegeConfig'
import { RequestGuard } from '#widgets/features/RequestGuard'

type Page = 'hidden' | 'shown' | 'locked'

/** A VIP decoration that is still worn shows the privilege, whatever the player has set. */
function pageOf({ id, openLevel, hideType }: NoblePrivilegeTypeData): Page {
  const { level, setUp } = myNoble()
  if (level < openLevel) return 'locked'
  return setUp & (1 << (hideType - 1)) && !wornFor(id)?.nobleLv ? 'hidden' : 'shown'
}

/** Shows or hides one privilege. */
export class PrivilegeSwitch extends MyComponent(FuiComponent) {
  /** The events of the switch, which are sent together with it. */
  static readonly LOCKED = 'locked-tapped'
  static readonly HELP = 'help-tapped'

  declare privData: NoblePrivilegeTypeData
  private btnCheck!: FuiButton
  @Controller('check', 'btnCheck') private check!: FuiController
  private readonly guard = new RequestGuard()

  setData(row: NoblePrivilegeTypeData): void {
    this.privData = row
    this.btnCheck.title = row.settingName
    this.check.selectedPage = pageOf(row)
  }

  @Click('btnCheck')
  onCheck(): void {
    if (this.check.selectedPage === 'locked') this.emit(PrivilegeSwitch.LOCKED, this)
    else this.guard.run(() => this.flip(this.check.selectedPage === 'shown'))
  }

  private async flip(hides: boolean): Promise<void> {
    const { id, hideType } = this.privData
    this.check.selectedPage = hides ? 'hidden' : 'shown'
    if (!(await isAccepted((answered) => PlayerHandler.instance.nobleSet(hideType, Number(hides), answered)))) {
      if (!this.isDisposed) this.check.selectedPage = hides ? 'shown' : 'hidden'
      return
    }
    const worn = hides ? wornFor(id) : null
    const usual = worn?.nobleLv ? FrameConfig.inst.getDefaultByType(worn.type) : undefined
    if (usual) FrameHandler.instance.setFrame(usual.id)
  }

  @Click('btnHelp')
  onHelp(): void {
    this.emit(PrivilegeSwitch.HELP, this)
  }
}
