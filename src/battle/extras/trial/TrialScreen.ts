import { applyBattleUi, bindToBattleUi } from '#battle/context/battleUi'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'
import { ATGuideBegin } from '#battle/extras/trial/panels/ATGuideBegin'
import { ATGuideFail } from '#battle/extras/trial/panels/ATGuideFail'
import { ATGuideGiveUpUI } from '#battle/extras/trial/panels/ATGuideGiveUpUI'
import { ATGuideMaskUI } from '#battle/extras/trial/panels/ATGuideMaskUI'
import { ATGuidePass } from '#battle/extras/trial/panels/ATGuidePass'
import { ATGuideTimeUI } from '#battle/extras/trial/panels/ATGuideTimeUI'
import { ATGuideTxtUI } from '#battle/extras/trial/panels/ATGuideTxtUI'
import { ATPlayMovie } from '#battle/extras/trial/panels/ATPlayMovie'
import { ATPlayStory } from '#battle/extras/trial/panels/ATPlayStory'
import { ATTaskDescUI } from '#battle/extras/trial/panels/ATTaskDescUI'
import { TRIAL_UI } from '#battle/extras/trial/panels/TrialPanel'
import type { TrialStep } from '#battle/extras/trial/TrialStep'
import type { GameUIPanle } from '#battle/hud/panel/GameUIPanle'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiClass } from '#platform/ui/FuiPackage'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { AudioItem } from '#services/sound/AudioItem'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { ATGuideTypeData } from '#tables/readers/ATGuideConfig'
import { ATGuideConfig } from '#tables/readers/ATGuideConfig'
import type { ScriptRef } from '#tables/ScriptRef'

const PANELS = {
  PlayStory: ATPlayStory,
  GuideBegin: ATGuideBegin,
  GuideFail: ATGuideFail,
  GuidePass: ATGuidePass,
  TaskDescUI: ATTaskDescUI,
  CommTxtCom1: ATGuideTxtUI,
  MovieDescMc1: ATPlayMovie,
  GiveUpUI: ATGuideGiveUpUI,
  RemainTimeUI: ATGuideTimeUI,
  ForibMaskUI: ATGuideMaskUI,
}
for (const [item, type] of Object.entries(PANELS)) bindToBattleUi(type, TRIAL_UI, item)

/** Rows of the steps' table that contain settings for all trials. */
const SETTINGS = { passSound: 2, failSound: 3, giveUp: 4 }
const HIDE_REASON = 'ATGuideMediator'
/** The place of the description below the minimap. The task panel leaves room for it. */
const DESCRIPTION = { y: 320, outdent: 10, height: 60, line: 30 }

/** The record of a trial's scripts. It has only those panels that exist when the script is added. */
export interface TrialContext {
  descUI: ATTaskDescUI | null
  timeUI: ATGuideTimeUI | null
  mainUI: GameUIPanle
}

/** The panels, sounds and role scripts of a trial. All of them are removed when it restarts or ends. */
export class TrialScreen {
  private sound: AudioItem | undefined = undefined
  private description: ATTaskDescUI | null = null
  private time: ATGuideTimeUI | null = null
  private mask: ATGuideMaskUI | null = null
  private giveUp: ATGuideGiveUpUI | null = null
  /** Panels of the present run. Most of them close by themselves. */
  private readonly runPanels: FuiComponent[] = []
  private readonly scripts: { hero: Held<RoleEntity>; name: ScriptRef['name'] }[] = []

  constructor(readonly hud: GameUIPanle) {
    applyBattleUi()
  }

  // --- panels that end their step

  playStory(row: ATGuideTypeData): void {
    this.openForRun('PlayStory', ATPlayStory, messageLayer()).initData(row)
  }

  playMovie(row: ATGuideTypeData, item: string): void {
    this.openForRun(item, ATPlayMovie, this.hud).initData(row)
  }

  begin(row: ATGuideTypeData): void {
    this.openForRun('GuideBegin', ATGuideBegin, messageLayer()).initData(row)
    this.giveUp?.dispose()
    this.giveUp = this.openForRun('GiveUpUI', ATGuideGiveUpUI, messageLayer())
    this.giveUp.initData(ATGuideConfig.inst.getTypeData(SETTINGS.giveUp))
  }

  // --- panels that stay

  describe(text: string): void {
    if (!this.description) {
      this.description = this.hud.addChild(create('TaskDescUI', ATTaskDescUI))
      const map = this.hud.getChild('smallMapUI')
      this.description.setPosition(map.x - DESCRIPTION.outdent, DESCRIPTION.y)
      this.description.addRelation(map, 'left-left')
      // In a battle without a task panel, the height of its place is changed, because the prompts are below it.
      if (this.hud.battleTaskUI) this.hud.battleTaskUI.setHeightEx(DESCRIPTION.height)
      else this.hud.getChild('taskUI').height = DESCRIPTION.line + DESCRIPTION.height
    }
    this.description.setData(text)
  }

  showTime(ms: number): void {
    if (!this.time) {
      this.time = create('RemainTimeUI', ATGuideTimeUI)
      this.time.addRelation(this.hud, 'center-center')
    }
    this.time.visible = true
    this.hud.addChild(this.time).initData(Math.floor(ms / 1000))
  }

  showMask(step: TrialStep): void {
    if (!this.mask) {
      this.mask = this.hud.addChild(create('ForibMaskUI', ATGuideMaskUI))
      this.mask.addRelation(this.hud, 'size')
    }
    this.mask.visible = true
    this.mask.setData(step)
  }

  hideMask(): void {
    if (this.mask) this.mask.visible = false
  }

  showHud(isShown: boolean): void {
    this.hud.setUIpanleVisible(HIDE_REASON, isShown)
  }

  // --- sounds and scripts

  /** Replaces the sound that is playing. */
  playSound(id: number | undefined): void {
    this.sound?.dispose()
    this.sound = id ? SoundMgr.instance.playEffect(id, { cache: false }) : undefined
  }

  /** Adds scripts to a role. An error in one doesn't stop the others. `outlastRestarts`: their row isn't played again. */
  attach(hero: RoleEntity, scripts: readonly ScriptRef[], outlastRestarts: boolean): void {
    const context: TrialContext = { descUI: this.description, timeUI: this.time, mainUI: this.hud }
    hero.scriptComp.addScripts(scripts, context)
    if (!outlastRestarts) for (const { name } of scripts) this.scripts.push({ hero: new Held(hero), name })
  }

  // --- ends

  showPass(): void {
    this.beforeOutcome(SETTINGS.passSound)
    this.openForRun('GuidePass', ATGuidePass, this.hud).initData()
  }

  showFailure(): void {
    this.beforeOutcome(SETTINGS.failSound)
    this.openForRun('GuideFail', ATGuideFail, this.hud).initData()
  }

  /** Also removes scripts that are still there. An old time limit, for example, would end the next run. */
  reset(): void {
    for (const { hero, name } of this.scripts.splice(0)) hero.entity?.scriptComp.removeScript(name)
    this.endRun()
    this.hideMask()
    if (this.time) this.time.visible = false
  }

  dispose(): void {
    this.endRun()
    for (const panel of [this.description, this.time, this.mask]) panel?.dispose()
  }

  /** Shows the HUD, which contains the panel with the outcome. A step may have hidden it. */
  private beforeOutcome(soundRow: number): void {
    this.endRun()
    this.showHud(true)
    this.playSound(ATGuideConfig.inst.getTypeData(soundRow)?.param?.soundId)
  }

  private endRun(): void {
    this.playSound(undefined)
    for (const panel of this.runPanels.splice(0)) panel.dispose()
    this.giveUp = null
  }

  private openForRun<Panel extends FuiComponent>(item: string, type: FuiClass<Panel>, parent: FuiComponent): Panel {
    const panel = parent.addChild(create(item, type))
    panel.addRelation(this.hud, 'size')
    this.runPanels.push(panel)
    return panel
  }
}

function create<Panel extends FuiComponent>(item: string, type: FuiClass<Panel>): Panel {
  const panel = FuiPackage.create(TRIAL_UI, item, type)
  if (!panel) throw new Error(`the package "${TRIAL_UI}" has no item "${item}"`)
  panel.name = item
  return panel
}

function messageLayer(): FuiComponent {
  return MyLayerMgr.instance.gameMessageLayer
}
