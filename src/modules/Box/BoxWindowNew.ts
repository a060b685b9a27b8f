import { GameModeID } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import type { BoxInfo } from '#models/vo/userRecords'
import { BOX_SLOTS } from '#models/vo/userRecords'
import { BoxSlot } from '#modules/Box/BoxSlot'
import { BoxTile } from '#modules/Box/BoxTile'
import { ticketsHeld } from '#modules/Box/boxRules'
import { openBoxScreen } from '#modules/Box/openBoxScreen'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { Advertisement, ShareADConfig } from '#tables/readers/ShareADConfig'
import { ScreenWindow } from '#widgets/features/items/ScreenWindow'
import { lastCamp } from '#widgets/features/roles/roleFacts'
import { FingerTip } from '#widgets/marks/FingerTip'
import { selectPage } from '#widgets/selectPage'

/** The four slots. */
export class BoxWindowNew extends ScreenWindow {
  private lstBox!: FuiList
  private btnTip!: FuiComponent

  protected override initComponents(): void {
    this.registerComponent('boxItemNew', BoxSlot)
  }

  protected override initView(): void {
    super.initView()
    FingerTip.on(this.btnTip)
    this.lstBox.defaultItem = FuiPackage.itemUrl(UIDefine.Box, 'boxItemNew')
    // Packages may have sample rows there, made from another item.
    this.lstBox.returnAllToPool()
    this.lstBox.numItems = BOX_SLOTS
    for (const slot of this.lstBox.children) slot.on(BoxTile.SHOW_BOX, (box: BoxInfo) => openBoxScreen(this.moduleMediator, box, { showLoading: true }))
  }

  override onStartUp(): void {
    this.fill()
    MVCMgr.facade.sendNotification(MainNotes.GUIDE_GET_MODULE_UI, { ui: this.contentPane, module: UIDefine.Box })
  }

  protected fill(): void {
    const boxes = MVCMgr.userProxy.getSortedBoxInfo()
    for (const [i, slot] of (this.lstBox.children as BoxSlot[]).entries()) {
      if (boxes[i]) slot.showBox(boxes[i])
      else slot.showVacant(i === boxes.length && ShareADConfig.inst.isLeftToday(Advertisement.NewBox))
    }
    selectPage(this, 'c1', boxes.length === 0 && !ShareADConfig.inst.isLeftToday(Advertisement.SpeedUpBox))
    selectPage(this, 'ticket', ticketsHeld() > 0)
  }

  $USER_DATA_boxList = this.fill
  $USER_DATA_dayShareAd = this.fill
  $ITEM_DATA_UPDATE = this.fill

  @Click('btnBack')
  onBack(): void {
    this.closeWindow()
  }

  @Click('btnTip')
  onBattle(): void {
    CreateRoomRule.inst.openRoomWin(lastCamp(), GameModeID.free)
  }
}
