/*
 * Polls the battle state on every update and shows or hides the beginner hints to match, so no
 * hint needs an event of its own to disappear. setRole comes first, because without a role update
 * does nothing. Contacts only fill the list of downed teammates, and update weeds it out before it
 * decides on the rescue hint. The rescue hint and the text bubble are handled in every kind of
 * battle, while the finger and the run guide are left alone in the human tutorial. How often the
 * run guide has been shown is read from local storage.
 */
import type { AttributeComp } from '#battle/comps/AttributeComp'
import type { Contact } from '#battle/comps/Contacts'
import { isHumanGuide } from '#battle/context/battleKind'
import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntityType } from '#battle/define/EntityType'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { createBubble } from '#battle/hud/controls/aim/AimingButton'
import type { OpenBoxBtn } from '#battle/hud/controls/buttons/OpenBoxBtn'
import type { RunBtn } from '#battle/hud/controls/buttons/RunBtn'
import { isDownedMate } from '#battle/hud/controls/human/CentreActions'
import { hasKeyFor } from '#battle/hud/controls/human/openingRules'
import { Candidates, ContactWatch } from '#battle/hud/controls/pieces/Reach'
import type { BattleRunGuideCom } from '#battle/hud/notices/novice/BattleRunGuideCom'
import { RunGuide, runGuideKeys } from '#battle/hud/notices/novice/BattleRunGuideCom'
import { onTouches } from '#battle/hud/pieces/touches'
import { passedTime } from '#common/BattleTime'
import { GameModeID, GradeSubType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { CommConfig } from '#tables/readers/CommConfig'
import { Star2Config } from '#tables/readers/Star2Config'
import { FingerTip } from '#widgets/marks/FingerTip'

/** Share of the whole stamina. */
const LOW_POWER = 0.4

/** What the human panel tells new players: when to run, whom to rescue, which coffer to open. */
export class NoviceHints {
  private role: RoleEntity | null = null
  private readonly downedMates = new Candidates()
  private readonly contacts = new ContactWatch(this)
  private runPrompt: FuiComponent | undefined
  private runGuide: BattleRunGuideCom | null = null
  private finger: FingerTip | undefined
  private readonly guideKeys = runGuideKeys()

  constructor(
    private readonly panel: FuiComponent,
    private readonly runBtn: RunBtn,
    private readonly openBoxBtn: OpenBoxBtn,
  ) {}

  setRole(role: RoleEntity | null): void {
    this.contacts.clear()
    this.downedMates.clear()
    // The guide is dropped with the old role, and showRunGuide builds a new one when it is next
    // needed. The text bubble and the finger stay and are adjusted by later updates.
    this.runGuide?.dispose()
    this.runGuide = null
    this.role = role
    const grade = Star2Config.inst.getDataByStar(freeModeStats().humanStar)
    // The role is already stored here, so leaving early costs only the rescue hint. An unset
    // canRescure counts as allowed, and so does a star count for which no grade is found.
    if (!role || CombatApi.battleProxy.instanceTypeData?.canRescure === false || (grade && grade.bigID !== GradeSubType.QingTong)) return
    this.contacts.add(role, CombatDefine.EVENT_USER_RESCUE_PROMPT, this.OnRescurPromptCollide, this.OnRescuLeaveCollide, CombatDefine.TYPE_COLLIDE)
  }

  update(): void {
    if (!this.role) return
    this.updateCurePrompt(this.role)
    this.updatePrompt(this.role.attributeComp)
    if (isHumanGuide()) return
    this.updateFingerTip()
    if (needsRunGuide()) this.updateRunGuide()
  }

  private OnRescurPromptCollide(contacts: Contact[]): void {
    for (const { entity } of contacts) if (this.role && isDownedMate(this.role, entity)) this.downedMates.add(entity)
  }

  private OnRescuLeaveCollide(contacts: Contact[]): void {
    this.downedMates.removeAll(contacts)
  }

  private updateCurePrompt(role: RoleEntity): void {
    const mates = this.downedMates.list
    // A mate can be rescued or die while still on the list, so each one is tested again. Going
    // from the end keeps a removal from shifting those still to be checked.
    for (let i = mates.length - 1; i >= 0; i--) if (!isDownedMate(role, mates[i])) this.downedMates.remove(mates[i])
    CombatApi.hud(EcsDefine.HUD_MISC_UI)?.showCureMc(mates.length > 0 && !role.attributeComp.rescueUserId, Number(role.statusComp.isVisible))
  }

  private updatePrompt({ runPromptDesc: words }: AttributeComp): void {
    // The bubble is built when the first words arrive and then reused. Empty words only hide it.
    if (words && !this.runPrompt) {
      this.runPrompt = this.panel.addChild(createBubble('runPromptUI'))
      this.runPrompt.setPosition(475, 145)
      onTouches(this.runPrompt, this, this.promptUITouch)
    }
    if (!this.runPrompt) return
    this.runPrompt.visible = !!words
    this.runPrompt.getChild('txt').text = words
  }

  private promptUITouch(): void {
    if (!this.role?.attributeComp?.runPromptDesc) return
    LocalStorageMgr.instance.setRunPrompt(String(CombatApi.battleProxy.battleID))
    // Clearing the words is enough to close the bubble, because the next updatePrompt hides it. It
    // also makes a second touch return early.
    this.role.attributeComp.runPromptDesc = ''
  }

  private updateFingerTip(): void {
    const { entity, x, y, width, height } = this.openBoxBtn
    const coffer = entity?.type === EntityType.CofferBox ? entity.boxComp : undefined
    if (coffer && !coffer.isOpening && hasKeyFor(coffer) && hasFewStars()) {
      // The finger is created once and keeps the place worked out then, the middle of the button.
      // With x at 600 and a width of 91 that is 600 + 45 = 645.
      this.finger ??= FingerTip.create(this.panel, x + Math.floor(width / 2), y + Math.floor(height / 2))
      return
    }
    this.finger?.remove()
    this.finger = undefined
  }

  private updateRunGuide(): void {
    const guide = this.runGuide
    const isHeld = this.runBtn.userHandle
    if (isHeld) guide?.goRun()
    else if (guide?.guideIndex === RunGuide.Stop && guide.visible && !guide.onSchedule) guide.stopRun()
    const stamina = CombatApi.viewEntity?.attributeComp
    // The stamina is that of the viewed entity, which is looked up separately from the role. A
    // visible text bubble holds back new guides, but the one on show has already had its goRun or
    // stopRun above.
    if (!stamina || this.runPrompt?.visible) return
    const { power, maxPower } = stamina
    // Rounded down and compared strictly: with a maximum of 101 the limit is 40, so 39 is low and
    // 40 is not.
    const isLow = power < Math.floor(LOW_POWER * maxPower)
    if (power >= maxPower && this.timesShown(RunGuide.Run) < CommConfig.inst.runGuideTimes) {
      // Without the hasRunGuide test, full stamina would start the same hint again on every
      // update.
      if (!guide?.hasRunGuide) this.showRunGuide(RunGuide.Run)
    } else if (isHeld && isLow && this.timesShown(RunGuide.Stop) < CommConfig.inst.stopGuideTimes) this.showRunGuide(RunGuide.Stop)
  }

  private timesShown(guide: RunGuide): number {
    return LocalStorageMgr.instance.getRunGuideTimes(this.guideKeys[guide])
  }

  private showRunGuide(guide: RunGuide): void {
    if (!this.runGuide) {
      this.runGuide = createBattleUi<BattleRunGuideCom>('BattleRunGuideCom')
      // Added invisible, so that nothing shows before setShowType has chosen the hint. If no guide
      // could be created, the next call tries again.
      if (this.runGuide) this.panel.addChild(this.runGuide).visible = false
    }
    this.runGuide?.setShowType(guide)
  }
}

function freeModeStats() {
  return GlobalValue.userInfo.getModeData(GameModeID.free)
}

function hasFewStars(): boolean {
  const { humanStar } = freeModeStats()
  // Both ends of the range belong to it.
  return humanStar >= CombatDefine.SHOW_OPEN_COFFER_TIP_STAR_RANGE[0] && humanStar <= CombatDefine.SHOW_OPEN_COFFER_TIP_STAR_RANGE[1]
}

function needsRunGuide(): boolean {
  const isPlayedMatch = CombatApi.battleProxy.mode === GameModeID.match5v1 && !RecordPlayer.inst.isWatchRecord && passedTime() > 0
  // The limit itself still counts: with a runGuideCnt of 3, a player with 3 games gets the guide
  // and one with 4 does not.
  return isPlayedMatch && freeModeStats().humanGameCnt <= CommConfig.inst.runGuideCnt
}
