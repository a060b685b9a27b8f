import type { RoleType } from '#common/define/Enums'
import { BundleDefine, FlowViewInMode } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { LoadUser } from '#services/battleLoad/records'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { FlowView } from '#widgets/frames/FlowView'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { BOTTOM } from '#widgets/pictures/showPicture'
import { TitleIcon } from '#widgets/ranks/TitleIcon'

/** Sent on the module's bus when the figure of a seat is loaded. */
export const ROLE_IMG_LOAD_COMPLETE = 'ROLE_IMG_LOAD_COMPLETE'

export function moduleBus(): LocalEventDispatcher {
  return LocalEventDispatcher.getInst(UIDefine.BattleLoadModule)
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
  show({ skinID, useTitle, backgroundFrameID }: LoadUser, enter: () => void): void {
    this.figure.clear()
    this.title?.setData(useTitle?.id, useTitle?.lv, this.side)
    this.flow.setFlowViewData(backgroundFrameID, FlowViewInMode.matchLoad, this.side)
    const arrived = () => {
      enter()
      moduleBus().dispatchEvent(ROLE_IMG_LOAD_COMPLETE)
    }
    const bigIcon = RoleSkinConfig.inst.getTypeData(skinID)?.bigIcon
    if (bigIcon) this.figure.loadBundle(BundleDefine.SKIN_LARGE_IMG, bigIcon, arrived, enter)
    else enter()
  }

  clear(): void {
    this.figure.clear()
    this.title?.reset()
    this.flow.clearFlow()
  }
}
