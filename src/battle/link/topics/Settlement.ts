/*
 * Takes a settlement from the server through to the screens that follow the battle. A settlement
 * first has to concern the local player. It then stops the running battle's progress bars, and the
 * movement too if the battle has ended, and tells the rest of the program through a note. Only
 * after that is it decided whether screens may follow, because listeners to the note can close the
 * battle. The last scene picks a focus for the camera and makes it visible before the body goes to
 * the settlement queue. An illegal-behaviour push leaves a flag in the model, which this decision
 * reads and clears.
 */
import { CombatApi } from '#battle/context/CombatApi'
import { logAction } from '#battle/context/player'
import { EcsDefine } from '#battle/define/EcsDefine'
import { BarRemoval } from '#battle/define/ProgressBarUIData'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { LightMgr } from '#battle/light/LightMgr'
import { myUserId, notify } from '#battle/link/common'
import { queueSettlement } from '#battle/link/settlementQueue'
import { Topic } from '#battle/link/Topic'
import { ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { DebugValue } from '#common/DebugValue'
import { AlertBtnType, BATTLE_STATUS, GameModeID, LogId, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { QLLogCustomEventEnum } from '#common/define/QLLogCustomEventEnum'
import { StatusDefine } from '#common/define/StatusDefine'
import type { IBattleSettlement } from '#common/define/settlement'
import { BattleResult } from '#common/define/settlement'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { timers } from '#platform/engine/time'
import { isLoadingBattle } from '#session/battle/loadingScreens'
import { beginSettlement } from '#session/battle/overBattle'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { ServerLogicMediator } from '#session/ServerLogicMediator'
import { ModeConfig } from '#tables/readers/ModeConfig'

/** The end of the battle, or of the player's part in it: shows a last scene, and then the screens of `settlementQueue.ts`. */
export class Settlement extends Topic {
  /**
   * The push and direct callers share one method, so a settlement takes the same path either way.
   */
  readonly $BATTLE_SETTLEMENT = this.battleSettlement

  /**
   * The steps run from those every settlement needs to those that need an open battle, and each
   * early return skips all that follow. A body without BATTLE_STATUS.ENDED still reaches the
   * queue, but neither stops movement nor plays the last scene.
   */
  battleSettlement(body: IBattleSettlement): void {
    if (!this.endsForMe(body)) return
    if (DebugValue.battleAll) {
      matchAgain(this.model.getMyRoleInfo()?.roleType ?? RoleType.HUMAN)
      return
    }
    beginSettlement()
    if (body.battleStatus === BATTLE_STATUS.ENDED) this.link.sync.standStill()
    Config.RECORD_PLAY_SPEED = 1
    this.link.setProgressBarUIData({ isRemove: BarRemoval.ALL })
    // The ghost's guide stops here: bars are gone and the speed is reset, but no GAME_SETTLEMENT
    // note is sent and no screen is queued.
    if (this.model.battleType === TypeDefine.BATTLE_TYPE_GUIDEGHOST) return

    if (!GlobalValue.userInfo.getModeData(GameModeID.free).totalGameCnt) ChannelFun.vqStatLogCustomEvent?.(QLLogCustomEventEnum.first_game)
    this.link.items.closeTakeOverWarning()
    notify(MainNotes.GAME_SETTLEMENT, { typeData: this.model.instanceTypeData, data: body })
    // The scope is checked after the note, since a listener may have closed the battle. It comes
    // first because canShowScreens has side effects: it can raise an alert or leave the battle.
    if (this.link.scope.closed || !this.canShowScreens()) return

    // Has to precede showEnd, which looks up the mode's name for the log by body.battleMode.
    body.battleMode = this.model.mode
    this.battleGroundSettlement(body)
    if (body.battleStatus === BATTLE_STATUS.ENDED) this.showEnd(body)
    queueSettlement(body, this.model, this.link.scope)
  }

  /**
   * Only shortens a wait in the sync; the settlement itself is handled by battleSettlement. The
   * same test applies there, so another player's early exit doesn't speed up this client.
   */
  settlementReceived(body: IBattleSettlement): void {
    if (this.endsForMe(body)) this.link.sync.skipLongWait()
  }

  /** False for the settlement of another player who is out early. */
  private endsForMe({ settlementUserID }: IBattleSettlement): boolean {
    // Without a settlementUserID the settlement is for everybody. With one, a client that has no
    // role of its own compares it with undefined and ignores the settlement.
    return !settlementUserID || String(settlementUserID) === this.model.getMyRoleInfo()?.userID
  }

  $BATTLE_ILLEGAL_BEHAVIOR(): void {
    this.model.isIllegalBehavior = true
  }

  /** Whether the screens after the battle are shown. If the player has lost credit, an alert says so here. */
  private canShowScreens(): boolean {
    if (!ModuleMgr.moduleIsOpen(UIDefine.BattleModule)) return false
    if (ModuleMgr.moduleIsOpen(UIDefine.RoomModule) || ModuleMgr.moduleIsOpen(UIDefine.HudMain)) {
      // The lobby is also open behind a loading screen. That screen would open a battle that is over.
      if (isLoadingBattle()) ServerLogicMediator.instance.battle.leaveEndedBattle()
      else Log.w('battleSettlement', 'the battle has been left already')
      return false
    }
    const { isIllegalBehavior, instanceTypeData } = this.model
    // The flag is cleared before the returns below, so one report causes one alert at most. The
    // returns above leave it set.
    this.model.isIllegalBehavior = false
    if (instanceTypeData?.showSettlement === false) return false
    if (isIllegalBehavior) alertLostCredit()
    // Comes after the alert, so a player who is reconnecting still learns of the lost credit
    // although no screens follow.
    return !GlobalValue.isReconnecting
  }

  /** Eliminates the player, unless his team has won. */
  battleGroundSettlement({ battleType, teamRank, userData }: IBattleSettlement): void {
    // Other modes have no team ranks to judge by. Here a user in camp 2 with a teamRank of 3 for
    // that camp is eliminated, while rank 1 leaves him alone.
    if (battleType !== TypeDefine.BATTLE_TYPE_BATTLE_GROUND) return
    const userID = GlobalValue.watchUserId || myUserId()
    // A user without data or camp gets the key '', so a missing rank is undefined and eliminates
    // nobody. A watched user takes precedence over the local one.
    const rank = teamRank?.[userData?.[userID]?.camp ?? '']
    // The strict comparison with false skips both a hero who is over already and a user without a
    // hero.
    if (rank !== undefined && rank !== 1 && this.heroOfUser(userID)?.attributeComp.isOver === false) this.link.ending.doBattleUserGameOver({ userID })
  }

  private showEnd(body: IBattleSettlement): void {
    if (!GlobalValue.isAudience) {
      // A missing result counts as a defeat in the log.
      const hasWon = body.userData?.[myUserId()]?.result === BattleResult.WON
      logAction(LogId.Log_1147, hasWon ? '胜利' : '失败', `模式：${ModeConfig.inst.getTypeData(body.battleMode, false)?.name ?? '无'}`)
    }
    if (this.model.instanceTypeData?.showSettlementFourceView) {
      // Only an explicit victory of the humans shows the coffer. A body without teamResult is
      // treated as a victory of the ghosts.
      const focus = body.teamResult?.[RoleType.HUMAN] === BattleResult.WON ? this.focusOfHumansVictory(body) : this.focusOfGhostsVictory(body)
      // Without a displayComp there is nothing to look at, and the camera keeps its present
      // target.
      if (focus?.displayComp) notify(SceneDefine.CHANGE_VIEW_ROLE, { display: focus.displayComp })
    }
    LightMgr.inst.fullLightAnim()
    CombatApi.hud(EcsDefine.HUD_MAP_SELECT_POS_UI)?.hide()
    CombatApi.hud(EcsDefine.HUD_CHAT_UI)?.hideAll()
  }

  private focusOfHumansVictory(body: IBattleSettlement): CoreEntity | undefined {
    const coffer = this.link.boxes.getNearCoffeEntity(body)
    keepInView(coffer)
    if (coffer?.displayComp) coffer.displayComp.autoUpdate = false
    return coffer
  }

  /** Makes all humans visible. Returns what the camera shows: the door through which a human has escaped, or else the ghost. */
  private focusOfGhostsVictory({ userData = {} }: IBattleSettlement): CoreEntity | undefined {
    for (const { heroUid } of this.model.getAliveRolesByRoleType(RoleType.HUMAN)) keepInView(this.entity(heroUid))
    const door = Object.values(userData).find((user) => user.openEscapeDoor)?.openEscapeDoor
    // The door is that of the first user who has one. If nobody escaped, or the door has no entity
    // here, the first ghost takes its place.
    return this.entity(door) ?? this.entity(this.model.getRolesByType(RoleType.GHOST)[0]?.heroUid)
  }
}

/**
 * Accepts undefined, so callers can pass the result of a lookup straight on. Entities without a
 * viewVisibleComp are left as they are.
 */
function keepInView(entity: CoreEntity | undefined): void {
  const sight = entity?.viewVisibleComp
  if (!sight) return
  sight.viewerList.add(StatusDefine.STATUS_TYPE_AWAYS_SEEN)
  sight.enable = false
}

function alertLostCredit(): void {
  const user = GlobalValue.userInfo
  // Only the cost is worked out here, from the number of escapes, or 0 if no credit data exists.
  // creditScore is shown unchanged as the score after the deduction.
  const cost = user.getCostScore(user.credit?.escapeCnt ?? 0)
  const text = `您被系统检测到存在不良游戏行为\n信誉分-${cost}本次扣除后信誉分为${user.creditScore}，请规范游戏行为，一起维护竞技环境`
  GameTextTipsMgr.getInstance().createAlert(text, AlertBtnType.SURE, null, { asWindow: false })
}

/** For testers: plays one battle after another. The timers have to outlive the battle, so they aren't made by its scope. */
function matchAgain(camp: RoleType): void {
  notify(MainNotes.EXIT_BATTLE)
  // Both delays count from now: the old room is left after 4 s and the new one made after 8 s,
  // which gives the exit 4 s to finish.
  timers.once(() => MatchHandler.instance.exitTeamRoom(), 4000)
  timers.once(() => MatchHandler.instance.createTeamRoom(camp, GameModeID.match5v1, -1, -1, { clientData: { matchUserId: myUserId() } }), 8000)
}
