import type { AttributeComp } from '#battle/comps/AttributeComp'
import type { PositionComp } from '#battle/comps/PositionComp'
import { createArrow, showOnHero } from '#battle/context/arrows'
import { CombatApi } from '#battle/context/CombatApi'
import { radianOfArrow } from '#battle/context/CombatMath'
import { hasRule, refuse } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { getItemArrowByCustomize } from '#battle/context/variants'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { UseItemRequest } from '#battle/define/requests'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { pointAlong } from '#battle/frames/displacement'
import type { BattleAreaCircleComp } from '#battle/hud/controls/aim/BattleAreaCircleComp'
import type { BattleSmallMapArrowUI } from '#battle/hud/minimap/marks/BattleSmallMapArrowUI'
import type { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'
import type { JoystickData } from '#battle/hud/panel/joystick/stick'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import type { AimParam } from '#battle/scripts/aimTargets'
import { aimArrow, aimCircle, isCircleTarget, placeOfMark, targetOfMark } from '#battle/scripts/aimTargets'
import { reachByOutlines } from '#battle/scripts/itemUse/itemObstacles'
import { passedTime } from '#common/BattleTime'
import { StatusDefine } from '#common/define/StatusDefine'
import { GlobalValue } from '#common/GlobalValue'
import type { RawTouch } from '#platform/engine/input'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { Vec2 } from '#platform/util/geometry'
import { selectPage } from '#widgets/selectPage'

export interface ItemUseParam extends AimParam {
  /** Length of the arrow in scene units. If it is given, the arrow ends at the first obstacle. */
  arrowLength?: number
  collisionRadius?: number
}

/** After a request, the slot is blocked for this time and for that of the answer: until something is shown, a second tap would call the use off. */
const BLOCK_MS = 200
/** The width of a slot's joystick in pixels. */
const STICK_WIDTH = 180
/** The arrow's length is calculated again when the aim has turned by this angle, in radians. */
const MIN_TURN = 0.1

/** Handles the input of an item's slot and its joystick, and requests the use of the item. The slot creates and calls it. */
export class BaseItemUse<Param extends ItemUseParam = ItemUseParam> {
  m_pInfo: BagItemInfo | null = null
  m_pParam: Param | null = null
  m_pExData: unknown = null
  protected m_pSendData: UseItemRequest = {}
  protected joyStickData: JoystickData | null = null
  /** Whether the player has moved the stick since he touched it. */
  protected m_pJoyStickMoveFlag = false
  protected arrow: FuiComponent | null = null
  protected circle: BattleAreaCircleComp | null = null
  private mapArrow: BattleSmallMapArrowUI | null = null
  /** The direction for which the arrow's length was calculated; NaN: none since the touch began. */
  private m_padjustArrowRadian = Number.NaN
  /** How the mark in the circle is placed before the player moves the stick. Without a target, it lies on the circle's edge ahead of the hero. */
  private circleAim: AimParam | null = null

  initData(info: BagItemInfo, param?: Param | null, exData: unknown = null): void {
    this.m_pInfo = info
    this.m_pParam = param ?? null
    this.m_pExData = exData
    this.circleAim = param ? { ...param, farDistance: 1 } : null
  }

  OnEcsUpdate(_elapsedMs: number): void {
    this.updateArrow()
    this.mapArrow?.OnEcsUpdate()
  }

  /** Returns 1 if the slot has to end the aiming. */
  reconnect(): number {
    return 0
  }

  dispose(): void {
    this.disposeUI()
    this.m_pInfo = this.m_pParam = this.m_pExData = this.joyStickData = this.circleAim = null
    this.m_pSendData = {}
  }

  protected get hero(): RoleEntity | null {
    return CombatApi.controlEntity?.isRole() ? CombatApi.controlEntity : null
  }

  protected get position(): PositionComp | null {
    return this.hero?.positionComp ?? null
  }

  protected get attributeComp(): AttributeComp | null {
    return this.hero?.attributeComp ?? null
  }

  // --- the slot's touch

  /** If it returns false, the slot ignores the touch. */
  OnUserTouchBegin(): boolean {
    return this.checkCanUse(false)
  }

  OnUserTouchMove(): void {}

  /** Requests the use, unless the item is aimed. Then the release of the joystick does that. */
  OnUserTouchEnd(touch?: RawTouch | null): boolean {
    this.resetSendData()
    if (!this.checkCanUse(true) || !this.checkUserTouchEndOther(touch) || this.checkNeedJoyStick()) return false
    this.useItem()
    return true
  }

  /** Called when the finger was lifted over the cancel area, or has begun to drag the item. */
  UserTouchEndCancle(_touch?: RawTouch | null): void {}

  // --- the joystick

  checkNeedJoyStick(): boolean {
    return !!this.m_pInfo?.typeData?.needJoystick
  }

  OnJoystickTouchBegin(data: JoystickData, isOverCancel: boolean, joystick: MyJoystick): void {
    this.OnJoystickTouchMove(data, isOverCancel, joystick, { touchBegin: true })
    this.m_pJoyStickMoveFlag = false
  }

  /** `touchBegin`: the stick was only touched, not moved. */
  OnJoystickTouchMove(data: JoystickData, isOverCancel: boolean, joystick: MyJoystick, _extra?: { touchBegin: boolean }): void {
    this.joyStickData = data
    this.m_pJoyStickMoveFlag = true
    this.moveCheckAreaCircleComp(isOverCancel, joystick)
    this.moveCheckArrowComp(data, isOverCancel)
    if (data.rotation !== undefined) this.mapArrow?.setRotation(data.rotation)
  }

  OnJoystickTouchEnd(data: JoystickData | null, isCancelled: boolean): boolean {
    this.resetSendData()
    if (isCancelled || !this.checkCanUse(true) || !this.checkJoystickTouchEndOther(data)) return false
    this.senArrowCast(data)
    return true
  }

  // --- checks

  checkCanUse(withTips: boolean): boolean {
    return !!this.m_pInfo && !GlobalValue.isAudience && this.checkStatus(withTips) && this.checkHurtInfloor()
  }

  protected checkStatus(withTips: boolean): boolean {
    const { hero } = this
    if (hasRule(hero, StatusDefine.STATUS_TYPE_NO_USE_ITEM)) return refuse(withTips && (hero?.guideComp?.forbitUseItemDesc || '无法使用道具!'))
    if (hasRule(hero, StatusDefine.STATUS_TYPE_GHOST_STATE)) return refuse(withTips && '幽灵无法使用道具，可送给你队友哦')
    return !!hero
  }

  protected checkHurtInfloor(): boolean {
    return this.attributeComp?.hurtInfloor === false
  }

  /** Additional conditions of an item for a tap. They show their own toasts. */
  protected checkUserTouchEndOther(_touch?: RawTouch | null): boolean {
    return true
  }

  protected checkJoystickTouchEndOther(_data: JoystickData | null): boolean {
    return true
  }

  // --- requests

  protected resetSendData(): void {
    this.m_pSendData = { id: this.m_pInfo?.typeData?.id }
  }

  protected useItem(blocksSlot = true): void {
    if (!this.m_pInfo) return
    if (blocksSlot) this.blockSlot()
    CombatApi.link.requests.useItem(this.m_pInfo.uid, this.m_pSendData)
  }

  /** Blocks the slot for a moment, so that a double tap sends only one request. */
  protected blockSlot(): void {
    if (this.m_pInfo) this.m_pInfo.sendTime = passedTime() + BLOCK_MS + CombatApi.pingValue
  }

  /** Requests the use of an item with an arrow or a circle. */
  protected senArrowCast(data: JoystickData | null): void {
    const prepared = this.m_pInfo?.ATSendData
    if (prepared) {
      this.m_pSendData = prepared
      this.useItem()
      return
    }
    // With the thumb exactly on the centre there is no direction.
    const rotation = this.arrow?.rotation ?? data?.rotation ?? -(this.hero?.displayComp.angle ?? 0)
    const radian = radianOfArrow(rotation)
    Object.assign(this.m_pSendData, { radian, clientData: { radian } })
    if (!this.sendAreaCircleData()) this.sendSkillArrowData()
  }

  protected sendAreaCircleData(): boolean {
    const { circle, position } = this
    if (!circle || !position) return false
    this.m_pSendData.pos = targetOfMark(circle, position)
    this.useItem()
    return true
  }

  protected sendSkillArrowData(): void {
    if (this.arrow) this.useItem()
  }

  /** Reports where the stick points, unless it is hidden. */
  protected updateDir({ radian }: JoystickData, joystick: MyJoystick): void {
    if (joystick.visible) this.sendDirection(radian)
  }

  protected sendDirection(radian: number): void {
    if (CombatApi.viewEntity) CombatApi.link.moves.updateDir(radian, CombatApi.viewEntity.key)
  }

  // --- arrow, circle and the minimap's arrow

  /** Called for every touch of an item that is aimed. */
  createUI(layer: FuiComponent | null, joystick: MyJoystick | null): void {
    this.m_padjustArrowRadian = Number.NaN
    this.createSkillArrowComp(layer)
    this.createBattleAreaCircleComp(layer, joystick)
    this.createSmallMapSkillArrowComp()
    if (this.arrow) this.mapArrow?.setRotation(this.arrow.rotation)
  }

  /** Chooses the target until the player moves the stick. */
  arrowDefautSelectarget(): void {}

  removeFromParent(): void {
    for (const part of [this.arrow, this.circle, this.mapArrow]) part?.removeFromParent()
  }

  protected disposeUI(): void {
    for (const part of [this.arrow, this.circle, this.mapArrow]) if (part && !part.isDisposed) part.dispose()
    this.arrow = this.circle = this.mapArrow = null
  }

  protected createSkillArrowComp(layer: FuiComponent | null): void {
    this.arrow ??= createArrow('arrow', this.variantOf(this.m_pInfo?.typeData?.arrowName))
    if (!this.arrow) return
    selectPage(this.arrow, 'c1', 0)
    showOnHero(this.arrow, layer)
  }

  protected createBattleAreaCircleComp(layer: FuiComponent | null, joystick: MyJoystick | null): void {
    const row = this.m_pInfo?.typeData
    this.circle ??= createArrow('circle', this.variantOf(row?.areaCircleName))
    if (!row || !this.circle) return
    this.circle.setSmallCompRad(row.itemArrowAreaSmallRad)
    this.circle.setCompScale(2 * row.radius)
    this.followThumb(joystick)
    showOnHero(this.circle, layer)
  }

  /** Created for each touch, because the minimap attaches the arrow to the hero's present mark. */
  protected createSmallMapSkillArrowComp(): void {
    const item = this.variantOf(this.m_pInfo?.typeData?.arrowName_s)
    if (this.mapArrow && !this.mapArrow.isDisposed) this.mapArrow.dispose()
    this.mapArrow = (item && CombatApi.hud(EcsDefine.HUD_SMALL_MAP_UI)?.addSkillArrow(item)) || null
  }

  protected updateArrow(): void {
    if (!GlobalValue.isInSettlement) return
    if (this.arrow) this.arrow.visible = false
    if (this.circle) this.circle.visible = false
  }

  protected moveCheckArrowComp({ rotation }: JoystickData, isOverCancel: boolean): void {
    if (!this.arrow) return
    if (rotation !== undefined) this.arrow.rotation = rotation
    selectPage(this.arrow, 'c1', isOverCancel)
  }

  protected moveCheckAreaCircleComp(isOverCancel: boolean, joystick: MyJoystick | null): void {
    this.followThumb(joystick)
    this.circle?.setType(Number(isOverCancel))
  }

  protected followThumb(joystick: MyJoystick | null): void {
    if (joystick) this.circle?.setSmallPos(joystick.thumb.x, joystick.thumb.y, STICK_WIDTH)
  }

  /** The place of the circle's mark in the scene. */
  protected get markPlace(): Vec2 | null {
    const { circle, position } = this
    return circle && position && placeOfMark(circle, position)
  }

  protected doArrowMinDistanceTarget(): void {
    if (!this.arrow) return
    aimArrow(this.arrow, this.m_pParam, isCircleTarget)
    this.mapArrow?.setRotation(this.arrow.rotation)
  }

  protected doAreaCircleDistanceTarget(): void {
    const row = this.m_pInfo?.curTypeData
    if (this.circle && this.circleAim && row) aimCircle(this.circle, this.circleAim, row.radius)
  }

  /** Can be called in every frame. */
  protected adjustArrowLength(radian: number): void {
    if (!this.arrow?.parent || Math.abs(radian - this.m_padjustArrowRadian) < MIN_TURN) return
    this.m_padjustArrowRadian = radian
    this.doAdjustArrowLength(radian)
  }

  protected doAdjustArrowLength(radian: number): void {
    const { arrow, position } = this
    const length = this.m_pParam?.arrowLength ?? 0
    if (!arrow || !position || length <= 0) return
    const reach = this.arrowReach({ x: position.sceneX, y: position.sceneY }, radian, length)
    if (arrow.pivotY >= arrow.pivotX) arrow.height = reach
    else arrow.width = reach
  }

  protected arrowReach(from: Vec2, radian: number, length: number): number {
    return reachByOutlines(from, pointAlong(from, radian, length), this.m_pParam?.collisionRadius || 1)
  }

  /** The player's customized item of that name; "" without a name. */
  private variantOf(item: string | null | undefined): string {
    const row = this.m_pInfo?.typeData
    return item && row ? getItemArrowByCustomize(this.hero?.ownerBattleUserId ?? '', row.id, item) : ''
  }
}

registerScripts({ BaseItemUse })
