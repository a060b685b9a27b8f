/** Checks that modules named in tables exist, and that the local server answers every request of the client. */
import { afterAll, expect, it, vi } from 'vitest'
import { moduleCodes } from '#app/client'
import { enterLobby } from '#app/testing'
import { ModuleRuleName } from '#common/define/Enums'
import { CMD } from '#net/CMD'
import { PomeloScoket } from '#net/PomeloScoket'
import { findAnswer } from '#server/handlers'

const tables = import.meta.glob<{ default: { table: string; rows: readonly object[] } }>('../../content/tables/rows/*.ts', { eager: true })
const handlerFiles = import.meta.glob<Record<string, unknown>>(['../session/handlers/*.ts', '!../session/handlers/*.test.ts'], { eager: true })

/** No screen sends these, and the local server doesn't answer them. */
const UNSENT = [
  'WispwoldArea.achievementHandler.tstHandler',
  'WispwoldArea.areaCommunityVideoHandler.reset',
  'WispwoldArea.areaGuideGHandler.reset',
  'WispwoldArea.areaGuideHandler.reset',
  'WispwoldArea.areaSmallCircleHandler.enterSmallCircle',
  'WispwoldArea.chatHandler.giftChat',
  'WispwoldArea.passCheckHandler.resetData',
  'WispwoldArea.trainingCampHandler.GMFinishTraining',
  'friend.friendHandler.addRecommend',
  'ps.psHandler.recharge',
  'ranking.rankingHandler.addRankingTest',
  'ranking.rankingHandler.flauntRanking',
  'ranking.rankingHandler.getTopRankingUserInfo',
]

const client = await enterLobby()
afterAll(() => client.close())

/** Finds module names anywhere in a row. */
function* modulesNamed(value: unknown): Generator<string> {
  if (typeof value !== 'object' || value === null) return
  for (const [key, inner] of Object.entries(value)) {
    if ((key === 'moduleName' || key === 'module') && typeof inner === 'string' && inner) yield inner
    else yield* modulesNamed(inner)
  }
}

it('every module that a table names exists', () => {
  // Some names belong to icons in the lobby or to pages with rules.
  const known = new Set<string>([...moduleCodes.map(({ id }) => id), ...Object.values(ModuleRuleName)])
  const named = Object.values(tables).flatMap(({ default: { table, rows } }) => [...modulesNamed(rows)].map((module) => ({ table, module })))
  expect(named.length).toBeGreaterThan(50)
  expect(named.filter(({ module }) => !known.has(module))).toEqual([])
})

it('every request of the client has an answer', () => {
  const routes = new Set<string>()
  vi.spyOn(PomeloScoket.prototype, 'Request').mockImplementation((route) => void routes.add(route))
  const handlers = Object.values(handlerFiles).flatMap((file) => Object.values(file).flatMap((one) => (one as { instance?: object })?.instance ?? []))
  for (const sender of [CMD.instance, ...handlers]) {
    const operations = [...Object.keys(sender), ...Object.getOwnPropertyNames(Object.getPrototypeOf(sender))].filter(
      (name) => !/^\$|^constructor$|^sendClientRequest$|ClientPomelo/.test(name),
    )
    for (const name of operations) {
      // The values don't matter, because only the route is checked.
      for (const argument of [1, '1', {}, []]) {
        try {
          const sent = (sender as Record<string, (...args: unknown[]) => unknown>)[name](argument, argument, argument, argument)
          if (sent instanceof Promise) sent.catch(() => {})
        } catch {}
      }
    }
  }
  // Some handlers get the last part of the route as an argument. Routes with the invented arguments are left out.
  const complete = [...routes].filter((route) => /^(\w+\.)+[a-z]\w+$/i.test(route))
  expect(complete.length).toBeGreaterThan(200)
  expect(complete.filter((route) => !findAnswer(route)).sort()).toEqual(UNSENT)
})
