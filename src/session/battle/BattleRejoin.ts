import { DebugDisconnectType } from '#common/DebugValue'
import { AUDIENCE_TYPE, BATTLE_STATUS, LogId, LogType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { CMD } from '#net/CMD'
import type { PomeloScoket } from '#net/PomeloScoket'
import type { ReplyFn } from '#net/reply'
import { LOST } from '#net/reply'
import { timers } from '#platform/engine/time'
import type { BattleAddress, BattleData, BattleKind, BattleReply, Participant } from '#session/battle/battleRecords'
import { isLost, RejoinAnswer } from '#session/battle/battleRecords'
import { createLoadMediator, hasSingleBar, isLoadingScreenOpen, loadingScreenOf } from '#session/battle/loadingScreens'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'
import { sessionHooks } from '#session/sessionHooks'
import { InstanceConfig } from '#tables/readers/InstanceConfig'

const ATTEMPTS = 3
/** ms between them. */
const PAUSE = 2000

/** The way back into a battle that is still running: the server asks, names the battle's address, and loading goes on where it fits. */
export class BattleRejoin {
  private retry = 0

  constructor(private readonly session: ServerLogicMediator) {}

  listenOn(lobby: PomeloScoket): void {
    lobby.on('SELECT_RECONNECT', (battle) => this.msgSelectReconnect(battle))
    lobby.on('LOGIN_BATTLE', (address) => this.msgLoginBattle(address))
  }

  /** Only a player who has just started the game is asked; one who was cut off wants back. */
  private msgSelectReconnect({ mode, battleType }: BattleKind): void {
    const session = this.session
    if (session.selectReconnectFlag) this.askBack(ATTEMPTS)
    else if (InstanceConfig.inst.getTypeDataEx(mode, battleType)?.giveuplogicReconnect) this.answer(RejoinAnswer.DECLINE)
    else {
      session.beReconnect = true
      session.sendNotification(MainNotes.BE_SELECT_RECONNECT)
    }
  }

  /** After the last refusal the player is led out of the battle, whose screens would wait for ever. */
  private askBack(attempts: number): void {
    timers.clear(this.retry)
    this.answer(RejoinAnswer.REJOIN, ({ code }) => {
      // Cut off again: the server will offer the way back anew with the next connection.
      if (code === LOST) return
      if (code && attempts > 1) this.retry = timers.once(() => this.askBack(attempts - 1), PAUSE)
      else if (code) this.session.battle.reconnectFail()
    })
  }

  answer(isReconnect: RejoinAnswer, callback?: ReplyFn): void {
    this.session.m_pClientPomelo.Request('WispwoldArea.playerHandler.selectReconnect', { isReconnect }, callback)
    this.session.debugDisconnect(DebugDisconnectType.midwaySelectReconnect)
  }

  private msgLoginBattle(address: BattleAddress): void {
    const { battle } = this.session
    this.session.debugDisconnect(DebugDisconnectType.reconnectBattle)
    this.session.isReconnecting = true
    if (!this.session.m_pBattlePomelo) {
      battle.createSocket(address)
      battle.loadOk = false
    }
    if (address.host && address.port) battle.connect(address, () => this.cmdBattleReconnect())
  }

  private cmdBattleReconnect(): void {
    const session = this.session
    session.battle.request('loginBattle', { userID: GlobalValue.userInfo.userID }, (reply) => {
      session.removeReconnectUI()
      if (isLost(reply)) {
        session.battle.reconnectFail()
        return
      }
      session.reconnector.forcedPathReport.cancel()
      session.clearLoadData()
      if (reply.battleData) this.rejoined(reply.battleData, reply)
    })
  }

  private rejoined(battleData: BattleData, reply: BattleReply): void {
    const { battle } = this.session
    const watches = doAudienceData(battleData)
    if (battleData.battleStatus === BATTLE_STATUS.WAIT_USER_LOGIN && !watches) battle.battleEntry()
    this.session.debugDisconnect(DebugDisconnectType.reconnectBattleSuccess)
    CMD.instance.operlog(LogId.Log_4000, LogType.InBattle)
    if (battle.loadOk) battle.catchUp()
    else {
      battle.reconnectRes = true
      this.resumeLoading(battleData, reply)
    }
  }

  private resumeLoading(battleData: BattleData, loadInfo: BattleReply): void {
    if (isLoadingScreenOpen()) this.session.sendNotification(MainNotes.RECONNECT_LOAD_RES, { loadInfo })
    else if (isTutorial(battleData)) this.session.sendNotification(MainNotes.GUIDE_STATR_LOAD_BATTLE, battleData)
    else if (hasSingleBar(battleData) || !ModuleMgr.hasModule(loadingScreenOf(battleData))) createLoadMediator(battleData)
    else {
      battleData.reconnectType = 1
      MVCMgr.roomProxy.initReconnectData(loadInfo.loadData?.usersInfo ?? [])
      ModuleMgr.openModule(loadingScreenOf(battleData), true, { loadInfo, loadType: 1 })
    }
  }
}

/** true for a spectator or commentator, who now follows the first player of his camp. */
function doAudienceData({ audienceList, commentatorList, userList }: BattleData): boolean {
  const isOwn = ({ userID }: Participant) => isMe(userID)
  const spectator = audienceList?.find(isOwn)
  const me = spectator ?? commentatorList?.find(isOwn)
  if (!me) return false
  const watched = userList?.find(({ camp }) => camp === me.camp)
  if (watched) GlobalValue.setAudienceData(watched.userID)
  GlobalValue.audienceType = spectator ? AUDIENCE_TYPE.CUSTOM_AUDIENCE : AUDIENCE_TYPE.COMMENTATOR
  return true
}

function isTutorial({ battleType }: BattleKind): boolean {
  if (battleType === TypeDefine.BATTLE_TYPE_GUIDEHUMAN || battleType === TypeDefine.BATTLE_TYPE_GUIDEGHOST) return true
  const user = GlobalValue.userInfo
  return (user.isGhostGuide() || user.isNewPlayer()) && sessionHooks.GameGuideLoadMgr.enterLoadFlag
}
