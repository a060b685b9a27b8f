/** Most ways in which a session ends lead to a new run: each test gets a client of its own, loaded anew. */
import { onTestFinished, vi } from 'vitest'
import type { OnlineClient, OnlineOptions } from '#app/testing'
import type { Body } from '#server/answers'

/** The classes of the new run. */
async function newRun() {
  vi.resetModules()
  const testing = await import('#app/testing')
  const parts = await Promise.all([
    import('#common/ChannelFun'),
    import('#common/Config'),
    import('#common/GlobalValue'),
    import('#framework/MVCMgr'),
    import('#framework/module/ModuleMgr'),
    import('#net/CMD'),
    import('#session/ServerLogicMediator'),
  ])
  return { testing, ...parts[0], ...parts[1], ...parts[2], ...parts[3], ...parts[4], ...parts[5], ...parts[6] }
}

function watched<C extends OnlineClient>(client: C, run: Awaited<ReturnType<typeof newRun>>) {
  const { server, tester } = client
  onTestFinished(() => client.close())
  const answer = vi.spyOn(server.game, 'answer')
  return {
    ...run,
    ...client,
    game: server.game,
    session: run.ServerLogicMediator.instance,
    pressStart: () => run.testing.pressStart(tester),
    /** The bodies that the server has got from now on, of routes with that ending. */
    asked: (operation: string): Body[] => answer.mock.calls.filter(([, route]) => route.endsWith(operation)).map(([, , body]) => body),
    /** Fills with those notifications as they are sent. */
    hear(...names: string[]) {
      const notes: [name: string, body: Body][] = []
      for (const name of names) run.MVCMgr.facade.subscribe(name, { context: notes, notify: ({ body }) => void notes.push([name, body]) })
      return notes
    },
  }
}

export async function atLoginScreen(options?: OnlineOptions) {
  // Kept, because a login switches the console off.
  const usualConsole = { ...console }
  onTestFinished(() => void Object.assign(console, usualConsole))
  const run = await newRun()
  return watched(await run.testing.reachLoginScreen(options), run)
}

export async function inLobby(options?: OnlineOptions) {
  const run = await newRun()
  return watched(await run.testing.enterLobby(options), run)
}
