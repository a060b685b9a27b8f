import type { AttributeComp } from '#battle/comps/AttributeComp'
import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { isPlaying } from '#battle/context/player'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { AimingButton } from '#battle/hud/controls/aim/AimingButton'
import type { BattleCircleBarUI } from '#battle/hud/controls/bars/BattleCircleBarUI'
import { createScript } from '#battle/hud/controls/pieces/touchControls'
import { BattleMiscMgr } from '#battle/hud/panel/BattleMiscMgr'
import type { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'
import type { JoystickData } from '#battle/hud/panel/joystick/stick'
import type { CastExData } from '#battle/scripts/cast/BaseCast'
import { BaseCast } from '#battle/scripts/cast/BaseCast'
import type { BaseSkillPromptScript } from '#battle/scripts/skillPrompt/BaseSkillPromptScript'
import { passedTime } from '#common/BattleTime'
import { BundleDefine } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { RawTouch } from '#platform/engine/input'
import { stopTweensOf } from '#platform/engine/tween'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { listOf } from '#tables/listOf'
import { CommConfig } from '#tables/readers/CommConfig'
import type { SkillTypeData } from '#tables/readers/SkillConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import { selectPage } from '#widgets/selectPage'
import type { BaseSkillTipsUI } from '#widgets/skills/BaseSkillTipsUI'

export enum SkillLook {
  ready,
  unavailable,
  /** The cast waits for the server's answer. */
  sent,
}

const GROW_SECONDS = 0.35
/** The tips overlap the button's corner by this much. */
const TIPS_OVERLAP = 30

/** A skill's button. It decides nothing about the skill: its cast script checks, aims and sends. */
export abstract class BattleBaseSkillItem extends AimingButton {
  protected m_pInfo: BattleSkillInfo | null = null
  protected m_pBaseCastSrpit: BaseCast | null = null
  private m_pSkillPromptScript: BaseSkillPromptScript | null = null
  private m_pBattleSkillTips: BaseSkillTipsUI | null = null
  /** The finger has opened the tips of a skill that couldn't be used. It doesn't mean to cast, also if the skill is ready when it lifts. */
  private isReading = false
  /** Its pages are those of `SkillLook`. */
  protected look!: FuiController
  /** Shows the time that is left to use the skill's next stage. */
  protected stageRing!: BattleCircleBarUI

  setData(info: BattleSkillInfo | null | undefined, exData: CastExData | null, entity: CoreEntity | null): void {
    this.releaseScripts()
    this.m_pInfo = info ?? null
    this.look.selectedIndex = SkillLook.ready
    selectPage(this, 'num', 0)
    this.setVisible(!!info)
    if (!info) return
    const { castClientScripts: cell, needJoystick, nextSkillIdList } = info.skillTypeData
    this.cdTxt.field.visible = info.isCd
    this.m_pBaseCastSrpit = cell ? createScript<BaseCast>(cell, 'BattleBaseSkillItem/createCastScript/') : new BaseCast()
    this.m_pBaseCastSrpit.initData(info, cell?.param ?? null, exData, entity, this)
    this.createPromptScript(info)
    if (needJoystick || listOf(nextSkillIdList).some((id) => SkillConfig.inst.getTypeData(id, false)?.needJoystick)) this.createJoystick()
  }

  resetSkill(): void {
    this.setData(null, null, null)
  }

  /** Ends a long press and closes its tips, for example when the player starts to watch others. */
  changeUIType(): void {
    this.longPress.end()
    if (this.m_pBattleSkillTips?.isShowing) this.m_pBattleSkillTips.hide()
    this.m_pBattleSkillTips = null
  }

  /** Plays the animation in which the icon grows. */
  setPlayShow(): void {
    const box = this.m_pBox
    stopTweensOf(box)
    box.alpha = 0
    box.setScale(0, 0)
    CombatApi.scope.tween(box).to(GROW_SECONDS, { alpha: 1 }, { easing: 'linear' }).start()
    CombatApi.scope.tween(box).to(GROW_SECONDS, { scaleX: 1, scaleY: 1 }, { easing: 'backOut' }).start()
  }

  ecsUpdate(attributes: AttributeComp, elapsed: number): void {
    const skill = this.m_pInfo
    if (!skill) return
    this.updateTips(skill, elapsed)
    if (skill.status === 0) this.updateFirstStage(skill, attributes)
    else if (skill.startTime !== 0) this.updateLaterStage(skill)
    selectPage(this, 'forbid', !this.cdTxt.field.visible && skill.isForbided.value)
    selectPage(this, 'cancel', skill.skillTypeData.singingShowCancel && skill.isInPreAction)
    this.updateExtras(skill, attributes)
    this.m_pBaseCastSrpit?.OnEcsUpdate(elapsed)
    this.m_pSkillPromptScript?.update(elapsed)
  }

  override dispose(): void {
    if (!this.isDisposed) this.releaseScripts()
    super.dispose()
  }

  // --- its look

  /** What only one camp's buttons show. */
  protected abstract updateExtras(skill: BattleSkillInfo, attributes: AttributeComp): void

  protected get isForbidden(): boolean {
    return this.getController('forbid').selectedIndex === 1
  }

  protected updateFirstStage(skill: BattleSkillInfo, _attributes: AttributeComp): void {
    const left = skill.endTime - passedTime()
    const text = this.cdTxt.field
    this.stageRing.showFill(0)
    this.showIcon(skill.skillTypeData)
    if (left > 0 && !text.visible) this.playEffect('startCd')
    if (left <= 0 && text.visible && this.look.selectedIndex === SkillLook.unavailable) this.playCooledDown(skill)
    text.visible = left > 0
    if (left > 0) this.cdTxt.showSeconds(left)
    this.look.selectedIndex = left > 0 ? SkillLook.unavailable : readyLook(skill)
  }

  protected playCooledDown(_skill: BattleSkillInfo): void {
    this.playEffect('cdMc')
  }

  /** A design may have the effect hidden until it plays. */
  protected playEffect(name: string): void {
    const effect = this.findChild<FuiComponent>(name)
    if (!effect) return
    effect.visible = true
    effect.getTransition('t0').play()
  }

  private updateLaterStage({ status, startTime, nextUseEndTime, skillTypeData }: BattleSkillInfo): void {
    this.showIcon(SkillConfig.inst.getTypeData(skillTypeData.nextSkillIdList?.[status - 1], false))
    this.cdTxt.field.visible = false
    this.look.selectedIndex = SkillLook.ready
    this.stageRing.showFill(nextUseEndTime > 0 ? (nextUseEndTime - passedTime()) / (nextUseEndTime - startTime) : 0)
  }

  private showIcon(row: SkillTypeData | null): void {
    const own = this.m_pBaseCastSrpit?.iconData
    this.picture.show(own?.bundle ?? BundleDefine.SKILL, own?.url ?? row?.icon)
  }

  private updateTips(skill: BattleSkillInfo, elapsed: number): void {
    const touch = this.longPress.advance(elapsed, CommConfig.inst.battleSkillTipsTime)
    const role = CombatApi.viewEntity?.attributeComp?.roleTypeData
    if (!touch || !role || !skill.skillTypeData.isShowTips) return
    const tips = BattleMiscMgr.instance.createSkillTips(this.m_pBaseCastSrpit?.tipsSkillId || skill.skillId, role.id, touch)
    const { x, y } = this.localToGlobal()
    const { width, height } = tips.contentPane ?? tips
    tips.setPosition(x - width + TIPS_OVERLAP, y - height + TIPS_OVERLAP)
    this.m_pBattleSkillTips = tips
    // While the last cast waits for its answer, the finger has only come down early for the next stage.
    this.isReading = !skill.checkSendAble && !this.m_pBaseCastSrpit?.checkCanUse(false)
  }

  // --- touches

  protected onPress(touch: RawTouch): void {
    const script = this.m_pBaseCastSrpit
    this.isReading = false
    if (!this.m_pInfo || !script) return
    this.m_pSkillPromptScript?.OnTouch()
    this.longPress.begin(touch)
    if (!isPlaying() || this.isForbidden || this.look.selectedIndex === SkillLook.unavailable || !script.OnUserTouchBegin()) return
    this.showPressed(true)
    this.takeCancelArea(this.m_pInfo.skillTypeData.onCancelScript)
    if (!this.m_pJoystick || !script.checkNeedJoyStick()) return
    this.m_pJoystick.visible = true
    script.createUI(this.m_pUIScaleBox, this.m_pJoystick)
  }

  protected onMove(touch: RawTouch): void {
    this.longPress.move(touch)
    this.m_pBaseCastSrpit?.OnUserTouchMove()
  }

  protected onRelease(touch: RawTouch): void {
    const script = this.m_pBaseCastSrpit
    const mayCast = isPlaying() && !this.isInCancel && !this.isForbidden && !this.isReading
    if (this.isInCancel) script?.OnUserTouchEndCancle()
    const isUsed = mayCast && !!script && this.OnUserTouchEnd(script)
    if (this.m_pCancelComp?.clickItem === this) this.m_pCancelComp.onTouchEnd(touch, isUsed)
  }

  protected OnUserTouchEnd(script: BaseCast): boolean {
    return script.OnUserTouchEnd()
  }

  protected onStickBegin(data: JoystickData, joystick: MyJoystick): void {
    this.m_pBaseCastSrpit?.OnJoystickTouchBegin(data, joystick)
    this.m_pBaseCastSrpit?.arrowDefautSelectarget()
  }

  protected onStickMove(data: JoystickData, joystick: MyJoystick): void {
    this.m_pBaseCastSrpit?.OnJoystickTouchMove(data, this.isInCancel, joystick)
  }

  protected onStickEnd(): void {
    this.hideJoystick()
    this.m_pBaseCastSrpit?.removeFromParent()
    if (!this.isInCancel && isPlaying()) this.m_pBaseCastSrpit?.OnJoystickTouchEnd()
    this.releaseCancelArea()
  }

  // --- scripts

  protected createBubble(): FuiComponent {
    return this.createPromptUI(27, 29)
  }

  private createPromptScript(info: BattleSkillInfo): void {
    const cell = info.skillTypeData.promptClientScript
    if (!cell || CombatApi.battleProxy.battleType === TypeDefine.BATTLE_TYPE_GUIDEGHOST || !isPlaying(CombatApi.controlEntity)) return
    const script = createScript<BaseSkillPromptScript>(cell, 'BattleBaseSkillItem/createPromptScript/')
    if (script.OnInitData(String(cell.name), cell.param, info)) return
    script.setUI(this.createBubble())
    this.m_pSkillPromptScript = script
  }

  private releaseScripts(): void {
    this.m_pSkillPromptScript?.destory()
    this.m_pBaseCastSrpit?.disopseUI()
    this.m_pBaseCastSrpit?.destory()
    this.m_pSkillPromptScript = this.m_pBaseCastSrpit = null
    if (this.promptUI) this.promptUI.visible = false
    this.changeUIType()
    this.hideJoystick()
    this.hideCancelArea()
    this.releaseCancelArea()
    this.showPressed(false)
  }
}

function readyLook(skill: BattleSkillInfo): SkillLook {
  return skill.checkSendAble ? SkillLook.sent : SkillLook.ready
}
