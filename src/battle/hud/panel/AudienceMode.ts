import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { checkIsMyControlHero } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { HudKey } from '#battle/define/HudWidgets'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { ControlsLook } from '#battle/hud/controls/pieces/touchControls'
import type { GameUIPanle } from '#battle/hud/panel/GameUIPanle'
import { AudienceEntry } from '#battle/hud/watch/AudienceEntry'
import { ownHero, resetZoom } from '#battle/hud/watch/ownHero'
import type { RankTitles } from '#battle/hud/watch/rankTitles'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { RecordPlayer } from '#services/replay/RecordPlayer'

const TV_PANEL = 'TvAudienceUI'
/** An eliminated player still sees his own hero for this long. */
const OWN_VIEW_TIME_MS = 2000
/** Heights and positions of the line about the remaining teammates. It is shown below the task list, and lower if that is long. */
const REMAIN_LINE = { room: 40, longTasks: 60, lowerY: 350 }

/** Decides whose role the screen follows and which controls it shows, for downed and eliminated players and for spectators. */
export class AudienceMode {
  private _inAudience = false
  private battleRankTitleData: RankTitles = {}

  constructor(private readonly root: GameUIPanle) {}

  get inAudience(): boolean {
    return this._inAudience
  }

  setInAudience(): void {
    this.setWatching(true)
  }

  cancelInAudience(): void {
    this.setWatching(false)
  }

  private setWatching(isWatching: boolean): void {
    this._inAudience = isWatching
    for (const panel of this.root.widgets.actionPanels) panel.setUiType(isWatching ? ControlsLook.Watching : ControlsLook.Playing)
    this.root.layout.placeStatusBar()
  }

  // --- a downed player

  onHurtOnFloor(): void {
    if (CombatApi.battleProxy.showAudienceOnHurt) this.showWatchBar(0)
  }

  changeWatchAlive(role: BattleRoleInfo): void {
    const { widgets, watchTargetSwitch: bar } = this.root
    if (ownHero() && !CombatApi.battleProxy.getMyRoleInfo()?.isOver) {
      const isOwn = checkIsMyControlHero(role.heroUid)
      this.show(isOwn, 'HUD_MOVE_CONTROL_UI')
      this.setWatching(!isOwn)
    }
    // If the bar has chosen another role, it has switched the view already.
    if (!bar.changeWatchAlive(role.heroUid)) return
    const panel = [widgets.get('HUD_TV_AUDIENCE_UI'), widgets.get('HUD_DEAD_UI')].find((one) => one?.visible)
    if (panel) panel.updateHeroInfo(role)
    else bar.updateHeroInfo()
  }

  onRelive(): void {
    this.root.watchTargetSwitch.visible = false
    this.show(true, 'HUD_MOVE_CONTROL_UI', 'HUD_HUMAN_CONTROL_UI', 'HUD_STATUS_UI')
    const me = CombatApi.battleProxy.getMyRoleInfo()
    if (me) this.changeWatchAlive(me)
    const display = CombatApi.controlEntity?.displayComp
    if (display) CombatApi.facade.sendNotification(SceneDefine.CHANGE_VIEW_ROLE, { display })
    this.cancelInAudience()
  }

  aliveUpdate(): void {
    this.root.watchTargetSwitch.updateAliveData()
    this.root.widgets.get('HUD_SMALL_MAP_UI')?.aliveUpdate()
  }

  someoneHurtOnFloor(entity: CoreEntity): void {
    this.root.widgets.get('HUD_SMALL_MAP_UI')?.someoneHurtOnFloor(entity)
  }

  updateBattleRankTitle(titles: RankTitles): void {
    this.battleRankTitleData = titles
    this.root.watchTargetSwitch.updateBattleRankTitle(titles)
  }

  /** Begins anew: the player follows nobody until the bar has chosen somebody, or he has. */
  private showWatchBar(delay: number): void {
    const bar = this.root.watchTargetSwitch
    bar.curRoleInfo = null
    bar.visible = true
    bar.updateAliveData(delay)
    bar.updateBattleRankTitle(this.battleRankTitleData)
  }

  // --- an eliminated player

  checkAudience(enter: AudienceEntry): void {
    const model = CombatApi.battleProxy
    const attributes = ownHero()?.attributeComp
    if (!model.instanceTypeData?.showAudience || !attributes?.isDie || !(model.showAudienceOnHurt || attributes.hp > 0)) return
    const panel = this.root.widgets.get('HUD_DEAD_UI')
    this.root.widgets.get('HUD_CHAT_RECORD_UI')?.clearAll()
    this.restViewPort()
    panel?.showRemainNum()
    this.setInAudience()
    this.removeJoystick()
    this.root.widgets.removeBronzeTip()
    this.root.battleTaskUI?.endOwnTasks()
    if (panel && enter === AudienceEntry.Eliminated) this.makeRoomForRemainLine()
    panel?.setData({ enter })
    const followed = this.root.watchTargetSwitch.curRoleInfo
    this.showWatchBar(OWN_VIEW_TIME_MS)
    // A short break of the line doesn't undo his choice. If that teammate is out by now, the bar chooses the next one.
    if (enter === AudienceEntry.Reconnected && followed && !followed.isOver) this.changeWatchAlive(followed)
  }

  audienceRemainComplete(): void {
    this.root.battleTaskUI?.setHeightEx(0)
  }

  private makeRoomForRemainLine(): void {
    const tasks = this.root.battleTaskUI
    if (!tasks || CombatApi.battleProxy.battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND) return
    tasks.setHeightEx(REMAIN_LINE.room)
    if (tasks.allHeight > REMAIN_LINE.longTasks) this.root.widgets.get('HUD_DEAD_UI')?.setRemainCompPos(REMAIN_LINE.lowerY)
  }

  /** Undoes what the hero's last skill or item did to the view. */
  private restViewPort(): void {
    resetZoom()
    ownHero()?.fanViewComp?.removeFanScope(CombatDefine.VIEW_SCOPE_TYPE_BY_SCRIPT)
  }

  private removeJoystick(): void {
    CombatApi.creator.removeEntityByName('HUD_MOVE_CONTROL_UI')
  }

  // --- a spectator

  checkTvAudience(): void {
    if (!GlobalValue.isAudience) return
    if (!this.root.widgets.get('HUD_TV_AUDIENCE_UI')) this.opTvAudiencePanel()
    this.showWatchBar(0)
  }

  private opTvAudiencePanel(): void {
    const { root } = this
    if (RecordPlayer.inst.isWatchRecord) root.getChild('emptyArea').node.on('touch-start', this.onClickEmpty, this)
    this.removeJoystick()
    const panel = root.widgets.addDuringBattle('HUD_TV_AUDIENCE_UI', createBattleUi(TV_PANEL))
    if (panel) root.addChild(panel)
    root.layout.placeStatusBarAtEdge()
  }

  private onClickEmpty(): void {
    const controls = this.root.widgets.get('HUD_TV_AUDIENCE_UI')?.recordControlBar
    if (controls?.isShow) controls.hideSelf()
    else controls?.showSelf()
  }

  // --- the panels of the viewed role

  updateControlPanelType(roleType: RoleType): void {
    const isHuman = roleType === RoleType.HUMAN
    this.show(isHuman, 'HUD_HUMAN_CONTROL_UI', 'HUD_PICK_UI', 'HUD_DANGER_WARN_UI')
    this.show(!isHuman, 'HUD_GHOST_CONTROL_UI')
  }

  /** A game manager looks through the eyes of another human. */
  debugView(key: Id): void {
    const entity = CombatApi.creator.getEntity(key)
    const panel = this.root.widgets.get('HUD_DEAD_UI')
    if (!entity || !panel || entity.roleType === RoleType.GHOST || entity.attributeComp?.isDie) return
    const isOwn = isMe(entity.ownerBattleUserId)
    panel.setDebug(!isOwn)
    this.show(isOwn, 'HUD_HUMAN_CONTROL_UI', 'HUD_MOVE_CONTROL_UI')
  }

  private show(isShown: boolean, ...keys: HudKey[]): void {
    for (const key of keys) {
      const widget = this.root.widgets.get(key)
      if (widget) widget.visible = isShown
    }
  }
}
