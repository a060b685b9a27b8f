/*
 * Checks the order and the states of roles for the different entry types, with plain candidates
 * built here, so no proxy or table has to be filled.
 */
import { expect, test } from 'vitest'
import { CHANGE_ROLE_ENTRY_TYPE, RoleType } from '#common/define/Enums'
import type { Candidate } from '#modules/ChangeRole/candidates'
import { orderFor, RoleState, stateOf } from '#modules/ChangeRole/candidates'

const { ROOM, TRAINING_GYM, COPY_LEVEL, CUSTOMIZE } = CHANGE_ROLE_ENTRY_TYPE

/**
 * A level above 0 makes the role owned. `more` is spread last and so overrides the usual values.
 */
function role(id: number, level: number, more: Partial<Candidate> = {}): Candidate {
  const usual = { type: RoleType.HUMAN, isLastUsed: false, isAtWeekLimit: false, trialCards: 0, isTrainable: true, isOpenInTraining: true }
  return { id, level, isOwned: level > 0, ...usual, ...more }
}

const roles = [
  role(1, 9, { isLastUsed: true }),
  role(2, 20, { isAtWeekLimit: true }),
  role(3, 5),
  role(4, 5, { type: RoleType.GHOST }),
  role(5, 30, { isTrainable: false }),
  role(6, 0, { trialCards: 1 }),
  role(7, 0),
]

// In a room 4 comes before 3: both have order number 1.9 and level 5, so the higher ID wins. In
// the gym the same two tie, and the stable sort keeps their input order.
test.each([
  ['a room', ROOM, false, [1, 2, 4, 3, 5, 6, 7]],
  ['the gym', TRAINING_GYM, false, [1, 3, 4, 2, 5, 7, 6]],
  ['the giver of a level', COPY_LEVEL, true, [5, 2, 1, 3, 4, 7, 6]],
  ['its receiver', COPY_LEVEL, false, [3, 4, 1, 2, 5, 7, 6]],
])('the order for %s', (_name, entryType, descending, ids) => {
  // Sorts a copy, because sort works in place and the cases share one array.
  expect([...roles].sort(orderFor(entryType, descending)).map(({ id }) => id)).toEqual(ids)
})

test('trial cards count only in rooms, and the gym takes only roles that may train', () => {
  // Picks roles 2, 5 and 6 by their position.
  const [, tired, , , untrained, tried] = roles
  expect([ROOM, CUSTOMIZE, TRAINING_GYM].map((entry) => stateOf(tried, entry))).toEqual([RoleState.tyk, RoleState.noOwn, RoleState.noOwn])
  const inGym = [tired, untrained, role(8, 1, { isOpenInTraining: false })].map((one) => stateOf(one, TRAINING_GYM))
  expect(inGym).toEqual([RoleState.weekMaxExp, RoleState.noGym, RoleState.noGym])
})
