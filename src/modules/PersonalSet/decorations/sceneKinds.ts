/** Decorations behind a player: the moving flow and the painted scroll. */
import { BundleDefine, FixType, FlowViewInMode, FrameType, RoleType } from '#common/define/Enums'
import { DecorateBaseItem } from '#modules/PersonalSet/decorations/DecorateBaseItem'
import type { FrameInfo } from '#modules/PersonalSet/decorations/frameInfo'
import { FrameLock } from '#modules/PersonalSet/decorations/frameInfo'
import { PersonalDecorateBaseCom } from '#modules/PersonalSet/decorations/PersonalDecorateBaseCom'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FlowViewConfig } from '#tables/readers/FlowViewConfig'
import type { FrameTypeData } from '#tables/readers/FrameConfig'
import { FlowView } from '#widgets/frames/FlowView'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

export class PersonalDecorateFlowCom extends PersonalDecorateBaseCom {
  readonly kind = FrameType.Flow
  private iconFrameCom!: FuiComponent
  /**
   * Made at the first preview and kept for the later ones.
   */
  private view?: FlowView = undefined

  protected showPreview({ id }: FrameTypeData): void {
    if (!this.view || this.view.isDisposed) this.view = FlowView.create(this.iconFrameCom)
    // The flow has its own table, which is searched by the decoration's id. If it has no row,
    // undefined is passed as the id.
    this.view.setFlowViewData(FlowViewConfig.inst.getTypeData(id, false)?.id, FlowViewInMode.decorate, RoleType.HUMAN)
  }
}

export class DecorateFlowItem extends DecorateBaseItem {
  private iconFrameCom!: FuiComponent

  protected override showIcon({ icon }: FrameTypeData): void {
    showPicture(this.iconFrameCom, BundleDefine.FRAME_ICON, icon)
  }

  /**
   * Runs at each binding, so a reused cell loses the grey look of its former row. Locked and
   * Unlockable are both grey; only Owned is not.
   */
  protected override updateData(entry: FrameInfo): void {
    super.updateData(entry)
    this.showGrayItem(entry.isLocked !== FrameLock.Owned)
  }

  /**
   * Also called by UnlockEffects: a decoration just unlocked turns grey again when the effect
   * starts, and gets its colours back at the effect's `bomb` label.
   */
  override showGrayItem(on: boolean): void {
    selectPage(this, 'isGrayC', on)
  }
}

/**
 * The suffix chooses between two pictures of one scroll: an icon `a` gives `a_1` in the large view
 * and `a_0` in the cell. Rows without an icon are skipped, as the suffix alone would be no picture
 * name.
 */
function showScroll(box: FuiComponent, { icon }: FrameTypeData, suffix: string): void {
  if (icon) showPicture(box, BundleDefine.FRAME_ICON, icon + suffix).setFixed(FixType.NO_BORDER)
}

export class PersonalDecoratePaintCom extends PersonalDecorateBaseCom {
  readonly kind = FrameType.paint
  private iconCom!: FuiComponent

  protected showPreview(row: FrameTypeData): void {
    showScroll(this.iconCom, row, '_1')
  }
}

export class DecoratePaintItem extends DecorateBaseItem {
  private iconFrameCom!: FuiComponent

  protected override showIcon(row: FrameTypeData): void {
    showScroll(this.iconFrameCom, row, '_0')
  }
}
