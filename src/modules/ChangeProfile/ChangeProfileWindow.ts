/*
 * Lists the avatars and changes the player's own on a tap. Opening loads the rows and selects the
 * avatar in use. A tap stores the chosen address at once and then sends the command; a refusal
 * puts the selection back to what the user info holds.
 */
import { GlobalValue } from '#common/GlobalValue'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import { ProfileHeadIcon } from '#modules/ChangeProfile/ProfileHeadIcon'
import { isAccepted } from '#net/reply'
import type { FuiList } from '#platform/ui/FuiList'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { AvatarTypeData } from '#tables/readers/AvatarConfig'
import { AvatarConfig } from '#tables/readers/AvatarConfig'
import { LatestRequest } from '#widgets/features/LatestRequest'

/** The avatars that the player may use. A tap chooses one. */
export class ChangeProfileWindow extends MyModuleWindow {
  override _autoSize = false
  protected override frameOptions = { showClose: true }
  private headList!: FuiList

  /**
   * Must be filled before numItems is set, because the renderer reads a row by its index.
   */
  private rows: AvatarTypeData[] = []
  /** Address of the avatar that was chosen last. The server may not have accepted it yet. */
  private chosen = ''
  private readonly latest = new LatestRequest()

  protected override initComponents(): void {
    this.registerComponent('HeadIcon', ProfileHeadIcon)
  }

  protected override initEvent(): void {
    this.headList.itemRenderer = (index, cell) => (cell as ProfileHeadIcon).setHeadData(this.rows[index])
    this.headList.onItemClick(this.onChoice, this)
  }

  override onStartUp(): void {
    this.rows = AvatarConfig.inst.getAvatarList()
    this.headList.numItems = this.rows.length
    this.selectOwn()
    if (this.rows.length > 0) this.headList.scrollToView(0)
  }

  private selectOwn(): void {
    this.chosen = GlobalValue.userInfo.avatar
    // If the own avatar isn't in the list, the index is -1 and no cell is selected.
    this.headList.selectedIndex = this.rows.findIndex(({ avatar }) => avatar === this.chosen)
  }

  private onChoice({ url }: ProfileHeadIcon): void {
    if (url === this.chosen) return
    this.chosen = url
    const isCurrent = this.latest.begin()
    PlayerHandler.instance.cmdChangeAvatar(url, (reply) => {
      // A refusal resets the selection just for the newest request: after taps on A and then B, a
      // refusal of A leaves B selected. The disposal check keeps a late reply from touching a list
      // that is gone.
      if (isAccepted(reply)) Toasts.show('头像更换成功')
      else if (isCurrent() && !this.isDisposed) this.selectOwn()
    })
  }
}
