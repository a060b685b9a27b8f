import type { HudKey } from '#battle/define/HudWidgets'
import type { GameUIPanle } from '#battle/hud/panel/GameUIPanle'
import { GlobalValue } from '#common/GlobalValue'
import { SettingsMgr } from '#framework/stored/SettingsMgr'
import { xCentredAt } from '#framework/ui/centred'
import type { FuiObject } from '#platform/ui/FuiObject'

/** The sizes and positions from which those of the widgets are computed. */
interface Frame {
  width: number
  height: number
  /** Kept free on either side. */
  padding: number
  minimapX: number
  barY: number
  portraitsRight: number
  portraitsHeight: number
}

type Rule = (widget: FuiObject, frame: Frame) => number

interface Place {
  x: Rule
  y: Rule
  /** The rules that hold again after a resize. */
  resized: { x?: Rule; y?: Rule }
}

const at =
  (value: number): Rule =>
  () =>
    value
/** Ignores the widget's anchor, unlike `middle`: packages are drawn for that. */
const centred: Rule = (widget, { width }) => (width - widget.width) / 2
const middle: Rule = (widget, { width }) => xCentredAt(width / 2, widget)
const aboveBottom =
  (distance: number): Rule =>
  (_, { height }) =>
    height - distance

const placeOnce = (x: Rule, y: Rule): Place => ({ x, y, resized: {} })
const placeAlways = (x: Rule, y: Rule): Place => ({ x, y, resized: { x, y } })
const topCentre = (y: number): Place => ({ x: centred, y: at(y), resized: { x: centred } })

const ACTION_PANEL = placeAlways(
  (panel, { width, padding }) => width - padding - panel.width - SettingsMgr.inst.skillSideDic,
  (panel, { height }) => height - panel.height - 18,
)

const PLACES: Partial<Record<HudKey, Place>> = {
  HUD_GHOST_CONTROL_UI: ACTION_PANEL,
  HUD_HUMAN_CONTROL_UI: ACTION_PANEL,
  HUD_PICK_UI: placeAlways((panel, { width, padding }) => width - padding - panel.width - 180, at(115)),
  HUD_HUMAN_CENTER_ITEM_PROMPT: placeAlways(middle, (prompt, { barY }) => barY - prompt.height / 2),
  HUD_ITEM_USE_EXPLAIN_UI: placeOnce(at(290), at(0)),
  HUD_AI_CHASE_UI: placeAlways(centred, aboveBottom(300)),
  HUD_OXYGEN_PROGRESSBAR: placeAlways(centred, aboveBottom(210)),
  HUD_HUNTING_EYE_UI: topCentre(50),
  HUD_HUNTING_TASK_UI: topCentre(10),
  HUD_CHANGE_SKIN_TIME_UI: topCentre(170),
  HUD_EVALUATE_COUNT_UI: placeAlways(middle, (counters, { barY }) => barY - counters.height / 2 - 10),
  HUD_EVALUATE_RANK_UI: placeAlways((_, { minimapX }) => minimapX, at(250)),
  HUD_SHOOT_OUT_UI: {
    x: (panel, { portraitsRight }) => portraitsRight - panel.width - 10,
    y: (_, { portraitsHeight }) => portraitsHeight,
    resized: { x: (panel, { width }) => width - panel.width },
  },
  HUD_BATTLE_GROUND_GUIDE_UI: placeAlways((_, { padding }) => padding, at(300)),
  HUD_DANGER_WARN_UI: placeOnce(at(0), at(0)),
}

/** Distance of the status bar from the action panel or the screen's edge. */
const STATUS_GAP = 20
/** The battleground shows no coffers under the minimap, so its tasks move up. */
const BATTLEGROUND_TASKS_Y = 250

/** Places the widgets that have no place in the package. */
export class HudLayout {
  constructor(private readonly root: GameUIPanle) {}

  placeNew(key: HudKey): void {
    const widget = this.root.widgets.get(key)
    const place = PLACES[key]
    if (!widget || !place) return
    const { frame } = this
    widget.setPosition(place.x(widget, frame), place.y(widget, frame))
    if (place === ACTION_PANEL) this.placeStatusBarBeside(widget)
    if (key === 'HUD_EVALUATE_RANK_UI') this.root.getChild('taskUI').y = widget.y + widget.height
  }

  onResize(): void {
    const { widgets } = this.root
    const { frame } = this
    for (const [key, { resized }] of Object.entries(PLACES)) {
      const widget = widgets.get(key as HudKey)
      widget?.setPosition(resized.x?.(widget, frame) ?? widget.x, resized.y?.(widget, frame) ?? widget.y)
    }
    widgets.get('HUD_HUMAN_CONTROL_UI')?.updateDropPos()
    for (const key of ['HUD_DEAD_UI', 'HUD_TV_AUDIENCE_UI'] as const) widgets.get(key)?.fitScreen()
    this.placeStatusBar()
  }

  /** Beside the action panel while playing, at the left edge while watching. */
  placeStatusBar(): void {
    if (this.root.audience.inAudience) this.placeStatusBarAtEdge()
    else for (const panel of this.root.widgets.actionPanels) this.placeStatusBarBeside(panel)
  }

  placeStatusBarAtEdge(): void {
    this.anchorStatusBar(0, GlobalValue.screenPaddingWidth + STATUS_GAP)
  }

  placeBronzeTip(tip: FuiObject): void {
    tip.x = this.frame.minimapX
    tip.height = this.root.height
    tip.addRelation(this.root.getChild('smallMapUI'), 'left-left')
    tip.addRelation(this.root, 'height')
  }

  placeTasksUnderMinimap(): void {
    this.root.getChild('taskUI').y = BATTLEGROUND_TASKS_Y
  }

  placeMapGuide(guide: FuiObject): void {
    const { width, padding } = this.frame
    guide.setPosition(width - guide.width - padding, 120)
  }

  placeSkillPrompt(prompt: FuiObject): void {
    const { width, height } = this.frame
    prompt.setPosition(xCentredAt(width / 2, prompt), height - 210)
  }

  /** Puts the popup on top of everything, in the middle. */
  popUp(popup: FuiObject): void {
    this.root.addChild(popup).center(true, false)
  }

  private placeStatusBarBeside(panel: FuiObject): void {
    this.anchorStatusBar(1, panel.x - STATUS_GAP)
  }

  /** `pivotX`: the side of the bar that stays at `x` when the number of icons changes; 0 left, 1 right. */
  private anchorStatusBar(pivotX: number, x: number): void {
    const bar = this.root.widgets.get('HUD_STATUS_UI')
    if (!bar) return
    bar.setPivot(pivotX, 0.5, true)
    bar.x = x
  }

  private get frame(): Frame {
    const { widgets } = this.root
    const { width, height } = GlobalValue.getScreenSize()
    const padding = GlobalValue.screenPaddingWidth
    const portraits = widgets.get('HUD_HERO_ICON_UI')
    return {
      width,
      height,
      padding,
      minimapX: widgets.get('HUD_SMALL_MAP_UI')?.x ?? padding,
      barY: widgets.get('HUD_PROGRESS_BAR')?.y ?? height / 2,
      portraitsRight: portraits ? portraits.x + portraits.width : width - padding,
      portraitsHeight: portraits?.height ?? 0,
    }
  }
}
