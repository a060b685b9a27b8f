import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { ContactWatch } from '#battle/hud/controls/pieces/Reach'
import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { TimerId } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { CommConfig } from '#tables/readers/CommConfig'
import { selectPage } from '#widgets/selectPage'

/** Pages of "ctrlType". */
export enum RunGuide {
  Run,
  Stop,
}

/** Keys under which it is stored how often this player has seen each guide. */
export const runGuideKeys = () => [RunGuide.Run, RunGuide.Stop].map((guide) => `${GlobalValue.userInfo.uid}_${guide}`)

/** Teaches the player to run, and to stop before the stamina is used up. */
export class BattleRunGuideCom extends FuiComponent {
  guideIndex = -1
  /** Whether the guide to running has been shown in this battle. */
  hasRunGuide = false
  private closeTimer: TimerId = 0
  private readonly contacts = new ContactWatch(this)
  private readonly guideKeys = runGuideKeys()

  override onConstruct(): void {
    super.onConstruct()
    this.visible = false
    const hero = CombatApi.controlEntity
    if (hero) this.contacts.add(hero, CombatDefine.EVENT_USER_DANGER_WARNING, this.onDanger, () => {})
  }

  /** Whether the guide is about to close. */
  get onSchedule(): boolean {
    return this.closeTimer !== 0
  }

  setShowType(index: number): void {
    if (this.visible) return
    this.visible = true
    this.guideIndex = index
    selectPage(this, 'ctrlType', index)
    if (index !== RunGuide.Run) return
    this.hasRunGuide = true
    this.closeIn(CommConfig.inst.runGuideTime)
  }

  goRun(): void {
    if (LocalStorageMgr.instance.getRunGuideTimes(this.guideKeys[RunGuide.Run]) >= CommConfig.inst.runGuideTimes) return
    LocalStorageMgr.instance.setRunGuide(this.guideKeys[RunGuide.Run])
    if (this.guideIndex === RunGuide.Run) this.visible = false
  }

  stopRun(): void {
    if (this.guideIndex !== RunGuide.Stop) return
    this.closeIn(CommConfig.inst.stopGuideTime)
    LocalStorageMgr.instance.setRunGuide(this.guideKeys[RunGuide.Stop])
  }

  clearData(): void {
    this.contacts.clear()
    CombatApi.scope.cancel(this.closeTimer)
    this.closeTimer = 0
  }

  override dispose(): void {
    this.clearData()
    super.dispose()
  }

  /** With a ghost near, nobody should be told to stop. */
  private onDanger(): void {
    if (this.guideIndex === RunGuide.Stop) this.visible = false
  }

  /** Closes whichever guide is shown at that time. */
  private closeIn(seconds: number): void {
    this.closeTimer ||= CombatApi.scope.once(() => {
      this.closeTimer = 0
      this.visible = false
    }, seconds * 1000)
  }
}

bindToBattleUi(BattleRunGuideCom, BATTLE_UI, 'BattleRunGuideCom')
