/*
 * Turns the connector's kicks and seal messages into alerts, a disconnect or a new login. The
 * reason of a kick is stored in the session and then looked up in a table of reactions; on the
 * close, the `Reconnector` reads it there to decide whether to connect again. Seal messages arrive
 * as an event of their own and only choose an alert.
 */
import { KICK_TYPE } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { PomeloScoket } from '#net/PomeloScoket'
import { EVENT_KICK } from '#net/PomeloScoketEx'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'
import type { Penalty } from '#session/SessionEndAlerts'

enum Freeze {
  SEALED = 1,
  KICKED = 2,
}

/** Handles kicks, by which the connector ends the session. The close that follows is handled by the `Reconnector`. */
export class Kicks {
  /** null: handled by the close that follows. */
  private readonly reactions: Partial<Record<KICK_TYPE, (() => void) | null>> = {
    [KICK_TYPE.GM_SEAL]: () => this.session.m_pClientPomelo.disconnect(),
    [KICK_TYPE.MAINTAIN]: () => {
      this.session.m_pClientPomelo.disconnect()
      this.session.endAlerts.show('游戏已断开连接')
    },
    // Before the first login there is no session to restore.
    [KICK_TYPE.RECONNET_FAIL]: () => {
      if (GlobalValue.userInfo) this.session.connector.relogin()
    },
    [KICK_TYPE.LOGIN_ERROR]: () => this.session.endAlerts.show('登陆失败，请重新登录'),
    [KICK_TYPE.MULTIPLE_LOGIN]: () => this.session.endAlerts.signedInElsewhere(),
    [KICK_TYPE.GM_KICK]: null,
    [KICK_TYPE.RECONNET]: null,
    [KICK_TYPE.ANTI_ADDICTION]: null,
  }

  constructor(private readonly session: ServerLogicMediator) {}

  listenOn(lobby: PomeloScoket): void {
    lobby.on(EVENT_KICK, ({ reason }) => this.lostClientSocket(reason))
    lobby.on('msgSeal', (body) => this.msgGmSeal(body))
  }

  private lostClientSocket(reason: KICK_TYPE): void {
    // Must come before the reaction: some reactions disconnect, and the handling of the close
    // depends on this reason.
    this.session.m_pLostScoketType = reason
    // The check for the key tells a known kick with the reaction null, which is passed over
    // silently, from an unknown one, which is logged.
    if (Object.hasOwn(this.reactions, reason)) this.reactions[reason]?.()
    else console.warn(`断开clientPomel类型为：${reason}`)
  }

  private msgGmSeal({ isFreezed, sealEndTime, sealReason }: Penalty & { isFreezed: Freeze }): void {
    if (isFreezed === Freeze.SEALED) this.session.endAlerts.gmSealWin(MVCMgr.userProxy.describe({ sealEndTime, sealReason }))
    else if (isFreezed === Freeze.KICKED) this.session.endAlerts.gmKickWin({ sealEndTime, sealReason })
  }
}
