/*
 * Shows one animated skin at a time, found by id in a table and placed by the kind of card and the
 * role. The view owns the skin and frees it before showing another and when it is disposed.
 */
import type { FlowViewInMode, RoleType } from '#common/define/Enums'
import { BundleDefine } from '#common/define/Enums'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { Vec2 } from '#platform/util/geometry'
import { FlowViewConfig } from '#tables/readers/FlowViewConfig'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

/** The moving decoration that a player has chosen for his card. */
export class FlowView extends FuiComponent {
  private skin: AniDbSkin | null = null

  static create(container?: FuiComponent | null): FlowView {
    const view = new FlowView()
    container?.addChild(view)
    return view
  }

  /** Each kind of card has its own position for the decoration, which is in the table. */
  setFlowViewData(flowId: number | null | undefined, mode: FlowViewInMode, roleType: RoleType): void {
    // Comes before the lookup, so an id that is null, 0 or without a path leaves the view empty.
    this.clearFlow()
    const row = flowId ? FlowViewConfig.inst.getTypeData(flowId) : null
    if (!row?.path) return
    const skin = DBParser.instance.getDbSkin(BundleDefine.FRAME_UI, row.path)!
    skin.show()
    skin.play()
    this.skin = this.addChild(skin)
    // Missing values fall back one by one: an entry with only x = 12 gives (12, 0) at scale 1.
    const { x = 0, y = 0, s = 1 } = row[mode]?.[roleType] ?? {}
    this.setPosition(x, y)
    this.setScale(s, s)
  }

  /**
   * Call it after `setFlowViewData`, which sets the position from the table.
   */
  setFlowViewPos(position?: Vec2 | null): void {
    if (position) this.setPosition(position.x, position.y)
  }

  clearFlow(): void {
    this.skin?.free()
    this.skin = null
  }

  override dispose(): void {
    this.clearFlow()
    super.dispose()
  }
}
