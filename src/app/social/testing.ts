/** The whole client with a logged-in player. The test replaces the server and the modules. */
import { afterEach, beforeAll, beforeEach, expect, vi } from 'vitest'
import { settled } from '#app/player/testing'
import type { StartedClient } from '#app/testing'
import { startClient } from '#app/testing'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import { ChatingProxy } from '#models/ChatingProxy'
import { FriendProxy } from '#models/FriendProxy'
import { InviteProxy } from '#models/InviteProxy'
import { RoomProxy } from '#models/RoomProxy'
import type { MemberRecord, RoomInfo } from '#models/vo/rooms'
import { CMD } from '#net/CMD'
import { handOverSocket } from '#net/handlers'
import type { SocketListener } from '#net/PomeloBase'
import type { PomeloScoket } from '#net/PomeloScoket'
import type { Reply, ReplyFn } from '#net/reply'
import { newUserInfo } from '#server/newPlayer'

export const ME = '7'
export const NO = { code: 1, errMsg: '不行' }
export const LOST = { code: 200, errMsg: '网络异常' }

/** Each test gets a fresh player, past the first games and with an empty bag, and fresh models. */
export class Stage {
  client!: StartedClient
  /** Modules that count as open. */
  readonly open = new Set<string>()
  /** Start parameters by module id. */
  params: Record<string, unknown> = {}
  private readonly listeners = new Map<string, SocketListener>()
  private requests: { route: string; body: unknown; callback?: ReplyFn }[] = []
  private notes: [string, unknown][] = []
  private effects: string[] = []

  constructor() {
    beforeAll(async () => {
      // A time zone other than the servers', so that wrong conversions are found.
      process.env.TZ = 'America/New_York'
      this.client = await startClient()
      await this.client.tester.until(() => this.client.tester.sees('btnAge'))
      ModuleMgr.closeModule(UIDefine.Agreement)
      const ask = (route: string, body: unknown, callback?: ReplyFn) => this.requests.push({ route, body: JSON.parse(JSON.stringify(body ?? {})), callback })
      handOverSocket({ Request: ask, notify: ask, Broadcast: this.listeners.set.bind(this.listeners), isConnected: () => true } as unknown as PomeloScoket)
    })
    beforeEach(() => {
      this.watch()
      this.signIn()
    })
    afterEach(() => {
      GameTextTipsMgr.getInstance().clearAllAlert()
      vi.restoreAllMocks()
      expect(this.client.errors.splice(0)).toEqual([])
    })
  }

  private signIn(): void {
    const { roleData, packData: _gifts, ...user } = newUserInfo(ME, 'lin', '小林', this.seconds)
    MVCMgr.roleProxy.initRole(roleData)
    MVCMgr.itemProxy.init([])
    const played = { humanNomalCnt: 5, ghostNomalCnt: 5, ghostGameCnt: 5 }
    MVCMgr.userProxy.init({ ...user, modeData: { 1: { ...played, humanStar: 11, ghostStar: 1 }, 2: { ...played, humanStar: 22, ghostStar: 2 } } })
    const models = { roomProxy: new RoomProxy(), chatingProxy: new ChatingProxy(), friendProxy: new FriendProxy(), inviteProxy: new InviteProxy() }
    for (const model of Object.values(models)) MVCMgr.facade.registerProxy(model)
    Object.assign(MVCMgr, models)
    Object.assign(GlobalValue, { isInBattle: false, isInSettlement: false, roomBackIsOpenSelectMode: false })
    this.open.clear()
    this.params = {}
    this.requests = []
    this.forget()
  }

  private watch(): void {
    const opening = (how: string) => (id: string, _view?: boolean, params?: unknown) => {
      this.effects.push(`${how} ${id}`)
      this.params[id] = params
      return ModuleMgr
    }
    vi.spyOn(ModuleMgr, 'openModule').mockImplementation(opening('open'))
    vi.spyOn(ModuleMgr, 'syncOpenModule').mockImplementation(opening('then open'))
    vi.spyOn(ModuleMgr, 'syncCloseModule').mockImplementation((id) => {
      this.open.delete(id)
      return opening('then close')(id)
    })
    vi.spyOn(ModuleMgr, 'closeModule').mockImplementation((id) => {
      if (this.open.delete(id)) this.effects.push(`close ${id}`)
    })
    vi.spyOn(ModuleMgr, 'moduleIsOpen').mockImplementation((id) => this.open.has(id))
    vi.spyOn(Toasts, 'show').mockImplementation((text) => {
      this.effects.push(`toast ${text}`)
      return null
    })
    vi.spyOn(CMD.instance, 'clientErrorLog').mockImplementation((kind, _memo, level) => this.effects.push(`report ${kind}/${level}`))
    vi.spyOn(MVCMgr.facade, 'sendNotification').mockImplementation((name, body) => this.notes.push([name, body]))
  }

  /** The servers' time stamp. */
  get seconds(): number {
    return Math.floor(this.client.ports.clock.wall() / 1000)
  }

  /** Route and body of the requests without a reply. */
  get asked(): [string, unknown][] {
    return this.requests.map(({ route, body }) => [route, body])
  }

  /** Answers the oldest request. */
  async answer(reply: Reply): Promise<void> {
    expect(this.requests).not.toEqual([])
    this.requests.shift()?.callback?.(structuredClone(reply))
    await settled()
  }

  async push(name: string, body: object = {}): Promise<void> {
    this.listeners.get(name)!(structuredClone(body))
    await settled()
  }

  /** Toasts, error reports, and opened and closed modules since the last call. */
  happened(): string[] {
    return this.effects.splice(0)
  }

  /** Notifications with their bodies since the last call. */
  heard(): [string, unknown][] {
    return this.notes.splice(0)
  }

  heardNames(): string[] {
    return this.heard().map(([name]) => name)
  }

  forget(): void {
    this.notes = []
    this.effects = []
  }

  /** Puts the player into a room without opening its screen. */
  sitIn(fields?: Partial<RoomInfo>): void {
    void MVCMgr.roomProxy.initData(roomOf(fields))
    this.forget()
  }
}

export function member(userID: string, fields?: Partial<MemberRecord>): MemberRecord {
  return { userID, userName: `玩家${userID}`, status: 1, ...fields }
}

/** A room in the free mode for humans, owned by the player. */
export function roomOf(fields?: Partial<RoomInfo>): RoomInfo {
  const room = { roomID: 40, ownerUserID: ME, roomStatus: 1, voiceID: 'v40', createTime: 1, isHumanNewPlayerAIRoom: false }
  return { ...room, camp: 1, mode: 2, battleType: 3, userArr: [member(ME), member('9')], ...fields }
}

/** An update that says that the player has paused. */
export const paused = { userArr: [member(ME, { pauseStatus: 1 })] }
