/*
 * Shows one reward with its progress and the button that fits its state. `setData` stores the
 * table row and has to run before everything else; `updateState` then reads the current progress
 * and selects a page of "state". That page also serves as the row's record of its state: `page`
 * and `isClaimable` read it back, and the window sorts by them. Entries without `jump` are claimed
 * from here, the others lead to another screen.
 */
import { LogId, LogType } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { fingerSpot } from '#framework/module/fingerSpot'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { entries, pageOf, RowPage } from '#modules/RewardGuide/entries'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { Tagged } from '#platform/ui/text/Tagged'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { RewardGuideTypeData } from '#tables/readers/RewardGuideConfig'
import { RewardGuideConfig } from '#tables/readers/RewardGuideConfig'
import { FingerTip } from '#widgets/marks/FingerTip'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

const PICTURE_BUNDLE = 'rewardGuideImg'

export class RewardGuideItem extends MyFuiComponent {
  declare typeData: RewardGuideTypeData
  private comIcon!: FuiComponent
  private comTitle!: FuiComponent
  private txtTitle!: FuiObject
  private txtContent!: FuiObject
  private progress!: FuiProgressBar
  private btnGet!: FuiButton
  private finger: FingerTip | undefined = undefined

  get page(): RowPage {
    // The index is used as a `RowPage` directly, so the enum must keep the order of the
    // controller's pages.
    return this.getController('state').selectedIndex
  }

  get isClaimable(): boolean {
    return this.page === RowPage.CLAIM_HERE || this.page === RowPage.CLAIM_ELSEWHERE
  }

  setData(row: RewardGuideTypeData): void {
    this.typeData = row
    showPicture(this.comIcon, PICTURE_BUNDLE, row.icon)
    showPicture(this.comTitle, PICTURE_BUNDLE, row.textIcon)
    this.txtTitle.text = Tagged.of(StringUtil.replaceWrapLine(row.title))
  }

  updateState(): void {
    const { id, btn, content, content0 } = this.typeData
    const state = RewardGuideConfig.inst.getState(id)
    const isPlain = !!entries[id]?.isPlain
    // Progress beyond the goal is shown as the goal: 7 of 5 becomes "5/5".
    const shown = Math.min(state.progressValue, state.progressMax)
    this.progress.visible = !isPlain
    this.progress.max = state.progressMax
    this.progress.value = shown
    // Plain rows and rows without any progress show `content0`. Otherwise the first "%s" in
    // `content` becomes the progress, such as "3/5".
    this.txtContent.text = Tagged.of(isPlain || shown === 0 ? content0 : content.replace('%s', `${shown}/${state.progressMax}`))
    selectPage(this, 'state', pageOf(state, btn))
  }

  showHand(isShown: boolean): void {
    if (this.finger) this.finger.visible = isShown
    // Cancels a placement that is still pending. Otherwise a row that loses the hand before the
    // next frame would get a new finger after all.
    this.unschedule(this.placeHand, this)
    // In the next frame the list has moved the row to its place.
    if (isShown) this.scheduleOnce(this.placeHand, 0, this)
  }

  private placeHand(): void {
    // Not inside the button, which is hidden in rows whose reward is claimed elsewhere.
    this.finger ??= FingerTip.create(this)
    // The finger is a child of the row, so its spot is needed in the row's coordinates.
    const { x, y } = fingerSpot(this.btnGet, this)
    this.finger.setPosition(x, y)
  }

  @Click('btnGet')
  onGet(): void {
    const { id } = this.typeData
    const entry = entries[id]
    // Rewards with a `jump` are claimed on another screen, and an id without an entry does
    // nothing.
    if (!entry || entry.jump) return
    void this.guarded(`claim ${id}`, async () => {
      // Logged before the request, so refused claims are in the log as well.
      CMD.instance.operlog(LogId.Log_3801, LogType.OutBattle, [entry.logWord])
      const isGiven = await isAccepted((answered) => PlayerHandler.instance.rewardGuideHandle(id, answered))
      // Marks the row at once, without waiting for new player data. The next `updateState` selects
      // the page from the table's state again.
      if (isGiven && !this.isDisposed) selectPage(this, 'state', RowPage.CLAIMED)
    })
  }

  @Click('btnGoGet')
  @Click('btnLook')
  onJump(): void {
    const entry = entries[this.typeData.id]
    // Only a result of exactly false means that the jump failed and isn't logged. A jump that
    // returns nothing or a promise counts as done.
    if (entry?.jump && entry.jump(this.typeData) !== false) CMD.instance.operlog(LogId.Log_3803, LogType.OutBattle, [entry.logWord])
  }
}
