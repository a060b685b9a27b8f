/*
 * Draws the tips of an item in the middle of a holder and lays one light over each row that a
 * level can open. The lights stay hidden until `showLights` compares the old level with the new
 * one. Item updates redraw the tips, and the lights are placed again afterwards, because their
 * position is derived from that of the tips.
 */
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { EquipLeveUp } from '#session/handlers/ItemHandler'
import { ItemTips } from '#widgets/cells/ItemTips'

/**
 * Without `data` the piece is shown and no row lights up.
 */
export interface EquipUpOpenParams {
  data?: Pick<EquipLeveUp, 'oldLevel' | 'newLevel'>
  itemInfo: ItemInfo
}

/** The level that opens each row of entries. */
const ROW_LEVELS = [4, 5]

/** Shows a piece that has just gained entries, and lights them up. */
export class EquipUpWindow extends MyModuleWindow {
  private itemTipsPos!: FuiComponent
  declare private tips: ItemTips
  declare private lights: FuiComponent[]
  private item: ItemInfo | undefined = undefined

  protected override initView(): void {
    super.initView()
    this.itemTipsPos.touchable = false
    this.tips = this.itemTipsPos.addChild(FuiPackage.create(UIDefine.commui, 'ItemTips', ItemTips)!)
    // Added after the tips, so the lights are drawn above them.
    this.lights = ROW_LEVELS.map(() => this.itemTipsPos.addChild(this.createObject<FuiComponent>('ItemAniCom')!))
  }

  override onStartUp({ data, itemInfo }: EquipUpOpenParams): void {
    this.item = itemInfo
    this.showTips()
    for (const light of this.lights) light.visible = false
    if (data) this.scheduleOnce(() => this.showLights(data.oldLevel, data.newLevel))
  }

  private showTips(): void {
    const { tips, itemTipsPos: place } = this
    if (!this.item) return
    tips.initView(this.item)
    // The size has to be settled first, because the next line centres the tips by their width and
    // height.
    tips.ensureSize()
    tips.setPosition((place.width - tips.width) / 2, (place.height - tips.height) / 2)
  }

  /** The piece may reach its new level only after the level was announced. */
  $ITEM_DATA_UPDATE(): void {
    this.showTips()
    this.scheduleOnce(() => this.placeLights())
  }

  private placeLights(): void {
    const { x, y, attachPos } = this.tips
    const entries = FuiUtil.findChildRecursive<FuiList>(this.tips, 'propList')?.children ?? []
    // The spacing is measured on the first two entries: at y 10 and 40 it is 30, so the second
    // light lies 30 below the first. With fewer than two entries it is 0.
    const distance = entries.length > 1 ? entries[1].y - entries[0].y : 0
    for (const [row, light] of this.lights.entries()) light.setPosition(x, y + attachPos.y + distance * row)
  }

  private showLights(oldLevel: number, newLevel: number): void {
    this.placeLights()
    for (const [row, light] of this.lights.entries()) {
      // Lights the rows whose level was passed just now: from 3 to 4 the first, from 4 to 5 the
      // second, from 3 to 5 both.
      light.visible = oldLevel < ROW_LEVELS[row] && ROW_LEVELS[row] <= newLevel
      light.getTransition('t0').play()
    }
    SoundMgr.instance.playEffect(SoundEnum.ENTRY_CLEAR)
  }

  @Click('bg')
  onBackground(): void {
    ModuleMgr.closeModule(UIDefine.EquipUp)
  }
}
