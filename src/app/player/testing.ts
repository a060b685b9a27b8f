/** A logged-in player. Tests can read the client's notifications, requests, opened modules and toasts. */
import { afterAll, afterEach, beforeEach, expect, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import { CMD } from '#net/CMD'
import type { Reply, ReplyFn } from '#net/reply'

export type Opening = [module: string, showLoading: boolean, params?: { delayCookie?: number; [field: string]: unknown }]

/** Must be called once in each test file. Modules are only recorded, not opened, until `openModule.mockRestore()`. */
export async function watchPlayer() {
  const client = await enterLobby()
  const { tester, server, player } = client
  await tester.wait(1000)
  const socket = CMD.instance.clientPomelo!
  const request = socket.Request.bind(socket)
  const notify = vi.spyOn(MVCMgr.facade, 'sendNotification')
  const toast = vi.spyOn(Toasts, 'show')
  const openModule = vi.spyOn(ModuleMgr, 'openModule').mockReturnValue(undefined)
  const requests = vi.spyOn(socket, 'Request')

  beforeEach(() => {
    GlobalValue.isInBattle = GlobalValue.isInSettlement = MVCMgr.roomProxy.isMatching = false
    for (const queue of ['STATE_NORMAL', 'STATE_LOGIN'] as const) MVCMgr.delayProxy.delDelayNoticeByState(queue)
    GameTextTipsMgr.getInstance().clearAllAlert()
    GameTextTipsMgr.getInstance().closeFrameTimeoutAlert()
    requests.mockImplementation(request)
    for (const spy of [notify, toast, openModule, requests]) spy.mockClear()
  })
  afterEach(() => expect(client.errors).toEqual([]))
  afterAll(() => client.close())

  /** Sends a request to the local server. Pushes that it sends with the reply have arrived as well. */
  async function ask(route: string, body?: object): Promise<Reply> {
    const replies: Reply[] = []
    request(route, body, (reply) => {
      replies.push(reply)
      request('connector.playerHandler.getCurrentTime', {}, (time) => replies.push(time))
    })
    await tester.until(() => replies.length === 2)
    return replies[0]
  }

  return {
    ...client,
    openModule,
    ask,

    async push(name: string, body?: object): Promise<void> {
      server.game.push(player, name, body)
      await ask('connector.playerHandler.getCurrentTime')
    },

    /** For the rest of the test, every request gets this reply at once. */
    answerAll(reply: Reply): void {
      requests.mockImplementation((_route, _body, callback?: ReplyFn) => callback?.(structuredClone(reply)))
    },

    // Each function returns what has happened since its last call.
    heard: () => notify.mock.calls.splice(0).map(([name, body]) => [name, body] as const),
    toasts: () => toast.mock.calls.splice(0).map(([text]) => text),
    opened: () => openModule.mock.calls.splice(0) as Opening[],
    /** Bodies as the server would receive them. */
    sent: () => requests.mock.calls.splice(0).map(([route, body]) => [route, JSON.parse(JSON.stringify(body ?? {}))] as [string, object]),
  }
}

/** Reports the popup as closed. */
export function closePopup([, , params]: Opening): void {
  MVCMgr.delayProxy.delDelayNotice(params?.delayCookie)
}

/** Waits until the code after resolved promises has run. */
export function settled(): Promise<void> {
  return new Promise((resolve) => setImmediate(resolve))
}
