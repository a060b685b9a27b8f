/*
 * Lists the privileges with a switch for each and answers the switches' events. The rows are
 * chosen and the listeners attached in `initView`; a start only hides the tip and refreshes the
 * list. A tap on a locked switch puts the tip beside it, and a tap on the help button opens a
 * detail page.
 */
import { Privilege } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { DetailWindow } from '#modules/VIP/DetailWindow'
import { PrivilegeSwitch } from '#modules/VIP/PrivilegeSwitch'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import type { NoblePrivilegeTypeData } from '#tables/readers/NoblePrivilegeConfig'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { fillList } from '#widgets/features/offers/fillList'

/**
 * Keyed by privilege id, with the names of the package items that `DetailWindow` shows. For an id
 * without an entry, `showHelp` opens nothing.
 */
const HELP_PAGES: Partial<Record<number, string>> = {
  [Privilege.CHAT_COLOR]: 'DetailChatColor',
  [Privilege.BARRAGE_COLOR]: 'DetailBarrageColor',
  [Privilege.SYMBOL]: 'DetailSign',
  [Privilege.NAME_COLOR]: 'DetailNameColor',
  [Privilege.BUBBLE]: 'DetailChatFrame',
  [Privilege.LIKE]: 'DetailZan',
}
/** In a switch: where its tip is shown. */
const TIP_POSITION = [172, 20] as const

/** Lists the privileges that the player can hide from others. */
export class SettingWindow extends MyModuleWindow {
  protected override frameOptions = { showClose: true }
  private lstSetting!: FuiList
  private comTipPage!: FuiComponent
  private comTip!: FuiObject
  private txtTip!: FuiObject
  declare private rows: readonly NoblePrivilegeTypeData[]

  protected override initComponents(): void {
    this.registerComponent('settingCheckItem', PrivilegeSwitch)
  }

  protected override initView(): void {
    super.initView()
    // A `settingSort` of 0 keeps a privilege out of the list. `filter` returns a new array, so
    // sorting it leaves the table's own order alone.
    this.rows = NoblePrivilegeConfig.inst.dicList.filter((row) => row.settingSort).sort((a, b) => a.settingSort - b.settingSort)
    fillList(this.lstSetting, 'VIP/settingCheckItem', this.rows, (cell: PrivilegeSwitch, row) => cell.setData(row))
    for (const cell of this.lstSetting.children) {
      cell.on(PrivilegeSwitch.LOCKED, this.showDisableTip, this)
      cell.on(PrivilegeSwitch.HELP, this.showHelp, this)
    }
  }

  override onStartUp(): void {
    this.hideTip()
    // Level and `setUp` can have changed since the last opening, and a switch reads them for its
    // page only in `setData`.
    this.lstSetting.refresh()
  }

  showDisableTip(cell: PrivilegeSwitch): void {
    // The switch and the tip have different parents, so the point goes through global coordinates.
    const point = cell.localToGlobal(...TIP_POSITION)
    const { x, y } = this.comTipPage.globalToLocal(point.x, point.y)
    this.comTip.setPosition(x, y)
    this.txtTip.text = Tagged.of(cell.privData.tip.replace(/<br\/?>/g, '\n'))
    this.comTipPage.visible = true
  }

  @Click('comTipPage')
  hideTip(): void {
    this.comTipPage.visible = false
  }

  showHelp({ privData }: PrivilegeSwitch): void {
    const page = HELP_PAGES[privData.id]
    if (page) this.moduleMediator.openModuleWindow(DetailWindow, page, { showLoading: true })
  }
}
