/** What the client has to know of an operation beside its name and fields. Most need no entry: `traitsOf` says what holds without one. */
export interface Traits {
  /**
   * Decides what the player reads if no answer comes. `own`: nothing, because the client asks or notes this by itself.
   * `look`: he may simply try again. `act` and `purchase`: the server may have done it, and the result is being checked.
   */
  kind: 'own' | 'look' | 'act' | 'purchase'
  /** It spends money or goods. Until the new amounts are known, no price is worked out from what the player owns. */
  pays?: true
  /** Its answer counts whenever it comes. */
  unhurried?: true
}

const OWN: Traits = { kind: 'own' }
const LOOK: Traits = { kind: 'look' }
const PURCHASE: Traits = { kind: 'purchase', pays: true }
const PAYS: Traits = { kind: 'act', pays: true }
const UNHURRIED: Traits = { kind: 'act', unhurried: true }

/** By operation; with its handler if others have one of the same name. Operations of activities stand here too. */
export const TRAITS: Readonly<Record<string, Traits | undefined>> = {
  // Marks for what the player has seen.
  clearCustomizesNew: OWN,
  clearNew: OWN,
  clearReceiveByte: OWN,
  clearReceiveNew: OWN,
  clrInfo: OWN,
  clrNew: OWN,
  closeEmailUi: OWN,
  deleteTitleNew: OWN,
  finishResetDanAnimation: OWN,
  openEmailUi: OWN,
  readEmail: OWN,
  readVersion: OWN,
  resetNewLabel: OWN,
  setCommIndex: OWN,
  setFlag: OWN,
  setFrontDayIndex: OWN,
  setFrontIndex: OWN,
  setRedIndex: OWN,

  // What a screen or the lobby asks by itself.
  friendWinningStreak: OWN,
  getAllEmail: OWN,
  getBro: OWN,
  getBronzeTeamList: OWN,
  getCommData: OWN,
  getSmoneyPoolValue: OWN,
  handleUI: OWN,
  newPlayerAIScenarioFinish: OWN,
  openUi: OWN,
  triggerNewPlayerAIInvite: OWN,

  openGongStation: LOOK,
  videoList: LOOK,

  buy: PURCHASE,
  buyLevel: PURCHASE,
  exchange: PURCHASE,
  multiplePay: PURCHASE,
  costItem: PAYS,
  refreshWeekTask: PAYS,
  sellItem: PAYS,
  sendGift: PAYS,

  // Nobody waits at the screen for delivered goods, and asking twice would be refused.
  iosSendGoods: UNHURRIED,
  // Without these the player wouldn't get into his room or battle, however slow his line is.
  'battleHandler.entry': UNHURRIED,
  connect: UNHURRIED,
  getBattleData: { kind: 'look', unhurried: true },
  getTeamRoomInfo: { kind: 'look', unhurried: true },
  loginBattle: UNHURRIED,
  readyOk: UNHURRIED,
  selectReconnect: UNHURRIED,
  TeamRoomMatch: UNHURRIED,
}

const PAID_WITH_VOUCHERS = 2

/** Without an entry, "get…" only looks, unless it fetches a prize; everything else is an act of the player. */
export function traitsOf(route: string, body?: object | null): Traits {
  const { oper, sellType }: { oper?: string; sellType?: unknown } = body ?? {}
  const [, handler, name] = route.split('.')
  const operation = oper ?? name
  // An order for real money is paid only after its answer, one with vouchers at once.
  if (operation === 'RMBbuy') return Number(sellType) === PAID_WITH_VOUCHERS ? PURCHASE : LOOK
  const looks = /^get(?!\w*(Prize|Bonus|Reward|Award))/.test(operation)
  return TRAITS[`${handler}.${operation}`] ?? TRAITS[operation] ?? { kind: looks ? 'look' : 'act' }
}
