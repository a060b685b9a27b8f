import { BundleDefine, RoleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { StartRecord } from '#framework/module/startRecords'
import type { RoleLevelUpData } from '#models/RoleProxy'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { SoundMgr } from '#services/sound/SoundMgr'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { AT_ORIGIN, RoleFigure } from '#widgets/features/roles/RoleFigure'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { showPicture, TOP_LEFT } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** In ms from the opening: when the fanfares are played, and when a tap can close the popup. */
interface Timing {
  fanfares: readonly number[]
  closesFrom: number
}

/** The same times for the popups that also announce something else. */
export const LONG_TIMING: Timing = { fanfares: [500, 2500], closesFrom: 4000 }

/** Announces the new level of a role. */
export class RoleLevelImproveWindow extends MyModuleWindow {
  protected readonly timing: Timing = { fanfares: [500], closesFrom: 2000 }
  declare protected rise: RoleLevelUpData
  private nameBox!: FuiComponent
  private figure: RoleFigure | undefined = undefined
  private canClose = false
  override fullScreen = true

  protected override initView(): void {
    super.initView()
    const figureBox = this.getChildRecursive<FuiComponent>('dbBox')
    this.figure = new RoleFigure(figureBox, AT_ORIGIN)
    figureBox.touchable = this.nameBox.touchable = false
  }

  override onStartUp(rise: RoleLevelUpData): void {
    const { level, type = RoleType.HUMAN, typeData, useSkinID } = rise.info
    // The popup may still be closing for the one before.
    this.reset()
    this.rise = rise
    selectPage(this, 'roleTypeC', type)
    this.fillItem('levelUpItem', { txtBigLevel: rise.oldInfo.level, txtCurLevel: level, txtNewLevel: level })
    this.figure?.show(useSkinID)
    showPicture(this.nameBox, BundleDefine.ROLE_RECOMM_DESC, `${typeData.nameRes}_n`, TOP_LEFT)

    SoundMgr.instance.playEffect(SoundEnum.MODEL_OPEN2)
    for (const time of this.timing.fanfares) this.scheduleOnce(() => SoundMgr.instance.playEffect(SoundEnum.ROLE_LEVEL_UP), time)
    this.scheduleOnce(() => {
      this.canClose = true
    }, this.timing.closesFrom)
  }

  /** One of the boxes beside the figure: its numbers by the names of their texts. */
  protected fillItem(name: string, numbers: Record<string, number | undefined>): void {
    const item = this.getChildRecursive<FuiComponent>(name)
    item.touchable = false
    selectPage(item, 'roleTypeC', this.rise.info.type ?? RoleType.HUMAN)
    for (const [text, value] of Object.entries(numbers)) item.getChild(text).text = value
  }

  /** Closes the popup for another module. A player in a room leaves its page, but stays a member. */
  protected leaveFor<Id extends string>(target: Id, params: StartRecord<Id>): void {
    const isInRoom = ModuleMgr.moduleIsOpen(UIDefine.RoomModule)
    this.touchable = false
    ModuleMgr.syncOpenModule(target, true, params).syncCloseModule(UIDefine.RoleLevelImprovement)
    if (isInRoom) MatchHandler.instance.pauseRoom(() => ModuleMgr.closeModule(UIDefine.RoomModule))
  }

  @Click('bgCom')
  onBackground(event: FuiEvent): void {
    event.stopPropagation()
    if (this.canClose) ModuleMgr.closeModule(UIDefine.RoleLevelImprovement)
  }

  override onHide(): void {
    this.reset()
    super.onHide()
  }

  private reset(): void {
    this.canClose = false
    this.touchable = true
    this.unScheduleAll()
    this.figure?.free()
    ImageLoaderCom.inside(this.nameBox).clear()
  }

  protected override removeEvent(): void {
    this.figure?.free()
  }
}
