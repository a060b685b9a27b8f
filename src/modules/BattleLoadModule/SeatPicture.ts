import type { RoleType } from '#common/define/Enums'
import { BundleDefine, FlowViewInMode } from '#common/define/Enums'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { BattleLoadTypeDefine } from '#services/battleLoad/BattleLoadTypeDefine'
import type { LoadUser } from '#services/battleLoad/records'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { FlowView } from '#widgets/frames/FlowView'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { BOTTOM } from '#widgets/pictures/showPicture'
import { TitleIcon } from '#widgets/ranks/TitleIcon'

export function moduleBus(): LocalEventDispatcher {
  return LocalEventDispatcher.getInst(BattleLoadTypeDefine.moduleName)
}

interface Holders {
  box: FuiComponent
  flowBox: FuiComponent
  titleIcon?: FuiComponent
}

/** The figure on a seat, with its player's title and moving background. */
export class SeatPicture {
  private readonly figure: ImageLoaderCom
  private readonly flow: FlowView
  private readonly title: TitleIcon | undefined

  constructor(
    { box, flowBox, titleIcon }: Holders,
    private readonly side: RoleType,
  ) {
    this.figure = ImageLoaderCom.createLite(box)
    this.figure.setAlign(BOTTOM)
    this.flow = FlowView.create(flowBox)
    this.title = titleIcon && TitleIcon.create(titleIcon)
  }

  /** `enter` also runs when no figure can be loaded, because name and progress are shown in any case. */
  show({ roleID, skinID, useTitle, backgroundFrameID }: LoadUser, enter: () => void): void {
    this.figure.clear()
    this.title?.setData(useTitle?.id, useTitle?.lv, this.side)
    this.flow.setFlowViewData(backgroundFrameID, FlowViewInMode.matchLoad, this.side)
    const arrived = () => {
      enter()
      moduleBus().dispatchEvent(BattleLoadTypeDefine.ROLE_IMG_LOAD_COMPLETE)
    }
    const bigIcon = RoleSkinConfig.inst.getWorn(skinID, RoleConfig.inst.getTypeData(roleID))?.bigIcon
    if (bigIcon) this.figure.loadBundle(BundleDefine.SKIN_LARGE_IMG, bigIcon, arrived, enter)
    else enter()
  }

  clear(): void {
    this.figure.clear()
    this.title?.reset()
    this.flow.clearFlow()
  }
}
