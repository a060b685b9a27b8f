/*
 * Shows the name, star count and symbol of a player's grade. The symbol is created once in
 * onConstruct, and each call of setDanData refills it, so one item can serve different players.
 */
import { DISPLAY_TYPE } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { DanModel } from '#models/DanModel'
import { gradeOf } from '#modules/TvModule/live/grades'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { TvUser } from '#session/handlers/AudienceTvHandler'
import { CommHelper } from '#widgets/ranks/CommHelper'
import type { GradeStar } from '#widgets/ranks/GradeStar'

const SCALE = 0.6

/** A small badge of a player's grade. */
export class TvDanItem extends MyFuiComponent {
  private danPos!: FuiComponent
  private txtDanName!: FuiObject
  private txtStar!: FuiObject
  declare private badge: GradeStar

  override onConstruct(): void {
    super.onConstruct()
    this.danPos.setScale(SCALE, SCALE)
    this.badge = CommHelper.setGradeStar(this.danPos)
  }

  setDanData(entry: TvUser): void {
    // Every type other than free counts as dan. The stars and the table that names them must use
    // the same type.
    const display = entry.displayType === DISPLAY_TYPE.free ? DISPLAY_TYPE.free : DISPLAY_TYPE.dan
    const { kind, stars } = gradeOf(entry, entry.roleID, display)
    const info = DanModel.inst.getStarConfig(display).getInfoByStar(stars)
    this.txtDanName.text = info?.typeData.name
    // Stars without an entry in the table give no name and the text X0.
    this.txtStar.text = `X${info?.curDanStar ?? 0}`
    this.badge.setData(kind, stars, display)
  }
}
