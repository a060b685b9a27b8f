/** Each case is a new visit: the whole client is loaded anew, for an account that has stopped at that step. */
import { afterEach, expect, test, vi } from 'vitest'
import { guide, guide2, guideGhost, guideGhost2 } from '#content/tutorials/tutorials'
import type { Pupil } from '#modules/guide/testing'

const OVER = { id: 1250, isOver: true }
const KINDS = {
  guide: { steps: guide, guest: 'human', field: 'guide' },
  guideGhost2: { steps: guideGhost2, guest: 'ghost', field: 'guideG' },
  guideGhost: { steps: guideGhost, guest: 'human', field: 'guideG', before: 'guide' },
  guide2: { steps: guide2, guest: 'ghost', field: 'guide', before: 'guideG' },
} as const

let pupil: Pupil | undefined

afterEach(() => pupil?.client.close())

const cases = Object.entries(KINDS).flatMap(([table, kind]) => {
  const kept = kind.steps.filter(({ isKept }) => isKept).map(({ id = 0 }) => id)
  // The invitation to a second tutorial comes again with every login.
  if ('before' in kind) kept.unshift(0)
  // The chapters of a second tutorial are those of a first one, so one case is enough to show that it can be resumed.
  return kept.slice(0, -1).flatMap((id, i) => ('before' in kind && id > 100 && id < 500 ? [] : { table, id, next: kept[i + 1], ...kind }))
})

test.for(cases)('$table goes on from step $id to $next', async ({ guest, field, id, next, ...kind }) => {
  vi.resetModules()
  const { Pupil } = await import('#modules/guide/testing')
  const saved = { [field]: { id, isOver: false }, ...('before' in kind && { [kind.before]: OVER, ...(await bothRoles()) }) }
  pupil = await Pupil.logIn(guest, saved)
  const { player, client } = pupil

  await pupil.follow(() => player.userInfo[field].id >= next)
  expect([client.serverLog, client.errors]).toEqual([[], []])
})

async function bothRoles() {
  const [{ newRole, withRoles }, { rows }] = await Promise.all([import('#server/newPlayer'), import('#server/tables')])
  return withRoles(rows('role').flatMap((role) => (role.id === 105 || role.id === 308 ? [newRole(role)] : [])))
}
