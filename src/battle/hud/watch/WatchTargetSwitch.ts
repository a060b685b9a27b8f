import { BATTLE_UI, bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { SceneDefine } from '#battle/define/SceneDefine'
import { AudiencePanelBase } from '#battle/hud/watch/AudiencePanelBase'
import { ownHero, resetZoom } from '#battle/hud/watch/ownHero'
import type { RankTitles } from '#battle/hud/watch/rankTitles'
import { getBattleRankTitleStr } from '#battle/hud/watch/rankTitles'
import type { UiAliveInfo } from '#battle/hud/watch/UiAliveInfo'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { AUDIENCE_TYPE, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { TimerId } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { selectPage } from '#widgets/selectPage'

/** When the followed player is out, the next one is followed after this time. */
const SWITCH_DELAY_MS = 2000
const PORTRAIT = { size: 59, pitch: 85, y: -15, gap: 28, bgPitch: 80 }

/** The row of heroes that can be followed. It announces a choice; the HUD root has the visible panel make the switch. */
export class WatchTargetSwitch extends AudiencePanelBase {
  private aliveData: BattleRoleInfo[] = []
  /** This list only grows; its first entries show `aliveData`. */
  private readonly aliveInfoUiList: UiAliveInfo[] = []
  private titles: RankTitles = {}
  private timer: TimerId = 0
  private isFadedOut = false
  private isRetrying = false

  /** Lists who is still in. While nobody is followed, the default target is chosen after `delay` ms. */
  updateAliveData(delay = 0): void {
    if (GlobalValue.isInSettlement) this.visible = false
    if (!this.visible) return
    resetZoom()
    selectPage(this, 'ctrlTips', !ownHero())
    const roles = aliveRoles()
    selectPage(this, 'ctrlType', isCommentator() || CombatApi.battleProxy.getMyRoleInfo()?.roleType === RoleType.GHOST)
    this.visible = roles.length > 1
    if (roles.length === 0) return
    this.setAliveData(roles.sort((a, b) => a.index - b.index))
    const followed = this.curRoleInfo
    if (followed && roles.some(({ userID }) => userID === followed.userID)) return
    this.curRoleInfo = null
    this.changeToNextAlive(this.getNextAliveHero(), followed ? SWITCH_DELAY_MS : delay)
  }

  /** Marks the portrait of that hero. Returns false if there is none; then the default target is chosen. */
  changeWatchAlive(heroUid: string): boolean {
    if (GlobalValue.isInSettlement) return true
    const role = this.aliveData.find((one) => one.heroUid === heroUid)
    this.select(role)
    if (role) this.curRoleInfo = role
    else if (!this.isRetrying) {
      this.isRetrying = true
      this.changeToNextAlive(this.getNextAliveHero(), 0)
      this.isRetrying = false
    }
    return role !== undefined
  }

  /** For a downed player, who has no other panel, the bar switches the view itself. */
  override updateHeroInfo(): void {
    if (!GlobalValue.isInSettlement) super.updateHeroInfo()
  }

  /** Moves the camera without asking the server. */
  protected override moveView({ heroUid }: BattleRoleInfo): void {
    const display = CombatApi.creator.getEntity(heroUid)?.displayComp
    if (display) CombatApi.facade.sendNotification(SceneDefine.CHANGE_VIEW_ROLE, { display })
  }

  updateBattleRankTitle(titles: RankTitles): void {
    this.titles = titles
    for (const portrait of this.aliveInfoUiList) portrait.setBattleRankTitle(getBattleRankTitleStr(titles[portrait.roleInfo?.userID ?? '']))
  }

  alphaFadeIn(): void {
    this.fade('appear', 'disappear')
  }

  alphaFadeOut(): void {
    this.fade('disappear', 'appear')
  }

  override dispose(): void {
    CombatApi.scope.cancel(this.timer)
    for (const portrait of this.aliveInfoUiList) portrait.dispose()
    super.dispose()
  }

  private fade(play: 'appear' | 'disappear', stop: string): void {
    this.isFadedOut = play === 'disappear'
    this.getTransition(stop).stop()
    this.getTransition(play).play()
  }

  // --- whom to follow

  /** If the player chooses a portrait during the delay, his choice counts. */
  private changeToNextAlive(role: BattleRoleInfo | undefined, delay: number): void {
    if (!role) return
    const ask = () => CombatApi.facade.sendNotification(CombatDefine.EVT_CHANGE_WATCH_ALIVE, role)
    CombatApi.scope.cancel(this.timer)
    if (delay > 0)
      this.timer = CombatApi.scope.once(() => {
        if (!this.curRoleInfo) ask()
      }, delay)
    else ask()
  }

  /** The watched player or the own hero while they are in; then the first human, or whoever is left. */
  private getNextAliveHero(): BattleRoleInfo | undefined {
    const usual = GlobalValue.watchUserId || ownHero() ? CombatApi.battleProxy.getMyRoleInfo() : undefined
    if (usual && !usual.isOver) return usual
    const [first, second] = this.aliveData
    return first?.roleType === RoleType.HUMAN ? first : (second ?? first)
  }

  private onClickAlive(portrait: UiAliveInfo): void {
    const role = portrait.roleInfo
    if (role && !this.isFadedOut && this.alpha > 0 && role.heroUid !== this.curRoleInfo?.heroUid) {
      CombatApi.facade.sendNotification(CombatDefine.EVT_CHANGE_WATCH_ALIVE, role)
      this.hideTips()
    }
  }

  private hideTips(): void {
    if (this.visible) for (const name of ['bgTips', 'imgTips']) this.getChild(name).visible = false
  }

  // --- the portraits

  private setAliveData(roles: BattleRoleInfo[]): void {
    this.aliveData = roles
    const container = this.getChild<FuiComponent>('aliveInfoContainer')
    container.removeChildren()
    roles.forEach((role, i) => {
      this.aliveInfoUiList[i] ??= this.createPortrait()
      const portrait = container.addChild(this.aliveInfoUiList[i])
      portrait.setData(role)
      portrait.setPosition(PORTRAIT.pitch * i, PORTRAIT.y)
    })
    this.select(this.curRoleInfo)
    // Portraits are reused for other roles, so the titles are set again.
    this.updateBattleRankTitle(this.titles)
    const gaps = roles.length - 1
    this.getChild('ghostBg').visible = gaps > 0
    this.getChild('bg').width = PORTRAIT.bgPitch * gaps
    this.width = PORTRAIT.gap * gaps + PORTRAIT.size * roles.length
    this.x = (GlobalValue.getScreenSize().width - this.width) / 2
  }

  private createPortrait(): UiAliveInfo {
    const portrait = FuiUtil.createObject(BATTLE_UI, 'AliveInfo') as UiAliveInfo
    portrait.onClick(() => this.onClickAlive(portrait))
    return portrait
  }

  private select(role: BattleRoleInfo | null | undefined): void {
    for (const portrait of this.aliveInfoUiList) portrait.setSelectState(!!role && portrait.roleInfo?.userID === role.userID)
  }
}

function isCommentator(): boolean {
  return GlobalValue.isAudience && GlobalValue.audienceType === AUDIENCE_TYPE.COMMENTATOR
}

/** The heroes of the viewer's camp; a commentator gets the ghosts and then the humans. */
function aliveRoles(): BattleRoleInfo[] {
  const model = CombatApi.battleProxy
  const camps = isCommentator() ? [RoleType.GHOST, RoleType.HUMAN] : [model.getMyRoleInfo()?.camp ?? 0]
  return camps.flatMap((camp) => model.getAliveRolesByCamp(camp))
}

bindToBattleChild(WatchTargetSwitch, 'UISkin', 'watchTargetSwitch')
