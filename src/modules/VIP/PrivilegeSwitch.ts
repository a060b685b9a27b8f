/*
 * Shows one privilege as hidden, shown or locked and sends the player's choice to the server. A
 * tap changes the page at once, and the change is taken back if the server refuses. A locked
 * privilege sends nothing and emits an event, as the help button does; the owner of the list
 * answers these events.
 */
import { hasBit } from '#common/CBitOperation'
import { Click, Controller } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { myNoble, wornFor } from '#modules/VIP/noble'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiController } from '#platform/ui/FuiController'
import { FrameHandler } from '#session/handlers/FrameHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { FrameConfig } from '#tables/readers/FrameConfig'
import type { NoblePrivilegeTypeData } from '#tables/readers/NoblePrivilegeConfig'

/** Pages of "check". */
enum SwitchPage {
  /**
   * The numbers are the page indexes of the controller, so the order must match it.
   */
  Hidden,
  Shown,
  Locked,
}

/** If the player still wears the privilege's decoration, the privilege counts as shown, whatever he has set. */
function pageOf({ id, openLevel, hideType }: NoblePrivilegeTypeData): SwitchPage {
  const { level, setUp } = myNoble()
  if (level < openLevel) return SwitchPage.Locked
  // `hideType` counts from 1 and the bits from 0, so a privilege with `hideType` 2 is looked up at
  // bit 1.
  return hasBit(setUp, hideType - 1) && !wornFor(id)?.nobleLv ? SwitchPage.Hidden : SwitchPage.Shown
}

/** Lets the player show or hide one of his privileges. */
export class PrivilegeSwitch extends MyFuiComponent {
  /** Events of the switch. Their data is the switch itself. */
  static readonly LOCKED = 'locked-tapped'
  static readonly HELP = 'help-tapped'

  declare privData: NoblePrivilegeTypeData
  private btnCheck!: FuiButton
  @Controller('check', 'btnCheck') private check!: FuiController

  setData(row: NoblePrivilegeTypeData): void {
    this.privData = row
    this.btnCheck.title = row.settingName
    this.check.selectedIndex = pageOf(row)
  }

  @Click('btnCheck')
  onCheck(): void {
    if (this.check.selectedIndex === SwitchPage.Locked) this.emit(PrivilegeSwitch.LOCKED, this)
    else this.guarded('set', () => this.setHidden(this.check.selectedIndex === SwitchPage.Shown))
  }

  private async setHidden(isHidden: boolean): Promise<void> {
    // Read before the wait, because the cell can be given another row by the time the answer
    // comes.
    const { id, hideType } = this.privData
    this.check.selectedIndex = isHidden ? SwitchPage.Hidden : SwitchPage.Shown
    if (!(await isAccepted((answered) => PlayerHandler.instance.nobleSet(hideType, Number(isHidden), answered)))) {
      if (!this.isDisposed) this.check.selectedIndex = isHidden ? SwitchPage.Shown : SwitchPage.Hidden
      return
    }
    const worn = isHidden ? wornFor(id) : null
    // Only a decoration that comes from a noble level is replaced by the default of its type; any
    // other that the player wears stays on.
    const usual = worn?.nobleLv ? FrameConfig.inst.getDefaultByType(worn.type) : undefined
    if (usual) FrameHandler.instance.setFrame(usual.id)
  }

  @Click('btnHelp')
  onHelp(): void {
    this.emit(PrivilegeSwitch.HELP, this)
  }
}
