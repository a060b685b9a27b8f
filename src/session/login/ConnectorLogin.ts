/*
 * Takes a player from the gate's assignment to a running session, and renews a session that the
 * connector has lost. Both ways connect through the session's reconnector and then share one entry
 * request; they differ in the body and in what happens to the accepted record. A refused entry
 * stops the reconnector and tells the player why.
 */
import { ChannelFun } from '#common/ChannelFun'
import { KICK_TYPE, LOGIN_ERROR_CODE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { handOverSocket } from '#net/handlers'
import { closeIfOpen } from '#session/closeIfOpen'
import { onAuthResult } from '#session/login/authResult'
import type { Assignment, EntryReply, FullUserRecord } from '#session/login/loginRecords'
import { CONNECTING_FLAG, connectorEntryBody, reloginBody } from '#session/login/loginRecords'
import { restoreLobby } from '#session/reconnect/restoreLobby'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'

/** The second half of the login: the connector checks the gate's token and sends the player's record. */
export class ConnectorLogin {
  constructor(private readonly session: ServerLogicMediator) {}

  gateEntryFinished({ host, port, token }: Assignment): void {
    const session = this.session
    session.m_pClientHost = host
    session.m_pClientPort = port
    // Stored before connecting, because the entry body is built only once the connection stands.
    if (ChannelFun.connectorEntryParam) ChannelFun.connectorEntryParam.token = token
    handOverSocket(session.m_pClientPomelo)
    session.reconnector.connectForEntry('entering', () => {
      // The gate is kept until the connector is reached, and dropped before the entry is sent.
      session.gate.drop()
      this.enter(connectorEntryBody(), (record) => {
        LocalStorageMgr.instance.addLoginCount()
        onAuthResult(session, record)
      })
    })
  }

  /** Begins a new session while the screens stay open, because the connector no longer knows the old one. */
  relogin(): void {
    this.session.reconnector.connectForEntry('reentering', () => {
      this.enter(reloginBody(), (record) => {
        restoreLobby(this.session, record)
        // Comes after the lobby is restored from the new record. The room's screen stays open only
        // if the player still has a place in the room.
        if (!MVCMgr.roomProxy.isInRoom(GlobalValue.userInfo.userID)) closeIfOpen(UIDefine.RoomModule)
      })
    })
  }

  private enter(body: object, accepted: (record: FullUserRecord) => void): void {
    const { reconnector } = this.session
    reconnector.request<EntryReply>('connector.entryHandler.entry', body, (reply) => {
      // Cleared before the check, which may set a new reason. The other way round, the reason
      // would be lost.
      this.session.m_pLostScoketType = ''
      const record = this.checkLoginFail(reply) ? undefined : reply.userInfo
      if (record) {
        reconnector.online()
        accepted(record)
      } else {
        reconnector.stop()
        FullViewLoading.closeLoading(CONNECTING_FLAG)
      }
    })
  }

  /** true if the login was refused. The player has then been told why. */
  private checkLoginFail({ code, errMsg, userInfo }: EntryReply): boolean {
    // Any code not listed here counts as accepted if the reply has a record. A reply without one
    // is a failed login, whatever its code, unless an earlier branch has already taken it.
    const session = this.session
    if (code === LOGIN_ERROR_CODE.OUT_OFF_TOWN) {
      session.m_pLostScoketType = KICK_TYPE.MULTIPLE_LOGIN
      session.endAlerts.alreadySignedIn()
    } else if (code === LOGIN_ERROR_CODE.FREEZED) session.endAlerts.gmSealWin(errMsg?.freezedInfo)
    else if (code === LOGIN_ERROR_CODE.BE_KICK) session.endAlerts.gmKickWin(errMsg?.freezedInfo)
    else if (code === LOGIN_ERROR_CODE.ERROR || !userInfo) {
      session.m_pLostScoketType = KICK_TYPE.LOGIN_ERROR
      session.m_pClientPomelo.disconnect()
      session.endAlerts.loginFailed()
    } else return false
    return true
  }
}
