/** Fingers on the HUD, which may stay down and move. */
import assert from 'node:assert'
import type { TestBattle } from '#app/battles/testing'
import { app } from '#platform/engine/App'
import { findSight, sightsUnder } from '#platform/ui/sights'

function placeOf(names: string): [number, number] {
  const sight = findSight(sightsUnder(app.scene.root), names)
  assert(sight, `${names} isn't on the screen`)
  const { width, height } = app.getCanvasSize()
  return [sight.x * width, sight.y * height]
}

export function finger({ client }: TestBattle, names: string) {
  const { input } = client.ports
  const id = input.press(...placeOf(names))
  return { moveTo: (target: string) => input.move(id, ...placeOf(target)), lift: () => input.release(id) }
}

/** Within one frame. */
export function tap(battle: TestBattle, names: string): void {
  finger(battle, names).lift()
}
