/*
 * Draws one entry of the customize list: lock state, red dot, pieces and time left. show() binds a
 * reusable item to an entry and starts its entrance, while updateView() redraws the same entry
 * from its current data. The "isLocked" controller also serves as memory, since lockOf() reads the
 * page shown before to tell that an entry was just unlocked. onFrame() runs the countdown and
 * sends a notification when it ends.
 */
import { DateUtil } from '#common/DateUtil'
import { DebugValue } from '#common/DebugValue'
import { BundleDefine, CustomizeType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { DAY_SECONDS } from '#common/durations'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { Controller } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import type { CustomizeData, EntryRow } from '#modules/Customize/CustomizeData'
import { isRandomOn } from '#modules/Customize/CustomizeData'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiRichText } from '#platform/ui/FuiRichText'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { tagged } from '#platform/ui/text/Tagged'
import { CustomizeHandler } from '#session/handlers/CustomizeHandler'
import { CountdownText } from '#widgets/features/CountdownText'
import { RedDotCom } from '#widgets/marks/RedDotCom'
import type { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** Pages of "isLocked". */
enum Lock {
  Owned,
  Locked,
  /** The player has enough pieces, or the entry's own card. */
  WithinReach,
  /**
   * Needs a page other than Owned from an earlier update, so a fresh show() can't lead to it.
   */
  JustUnlocked,
  OtherCard,
}

/** Time from the appearance of one item to that of the next. */
const ENTRANCE_DELAY_MS = 25
const HELD_COLOR = '#ffd03f'

const OWN_BUNDLES: Partial<Record<CustomizeType, string>> = {
  [CustomizeType.sticker]: BundleDefine.STICKER,
  [CustomizeType.sprayPaint]: BundleDefine.SPRAY_PAINT,
}

export function showEntryIcon(box: FuiComponent, kind: CustomizeType, { resId }: EntryRow): ImageLoaderCom {
  const bundle = OWN_BUNDLES[kind]
  // A kind with its own bundle uses resId alone as the path. The others share one bundle with a
  // folder per kind, so a moveFx entry with resId 7 gives "moveFx/7"; renaming an enum member
  // changes that path.
  return showPicture(box, bundle ?? BundleDefine.CUSTOMIZE_ICON, bundle ? resId : `${CustomizeType[kind]}/${resId}`)
}

function timeLeftText(seconds: number): string {
  // Whole days are rounded down, so two and a half days read as 2; below one day the formatted
  // time takes over.
  return seconds >= DAY_SECONDS ? `剩余${Math.floor(seconds / DAY_SECONDS)}天` : `剩余${DateUtil.formatTime(seconds, 3, true)}`
}

export class CustomizeListItem extends MyComponent(FuiButton) {
  declare customizeData: CustomizeData
  @Controller('isLocked') private lock!: FuiController
  private txtSubtitle!: FuiRichText
  private redDotBox!: FuiComponent
  private dbgTxt!: FuiTextField
  declare private dot: RedDotCom
  declare private timeLeft: CountdownText
  /** End of a limited ownership. */
  private endTime = 0

  override onConstruct(): void {
    super.onConstruct()
    this.dot = RedDotCom.create(this.redDotBox)
    this.timeLeft = new CountdownText(this.txtSubtitle, timeLeftText)
  }

  /** Shows the entry; it appears after those before it. */
  show(entry: CustomizeData, position: number): void {
    this.customizeData = entry
    // The item may come from the pool with the page of another entry. Without this reset, lockOf()
    // would take an entry that has long been owned for one just unlocked.
    this.lock.selectedIndex = Lock.Owned
    this.updateView()
    this.getTransition('show').stop()
    this.alpha = 0
    // Drops an entrance still pending from an earlier show(). The item stays invisible until its
    // own turn: position 4 starts after 100 ms.
    this.unScheduleAll()
    this.scheduleOnce(() => this.getTransition('show').play(), ENTRANCE_DELAY_MS * position)
  }

  updateView(): void {
    const { customizeData: entry } = this
    const { typeData, customizeType, ownedInfo, isOwned, materialHeld } = entry
    // While random choice is on for the kind, no entry is marked as the one in use.
    const isUsing = entry.isUsing && !isRandomOn(customizeType)
    this.title = typeData.name
    this.dbgTxt.text = entry.id
    this.lock.selectedIndex = isUsing ? Lock.Owned : this.lockOf(entry)
    this.dot.num = ownedInfo?.new ? 1 : 0
    selectPage(this, 'quality', typeData.quality)
    selectPage(this, 'isExclusive', !!typeData.specRoleId)
    selectPage(this, 'isUsing', isUsing)
    selectPage(this, 'debug', DebugValue.isDebugOnUI)
    showEntryIcon(this.getChild('icon'), customizeType, typeData)

    const pieces = StringUtil.toUbbHEX(
      tagged`${StringUtil.toUbbHEX(materialHeld, HELD_COLOR)}/${typeData.materialRequire}`,
      null,
      this.txtSubtitle.fontSize + 1,
    )
    // Pieces matter only before the entry is owned, and only if some are held and some are
    // required. With 3 of 10 the line is shown; with 0 held it stays empty.
    const hasPieces = !isOwned && materialHeld > 0 && !!typeData.materialRequire
    this.txtSubtitle.text = hasPieces ? tagged`碎片:${pieces}` : ''
    // 0 stands for no countdown: the entry isn't owned, or it has no end.
    this.endTime = (isOwned && ownedInfo?.endTime) || 0
    // Pieces and countdown share this field without a clash, as the first needs an entry that
    // isn't owned and the second one that is.
    this.txtSubtitle.visible = hasPieces || this.endTime > 0
    this.timeLeft.reset()
    // Fills in the remaining time at once instead of leaving the field empty until the next frame.
    this.onFrame()
  }

  private lockOf(entry: CustomizeData): Lock {
    // Must come before the isOwned check, which would hide it. An item on Locked whose entry
    // becomes owned for ever moves to JustUnlocked and stays there on later updates, until the
    // entry is used or show() runs. Limited ownership goes straight to Owned.
    if (entry.ownedInfo?.forever && this.lock.selectedIndex !== Lock.Owned) return Lock.JustUnlocked
    if (entry.isOwned) return Lock.Owned
    if (MVCMgr.itemProxy.getCanItemTotalAmount(entry.id) > 0) return Lock.WithinReach
    if (entry.hasCard) return Lock.OtherCard
    return entry.canCombine ? Lock.WithinReach : Lock.Locked
  }

  override onFrame(): void {
    if (!this.endTime || this.timeLeft.update(this.endTime)) return
    // Zeroed before the notification, so the following frames stop at the check above and don't
    // send it again.
    this.endTime = 0
    // The number of owned entries and the buttons of the selected one change, too.
    MVCMgr.facade.sendNotification(MainNotes.USER_HAVE_CUSTOMIZE_UPDATE)
  }

  /** Called when the entry is selected. */
  clearRedDotTip(): void {
    const { customizeType, id, ownedInfo } = this.customizeData
    if (ownedInfo?.new) CustomizeHandler.inst.clearCustomizesNew(customizeType, id)
    this.dot.num = 0
  }
}
