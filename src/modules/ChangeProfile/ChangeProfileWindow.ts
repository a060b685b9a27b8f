import { GlobalValue } from '#common/GlobalValue'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import { ProfileHeadIcon } from '#modules/ChangeProfile/ProfileHeadIcon'
import { isAccepted } from '#net/reply'
import type { FuiList } from '#platform/ui/FuiList'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { AvatarTypeData } from '#tables/readers/AvatarConfig'
import { AvatarConfig } from '#tables/readers/AvatarConfig'
import { Latest } from '#widgets/features/Latest'

/** The avatars that the player may use; a tap puts one on. */
export class ChangeProfileWindow extends MyModuleWindow {
  override _autoSize = false
  private headList!: FuiList

  private _rows: AvatarTypeData[] = []
  /** The address of the one that was chosen last, which the server may not know yet. */
  private _chosen = ''
  private readonly _latest = new Latest()

  protected override initComponents(): void {
    this.registerComponent('HeadIcon', ProfileHeadIcon)
  }

  protected override initEvent(): void {
    this.headList.itemRenderer = (index, cell) => (cell as ProfileHeadIcon).setHeadData(this._rows[index])
    this.headList.onItemClick(this._onChoice, this)
  }

  override onStartUp(): void {
    this._rows = AvatarConfig.inst.getAvatarList()
    this.headList.numItems = this._rows.length
    this._selectOwn()
    if (this._rows.length > 0) this.headList.scrollToView(0)
  }

  private _selectOwn(): void {
    this._chosen = GlobalValue.userInfo.avatar
    this.headList.selectedIndex = this._rows.findIndex(({ avatar }) => avatar === this._chosen)
  }

  private _onChoice({ url }: ProfileHeadIcon): void {
    if (url === this._chosen) return
    this._chosen = url
    const isCurrent = this._latest.begin()
    PlayerHandler.instance.cmdChangeAvatar(url, (reply) => {
      if (isAccepted(reply)) Toasts.show('头像更换成功')
      else if (isCurrent() && !this.isDisposed) this._selectOwn()
    })
  }
}
