/*
 * Keeps the icon's visibility and red dot up to date. Changes of the user data or of the activity,
 * and the tap itself, all lead to one update, which works out both from the current state. The tap
 * is remembered in local storage, so the dot stays away after a restart.
 */
import { ActivityId, RedDotId, RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { FieldInterests } from '#models/activity/BaseActivityWindow'
import { checkActEnd } from '#modules/Trailer/announcedDay'
import { BaseActivityIconMediator } from '#widgets/icons/BaseActivityIconMediator'

const CLICKED = 'TrailerIcon_click'

/** Shown until the announced day, with a red dot until the first tap. */
export class TrailerIcon extends BaseActivityIconMediator {
  override get listFieldInterests(): FieldInterests {
    return [ActivityId.Trailer]
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.USER_DATA_UPDATE]
  }

  override checkCreateSkin(): boolean {
    // Once the day has come, the icon isn't even created.
    return !checkActEnd()
  }

  override initView(): void {
    this.redDotId(RedDotId.Trailer)
    this.update()
  }

  override handleNotification(): void {
    this.update()
  }

  override onSetUserActivityInfo(): void {
    this.update()
  }

  private update(): void {
    // The day can come while the icon exists, so it is checked again here.
    this.visible = !this.typeData.isExpired && !checkActEnd()
    this.redDotType(LocalStorageMgr.instance.getLocalStorage(CLICKED) ? RedDotType.NONE : RedDotType.EXCLAM)
  }

  override onIconClick(): void {
    super.onIconClick()
    // Has to be stored before the update, which reads it back to choose the dot.
    LocalStorageMgr.instance.setLocalStorage(CLICKED, 'true')
    this.update()
  }
}
