/*
 * Shows a floating window whose button takes the player back to the room. The page follows the
 * room proxy, both at the start and when the owner changes, and the module closes if the player is
 * no longer in the room.
 */
import { RoomState } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isSameUser } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Debounce } from '#framework/ui/Debounce'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { closeIfOpen } from '#session/closeIfOpen'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { selectPage } from '#widgets/selectPage'

const TAP_PAUSE_MS = 2000

/**
 * The values are passed to selectPage as pages of statusC, so they have to keep the order of those
 * pages.
 */
enum Status {
  NotReady,
  Ready,
  Owner,
}

/** Floats over all windows while the player is away from a room and keeps the seat. */
export class BackRoomWindow extends MyModuleWindow {
  override _autoSize = false
  override centerDisplay = false
  override showModal = false
  private readonly taps = new Debounce(TAP_PAUSE_MS)

  override onStartUp(): void {
    // Lets the first tap after a new start count, however recent the last one was.
    this.taps.reset()
    this.$ROOM_OWNER_CHANGE()
  }

  /** The others may be waiting for their new owner. */
  $ROOM_OWNER_CHANGE(): void {
    const { userID } = GlobalValue.userInfo
    const own = MVCMgr.roomProxy.getRoomInfoByUserID(userID)
    // Scheduled and not done at once, because onStartUp calls this method too, while the window is
    // still starting.
    if (!own) this.scheduleOnce(() => ModuleMgr.closeModule(UIDefine.BackRoom))
    else if (isSameUser(MVCMgr.roomProxy.ownerID, userID)) selectPage(this, 'statusC', Status.Owner)
    else selectPage(this, 'statusC', own.status === RoomState.ready ? Status.Ready : Status.NotReady)
  }

  override show(): void {
    super.show()
    MyLayerMgr.instance.loaderLayer.addChild(this)
    FuiRoot.inst.adjustWindowLayer()
    this.$WINDOW_RESIZE()
  }

  override $WINDOW_RESIZE(): void {
    // Centres only horizontally: a screen of 1280 and a width of 200 give x 540.
    this.x = (GlobalValue.getScreenSize().width - this.width) / 2
  }

  @Click('btnMC')
  onBack(): void {
    // Taps within the pause are dropped. The other two modules are closed only in the callback of
    // backRoom.
    if (this.taps.accepts()) MatchHandler.instance.backRoom(() => closeIfOpen(UIDefine.ActivityCenter, UIDefine.TrainingGym))
  }
}
