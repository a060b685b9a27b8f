import { DebugDisconnectType } from '#common/DebugValue'
import { BATTLE_STATUS, ClientBattleType, KICK_TYPE, LogId, LogType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { DESKTOP_NETWORK } from '#common/networkNumber'
import { isMe } from '#common/users'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { BattlePomeloScoket } from '#net/BattlePomeloScoket'
import { CMD } from '#net/CMD'
import { PingMgr } from '#net/PingMgr'
import type { PomeloScoket } from '#net/PomeloScoket'
import { PomeloSocketFactory } from '#net/PomeloSocketFactory'
import { readable } from '#net/reply'
import { NetworkType } from '#platform/engine/App'
import type { BattleAddress, BattleData, BattleReply, LoadData } from '#session/battle/battleRecords'
import { isLost } from '#session/battle/battleRecords'
import { abandonLoading, createLoadMediator, disposeLoadingScreens, hasSingleBar, isLoadingBattle, isLoadingScreenComing } from '#session/battle/loadingScreens'
import { closeIfOpen } from '#session/closeIfOpen'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { openUnlessOpen } from '#session/handlers/match/roomScreens'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'

const BATTLE_IS_OVER = '游戏已结束，无法进入游戏。'

/** By the network type of the statistics. */
const BAD_NETWORK_TIPS: Record<number, string | undefined> = {
  [NetworkType.WWAN]: '当前网络不稳定，建议去网络稳定的地方游戏',
  [DESKTOP_NETWORK]: '当前网络状况不佳，请检查网络是否正常',
}

/** The battle socket from its address to the battle's start: the server may get there before the client has loaded, or after. */
export class BattleConnection {
  /** The battle's resources are there. */
  loadOk = false
  /** The resources are being loaded for a battle that runs already. */
  reconnectRes = false
  private getServerAllLoadOk = false
  private m_pHasSendReadyOk = false
  /** A start of the battle that has arrived during the loading. */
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
    // A battle that was never left would keep the new one's module from opening.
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
    const socket = PomeloSocketFactory.createBattlePomelo(host, port, clientType)
    socket.divFrameProcess = true
    socket.setType('battleServer')
    this.session.m_pBattlePomelo = socket
    this.session.selectReconnectFlag = true
    CMD.instance.setBattlePomelo(socket)
    this.initBattleBroadcast(socket)
  }

  /** Prepares for a new battle. */
  reset(): void {
    this.loadOk = this.getServerAllLoadOk = this.reconnectRes = this.m_pHasSendReadyOk = false
    this.startBattleData = null
    GlobalValue.isInBattle = true
    GlobalValue.gameStart = GlobalValue.isInSettlement = false
    GlobalValue.pointMap = undefined
  }

  /** Through a connector of its own, where the battle has one. */
  connect({ host, port, clientBattleType }: BattleAddress, ready: () => void): void {
    const socket = this.session.m_pBattlePomelo
    const isBehindConnector = clientBattleType === ClientBattleType.battleConnector
    const connected = () => {
      GlobalValue.clearAudienceData()
      ready()
    }
    socket?.setServerName(isBehindConnector ? 'battleConnector' : '')
    socket?.init(host, port, () => {
      if (isBehindConnector) socket.Request('battleConnector.battleHandler.connect', { userID: GlobalValue.userInfo.userID }, connected)
      else connected()
    })
  }

  /** Without a battle socket the callback isn't called. */
  request(operation: string, body: object | null, answered: (reply: BattleReply) => void): void {
    this.session.m_pBattlePomelo?.Request(`WispwoldBattle.battleHandler.${operation}`, body, readable(answered))
  }

  battleEntry(): void {
    this.request('entry', { userID: GlobalValue.userInfo.userID }, (reply) => {
      if (isLost(reply)) this.session.m_pBattlePomelo?.disconnect()
      else this.session.debugDisconnect(DebugDisconnectType.battleEntry)
    })
  }

  private initBattleBroadcast(socket: BattlePomeloScoket): void {
    socket.on('tipConfirm', (tip) => this.session.pushes.clientTipConfirm(tip))
    socket.on('prepareStartBattle', (battle) => this.prepare(battle))
    socket.on('BATTLE_LOAD_PROGRESS', (progress) => this.send(MainNotes.OTHER_BATTLE_LOAD_PROGRESS, progress))
    socket.on('allLoadOk', () => this.allLoaded())
    socket.on('startBattle', (start) => this.start(start))
    // A socket has one listener for each name, so the battle replaces this one as soon as it can show its end.
    socket.on('BATTLE_SETTLEMENT', () => this.endedEarly())
    socket.on('leaveBattle', ({ userID }) => {
      if (isMe(userID)) this.loadOk = false
    })
    socket.on('close', () => this.closed())
    socket.on('onKick', ({ reason }) => this.lostBattleSocket(reason))
  }

  // --- loading

  private prepare(battle: BattleData): void {
    this.session.prepareStartBattleData = battle
    this.session.debugDisconnect(DebugDisconnectType.prepareStartBattle)
    this.send(MainNotes.GET_PREPARE_START_BATTLE, battle)
    // A player who has missed the start of the matching has no loading screen, and gets the plain bar.
    if (!hasSingleBar(battle) && isLoadingScreenComing()) return
    this.session.clearLoadData()
    createLoadMediator(battle)
  }

  private allLoaded(): void {
    this.session.debugDisconnect(DebugDisconnectType.allLoadOk)
    this.getServerAllLoadOk = true
    if (this.loadOk) this.send(MainNotes.USER_ALL_LOAD_OK)
  }

  private start(start: object): void {
    if (!this.loadOk) {
      this.startBattleData = start
      return
    }
    this.send(MainNotes.START_BATTLE, start)
    this.session.debugDisconnect(DebugDisconnectType.startBattle)
  }

  resReadyOk(): void {
    this.loadOk = true
    if (GlobalValue.watchRecord) this.send(MainNotes.WATCH_RECORD_LOAD_OK)
    else if (this.reconnectRes || this.getServerAllLoadOk) this.cmdGetBattleData()
    const start = this.startBattleData
    // Forgotten, or it would set the clock of the next record that is watched.
    this.startBattleData = null
    if (start && !GlobalValue.watchRecord) this.send(MainNotes.START_BATTLE, start)
    CMD.instance.operlog(LogId.Log_1603, LogType.InBattle, [{ reconnect: this.reconnectRes }])
    this.sendReadyOk()
  }

  /** Called for a player who returns to a battle that is still loaded here. */
  catchUp(): void {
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
      this.request('getBattleData', null, (reply) => this.gotBattleData(reply))
      return
    }
    Toasts.show(BATTLE_IS_OVER)
    ModuleMgr.disposeModule(UIDefine.BattleModule)
    abandonLoading()
    this.send(MainNotes.RESET_ROOM_DATA)
    backToRoom()
  }

  private gotBattleData(reply: BattleReply): void {
    this.session.isReconnecting = false
    if (isLost(reply)) {
      Toasts.show(BATTLE_IS_OVER)
      this.reconnectFail()
      return
    }
    this.session.debugDisconnect(DebugDisconnectType.getBattleDataSuccess)
    const { battleData } = reply
    if (battleData && this.reconnectRes) battleData.reconnectType = 1
    if (battleData && battleData.battleStatus >= BATTLE_STATUS.WAIT_USER_REQUEST_START) this.send(MainNotes.RECONNECT_GET_BATTLE_DATA, battleData)
    this.session.m_pBattlePomelo?.reSend()
  }

  // --- endings

  /** The way back into a battle begins with a reconnect of the lobby, so its connection is cut too, unless a reconnect is under way. */
  private closed(): void {
    console.warn('战斗服掉线')
    if (this.session.reconnector.isOnline) this.session.m_pClientPomelo.disconnect()
  }

  private lostBattleSocket(reason: KICK_TYPE): void {
    Log.i('lostBattleSocket', reason)
    this.session.isReconnecting = false
    if (reason !== KICK_TYPE.GAME_OVER && reason !== KICK_TYPE.NO_BATTLE_OBJ) return
    if (reason === KICK_TYPE.GAME_OVER) this.session.beReconnect = false
    this.dropForGood()
    if (isLoadingBattle() || (reason === KICK_TYPE.NO_BATTLE_OBJ && !GlobalValue.gameStart)) this.endedEarly()
    else if (reason === KICK_TYPE.NO_BATTLE_OBJ) this.vanished()
  }

  /** The battle is over before this client could show it, so no settlement screen will lead the player out. */
  endedEarly(): void {
    this.dropForGood()
    if (!GlobalValue.isAudience) Toasts.show(BATTLE_IS_OVER)
    this.vanished()
  }

  /** No reconnect follows. */
  private dropForGood(): void {
    this.session.m_pLostScoketType = KICK_TYPE.GAME_OVER
    this.drop()
  }

  /** The battle no longer exists: leads the player out of it, because nothing else will. */
  private vanished(): void {
    const exits = GlobalValue.reconnectExitBattle && ModuleMgr.moduleIsOpen(UIDefine.BattleModule)
    if (exits) {
      // The room's screen may still stand behind the loading screen, and the way out opens it anew.
      closeIfOpen(UIDefine.RoomModule)
      this.send(MainNotes.EXIT_BATTLE)
    }
    disposeLoadingScreens()
    abandonLoading()
    GlobalValue.isInBattle = false
    if (GlobalValue.isAudience) Toasts.show('该场比赛已结束,请重新选择观战对象')
    else if (!exits) backToRoom()
  }

  reconnectFail(): void {
    this.session.isReconnecting = false
    abandonLoading()
    this.session.removeReconnectUI()
    this.send(MainNotes.EXIT_BATTLE)
  }

  drop(): void {
    const socket = this.forget()
    socket?.disconnect()
  }

  /** The player has left the battle. The server closes the connection. */
  leave(): void {
    if (!this.forget()) return
    this.session.beReconnect = false
    this.loadOk = false
  }

  private forget(): BattlePomeloScoket | null {
    const socket = this.session.m_pBattlePomelo
    socket?.removeAllListeners()
    this.session.m_pBattlePomelo = null
    return socket
  }

  private send(name: string, body?: unknown): void {
    this.session.sendNotification(name, body)
  }
}

/** After the loading screen: closes the room's screen, which may still be open behind it, and opens the lobby if there is no room to show. */
function backToRoom(): void {
  MatchHandler.instance.getTeamRoomInfo(({ code }) => {
    closeIfOpen(UIDefine.RoomModule)
    if (code) openUnlessOpen(UIDefine.HudMain)
  })
}

function checkBattleHost(host: string): void {
  if (PingMgr.instance.hostIsBad(host)) Toasts.show(BAD_NETWORK_TIPS[GlobalValue.getNetworkType4Collection()] ?? '当前wifi不稳定，建议使用移动网络')
}
