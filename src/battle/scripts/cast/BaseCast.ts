import type { AttributeComp } from '#battle/comps/AttributeComp'
import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import type { PositionComp } from '#battle/comps/PositionComp'
import { createArrow, showOnHero } from '#battle/context/arrows'
import { isHumanGuide } from '#battle/context/battleKind'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath, radianOfArrow } from '#battle/context/CombatMath'
import { refuse } from '#battle/context/player'
import { getSkillArrowBySkin } from '#battle/context/variants'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CastRequest } from '#battle/define/requests'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { BattleAreaCircleComp } from '#battle/hud/controls/aim/BattleAreaCircleComp'
import type { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'
import type { JoystickData } from '#battle/hud/panel/joystick/stick'
import { placeOfMark, targetOfMark } from '#battle/scripts/aimTargets'
import { passedTime } from '#common/BattleTime'
import { GlobalValue } from '#common/GlobalValue'
import { Toasts } from '#framework/ui/Toasts'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged } from '#platform/ui/text/Tagged'
import type { Vec2 } from '#platform/util/geometry'
import type { SkillTypeData } from '#tables/readers/SkillConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import { selectPage } from '#widgets/selectPage'

/** A picture of a bundle. */
export interface IconData {
  bundle: string
  url: string
}

/** Data of the button at the top that casts this skill on an effect. */
export interface CastExData {
  effectUid?: Id
  title?: string
}

/** The width of the aiming stick in pixels. Its edge corresponds to the edge of the circle. */
const STICK_WIDTH = 180
/** After a tap, a skill whose wind-up can be cancelled is blocked for only this time. */
const SHORT_BLOCK_MS = 100
/** The value of `m_pInfo` before `initData` and after `destory`. */
const NOT_ATTACHED = null as never

/** Handles the input of a skill button: checks whether the skill can be used, aims and requests the cast. */
export class BaseCast<Param = unknown> {
  /** Replaces the skill's icon on the button. */
  iconData: IconData | null = null
  /** The skill that the button's tips describe, if it is another one. */
  tipsSkillId = 0
  protected m_pInfo: BattleSkillInfo = NOT_ATTACHED
  protected m_pParam: Param | null = null
  protected m_pExData: CastExData | null = null
  protected m_pEntity: CoreEntity | null = null
  protected m_pBaseItem: FuiComponent | null = null
  protected m_pSendData: Partial<CastRequest> = {}
  protected m_pSkillArrowComp: FuiComponent | null = null
  protected m_pBattleAreaCircleComp: BattleAreaCircleComp | null = null
  protected joyStickData: JoystickData | null = null
  protected m_pOldRadian = 0
  /** Whether the player has moved the stick since he touched it. */
  protected m_pJoyStickMoveFlag = false
  /** Whether the script requests the cast by itself, some time after the tap. */
  protected customSend = false
  private readonly m_pOutData = new Map<string, IconData | null>()

  initData(info: BattleSkillInfo, param: Param | null, exData: CastExData | null, entity: CoreEntity | null, button: FuiComponent | null): void {
    this.m_pInfo = info
    this.m_pParam = param
    this.m_pExData = exData
    this.m_pEntity = entity
    this.m_pBaseItem = button
  }

  getOutData(key: string): IconData | null {
    return this.m_pOutData.get(key) ?? null
  }

  setOutData(key: string, value: IconData | null): void {
    this.m_pOutData.set(key, value)
  }

  get attributeComp(): AttributeComp | undefined {
    return CombatApi.controlEntity?.attributeComp
  }

  get positionComp(): PositionComp | undefined {
    return CombatApi.controlEntity?.positionComp
  }

  // --- checks

  checkCanUse(showTips: boolean): boolean {
    const skill = this.m_pInfo
    if (GlobalValue.isAudience || !skill) return false
    if (isHumanGuide()) return refuse(showTips && '请先跟随游戏指引操作')
    if (skill.isForbided.value || skill.checkSendAble || this.attributeComp?.isDie !== false) return false
    if (skill.isCd) return refuse(showTips && '技能冷却中，请稍后使用')
    if (skill.remainTimes === 0) return refuse(showTips && '本场比赛数量已用尽')
    return this.checkHurtInfloor(showTips)
  }

  checkNeedJoyStick(): boolean {
    const skill = this.m_pInfo
    if (!skill) return false
    return (skill.status === 0 ? skill.skillTypeData : SkillConfig.inst.getTypeData(skill.nextSkillId, false))?.needJoystick ?? false
  }

  protected checkHurtInfloor(showTips: boolean): boolean {
    return !this.attributeComp?.hurtInfloor || refuse(showTips && '倒地状态无法使用技能')
  }

  protected checkUserTouchEndOther(): boolean {
    return true
  }

  protected checkJoystickTouchEndOther(): boolean {
    return true
  }

  private checkMoveBreak(row: SkillTypeData | null): boolean {
    const mover = CombatApi.controlEntity?.roleMoveComp
    return !row?.isMoveBreak || (!!mover && (!mover.isMove || refuse('操作被打断')))
  }

  private get stageRow(): SkillTypeData | null {
    const { status, nextSkillId, skillTypeData } = this.m_pInfo
    return status === 0 || nextSkillId === 0 ? skillTypeData : SkillConfig.inst.getTypeData(nextSkillId)
  }

  // --- a tap

  OnUserTouchBegin(): boolean {
    if (!this.checkCanUse(false)) return false
    this.m_pSendData = {}
    return true
  }

  OnUserTouchMove(): void {}

  /** Returns whether the tap is accepted. For an aimed skill it only shows why it can't be used. The cast is requested when the stick is released. */
  OnUserTouchEnd(): boolean {
    if (!this.checkCanUse(true) || !this.checkMoveBreak(this.stageRow) || this.checkNeedJoyStick() || !this.checkUserTouchEndOther()) return false
    if (this.customSend) return true
    const description = SkillConfig.inst.getTypeData(this.stageSkillId, false)?.clickDesc
    if (description) Toasts.show(Tagged.of(description))
    return this.UserTouchEndToServer()
  }

  OnUserTouchEndCancle(): void {}

  protected UserTouchEndToServer(): boolean {
    const skill = this.m_pInfo
    const display = CombatApi.controlEntity?.displayComp
    if (!skill || !display) return false
    if (skill.status === 0 && skill.isInPreAction) {
      if (!skill.isPreBreak) return true
      skill.sendTime = passedTime() + SHORT_BLOCK_MS
      CombatApi.link.skills.cancelPreCast(skill.skillId)
      return false
    }
    const row = SkillConfig.inst.getTypeData(this.stageSkillId, false)
    if (skill.status > 0 && !this.checkMoveBreak(row)) return false
    this.m_pSendData.skillId = this.stageSkillId
    if (row?.needRad) this.m_pSendData.radian = CombatMath.deg2Rad((-display.lerpAngle - 90) % 360)
    this.cast()
    return true
  }

  private get stageSkillId(): number {
    const { status, skillId, skillTypeData } = this.m_pInfo
    return status === 0 ? skillId : (skillTypeData.nextSkillIdList?.[status - 1] ?? 0)
  }

  /** The skill is blocked before the request leaves, so that a double tap sends one. */
  protected cast(): void {
    const skill = this.m_pInfo
    const request = this.m_pSendData as CastRequest
    // A touch while the skill is blocked is ignored, but its release may request a cast.
    this.m_pSendData = {}
    skill.sendTime = passedTime() + (skill.skillTypeData.singingShowCancel ? SHORT_BLOCK_MS : CombatDefine.CLIEN_SEND_TIME)
    CombatApi.link.skills.cast(request)
  }

  // --- aiming

  createUI(layer: FuiComponent | null, joystick: MyJoystick): void {
    this.createSkillArrowComp(layer)
    this.createSkillCirleArrowComp(layer, joystick)
  }

  OnJoystickTouchBegin(data: JoystickData, joystick: MyJoystick): void {
    this.joyStickData = data
    this.m_pJoyStickMoveFlag = false
    this.followThumb(joystick)
  }

  /** Chooses the direction until the player moves the stick. */
  arrowDefautSelectarget(): void {}

  OnJoystickTouchMove(data: JoystickData, inCancel: boolean, joystick: MyJoystick): void {
    const arrow = this.m_pSkillArrowComp
    this.joyStickData = data
    this.m_pOldRadian = data.radian
    this.m_pJoyStickMoveFlag = true
    if (arrow) arrow.rotation = data.rotation ?? arrow.rotation
    selectPage(arrow, 'c1', inCancel)
    this.followThumb(joystick)
    this.colourCircle(inCancel)
  }

  OnJoystickTouchEnd(): boolean {
    if (!this.checkCanUse(false) || !this.checkMoveBreak(this.stageRow) || !this.checkJoystickTouchEndOther()) return false
    this.m_pSendData = { ...(this.m_pInfo.castDataByTable ?? this.aim()), skillId: this.m_pInfo.skillId }
    this.cast()
    this.restArrowComp()
    return true
  }

  OnEcsUpdate(_elapsed: number): void {
    if (GlobalValue.isInSettlement && this.m_pSkillArrowComp) this.m_pSkillArrowComp.visible = false
  }

  /** Whether the skill can't be used at this place. The circle is red then. */
  protected isBarred(_place: Vec2): boolean {
    return false
  }

  protected get isMarkBarred(): boolean {
    const circle = this.m_pBattleAreaCircleComp
    const from = this.positionComp
    return !!circle && !!from && this.isBarred(placeOfMark(circle, from))
  }

  protected colourCircle(inCancel: boolean): void {
    this.m_pBattleAreaCircleComp?.setType(Number(inCancel || this.isMarkBarred))
  }

  protected setArrowLength(length: number): void {
    const arrow = this.m_pSkillArrowComp
    if (arrow && this.m_pInfo.distance > 0) arrow[arrow.pivotY >= arrow.pivotX ? 'height' : 'width'] = length
  }

  private createSkillArrowComp(layer: FuiComponent | null): void {
    this.m_pSkillArrowComp ??= createArrow('arrow', getSkillArrowBySkin(CombatApi.controlEntity, this.m_pInfo.skillTypeData.skillArrowName))
    if (!this.m_pSkillArrowComp) return
    selectPage(this.m_pSkillArrowComp, 'c1', 0)
    showOnHero(this.m_pSkillArrowComp, layer)
    this.setArrowLength(this.m_pInfo.distance)
  }

  private createSkillCirleArrowComp(layer: FuiComponent | null, joystick: MyJoystick): void {
    const { skillTypeData: row, distance } = this.m_pInfo
    this.m_pBattleAreaCircleComp ??= createArrow('circle', getSkillArrowBySkin(CombatApi.controlEntity, row.skillArrowAreaName))
    const circle = this.m_pBattleAreaCircleComp
    if (!circle) return
    circle.setSmallCompRad(row.skillArrowAreaSmallRad)
    circle.setCompScale(2 * distance)
    circle.reset()
    this.followThumb(joystick)
    showOnHero(circle, layer)
  }

  private followThumb({ thumb }: MyJoystick): void {
    this.m_pBattleAreaCircleComp?.setSmallPos(thumb.x, thumb.y, STICK_WIDTH)
  }

  private aim(): Partial<CastRequest> {
    const { m_pSkillArrowComp: arrow, m_pBattleAreaCircleComp: circle } = this
    const radian = arrow ? radianOfArrow(arrow.rotation) : 0
    const at = CombatApi.viewEntity?.positionComp
    return { ...(arrow && { radian, clientData: { radian } }), ...(circle && { pos: at ? targetOfMark(circle, at) : { x: 0, y: 0 } }) }
  }

  // --- ends

  removeFromParent(): void {
    this.m_pBattleAreaCircleComp?.removeFromParent()
    this.m_pSkillArrowComp?.removeFromParent()
  }

  restArrowComp(): void {
    this.removeFromParent()
    this.joyStickData = null
  }

  disopseUI(): void {
    this.m_pSkillArrowComp?.dispose()
    this.m_pBattleAreaCircleComp?.dispose()
    this.m_pSkillArrowComp = this.m_pBattleAreaCircleComp = null
  }

  destory(): void {
    this.m_pInfo = NOT_ATTACHED
    this.m_pEntity = null
  }
}
