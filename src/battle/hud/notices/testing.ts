/** What a player can read and see, for tests on the battle bench. */
import type { TestBattle } from '#app/battles/testing'
import { app } from '#platform/engine/App'
import { findSight, sightsUnder } from '#platform/ui/sights'

export function onScreen(): string {
  return sightsUnder(app.scene.root)
    .map(({ text }) => text ?? '')
    .join('|')
}

export const sightOf = (names: string) => findSight(sightsUnder(app.scene.root), names)
export const sees = (battle: TestBattle, words: string, limit = 5000) => battle.until(() => onScreen().includes(words), limit)
export const loses = (battle: TestBattle, words: string, limit = 5000) => battle.until(() => !onScreen().includes(words), limit)
