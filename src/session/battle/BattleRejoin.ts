import { DebugDisconnectType } from '#common/DebugValue'
import { AUDIENCE_TYPE, BATTLE_STATUS, LogId, LogType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { CMD } from '#net/CMD'
import type { PomeloScoket } from '#net/PomeloScoket'
import type { ReplyFn } from '#net/reply'
import { LOST, showRefusal } from '#net/reply'
import { timers } from '#platform/engine/time'
import type { BattleAddress, BattleData, BattleKind, BattleReply, Participant } from '#session/battle/battleRecords'
import { isBattleGone, RejoinAnswer } from '#session/battle/battleRecords'
import {
  createLoadMediator,
  hasSingleBar,
  isLoadingScreenOpen,
  isSingleBarShown,
  loadingScreenOf,
  replaceIfMissing,
  wantedLoadingScreen,
} from '#session/battle/loadingScreens'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'
import { sessionHooks } from '#session/sessionHooks'
import { InstanceConfig } from '#tables/readers/InstanceConfig'

const MAX_ATTEMPTS = 3
const RETRY_PAUSE_MS = 2000

/** Takes the player back into a battle that is still running. The server offers it and sends the battle's address; then the battle is loaded. */
export class BattleRejoin {
  /** The player has left his match, but the server may not have heard of it, because his line was gone. Tells it again. */
  leaveAgain: (() => void) | undefined
  private retryTimer = 0

  constructor(private readonly session: ServerLogicMediator) {}

  listenOn(lobby: PomeloScoket): void {
    lobby.on('SELECT_RECONNECT', (battle) => this.msgSelectReconnect(battle))
    lobby.on('LOGIN_BATTLE', (address) => this.msgLoginBattle(address))
  }

  /**
   * Only a player who has just started the game is asked. One who has lost the connection returns without a question, unless he reads his results
   * already: the server can't know whether they have arrived. A trial has none from the server, and its end still has to be reported there.
   */
  private msgSelectReconnect({ mode, battleType }: BattleKind): void {
    const { session, leaveAgain } = this
    if (leaveAgain) {
      this.leaveAgain = undefined
      leaveAgain()
      return
    }
    const instance = InstanceConfig.inst.getTypeDataEx(mode, battleType)
    const readsResults = GlobalValue.isInBattle && GlobalValue.isInSettlement && !GlobalValue.isAudience && instance?.showSettlement !== false
    if (session.selectReconnectFlag && readsResults) this.sendAnswer(RejoinAnswer.DECLINE)
    else if (session.selectReconnectFlag) this.requestRejoin(MAX_ATTEMPTS)
    else if (instance?.giveuplogicReconnect) this.sendAnswer(RejoinAnswer.DECLINE)
    else {
      session.beReconnect = true
      session.sendNotification(MainNotes.BE_SELECT_RECONNECT)
    }
  }

  /** After a reconnect. A commentator whose match has ended meanwhile gets no offer, and the match would stand before him for ever. So he asks, and is refused. */
  askForCommentator(): void {
    const isCommentator = GlobalValue.isAudience && !GlobalValue.watchRecord
    if (isCommentator && !GlobalValue.isInSettlement && this.session.m_pBattlePomelo) this.requestRejoin(MAX_ATTEMPTS)
  }

  /** After the last refusal the player leaves the battle, whose screens would wait for ever. */
  private requestRejoin(attemptsLeft: number): void {
    timers.clear(this.retryTimer)
    this.sendAnswer(RejoinAnswer.REJOIN, (reply) => {
      const { code } = reply
      // The connection was lost again. The server repeats its offer after the next reconnect.
      if (code === LOST) return
      if (code && attemptsLeft > 1) this.retryTimer = timers.once(() => this.requestRejoin(attemptsLeft - 1), RETRY_PAUSE_MS)
      else if (code) {
        showRefusal(reply, '游戏已结束')
        this.session.battle.reconnectFail()
      }
    })
  }

  sendAnswer(answer: RejoinAnswer, callback?: ReplyFn): void {
    this.session.m_pClientPomelo.Request('WispwoldArea.playerHandler.selectReconnect', { isReconnect: answer }, callback)
    this.session.debugDisconnect(DebugDisconnectType.midwaySelectReconnect)
  }

  private msgLoginBattle(address: BattleAddress): void {
    const { battle } = this.session
    this.session.debugDisconnect(DebugDisconnectType.reconnectBattle)
    // A spectator may still read the results of one match when the next one begins.
    if (GlobalValue.isAudience && GlobalValue.isInSettlement) {
      ModuleMgr.disposeModule(UIDefine.BattleModule)
      battle.reset()
    }
    this.session.isReconnecting = true
    // Without a socket, the battle is a new one for this client, and nothing of the last one may be left.
    if (!this.session.m_pBattlePomelo) {
      battle.createSocket(address)
      battle.reset()
    }
    if (address.host && address.port) battle.connect(address, () => this.cmdBattleReconnect())
  }

  private cmdBattleReconnect(): void {
    const session = this.session
    session.battle.request('loginBattle', { userID: GlobalValue.userInfo.userID }, (reply) => {
      session.removeReconnectUI()
      if (isBattleGone(reply)) {
        session.battle.reconnectFail()
        return
      }
      session.reconnector.forcedPathReport.cancel()
      session.clearLoadData()
      if (reply.battleData) this.onRejoined(reply.battleData, reply)
    })
  }

  private onRejoined(battleData: BattleData, reply: BattleReply): void {
    const { battle } = this.session
    const isSpectator = setWatchedPlayer(battleData)
    if (battleData.battleStatus === BATTLE_STATUS.WAIT_USER_LOGIN && !isSpectator) battle.battleEntry()
    this.session.debugDisconnect(DebugDisconnectType.reconnectBattleSuccess)
    CMD.instance.operlog(LogId.Log_4000, LogType.InBattle)
    if (battle.loadOk) battle.resumeLoaded()
    else {
      battle.reconnectRes = true
      this.resumeLoading(battleData, reply)
    }
  }

  private resumeLoading(battleData: BattleData, loadInfo: BattleReply): void {
    if (isLoadingScreenOpen()) {
      // Its window may still be on its way.
      replaceIfMissing(wantedLoadingScreen()!, battleData)
      this.session.sendNotification(MainNotes.RECONNECT_LOAD_RES, { loadInfo })
    } else if (isTutorial(battleData)) this.session.sendNotification(MainNotes.GUIDE_STATR_LOAD_BATTLE, battleData)
    else if (hasSingleBar(battleData) || isSingleBarShown() || !ModuleMgr.hasModule(loadingScreenOf(battleData))) createLoadMediator(battleData)
    else {
      battleData.reconnectType = 1
      MVCMgr.roomProxy.initReconnectData(loadInfo.loadData?.usersInfo ?? [])
      const screen = loadingScreenOf(battleData)
      replaceIfMissing(screen, battleData)
      ModuleMgr.openModule(screen, true, { loadInfo, loadType: 1 })
    }
  }
}

/** true if the player is a spectator or commentator, who then watches the first player of his camp. The lists may have empty entries. */
function setWatchedPlayer({ audienceList, commentatorList, userList }: BattleData): boolean {
  const isOwnEntry = (entry: Participant | null) => isMe(entry?.userID)
  const spectator = audienceList?.find(isOwnEntry)
  const me = spectator ?? commentatorList?.find(isOwnEntry)
  if (!me) return false
  const watched = userList?.find((user) => user?.camp === me.camp)
  if (watched) GlobalValue.setAudienceData(watched.userID)
  GlobalValue.audienceType = spectator ? AUDIENCE_TYPE.CUSTOM_AUDIENCE : AUDIENCE_TYPE.COMMENTATOR
  return true
}

function isTutorial({ battleType }: BattleKind): boolean {
  if (battleType === TypeDefine.BATTLE_TYPE_GUIDEHUMAN || battleType === TypeDefine.BATTLE_TYPE_GUIDEGHOST) return true
  const user = GlobalValue.userInfo
  return (user.isGhostGuide() || user.isNewPlayer()) && sessionHooks.GameGuideLoadMgr.enterLoadFlag
}
