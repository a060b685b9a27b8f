import { isMe } from '#common/users'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { UserInfo } from '#models/vo/UserInfo'
import type { GmParams } from '#modules/GmModule/GmWindow'
import { GmWindow } from '#modules/GmModule/GmWindow'
import { openManagedCard } from '#modules/GmModule/tools/measures'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { shortNameOf, showSex } from '#widgets/features/social/players'
import { WithFrames } from '#widgets/features/social/WithFrames'

class GmRoomItem extends WithFrames(MyFuiComponent) {
  private headPos!: FuiComponent
  private txtName!: FuiTextField
  private btnMenu!: FuiButton

  setItemData(user: UserInfo): void {
    this.showHead(this.headPos, user)
    showSex(this, user.sex, 'sexC')
    this.txtName.text = shortNameOf(user)
    this.btnMenu.visible = !isMe(user.userID)
    this.btnMenu.onClick(() => openManagedCard(user.userID))
  }
}

export class GmRoomListWin extends GmWindow {
  private roomList!: FuiList

  protected override initComponents(): void {
    this.registerComponent('RoomItem', GmRoomItem)
  }

  override onStartUp({ userInfoList = [] }: GmParams): void {
    for (const user of userInfoList) this.roomList.addChild(this.createObject<GmRoomItem>('RoomItem')!).setItemData(user)
  }
}
