/*
 * Writes the announced date into three places when the window starts, and leads to the video of
 * the new role's skills. The checkbox starts from the stored flag and is stored again when the
 * player closes the window with its button.
 */
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalDefine } from '#framework/GlobalDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { announcedDay } from '#modules/Trailer/announcedDay'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { selectPage } from '#widgets/selectPage'

const COMING_ROLE = 115

/** Announces the day on which a new role comes. Closing the module lets the next popup of the login open. */
export class TrailerWindow extends MyModuleWindow {
  override _autoSize = false
  private btnNoShow!: FuiButton
  private dateCom1!: FuiComponent
  private dateCom2!: FuiComponent
  private txtDate2!: FuiComponent

  override onStartUp(): void {
    const date = announcedDay()
    // `getMonth` counts from 0, so January needs the 1 added.
    const [month, day] = [date.getMonth() + 1, date.getDate()]
    const write = (view: FuiComponent, monthName: string, dayName: string) => {
      view.getChild(monthName).text = month
      view.getChild(dayName).text = day
    }
    for (const line of [this.dateCom1, this.dateCom2]) write(line, 'txtMonth', 'txtDate')
    // This view shows the same date, but its children have other names.
    write(this.txtDate2, 'monthTxt', 'dayTxt')
    // Month and day are placed separately, depending on whether they have one digit or two: 9
    // gives true, 10 gives false.
    selectPage(this.txtDate2, 'monthPos', month < 10)
    selectPage(this.txtDate2, 'dayPos', day < 10)
    this.btnNoShow.selected = !!GlobalDefine.getFrontDayFlag(FrontIndexDefine.trailerIndex)
  }

  @Click('btnSkill')
  onSkill(): void {
    ModuleMgr.openModule(UIDefine.RoleSkillVideo, false, { roleID: COMING_ROLE })
  }

  @Click('btnClose')
  onClose(): void {
    // Written on every close by this button, as 1 or 0, so removing the tick also clears an
    // earlier choice. The checkbox is read before the window goes.
    PlayerHandler.instance.setFrontDayIndex(FrontIndexDefine.trailerIndex, Number(this.btnNoShow.selected))
    this.closeWindow()
  }
}
