/*
 * Lists the players of a room, with head, sex and short name, from the users in the start
 * parameters. The rows are objects of a class registered for the package's row component, and each
 * fills itself from one user. Its button opens that player's card for a manager.
 */
import { isMe } from '#common/users'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { UserInfo } from '#models/vo/UserInfo'
import type { GmParams } from '#modules/GmModule/GmWindow'
import { GmWindow } from '#modules/GmModule/GmWindow'
import { openManagedCard } from '#modules/GmModule/tools/measures'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { shortNameOf } from '#widgets/features/profile/playerName'
import { showSex } from '#widgets/features/social/players'
import { WithFrames } from '#widgets/features/social/WithFrames'
import { selectPage } from '#widgets/selectPage'

class GmRoomItem extends WithFrames(MyFuiComponent) {
  private headPos!: FuiComponent
  private txtName!: FuiTextField
  private btnMenu!: FuiButton

  setItemData(user: UserInfo): void {
    this.showHead(this.headPos, user)
    selectPage(this, 'audienceC', 0)
    showSex(this, user.sex, 'sexC')
    this.txtName.text = shortNameOf(user)
    // A manager can't take measures against oneself, so one's own row has no button.
    this.btnMenu.visible = !isMe(user.userID)
    // No report stands behind this choice, so the card is opened without a report id.
    this.btnMenu.onClick(() => openManagedCard(user.userID))
  }
}

export class GmRoomListWin extends GmWindow {
  private roomList!: FuiList
  private txtRoomID!: FuiTextField

  protected override initComponents(): void {
    // Must happen before the first row is created, because otherwise the row would be a plain
    // component without setItemData.
    this.registerComponent('RoomItem', GmRoomItem)
  }

  override onStartUp({ userInfoList = [] }: GmParams): void {
    this.txtRoomID.text = ''
    // Removes the rows that are in the list already, so that it holds only the given users.
    // Without any users it stays empty.
    this.roomList.removeChildren(0, -1, true)
    for (const user of userInfoList) this.roomList.addChild(this.createObject<GmRoomItem>('RoomItem')!).setItemData(user)
  }

  @Click('btnBack')
  onBack(): void {
    this.close()
  }
}
