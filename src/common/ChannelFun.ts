/** The companies through which the game is published. Each has its own way to log in, to pay and to leave. */
export enum Channel {
  /** The maker's web platform starts the client by itself. */
  WEBTARN = 0,
  H5 = 1,
  REVODE = 2,
  VUVEZEZA = 3,
  VADOVAVAVOD = 4,
  KESTH5 = 5,
  VIVAZE = 6,
}

/** The player's account, as the gate and the connector need it. A channel leaves out what it doesn't know. */
export interface ConnectorEntryParam {
  debug_type: 1
  gameID: string
  uid?: string
  name?: string
  sdkType: number
  /** Passed through to the servers. */
  ext?: string
  /** Passed through to the servers. */
  state?: string
  deviceName: string
  deviceId?: string
  /** Result of the real-name check, as the channel reports it. */
  idCardState?: unknown
  appName: string
  phoneEmulator?: number
  /** Comes with the connector's address and is renewed with the user's record. */
  token?: string
}

export type BuyId = string | number

/** The functions that differ between channels. The running channel's entry component fills them before anybody can log in. */
export class ChannelFun {
  /** Absent until the channel has logged in, and again after a logout. */
  static connectorEntryParam: ConnectorEntryParam | undefined

  // These are always there.
  /** After a success `connectorEntryParam` is filled. */
  static authAccount: (callback: (success: boolean) => void) => void
  /** The purchase is done only when `PAY_SUCC` arrives. */
  static openPay: (productID: number, price: number, buyID: BuyId) => void
  static canLogout: () => boolean
  static logout: () => void
  static switchUser: () => void
  static getPid: () => string
  static getPidRaw: () => string

  // These may be missing: callers test them first.
  /** A payment was delivered. */
  static paySuc: ((productID: number, price: number, buyID?: BuyId) => void) | undefined
  static setOauthData: ((oauthStr: string) => void) | undefined
  static getOauthData: (() => { content?: { uid?: string } } | undefined) | undefined
  /** The connector has let the player in and the models are filled. */
  static onAuthResult: (() => void) | undefined
  static loginFailed: (() => void) | undefined
  static isPaying: (() => boolean) | undefined
  /** Asks whether the player wants to leave; the back key of a phone. */
  static queryExit: (() => void) | undefined
  /** Code 0: bound. */
  static bindPhone: ((callback: (code: number, message: string) => void) => void) | undefined
  static hasBindPhone: ((callback: (bound: boolean) => void) => void) | undefined
  static vqStatLogCustomEvent: ((event: string, data?: object) => void) | undefined
  static reportViolation: ((userID: string, name: string, complaint: string) => void) | undefined
}
