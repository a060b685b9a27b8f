/*
 * Builds and runs the battle's HUD root, passing placement, hints, watching and widget storage to
 * collaborators that reach each other through this panel. The path starts in onConstruct, which
 * prepares the package's children and the listeners. createRoleTypeUI then gathers the facts and
 * builds widgets from them, the setCreator methods tie these to the world, and setRoleEntity
 * points them at a role. Play begins through startGame or reconnectStartGame. The widget set is
 * the shared state: many methods look widgets up there by key and skip those that are absent.
 */
import type { StopListening } from '#battle/context/BattleScope'
import { isHumanGuide } from '#battle/context/battleKind'
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { restoreMusic } from '#battle/context/lateMusic'
import { hudBus } from '#battle/context/player'
import { BattleEvent } from '#battle/define/BattleEvent'
import { EntitySubType } from '#battle/define/EntityType'
import type { HudWidgets } from '#battle/define/HudWidgets'
import type { BattleData } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { AltarEvents } from '#battle/hud/panel/AltarEvents'
import { AudienceMode } from '#battle/hud/panel/AudienceMode'
import { BattleMiscMgr } from '#battle/hud/panel/BattleMiscMgr'
import { HudLayout } from '#battle/hud/panel/HudLayout'
import { HudOverlays } from '#battle/hud/panel/HudOverlays'
import type { HudFacts } from '#battle/hud/panel/hudFacts'
import { gatherHudFacts } from '#battle/hud/panel/hudFacts'
import { WidgetSet } from '#battle/hud/panel/WidgetSet'
import { AudienceEntry } from '#battle/hud/watch/AudienceEntry'
import type { WatchTargetSwitch } from '#battle/hud/watch/WatchTargetSwitch'
import type { Creator } from '#battle/world/Creator'
import type { RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { MyBoolean } from '#common/MyBoolean'
import { globalBus } from '#framework/LocalEventDispatcher'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { SettingsMgr } from '#framework/stored/SettingsMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { DelayNoticeProxy } from '#models/DelayNoticeProxy'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { DBParser } from '#widgets/skins/DBParser'

/** The full-screen layer that holds every widget of the battle. It starts and ends them; its collaborators do the rest. */
export class GameUIPanle extends FuiComponent {
  /**
   * The collaborators receive this panel while its fields are still being initialised, so their
   * constructors may store it but must not read its children or later fields.
   */
  readonly widgets = new WidgetSet(this)
  readonly layout = new HudLayout(this)
  readonly audience = new AudienceMode(this)
  readonly overlays = new HudOverlays(this)
  readonly altar = new AltarEvents(this)
  watchTargetSwitch!: WatchTargetSwitch

  /** True while nobody has a reason to hide the HUD. */
  private readonly m_pVisibleBool = new MyBoolean(true)
  /**
   * Null until createRoleTypeUI runs. setCreatorAfter needs it for the late widgets and builds
   * none while it is null.
   */
  private facts: HudFacts | null = null
  private listeners: StopListening[] = []

  get battleTaskUI(): HudWidgets['HUD_GAME_TASK_UI'] | undefined {
    return this.widgets.get('HUD_GAME_TASK_UI')
  }

  // --- set-up, called in this order

  override onConstruct(): void {
    super.onConstruct()
    this.watchTargetSwitch = this.getChild('watchTargetSwitch')
    this.watchTargetSwitch.visible = false
    this.widgets.takePackageWidgets()
    // Looks the joystick up in the widget set, so it has to follow takePackageWidgets. Without a
    // joystick it does nothing.
    this.updateJoystickPos()
    this.getChild('comWheelCancel').visible = false
    // Takes the prompt off the display tree but keeps the reference until a skill prompt event
    // adds it again. While detached it is no child of this panel, so overlays.dispose has to free
    // it.
    this.overlays.detachSkillPrompt()
    // The package contains some objects ready-made. They are put into the cache, from which the set-up takes them.
    for (const ready of [...this.getChild<FuiComponent>('preloadCom').children]) {
      // The loop runs over a copy of the child list, so removing a child here cannot make it skip
      // the next one.
      ready.removeFromParent()
      FuiUtil.cacheObject(ready)
    }
    this.initEvent()
  }

  /** `roleType`: whose panels a player gets; `ALL` gives both. */
  createRoleTypeUI(roleType: RoleType, battle: BattleData): void {
    this.facts = gatherHudFacts(roleType, battle)
    this.widgets.build(this.facts, this.getChild('comWheelCancel'))
    if (this.facts.isSpectator) this.audience.setInAudience()
    const joystick = this.widgets.get('HUD_MOVE_CONTROL_UI')
    if (!joystick) return
    // During the opening pass the joystick lies above everything, nearly invisible, so that a thumb that is already down steers from the first frame.
    joystick.index = this.getChildIndex(joystick)
    // beginPlay makes the opposite call, with this panel, 1 and true. Both have to stay paired, or
    // the joystick remains nearly invisible during play.
    joystick.setGroupData('CutThroughUI', FuiRoot.inst, 0.01, false)
  }

  setUIScaleLayer(layer: FuiComponent): void {
    for (const panel of this.widgets.actionPanels) panel.setUIScaleLayer(layer)
  }

  showAudienceNum(count: number): void {
    this.widgets.get('HUD_SMALL_MAP_UI')?.setAudienceNum(count)
  }

  /**
   * Each reason has its own flag, so pass the same value to hide and to show. If A and B both hide
   * the HUD and A shows it again, it stays hidden until B does too.
   */
  setUIpanleVisible(reason: unknown, isShown: boolean): void {
    this.m_pVisibleBool.setFlagValue(reason, isShown)
    this.visible = this.m_pVisibleBool.value
  }

  /** Called before the world is created, because that raises prompts. */
  setCreatorBefore(creator: Creator, battle: BattleData): void {
    this.widgets.register(creator, 'HUD_PROMPT_UI', battle)
  }

  setCreatorAfter(creator: Creator, battle: BattleData): void {
    if (this.facts) this.widgets.buildLate(this.facts)
    // Follows buildLate so that the late widgets exist when the set is registered.
    this.widgets.registerAll(creator, battle)
    Log.d('GameUIPanle', `游戏时间：${CombatApi.sceneProxy.endTime}`)
    // onConstruct has moved the children to the cache, so only the empty container is disposed.
    this.findChild('preloadCom')?.dispose()
  }

  /** The role that is controlled or watched from now on. */
  setRoleEntity(entity: CoreEntity): void {
    const { widgets } = this
    for (const panel of widgets.actionPanels) panel.setEntity(entity)
    for (const key of ['HUD_PICK_UI', 'HUD_DANGER_WARN_UI', 'HUD_MOVE_CONTROL_UI'] as const) widgets.get(key)?.setEntity(entity)
    this.audience.updateControlPanelType(entity.roleType)
    widgets.get('HUD_SMALL_MAP_UI')?.showSide()
    CombatApi.hud('HUD_CHAT_UI')?.updateQuickBarrageList()
  }

  // --- start of play

  startGame(): void {
    this.beginPlay()
    MVCMgr.delayProxy.delDelayNoticeByState(DelayNoticeProxy.STATE_LOGIN)
    // Modules are disposed before the announcement here, but after it in reconnectStartGame.
    // Listeners to BATTLE_ALL_START therefore can't count on either state.
    ModuleMgr.disposeAllModule([UIDefine.BattleModule])
    this.announceStart()
    DBParser.instance.destoryAllFactory(false)
    this.audience.checkTvAudience()
    this.widgets.get('HUD_HERO_ICON_UI')?.showUsersTitle()
    this.widgets.createBattleSmallMapGuideUI()
    this.widgets.get('HUD_TV_AUDIENCE_UI')?.onBattleStart()
  }

  /** For a player who joins a battle that is running. */
  reconnectStartGame(): void {
    this.beginPlay()
    restoreMusic()
    this.announceStart()
    ModuleMgr.disposeAllModule([UIDefine.BattleModule])
    this.audience.checkAudience(AudienceEntry.Restarted)
    this.audience.checkTvAudience()
  }

  /**
   * Only passes the reconnection on to widgets. It neither sets gameStart nor announces a start,
   * unlike reconnectStartGame.
   */
  gameReconnect(): void {
    this.widgets.get('HUD_SMALL_MAP_UI')?.reconnect()
    for (const panel of this.widgets.actionPanels) panel.reconnet()
    this.widgets.get('HUD_HERO_ICON_UI')?.onReconnect()
  }

  private beginPlay(): void {
    // Set before announceStart in both kinds of start, so listeners to the announcement already
    // see a running game.
    GlobalValue.gameStart = true
    const joystick = this.widgets.get('HUD_MOVE_CONTROL_UI')
    joystick?.startGame()
    joystick?.setGroupData('default', this, 1, true)
    if (isHumanGuide()) CombatApi.creator.guideMgr?.guideHideAllPlayer()
  }

  private announceStart(): void {
    CombatApi.facade.sendNotification(MainNotes.BATTLE_ALL_START, { battleType: CombatApi.battleProxy.battleType })
  }

  // --- settings and screen

  updateJoystickMode(): void {
    this.widgets.get('HUD_MOVE_CONTROL_UI')?.updateJoystickMode()
  }

  updateJoystickPos(): void {
    const joystick = this.widgets.get('HUD_MOVE_CONTROL_UI')
    // The setting is the x position itself. For the action panels HudLayout subtracts a setting
    // from the right edge instead: width 1280, padding 40, panel 300 and setting 20 give x = 920.
    if (joystick) joystick.x = SettingsMgr.inst.wheelSideDic
  }

  onResize(): void {
    this.layout.onResize()
    // Resizes just the cover of the inactive window. Hints follow their parent through relations,
    // where they have them.
    this.overlays.onResize()
  }

  // --- end

  battleSettlement(): void {
    // Removes the cover if the window is inactive when the battle ends. onGameFocusOut adds no new
    // one while isInSettlement is set.
    this.overlays.onGameFocusIn()
    this.watchTargetSwitch.visible = false
    this.watchTargetSwitch.curRoleInfo = null
    this.widgets.get('HUD_DANGER_WARN_UI')?.stopTransition()
    for (const human of CombatApi.creator.getEntitysBysubType(EntitySubType.Hum)) human.soundComp?.removeAllSound()
  }

  override dispose(): void {
    // Comes first so that no event reaches the overlays or the audience mode once they are being
    // torn down.
    this.removeEvent()
    this.overlays.dispose()
    BattleMiscMgr.instance.dispose()
    this.widgets.dispose()
    // Comes last because it takes the remaining children with it, including hints that are still
    // showing.
    super.dispose()
  }

  private initEvent(): void {
    const { scope } = CombatApi
    const { overlays, audience } = this
    const global = globalBus()
    const battle = hudBus()
    // The last argument is the object the handler belongs to, since the methods are passed
    // unbound.
    this.listeners = [
      scope.listen(global, MainNotes.CANVAS_FOCUS_OUT, overlays.onGameFocusOut, overlays),
      scope.listen(global, MainNotes.CANVAS_FOCUS_IN, overlays.onGameFocusIn, overlays),
      scope.listen(battle, BattleEvent.HUMAN_SKILL_PROMPT_UI, overlays.showSkillPromptUI, overlays),
      scope.listen(battle, BattleEvent.AUDIENCE_REMAIN_UI_COMPLETE, audience.audienceRemainComplete, audience),
    ]
  }

  private removeEvent(): void {
    // splice(0) empties the list while handing over its content, so a second call stops nothing
    // twice.
    for (const stop of this.listeners.splice(0)) stop()
  }
}

bindToBattleChild(GameUIPanle, 'UISkin', 'gameUIComp')
