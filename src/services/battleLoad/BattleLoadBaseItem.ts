/*
 * Keeps one seat's player and percentage and mirrors them on the "readyOk" page. Subclasses fill
 * it through `seat`, which resets everything; real progress then arrives through `setProgresNum`,
 * while for computer players a chain of one-shot timers calls that same method until 100 and then
 * notifies.
 */
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { UiTextField } from '#framework/ui/UiTextField'
import { isAI } from '#models/isAI'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { LoadUser } from '#services/battleLoad/records'
import { AI_LOAD_COMPLETE } from '#services/battleLoad/records'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { nameWithDots } from '#widgets/features/profile/playerName'
import { selectPage } from '#widgets/selectPage'

/** Pages of "readyOk". */
enum Readiness {
  LOADING,
  READY,
  EMPTY,
}

/** The part of a seat that shows how far its player has loaded. Computer players load nothing, so their progress is made up here. */
export class BattleLoadBaseItem extends MyFuiComponent {
  user: LoadUser | null = null
  progress = 0
  private processTxt!: FuiTextField

  /** null empties the seat. */
  protected seat(user: LoadUser | null): void {
    this.user = user
    this.progress = 0
    this.processTxt.text = ''
    selectPage(this, 'readyOk', user ? Readiness.LOADING : Readiness.EMPTY)
    selectPage(this, 'isMe', isMe(user?.userID))
    // Ends the chain of a computer player who sat here before; otherwise it would go on raising
    // the new player's progress.
    this.unScheduleAll()
    if (isAI(user?.userID)) this.scheduleFakeProgress()
  }

  protected showName(field: UiTextField, { userName, noble }: LoadUser, name = userName): void {
    field.color = NoblePrivilegeConfig.inst.getNameColor(noble)
    field.text = nameWithDots(name)
    void field.replaceSensitiveWord()
  }

  /** 0 shows no number. The ready mark stays once it is shown. */
  setProgresNum(percent: number): void {
    if (this.isDisposed) return
    this.progress = percent
    // Rounded down, so 99.6 shows 99% and 100% appears only together with the ready mark.
    if (percent) this.processTxt.text = `${Math.floor(percent)}%`
    if (percent >= 100) selectPage(this, 'readyOk', Readiness.READY)
  }

  private scheduleFakeProgress(): void {
    this.scheduleOnce(() => this.addFakeProgress(), 500 + randomBelow(500))
  }

  private addFakeProgress(): void {
    if (!this.user) return
    // Reached one tick after the seat shows 100, and schedules nothing more, so the notification
    // goes out once per seating.
    if (this.progress >= 100) {
      MVCMgr.facade.sendNotification(AI_LOAD_COMPLETE, { userName: this.user.userName, userID: this.user.userID, progress: 100 })
      return
    }
    // Steps of 10 to 29, so reaching 100 from 0 takes 4 to 10 ticks.
    this.setProgresNum(Math.min(100, this.progress + 10 + randomBelow(20)))
    this.scheduleFakeProgress()
  }
}

function randomBelow(limit: number): number {
  return Math.floor(limit * Math.random())
}
