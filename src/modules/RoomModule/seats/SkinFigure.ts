import type { FlowViewInMode } from '#common/define/Enums'
import { BundleDefine } from '#common/define/Enums'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { campOf } from '#modules/RoomModule/roomActions'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { RoleFigure } from '#widgets/features/roles/RoleFigure'
import { FlowView } from '#widgets/frames/FlowView'
import { PictureSlot } from '#widgets/pictures/PictureSlot'
import { scaleHolder } from '#widgets/scaleHolder'

/** Where a figure stands. */
export interface FigureHolders {
  still: FuiComponent
  moving: FuiComponent
  flow: FuiComponent
}

/** The holders in the child "dbBox" of a seat. */
export function holdersOnSeat(seat: FuiComponent, movingScale = 0.85): FigureHolders {
  const box = FuiUtil.getChildRecursive<FuiComponent>(seat, 'dbBox')
  const holders = { still: box.getChild<FuiComponent>('box'), moving: box.getChild<FuiComponent>('pos'), flow: box.getChild<FuiComponent>('flowBox') }
  scaleHolder(holders.still, 0.8, 0.5, 0.5)
  scaleHolder(holders.moving, movingScale)
  return holders
}

/** A member's skin with the decoration behind it. */
export class SkinFigure {
  private readonly still: PictureSlot
  private readonly figure: RoleFigure
  private readonly flow: FlowView
  /** 0: none. */
  private skinID = 0

  constructor({ still, moving, flow }: FigureHolders) {
    this.still = new PictureSlot(still)
    this.figure = new RoleFigure(moving, { x: 0, y: 0 })
    this.flow = FlowView.create(flow)
  }

  /** Without skin and role in the tables, the figure doesn't change. */
  show(member: RoomMemberVo, mode: FlowViewInMode): void {
    const row = RoleSkinConfig.inst.getWorn(member.skinID, member.typeData)
    if (row && row.id !== this.skinID) this.showSkin(row)
    this.flow.setFlowViewData(member.backgroundFrameID, mode, campOf(member))
  }

  private showSkin({ id, dynamic, bigIcon }: RoleSkinTypeData): void {
    this.clear()
    this.skinID = id
    if (dynamic) this.figure.show(id)
    else this.still.load(BundleDefine.SKIN_LARGE_IMG, bigIcon)
  }

  clear(): void {
    this.still.clear()
    this.flow.clearFlow()
    this.figure.free()
    this.skinID = 0
  }
}
