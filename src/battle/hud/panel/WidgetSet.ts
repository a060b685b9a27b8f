import { constructHudWidget, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { ActionPanel, HudKey, HudWidgets } from '#battle/define/HudWidgets'
import type { BattleData } from '#battle/define/snapshot'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { GameUIPanle } from '#battle/hud/panel/GameUIPanle'
import type { HudFacts } from '#battle/hud/panel/hudFacts'
import type { WidgetRow } from '#battle/hud/panel/widgetRows'
import { bronzeTipOf, CAMP_WIDGETS, FIRST_RECORDS, MODE_WIDGETS, needsTaskList, PACKAGE_WIDGETS, REGISTRATION, WARM_UPS } from '#battle/hud/panel/widgetRows'
import type { Creator } from '#battle/world/Creator'
import { passedTime } from '#common/BattleTime'
import { BattlePlugPkgName, RoleType } from '#common/define/Enums'
import { reportError } from '#platform/engine/current'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

/** The guide to the minimap makes sense only in the first ms of a battle. */
const MAP_GUIDE_UNTIL = 1000

const ACTION_PANELS: readonly HudKey[] = ['HUD_HUMAN_CONTROL_UI', 'HUD_GHOST_CONTROL_UI']

/** Builds the HUD's widgets, keeps them by their keys, and registers them with the engine once that is there. */
export class WidgetSet {
  private readonly built = new Map<HudKey, BaseBattleUI>()
  private bronzeTip: FuiObject | null = null

  constructor(private readonly root: GameUIPanle) {}

  /** undefined when this battle hasn't built the widget, or has disposed it. */
  get<K extends HudKey>(key: K): HudWidgets[K] | undefined {
    const widget = this.built.get(key)
    return widget && !widget.isDisposed ? (widget as HudWidgets[K]) : undefined
  }

  /** The human's panel comes last, so that it decides where both panels set the same thing. */
  get actionPanels(): ActionPanel[] {
    return [this.get('HUD_GHOST_CONTROL_UI'), this.get('HUD_HUMAN_CONTROL_UI')].filter((panel) => panel !== undefined)
  }

  takePackageWidgets(): void {
    for (const [key, name] of Object.entries(PACKAGE_WIDGETS)) this.store(key as HudKey, this.root.findChild(name))
    // The class is only bound in builds for testers.
    const debugText = this.root.getChild<FuiComponent>('debugUI')
    if (debugText instanceof BaseBattleUI) this.store('HUD_DEBUG_UI', debugText)
    else debugText.getChild('title').visible = false
  }

  /** `cancelArea`: where a finger is lifted to cancel an aimed skill. */
  build(facts: HudFacts, cancelArea: FuiObject): void {
    for (const { pkg, item, when } of WARM_UPS) {
      const sample = when(facts) && createBattleUi(item, pkg)
      if (sample) this.root.addChild(sample).dispose()
    }
    for (const row of MODE_WIDGETS) this.buildRow(row, facts)
    this.buildBronzeTip(facts)
    for (const row of CAMP_WIDGETS) {
      this.buildRow(row, facts)
      // The portraits lie above the action panels, and below what comes later.
      if (ACTION_PANELS.includes(row.key) && this.get(row.key)) this.bringToFront('HUD_HERO_ICON_UI')
    }
    this.detachWarning()
    if (!facts.isSpectator) for (const panel of this.actionPanels) panel.setCancelBtn(cancelArea)
    this.bringToFront('HUD_STATUS_UI')
  }

  /** Called after the world is created, because the hub (`BattleMiscUI`) and the task list need it. */
  buildLate(facts: HudFacts): void {
    if (!facts.instance?.showRemainTimeUI) this.get('HUD_REMAIN_TIME_UI')?.dispose()
    this.bringToFront('HUD_NOTICE_UI')
    this.bringToFront('HUD_PICK_UI')
    this.buildHub()
    if (needsTaskList(facts)) this.buildTaskList(facts)
  }

  registerAll(creator: Creator, battle: BattleData): void {
    for (const key of REGISTRATION) this.register(creator, key, battle)
  }

  register(creator: Creator, key: HudKey, battle: BattleData): void {
    const widget = this.get(key)
    if (widget) creator.createUIEntity(widget, key, FIRST_RECORDS[key]?.(battle) ?? { data: null })
  }

  /** Adds and registers a widget that is created in the middle of a battle. */
  addDuringBattle<K extends HudKey>(key: K, object: FuiObject | null): HudWidgets[K] | undefined {
    const widget = this.store(key, object)
    if (widget) CombatApi.creator.createUIEntity(widget, key, { data: null })
    return widget
  }

  /** Points a newcomer to the minimap. */
  createBattleSmallMapGuideUI(): void {
    const name = BattlePlugPkgName.BattleSmallMapGuideUI
    const viewer = CombatApi.viewEntity
    if (!viewer || this.root.findChild(name) || passedTime() > MAP_GUIDE_UNTIL) return
    const guide = createBattleUi<BaseBattleUI>(viewer.roleType === RoleType.GHOST ? 'ghostMapUI' : 'humanMapUI', name)
    if (!guide) return
    guide.setData(viewer)
    guide.name = name
    this.root.layout.placeMapGuide(this.root.addChild(guide))
  }

  /** Some widgets aren't children of the root: the joystick before the start, and the warning while it isn't shown. */
  dispose(): void {
    for (const widget of this.built.values()) widget.dispose()
    this.built.clear()
  }

  /** A widget without its item or its class is reported, and the battle goes on without it. */
  private store<K extends HudKey>(key: K, object: FuiObject | null): HudWidgets[K] | undefined {
    if (object instanceof BaseBattleUI) this.built.set(key, object)
    else {
      reportError(new Error(`the HUD lacks its widget ${key}`))
      object?.dispose()
    }
    return this.get(key)
  }

  private buildRow(row: WidgetRow, facts: HudFacts): void {
    if (!row.when(facts)) return
    const { item, pkg } = row.source?.(facts) ?? row
    const widget = this.store(row.key, item ? createBattleUi(item, pkg) : constructHudWidget(row.key))
    if (!widget) return
    widget.name = row.name
    if (row.isHidden) widget.visible = false
    row.prepare?.(widget, facts)
    this.root.addChild(widget)
    this.root.layout.placeNew(row.key)
  }

  private buildBronzeTip(facts: HudFacts): void {
    const item = bronzeTipOf(facts)
    this.bronzeTip = item ? createBattleUi(item, BattlePlugPkgName.BronzeTip) : null
    if (this.bronzeTip) this.root.layout.placeBronzeTip(this.root.addChild(this.bronzeTip))
  }

  /** It tells what to do, which doesn't help a player who is out. */
  removeBronzeTip(): void {
    this.bronzeTip?.dispose()
    this.bronzeTip = null
  }

  /** The warning adds itself to the root while it is shown. */
  private detachWarning(): void {
    const warning = this.get('HUD_DANGER_WARN_UI')
    if (!warning) return
    warning.removeFromParent()
    warning.setParent(this.root)
    warning.stopTransition()
    warning.touchable = false
  }

  private buildHub(): void {
    const hub = this.store('HUD_MISC_UI', constructHudWidget('HUD_MISC_UI'))
    if (!hub) return
    hub.name = 'battleMiscUI'
    hub.setSize(this.root.width, this.root.height)
    this.root.addChild(hub).addRelation(this.root, 'size')
  }

  private buildTaskList({ isBattleground }: HudFacts): void {
    const list = this.store('HUD_GAME_TASK_UI', constructHudWidget('HUD_GAME_TASK_UI'))
    if (!list) return
    list.name = 'BattleTaskUI'
    list.setBox(this.root.getChild<FuiComponent>('taskUI'))
    list.createUI()
    if (isBattleground) this.root.layout.placeTasksUnderMinimap()
  }

  private bringToFront(key: HudKey): void {
    const widget = this.get(key)
    if (widget) this.root.addChild(widget)
  }
}
