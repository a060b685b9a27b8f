import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { checkIsMyControlHero } from '#battle/context/player'
import type { BattleData } from '#battle/define/snapshot'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { BattleMapMgr } from '#battle/hud/minimap/BattleMapMgr'
import type { BattleSmallMapComp } from '#battle/hud/minimap/BattleSmallMapComp'
import { logRefusedSignal, MapSignalType, sendMapSignal, signalCooldownLeft } from '#battle/hud/minimap/mapSignals'
import { findTeleportTarget } from '#battle/hud/minimap/teleportTarget'
import { keyCodeOf } from '#battle/hud/panel/joystick/keys'
import { onScreen, onTouches } from '#battle/hud/pieces/touches'
import { MapType, MapUseType, OpenMapType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { MathUtil } from '#common/MathUtil'
import { Toasts } from '#framework/ui/Toasts'
import { app } from '#platform/engine/App'
import type { KeyInput, RawTouch } from '#platform/engine/input'
import { KeyCode } from '#platform/engine/input'
import type { TimerId } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiImage } from '#platform/ui/FuiImage'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { TextValue } from '#platform/ui/text/Tagged'
import type { Vec2 } from '#platform/util/geometry'
import { CommConfig } from '#tables/readers/CommConfig'
import { selectPage } from '#widgets/selectPage'

const MAGNIFIER_SCALE = 1.5
/** From the start of the closing transition until the window leaves the screen. */
const CLOSING_TIME_MS = 250

/** The large map on which a player places a signal or chooses the target of a skill. `BattleMiscUI` owns it and adds it to the screen. */
export class MapSelectPosUI extends BaseBattleUI<BattleData> {
  private sheet!: FuiComponent
  private title!: FuiObject
  private usualTitle: TextValue = ''
  private mapComp!: BattleSmallMapComp
  private magnifierBox!: FuiComponent
  private magnifiedMap!: BattleSmallMapComp
  /** The line from the signal buttons to the finger that drags a signal out of them. */
  private imgPos!: FuiObject
  private signalButtons: { button: FuiObject; cooldown: FuiImage }[] = []

  private skill: BattleSkillInfo | null = null
  /** The id of the skill that opened the window. */
  private openedBy: number | undefined
  private removalTimer: TimerId = 0
  private isMapTouched = false
  private isKeptOpen = false
  private lastTickTime = Number.NaN

  override onConstruct(): void {
    super.onConstruct()
    this.sheet = this.getChild('container')
    this.title = this.sheet.getChild('title')
    this.usualTitle = this.title.writtenText
    this.mapComp = this.sheet.getChild('mapComp')
    this.magnifierBox = this.sheet.getChild<FuiComponent>('magnifier').getChild('box')
    this.magnifiedMap = this.magnifierBox.getChild('mapComp')
    this.imgPos = this.getChild('imgPos')
    this.imgPos.visible = false
    this.signalButtons = ['btnNote', 'btnDanger']
      .map((name) => this.getChild<FuiComponent>(name))
      .map((button) => ({ button, cooldown: button.getChild('gray') }))
    this.mapComp.mapUseType = MapUseType.RIGHT_MAP
    this.magnifiedMap.mapUseType = MapUseType.MAGNIFIER
    BattleMapMgr.instance.setMapComp(BattleMapMgr.KEY_SELECT_POS_UI, this.mapComp)
    BattleMapMgr.instance.setMapComp(BattleMapMgr.KEY_SELECT_POS_UI_MAGNIFIER, this.magnifiedMap)
    this.initEvent()
  }

  get type(): OpenMapType {
    return this.getController('type').selectedIndex
  }

  /** A package may have a heading for each mode, beside the one for tags, which the skill gives. */
  set type(type: OpenMapType) {
    selectPage(this, 'type', type)
    this.title.text = this.usualTitle
    this.title.visible = type === OpenMapType.TAG_CLICK || !this.findChild('headings')
  }

  /** Only the first snapshot counts. */
  override setData(snapshot: BattleData | null): void {
    if (this.m_pData || !snapshot) return
    super.setData(snapshot)
    for (const view of this.buildViews(snapshot.mapId)) view.initFiveComp(snapshot.boxList)
  }

  setSkillInfo(skill: BattleSkillInfo): void {
    this.skill = skill
    for (const view of this.buildViews(CombatApi.sceneProxy.mapId)) view.initFiveCompEx(CombatApi.battleProxy.getCofferboxIdList())
  }

  setExData(extra: { title?: string } | null | undefined): void {
    this.mapComp.setExData(extra)
    if (extra?.title) this.title.text = extra.title
  }

  /** Also brings back a window that is just closing. */
  showUI(opener?: number): void {
    this.cancelRemoval()
    this.getTransition('hide').stop()
    const show = this.getTransition('show')
    if (!show.playing) show.play()
    this.mapComp.onDisplay()
    this.magnifiedMap.onDisplay()
    this.openedBy = opener
  }

  /** With a skill id, the window is only closed if that skill has opened it. */
  hide(opener?: number): void {
    if (!this.parent || this.removalTimer || (opener !== undefined && opener !== this.openedBy)) return
    this.openedBy = undefined
    this.imgPos.visible = false
    this.getTransition('show').stop()
    this.getTransition('hide').play()
    this.removalTimer = CombatApi.scope.once(() => this.leaveScreen(), CLOSING_TIME_MS)
  }

  /** For the tutorial: with true the player can't close the window. */
  hideOffOrOn(isKeptOpen: boolean): void {
    this.isKeptOpen = isKeptOpen
  }

  /** A signal is being dragged out of a button; y counts from the screen's lower edge. */
  callImgPos(x: number, y: number): void {
    if (this.removalTimer) return
    const finger = onScreen({ x, y })
    const anchor = this.localToGlobal(this.imgPos.x, this.imgPos.y)
    this.imgPos.visible = true
    this.imgPos.width = Math.hypot(anchor.x - finger.x, anchor.y - finger.y)
    this.imgPos.rotation = MathUtil.rad2Deg(Math.atan2(anchor.y - finger.y, anchor.x - finger.x))
  }

  /** The dragged signal is dropped; y counts from the screen's lower edge. */
  mapTouchPos(touch: RawTouch): void {
    const point = this.mapComp.viewPointOf(touch)
    if (touch.isReleased && this.isInMap(point)) this.actOn(point)
    this.hide()
  }

  /** Both the UI system and `BattleMiscUI` call it; the second call of a tick does nothing. */
  override OnEcsUpdate(elapsed: number, engineTime: number): void {
    if (!this.parent || engineTime === this.lastTickTime) return
    this.lastTickTime = engineTime
    this.mapComp.ecsUpdate(elapsed)
    this.magnifiedMap.ecsUpdate(elapsed)
    this.updateCD()
    const { controlEntity, viewEntity } = CombatApi
    // In a hunt, a player who changes sides loses the skill that has opened the window.
    const isSkillGone = this.openedBy !== undefined && !controlEntity?.skillComp?.getSkillInfo(this.openedBy)
    if (GlobalValue.isInSettlement || !checkIsMyControlHero(controlEntity?.key) || viewEntity?.attributeComp?.isDie || isSkillGone) this.hide()
  }

  override dispose(): void {
    this.cancelRemoval()
    super.dispose()
  }

  private initEvent(): void {
    const stop = (touch: RawTouch) => touch.stopPropagation()
    // Touches beside the panel also reach the joystick, so that the player can go on walking.
    this.node.passThrough = true
    this.node.on('touch-start', this.onTouchBeside, this)
    this.node.on('mouse-down', stop)
    this.sheet.node.on('touch-start', stop)
    this.getChild('btnClose').onClick(this.closeByPlayer, this)
    for (const { button } of this.signalButtons) button.onClick(() => this.hide())
    onTouches(this.mapComp, this, this.onMapTouchStart, this.onMapTouchEnd, this.updateMagnifier)
    if (app.isBrowser) CombatApi.scope.listenKey('down', this.onKeyDown, this)
  }

  private buildViews(mapId: number): BattleSmallMapComp[] {
    const views = [this.mapComp, this.magnifiedMap]
    for (const view of views) view.setData(mapId, view.width, view.height, MapType.SELECT_POS)
    return views
  }

  /** While one thumb drags a signal here or chooses a place, the other one may come down on the joystick. */
  private onTouchBeside(): void {
    if (!this.imgPos.visible && !this.isMapTouched) this.closeByPlayer()
  }

  private closeByPlayer(): void {
    if (!this.isKeptOpen) this.hide()
  }

  private onKeyDown(key: KeyInput): void {
    if (keyCodeOf(key) === KeyCode.ESCAPE) this.closeByPlayer()
  }

  private onMapTouchStart(touch: RawTouch): void {
    this.isMapTouched = this.type !== OpenMapType.TAG_CLICK && !this.removalTimer
    this.updateMagnifier(touch)
  }

  private onMapTouchEnd(touch: RawTouch): void {
    const point = this.mapComp.viewPointOf(touch)
    if (this.isMapTouched && touch.isReleased && this.isInMap(point)) this.actOn(point)
    this.endMapTouch()
  }

  private endMapTouch(): void {
    this.isMapTouched = false
    selectPage(this.sheet, 'showMagnifier', 0)
  }

  private updateMagnifier(touch: RawTouch): void {
    const point = this.mapComp.viewPointOf(touch)
    const isShown = this.isMapTouched && this.isInMap(point)
    selectPage(this.sheet, 'showMagnifier', isShown)
    const { width, height } = this.magnifierBox
    if (isShown) this.magnifiedMap.setPosition(Math.trunc(width / 2) - point.x * MAGNIFIER_SCALE, Math.trunc(height / 2) - point.y * MAGNIFIER_SCALE)
  }

  private isInMap({ x, y }: Vec2): boolean {
    return x >= 0 && x < this.mapComp.width && y >= 0 && y < this.mapComp.height
  }

  private actOn(viewPoint: Vec2): void {
    const place = this.mapComp.toScene(viewPoint)
    const actions: Partial<Record<OpenMapType, () => void>> = {
      [OpenMapType.BLUE]: () => this.sendSignal(MapSignalType.NOTE, place, '蓝信号'),
      [OpenMapType.RED]: () => this.sendSignal(MapSignalType.DANGER, place, '红信号'),
      [OpenMapType.DELIVER]: () => this.teleport(place),
      [OpenMapType.DEBUG_SEND]: () => CombatApi.facade.sendNotification(MainNotes.DEBUG_ROLE_FLASH_POS, place),
    }
    actions[this.type]?.()
  }

  private sendSignal(type: MapSignalType, place: Vec2, source: string): void {
    if (signalCooldownLeft() > 0) {
      Toasts.show('稍等片刻，再做标记哦')
      logRefusedSignal(source)
    } else sendMapSignal(type, place, source)
  }

  /** In a tutorial the target is fixed, wherever the player taps. */
  private teleport(place: Vec2): void {
    if (!this.skill) return
    const fixed = this.skill.castDataByTable
    const pos = fixed ? { x: Number(fixed.x), y: Number(fixed.y) } : findTeleportTarget(place)
    if (pos) {
      CombatApi.link.skills.cast({ skillId: this.skill.skillId, pos })
      this.hide()
    } else Toasts.show('无法传送到该位置')
  }

  private updateCD(): void {
    const left = signalCooldownLeft()
    for (const { button, cooldown } of this.signalButtons) {
      button.touchable = left === 0
      cooldown.fillAmount = left && left / CommConfig.inst.smallMapCd
    }
  }

  private leaveScreen(): void {
    this.removalTimer = 0
    this.mapComp.onUndisplay()
    this.magnifiedMap.onUndisplay()
    this.endMapTouch()
    this.removeFromParent()
  }

  private cancelRemoval(): void {
    CombatApi.scope.cancel(this.removalTimer)
    this.removalTimer = 0
  }
}

bindToBattleUi(MapSelectPosUI, BATTLE_UI, 'MapSelectPosUI')
