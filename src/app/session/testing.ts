/** For tests in which the session ends. The client restarts then, so each test loads a new one. */
import { onTestFinished, vi } from 'vitest'
import type { OnlineClient, OnlineOptions } from '#app/testing'
import type { Body } from '#server/answers'

/** Loads the client's modules again and returns the classes that tests need. */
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
    /** Bodies of the requests that the server has received for routes with that ending. */
    asked: (operation: string): Body[] => answer.mock.calls.filter(([, route]) => route.endsWith(operation)).map(([, , body]) => body),
    /** Returns a list to which each of these notifications is added when it is sent. */
    hear(...names: string[]) {
      const notes: [name: string, body: Body][] = []
      for (const name of names) run.MVCMgr.facade.subscribe(name, { context: notes, notify: ({ body }) => void notes.push([name, body]) })
      return notes
    },
  }
}

export async function atLoginScreen(options?: OnlineOptions) {
  // Restored after the test, because a login switches the console off.
  const usualConsole = { ...console }
  onTestFinished(() => void Object.assign(console, usualConsole))
  const run = await newRun()
  return watched(await run.testing.reachLoginScreen(options), run)
}

export async function inLobby(options?: OnlineOptions) {
  const run = await newRun()
  return watched(await run.testing.enterLobby(options), run)
}
