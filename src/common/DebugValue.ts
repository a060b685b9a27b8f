import { storage } from '#platform/engine/storage'

/** Points at which testers can have the lobby connection cut: `appPause` each time, all others once. */
export enum DebugDisconnectType {
  appPause = 0,
  battleServerInit = 1,
  battleEntry = 2,
  prepareStartBattle = 3,
  readyOk = 4,
  allLoadOk = 5,
  prepareBattle = 6,
  startBattle = 7,
  midwaySelectReconnect = 8,
  getBattleDataSuccess = 9,
  reconnectClientInited = 10,
  reconnectClientLoginSuccess = 11,
  reconnectBattle = 12,
  reconnectBattleSuccess = 13,
}

/** Switches for testers. */
export class DebugValue {
  /** Game managers and everybody on a private server: ids and test controls are shown. */
  static isDebug = false
  /** Speed, place and state of the controlled role as text. */
  static isDebugSpeed = false
  /** The tutorial plays itself. */
  static isDebugAuToGuide = false
  static readonly disconnectFlags = new Map<DebugDisconnectType, boolean>()
  /** The next cast of this skill cuts the battle connection; 0: none. */
  static skillId = 0
  /** The testers' bar, which a test driver may hide. */
  static debugBarUI: { setVisible(visible: boolean): void } | undefined
  /** ms before a reconnect begins. */
  static reconnectTime: number | undefined
  /** Portraits show which players are computer players. */
  static debugRoleState = false
  static debugDrawAttack = false
  /** Leaves each battle at its settlement and begins another one, unattended. */
  static battleAll = false
  static outUid = false
  /** A whole recorded battle to play from the lobby. */
  static debugVideoUrl = ''

  static get isDebugOnUI(): boolean {
    return DebugValue.isDebug && (storage.getItem('isDebugOnUI') ?? '1') === '1'
  }
}
