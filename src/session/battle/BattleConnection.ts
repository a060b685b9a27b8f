import { above } from '#common/above'
import { DebugDisconnectType } from '#common/DebugValue'
import { BATTLE_STATUS, ClientBattleType, KICK_TYPE, LogId, LogType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import type { IBattleSettlement } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { DESKTOP_NETWORK } from '#common/networkNumber'
import { isMe, isSameUser } from '#common/users'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { Toasts } from '#framework/ui/Toasts'
import type { BattlePomeloScoket } from '#net/BattlePomeloScoket'
import { CMD } from '#net/CMD'
import { PingMgr } from '#net/PingMgr'
import type { PomeloScoket } from '#net/PomeloScoket'
import { EVENT_CLOSE, EVENT_KICK } from '#net/PomeloScoketEx'
import { PomeloSocketFactory } from '#net/PomeloSocketFactory'
import { LOST, REFUSED, readable } from '#net/reply'
import { NetworkType } from '#platform/engine/App'
import type { BattleAddress, BattleData, BattleKind, BattleReply, LoadData } from '#session/battle/battleRecords'
import { costsCredit, isBattleGone, RejoinAnswer } from '#session/battle/battleRecords'
import type { BattleExit } from '#session/battle/leaveBattle'
import { watchesFromRoom } from '#session/battle/leaveBattle'
import { abandonLoading, createLoadMediator, hasSingleBar, isLoadingBattle, wantedLoadingScreen } from '#session/battle/loadingScreens'
import { dropResults } from '#session/battle/overBattle'
import { closeIfOpen } from '#session/closeIfOpen'
import { askToRetry } from '#session/guide/retryLoading'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'
import { sessionHooks } from '#session/sessionHooks'

const BATTLE_OVER_TEXT = '游戏已结束，无法进入游戏。'
const LOADING_FAILED_TEXT = '对局加载失败，要再试一次吗？\n取消会离开对局'

/** By network number, see `getNetworkNumber`. */
const BAD_NETWORK_TIPS: Record<number, string | undefined> = {
  [NetworkType.WWAN]: '当前网络不稳定，建议去网络稳定的地方游戏',
  [DESKTOP_NETWORK]: '当前网络状况不佳，请检查网络是否正常',
}

/**
 * The battle socket until the battle has started:
 *
 *     entry → prepareStartBattle → (the client loads) → readyOk → allLoadOk → (the opening pass) → prepareBattle → startBattle
 *
 * The server goes on without whoever is late.
 */
export class BattleConnection {
  /** The battle's resources are loaded. */
  loadOk = false
  /** The resources are being loaded for a battle that runs already. */
  reconnectRes = false
  private getServerAllLoadOk = false
  private m_pHasSendReadyOk = false
  /** Body of the push that starts the battle, if it came before the resources were loaded. */
  private startBattleData: object | null = null

  constructor(private readonly session: ServerLogicMediator) {}

  listenOn(lobby: PomeloScoket): void {
    lobby.on('initUsersInfo', (body: LoadData) => {
      this.session.loadDataUserData = body
      this.send(MainNotes.GET_INIT_USERINFO, body.usersInfo)
    })
    lobby.on('initBattleServerInfo', (address) => this.initBattleServerInfo(address))
    lobby.on('BATTLE_OVER', () => {
      this.session.removeReconnectUI()
      this.session.beReconnect = false
      this.send(MainNotes.BATTLE_OVER)
    })
  }

  // --- connecting

  private initBattleServerInfo(address?: BattleAddress): void {
    if (!address?.host) {
      console.error('initBattleServerInfo没收到数据')
      return
    }
    this.session.isReconnecting = false
    this.session.m_pBattlePomelo?.removeAllListeners()
    // Otherwise a battle that was never left would prevent the new one from opening.
    ModuleMgr.disposeModule(UIDefine.BattleModule)
    this.createSocket(address)
    this.reset()
    this.connect(address, () => {
      this.session.removeReconnectUI()
      this.session.debugDisconnect(DebugDisconnectType.battleServerInit)
      this.battleEntry()
      checkBattleHost(address.host)
    })
  }

  createSocket({ host, port, clientType }: BattleAddress): void {
    sessionHooks.endLesson()
    const socket = PomeloSocketFactory.createBattlePomelo(host, port, clientType)
    socket.divFrameProcess = true
    socket.setType('battleServer')
    this.session.m_pBattlePomelo = socket
    this.session.selectReconnectFlag = true
    this.session.rejoin.leaveAgain = undefined
    CMD.instance.setBattlePomelo(socket)
    this.initBattleBroadcast(socket)
  }

  /** Sets all states to those before a new battle. */
  reset(): void {
    dropResults()
    ModuleMgr.forgetMissing()
    this.loadOk = this.getServerAllLoadOk = this.reconnectRes = this.m_pHasSendReadyOk = false
    this.startBattleData = null
    GlobalValue.isInBattle = true
    GlobalValue.gameStart = GlobalValue.isInSettlement = false
    GlobalValue.pointMap = undefined
  }

  /** Connects, through the battle's connector if it has one. */
  connect({ host, port, clientBattleType }: BattleAddress, ready: () => void): void {
    const socket = this.session.m_pBattlePomelo
    const isBehindConnector = clientBattleType === ClientBattleType.battleConnector
    const onConnected = () => {
      GlobalValue.clearAudienceData()
      ready()
    }
    socket?.setServerName(isBehindConnector ? 'battleConnector' : '')
    socket?.init(host, port, () => {
      if (isBehindConnector) socket.Request('battleConnector.battleHandler.connect', { userID: GlobalValue.userInfo.userID }, onConnected)
      else onConnected()
    })
  }

  /** Without a battle socket the callback isn't called. */
  request(operation: string, body: object | null, answered: (reply: BattleReply) => void): void {
    this.session.m_pBattlePomelo?.Request(`WispwoldBattle.battleHandler.${operation}`, body, readable(answered))
  }

  battleEntry(): void {
    this.request('entry', { userID: GlobalValue.userInfo.userID }, (reply) => {
      if (isBattleGone(reply)) this.session.m_pBattlePomelo?.disconnect()
      else this.session.debugDisconnect(DebugDisconnectType.battleEntry)
    })
  }

  private initBattleBroadcast(socket: BattlePomeloScoket): void {
    socket.on('tipConfirm', (tip) => this.session.pushes.clientTipConfirm(tip))
    socket.on('prepareStartBattle', (battle) => this.onPrepareStart(battle))
    socket.on('BATTLE_LOAD_PROGRESS', (progress) => this.send(MainNotes.OTHER_BATTLE_LOAD_PROGRESS, progress))
    socket.on('allLoadOk', () => this.onAllLoaded())
    socket.on('startBattle', (start) => this.start(start))
    // Replaced by the battle's own listener as soon as it can show a settlement: a socket has one listener for each name.
    socket.on('BATTLE_SETTLEMENT', (settlement) => {
      if (concernsPlayer(settlement)) this.leaveEndedBattle()
    })
    socket.on('leaveBattle', ({ userID }) => {
      if (isMe(userID)) this.loadOk = false
    })
    socket.on(EVENT_CLOSE, () => this.onClose())
    socket.on(EVENT_KICK, ({ reason }) => this.lostBattleSocket(reason))
  }

  // --- loading

  private onPrepareStart(battle: BattleData): void {
    this.session.prepareStartBattleData = battle
    this.session.debugDisconnect(DebugDisconnectType.prepareStartBattle)
    this.send(MainNotes.GET_PREPARE_START_BATTLE, battle)
    // A player who has returned to his battle before its start may have loaded it, and a tutorial loads its battle itself.
    if (this.loadOk || above.BattlePreloadMgr?.getInstance().isLoading) return
    const screen = hasSingleBar(battle) ? undefined : wantedLoadingScreen()
    // Without a loading screen, because the start of the matching was missed or its files don't come, the plain bar is shown.
    if (screen) ModuleMgr.afterOpening(screen, (_isOpen, hasFailed) => hasFailed && this.loadBehindBar(battle))
    else this.loadBehindBar(battle)
  }

  private loadBehindBar(battle: BattleData): void {
    // Or the next match's loading screen would load this battle.
    this.session.clearLoadData()
    createLoadMediator(battle)
  }

  private onAllLoaded(): void {
    this.session.debugDisconnect(DebugDisconnectType.allLoadOk)
    this.getServerAllLoadOk = true
    if (this.loadOk) this.send(MainNotes.USER_ALL_LOAD_OK)
  }

  private start(start: object): void {
    if (!this.loadOk) {
      this.startBattleData = start
      return
    }
    this.reconnectRes = false
    this.send(MainNotes.START_BATTLE, start)
    this.session.debugDisconnect(DebugDisconnectType.startBattle)
  }

  resReadyOk(): void {
    this.loadOk = true
    if (GlobalValue.watchRecord) this.send(MainNotes.WATCH_RECORD_LOAD_OK)
    // The others have gone ahead: goes on from a snapshot, as after a reconnect.
    else if (this.reconnectRes || this.getServerAllLoadOk) this.cmdGetBattleData()
    const start = this.startBattleData
    // Cleared, or it would set the clock of the next replay.
    this.startBattleData = null
    if (start && !GlobalValue.watchRecord) this.send(MainNotes.START_BATTLE, start)
    CMD.instance.operlog(LogId.Log_1603, LogType.InBattle, [{ reconnect: this.reconnectRes }])
    this.sendReadyOk()
  }

  /** The player returns to a battle that is still loaded. */
  resumeLoaded(): void {
    if (!this.m_pHasSendReadyOk) this.sendReadyOk()
    this.cmdGetBattleData()
  }

  private sendReadyOk(): void {
    this.request('readyOk', null, () => {
      this.session.debugDisconnect(DebugDisconnectType.readyOk)
      this.m_pHasSendReadyOk = true
    })
  }

  private cmdGetBattleData(): void {
    if (this.session.m_pBattlePomelo) {
      this.request('getBattleData', null, (reply) => this.onBattleData(reply))
      return
    }
    ModuleMgr.disposeModule(UIDefine.BattleModule)
    this.leaveEndedBattle()
    this.send(MainNotes.RESET_ROOM_DATA)
  }

  private onBattleData(reply: BattleReply): void {
    this.session.isReconnecting = false
    if (isBattleGone(reply)) {
      Toasts.show(BATTLE_OVER_TEXT)
      this.reconnectFail()
      return
    }
    this.session.debugDisconnect(DebugDisconnectType.getBattleDataSuccess)
    const { battleData } = reply
    if (battleData && this.reconnectRes) battleData.reconnectType = 1
    if (battleData && battleData.battleStatus >= BATTLE_STATUS.WAIT_USER_REQUEST_START) {
      // After a later break of the line, the battle is loaded already and just goes on.
      this.reconnectRes = false
      this.send(MainNotes.RECONNECT_GET_BATTLE_DATA, battleData)
    }
    this.session.m_pBattlePomelo?.reSend()
  }

  /**
   * The battle can't be loaded or opened. If the player weren't asked, he would count as playing until it has ended without him. Returns the question.
   */
  loadingFailed(battle: BattleKind, retry: () => void): MyAlertWindow | undefined {
    if (!GlobalValue.watchRecord && GlobalValue.isInBattle) {
      const { isAudience, watchUserId } = GlobalValue
      // A battle whose window has failed is disposed next, which forgets that the player watches.
      const asBefore = (answer: () => void) => () => {
        if (isAudience) GlobalValue.setAudienceData(watchUserId)
        answer()
      }
      const leave = asBefore(() => this.leaveUnloaded())
      return askToRetry(asBefore(retry), LOADING_FAILED_TEXT + costOfLeaving(battle), leave)
    }
    // A record, which has no server, or a battle that was closed meanwhile.
    if (GlobalValue.watchRecord) {
      GlobalValue.isInBattle = false
      Toasts.show('加载失败，请检查网络后重试')
      // The loading screen leaves the music to the battle, which still counts as open.
      above.SoundMgr?.instance.playLobbyMusic()
    }
    abandonLoading()
    return undefined
  }

  private leaveUnloaded(): void {
    this.disconnectForGood()
    const leave = () => {
      // It may be open behind the loading screen. A player who still has a room comes back to it.
      closeIfOpen(UIDefine.RoomModule)
      this.reconnectFail()
    }
    if (!GlobalValue.isAudience) {
      this.leaveMatch(leave)
      return
    }
    this.stopWatching()
    leave()
  }

  /**
   * Keeps a commentator's seat in the room. Repeated if it is lost with the line, because the server would lead him back into the match. Who watches a record
   * has no seat there, and what the server then offers is a match of his own.
   */
  stopWatching(): void {
    if (GlobalValue.watchRecord) {
      AudienceTvHandler.instance.exitAudience()
      return
    }
    const { rejoin } = this.session
    const tell = (answered?: () => void) =>
      AudienceTvHandler.instance.exitAudience(({ code }) => {
        // Without a line he has come to the lobby.
        if (code === LOST) tell(() => MatchHandler.instance.getTeamRoomInfo())
        else {
          rejoin.leaveAgain = undefined
          answered?.()
        }
      })
    rejoin.leaveAgain = tell
    tell()
  }

  /**
   * Repeats the request if it is lost with the line: a server that hasn't heard of it still shows the player the match's room, and leads him back into the
   * match. `left` gets the answer's code; 0 if the request is refused when it is repeated, because then the player is out already.
   */
  leaveMatch(left: (code: number) => void, wasLost = false): void {
    const { rejoin } = this.session
    rejoin.leaveAgain = () => rejoin.sendAnswer(RejoinAnswer.DECLINE)
    MatchHandler.instance.exitTeamRoom(({ code = 0 }) => {
      if (code === LOST) {
        this.leaveMatch(left, true)
        return
      }
      rejoin.leaveAgain = undefined
      left(wasLost && code === REFUSED ? 0 : code)
    }, true)
  }

  /** `exit`: where he goes. A try-out has no results, so the answer leads him out. */
  leaveTryOut(exit: BattleExit): void {
    this.leaveMatch((code) => {
      // The settings close at once, so he can ask twice.
      if (!code && GlobalValue.isInBattle) this.send(MainNotes.EXIT_BATTLE, exit)
    })
  }

  // --- endings

  /** Returning to the battle begins with a reconnect of the lobby, so that connection is closed too, unless it is already reconnecting. */
  private onClose(): void {
    console.warn('战斗服掉线')
    if (this.session.reconnector.isOnline) this.session.m_pClientPomelo.disconnect()
  }

  /** The server has ended the connection. `onClose` hears of one that was lost. */
  private lostBattleSocket(reason: KICK_TYPE): void {
    Log.i('lostBattleSocket', reason)
    this.session.isReconnecting = false
    if (reason !== KICK_TYPE.GAME_OVER && reason !== KICK_TYPE.NO_BATTLE_OBJ) return
    if (reason === KICK_TYPE.GAME_OVER) this.session.beReconnect = false
    this.disconnectForGood()
    // The player has left by himself, and the battle only stays until his next screen is open.
    if (!GlobalValue.isInBattle && ModuleMgr.moduleIsOpen(UIDefine.BattleModule)) return
    // Whoever has seen it to its end is led out by its settlement.
    const isLoading = isLoadingBattle()
    if (isLoading || reason === KICK_TYPE.NO_BATTLE_OBJ) this.closeScreens(isLoading || !GlobalValue.gameStart)
  }

  /** The battle has ended before this client could show it, so there is no settlement screen that would lead out of it. */
  leaveEndedBattle(): void {
    this.disconnectForGood()
    this.closeScreens(true)
  }

  /** Closes the battle socket, and notes why as for any kick. */
  private disconnectForGood(): void {
    this.session.m_pLostScoketType = KICK_TYPE.GAME_OVER
    this.drop()
  }

  /** The battle no longer exists: closes its screens and opens those that follow. `isUnseen`: a player is told, too. A spectator always is. */
  private closeScreens(isUnseen: boolean): void {
    if (isUnseen && !GlobalValue.isAudience) Toasts.show(BATTLE_OVER_TEXT)
    // Spectators who came from elsewhere still have that screen, unless the battle is open.
    const leaves = ModuleMgr.moduleIsOpen(UIDefine.BattleModule) ? GlobalValue.reconnectExitBattle : !GlobalValue.isAudience || watchesFromRoom()
    if (leaves) this.send(MainNotes.EXIT_BATTLE)
    abandonLoading()
    GlobalValue.isInBattle = false
    if (GlobalValue.isAudience) Toasts.show('该场比赛已结束,请重新选择观战对象')
    forgetWatching()
  }

  /** The player can't get into the battle, or back: leaves it. */
  reconnectFail(): void {
    this.session.isReconnecting = false
    abandonLoading()
    this.session.removeReconnectUI()
    this.send(MainNotes.EXIT_BATTLE)
    forgetWatching()
  }

  drop(): void {
    const socket = this.releaseSocket()
    socket?.disconnect()
  }

  /** The player has left the battle. The server closes the connection. */
  leave(): void {
    if (!this.releaseSocket()) return
    this.session.beReconnect = false
    this.loadOk = false
  }

  private releaseSocket(): BattlePomeloScoket | null {
    const socket = this.session.m_pBattlePomelo
    this.session.isReconnecting = false
    socket?.removeAllListeners()
    this.session.m_pBattlePomelo = null
    return socket
  }

  private send(name: string, body?: unknown): void {
    this.session.sendNotification(name, body)
  }
}

/** What the match's own button for leaving would tell. */
function costOfLeaving(battle: BattleKind): string {
  if (GlobalValue.isAudience || !costsCredit(battle)) return ''
  return `，扣除信誉${GlobalValue.userInfo.leavingCost}分`
}

/** For a match that has never opened. One that is open does it when it closes. Else the commentator would be without voice and chat in his room. */
function forgetWatching(): void {
  if (GlobalValue.isAudience && !ModuleMgr.moduleIsOpen(UIDefine.BattleModule)) GlobalValue.clearAudienceData()
}

/** A settlement without a user is that of the whole battle. Others may come for each player who leaves it early. */
function concernsPlayer({ settlementUserID }: Partial<IBattleSettlement> = {}): boolean {
  return !settlementUserID || isSameUser(settlementUserID, GlobalValue.watchUserId || GlobalValue.userInfo.userID)
}

function checkBattleHost(host: string): void {
  if (PingMgr.instance.hostIsBad(host)) Toasts.show(BAD_NETWORK_TIPS[GlobalValue.getNetworkType4Collection()] ?? '当前wifi不稳定，建议使用移动网络')
}
