/** For whatever is shown to the player without his asking: when it may come, and the queue of popups. */
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { DelayHandler } from '#models/DelayNoticeItem'
import type { DelayState } from '#models/DelayNoticeProxy'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'

// --- what the player does

const looksForMatch = () => !!MVCMgr.roomProxy?.isMatching
const plays = () => GlobalValue.isInBattle && !GlobalValue.isInSettlement
const seesResults = () => GlobalValue.isInBattle && GlobalValue.isInSettlement
/** The next screen is opening. */
const leavesResults = () => !GlobalValue.isInBattle && GlobalValue.isInSettlement
/** A match or a replay. */
const loadsBattle = () => GlobalValue.isInBattleLoading
/** All matches are taken. A window over all others says so. */
const waitsForFreeMatch = () => ModuleMgr.moduleIsOpen(UIDefine.MsgMatchWait)
const isReconnecting = () => !!GlobalValue.isReconnecting
const watchesSkillFilm = () => ModuleMgr.moduleIsOpen(UIDefine.RoleSkillVideo)
/** The player has lost the connection to a battle that still runs, and hasn't decided yet whether to return. A window over all others asks him. */
export const isRejoining = () => !!MVCMgr.facade.retrieveMediator<ServerLogicMediator>('GameLoginMediator')?.beReconnect

/** Whatever comes by itself has a row here: what it must not interrupt. */
const HELD_BACK = {
  popup: [looksForMatch, plays, seesResults],
  greeting: [plays, seesResults, isRejoining],
  reward: [looksForMatch, loadsBattle, plays, isReconnecting],
  /** The match that follows would close what has opened below a window over all others. */
  news: [looksForMatch, loadsBattle, plays, waitsForFreeMatch, isRejoining],
  expiry: [looksForMatch, loadsBattle, plays, seesResults, waitsForFreeMatch, isRejoining],
  /** Titles, VIP levels and seasons that arrive at such a time are never told. Later they are news like others. */
  rank: [looksForMatch, plays],
  levelUp: [looksForMatch, plays, seesResults, leavesResults],
  /** A tap on one of these opens a screen, which mustn't lie below another one. */
  invitation: [loadsBattle, plays, seesResults, waitsForFreeMatch, isRejoining, watchesSkillFilm],
  chatHint: [looksForMatch, loadsBattle, plays, seesResults, waitsForFreeMatch, isRejoining, watchesSkillFilm],
} satisfies Record<string, (() => boolean)[]>
type Interruption = keyof typeof HELD_BACK

export function mayCome(what: Interruption): boolean {
  return !HELD_BACK[what].some((holds) => holds())
}

/** Whether the player is in a battle, its settlement included, or looking for one. */
export function isBusy(): boolean {
  return !mayCome('popup')
}

// --- popups, one after another

/** Opens the module when its turn in the queue comes. Closing it starts the next popup. */
export function queueModule(id: string, showLoading: boolean, params: object, queue?: DelayState): void {
  MVCMgr.delayProxy.addDelayHandler((delayCookie) => ModuleMgr.openModule(id, showLoading, { ...params, delayCookie }), null, queue)
}

interface Turn {
  /** Its row in the table above. */
  as?: Interruption
  queue?: DelayState
  /** The popup is dropped: it may not come at its turn, or a match has emptied the queue before. */
  missed?(): void
}

/** For popups that may be lost. `open` gets the cookie of the queue's entry, which ends it; modules take it as `delayCookie`. */
export function queueInLobby(open: DelayHandler, { as = 'popup', queue, missed }: Turn = {}): void {
  const run = (cookie: number) => {
    if (mayCome(as)) return open(cookie)
    missed?.()
    return MVCMgr.delayProxy.delDelayNotice(cookie)
  }
  MVCMgr.delayProxy.addDelayHandler(run, null, queue, missed)
}

/** For popups that mustn't be lost. Whoever misses one gets it when he is back in the lobby. */
export function queueKept(open: DelayHandler, as: Interruption = 'news'): void {
  queueInLobby(open, { as, missed: () => whenInLobby(() => queueKept(open, as)) })
}

const waiting: (() => void)[] = []

/** The next time that the lobby is on top. */
export function whenInLobby(act: () => void): void {
  waiting.push(act)
}

/** For what isn't queued, and mustn't be lost: at once, or when the player is back in the lobby. */
export function whenFree(act: () => void): void {
  if (mayCome('expiry')) act()
  else whenInLobby(() => whenFree(act))
}

/** The lobby is on top. */
export function endWaitForLobby(): void {
  for (const act of waiting.splice(0)) act()
}

/** The season pass has reached a level (`type` 0) or become the advanced one (1). `params` is called when the popup's turn comes. */
export function queuePassCheckUp(params: () => { type: 0 | 1; oldLevel?: number; level?: number; showLockAni?: boolean }): void {
  queueInLobby((delayCookie) => ModuleMgr.openModule(UIDefine.UiPassCheckUpLevel, true, { delayCookie, ...params() }))
}
