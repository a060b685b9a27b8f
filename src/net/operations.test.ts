/*
 * Checks the client's table of operation traits against the operation names found in the server's
 * handlers and activities.
 */
import { expect, test } from 'vitest'
import { TRAITS } from '#net/operations'
import { handlerFiles } from '#server/handlers'
import type { ActivityRules } from '#server/PlayerActivity'

const activities = import.meta.glob<{ default?: ActivityRules | ActivityRules[] }>(['/server/activities/*.ts', '!**/*.test.ts'], { eager: true })

test('each operation of the table is answered by the server, so none stays behind under an old name', () => {
  const tables = [...handlerFiles()].flatMap((file) => Object.values(file))
  const opers = Object.values(activities).flatMap((file) => [file.default ?? []].flat().map((rules) => rules.opers))
  // All activities share this one.
  const answered = new Set(['setCommIndex', ...[...tables, ...opers].flatMap((table) => Object.keys(table ?? {}))])
  // Names are compared without their handler: `battleHandler.entry` becomes `entry`, and a name
  // without a dot stays whole because indexOf gives -1. A failure lists the unanswered names.
  expect(Object.keys(TRAITS).filter((name) => !answered.has(name.slice(name.indexOf('.') + 1)))).toEqual([])
})
