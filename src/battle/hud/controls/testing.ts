/** Fingers on the HUD, which may stay down and move. */
import assert from 'node:assert'
import type { TestBattle } from '#app/battles/testing'
import { TypeDefine } from '#common/define/TypeDefine'
import { app } from '#platform/engine/App'
import { findSight, sightsUnder } from '#platform/ui/sights'
import type { Door, Item } from '#server/battle/state'
import { rowOf } from '#server/tables'

/** Pixels: far enough to aim, and not yet a drag. */
const AIM = 60

function placeOf(names: string): [number, number] {
  const sight = findSight(sightsUnder(app.scene.root), names)
  assert(sight, `${names} isn't on the screen`)
  const { width, height } = app.getCanvasSize()
  return [sight.x * width, sight.y * height]
}

/** `offset`: pixels to the right of the middle, and below it. */
export function finger({ client }: Pick<TestBattle, 'client'>, names: string, mouseButton = 0, offset = 0) {
  const { input } = client.ports
  const [x, y] = placeOf(names).map((place) => place + offset)
  const id = input.press(x, y, mouseButton)
  return {
    moveTo: (target: string) => input.move(id, ...placeOf(target)),
    /** From where it was put down; 0 is to the right, and angles turn clockwise. */
    push: (radian: number, pixels = AIM) => input.move(id, x + pixels * Math.cos(radian), y + pixels * Math.sin(radian)),
    lift: () => input.release(id),
    /** As the system does for a call or a gesture. */
    takeAway: () => input.cancel(id),
  }
}

/** Presses and releases within one frame. */
export function tap(battle: Pick<TestBattle, 'client'>, names: string, mouseButton = 0): void {
  finger(battle, names, mouseButton).lift()
}

/** The button of one of the hero's active skills. */
export function skillButton({ seat: { hero } }: Pick<TestBattle, 'seat'>, skillId: number): string {
  const shown = hero.skills.filter(({ row }) => row.skillType === TypeDefine.SKILL_TYPE_ACTIVE)
  return hero.role.norAttack ? `skillIconBox${shown.findIndex(({ row }) => row.id === skillId)}` : 'skillIconBox'
}

/** The slot of something in the hero's bags. */
export function slotOf({ seat }: Pick<TestBattle, 'seat'>, item: Item): string {
  if (seat.bags.key.includes(item)) return `key${seat.bags.key.indexOf(item)}/bg`
  return seat.hero.role.norAttack ? 'itemIconBox' : `itemIconBox${seat.bags.item.indexOf(item)}`
}

/** The server puts it into the player's bag. */
export async function give(battle: TestBattle, itemId: number, color?: number): Promise<Item> {
  const item = battle.match.bags.newItem(rowOf('item', itemId)!, color)
  battle.match.bags.add(battle.seat, item)
  await battle.frames(4)
  return item
}

/** A door in a wall that runs from left to right, so that one can stand below it. */
export function levelDoor({ match }: TestBattle): Door {
  return match.doors.all.find(({ shape: { bounds } }) => bounds.right - bounds.left > bounds.bottom - bounds.top)!
}
