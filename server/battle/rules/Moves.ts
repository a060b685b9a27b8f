import { INTERRUPT_TYPE, MovePathType } from '#common/define/Enums'
import type { Point } from '#server/battle/points'
import { distance, heading, hundredths, pointOf, towards } from '#server/battle/points'
import type { Refusal } from '#server/battle/refusals'
import { GARBLED } from '#server/battle/refusals'
import { isUnder } from '#server/battle/rules/conditions'
import { Rule } from '#server/battle/rules/Rule'
import { moveEntry } from '#server/battle/snapshot'
import type { Dash, Hero, Move } from '#server/battle/state'
import { FRAME_MS, REACH } from '#server/battle/tuning'
import type { Request } from '#server/requests'

/** The server's position rules. A hero walks one straight leg and then waits for the next: the server never walks on by itself. */
export class Moves extends Rule {
  private releases = 0

  start(hero: Hero, { pos, target, rad, id, movePathType = MovePathType.TARGET_PATH, cornerPos }: Request): Refusal {
    if (!target) return GARBLED
    const move = { from: hero.pos, target, rad: rad ?? heading(hero.pos, target), id, pathType: movePathType, corner: cornerPos }
    if (hero.isHeld) {
      // The client waits for an echo of its move, so it gets one that leads nowhere.
      this.walk(hero, { ...move, target: hero.pos, rad: hero.dir })
      return this.stop(hero)
    }
    this.match.tasks.interrupt(hero, INTERRUPT_TYPE.MOVE)
    this.walk(hero, move)
    const seen = pointOf(pos)
    if (!seen || distance(seen, hero.pos) <= REACH.drift) return
    hero.move = null
    this.match.push('BATTLE_ADJUST_POS', { heroUid: hero.uid, pos: hero.pos })
  }

  stop(hero: Hero): void {
    hero.move = null
    if (!dashOf(hero)) this.match.push('BATTLE_BRO_STOP_MOVE', { heroUid: hero.uid, pos: hero.pos })
  }

  /** Stops the hero if he is walking. */
  halt(hero: Hero): void {
    if (hero.move) this.stop(hero)
  }

  turn(hero: Hero, { heroUid, dir }: Request): Refusal {
    if (heroUid !== hero.uid || dir === undefined) return GARBLED
    hero.dir = dir
    if (hero.move) hero.move.rad = dir
    this.match.push('BATTLE_ATTRIBS_UPDATE', { heroUid, dir })
  }

  /** Ends the move without easing, before the hero is carried off. */
  clear(hero: Hero): void {
    hero.move = null
    this.match.push('BATTLE_BRO_CLEAR_MOVE', { heroUid: hero.uid, pos: hero.pos })
  }

  teleport(hero: Hero, pos: Point): void {
    this.clear(hero)
    hero.pos = pos
    this.match.push('BATTLE_FLASH_POS', { heroUid: hero.uid, pos })
    this.release(hero)
  }

  /** After a change of the hero's statuses or rescue. */
  updateHold(hero: Hero): void {
    const wasHeld = hero.isHeld
    hero.isHeld = isUnder(hero, 'STATUS_TYPE_NO_MOVE') || !!dashOf(hero) || !!hero.rescuer
    if (hero.isHeld) this.halt(hero)
    else if (wasHeld) this.release(hero)
  }

  /** Called when a door has closed, because it may block somebody's way now. */
  cutBlockedWalks(): void {
    for (const hero of this.match.heroes.all) {
      const { move } = hero
      if (move && this.match.lines.endOfWalk(hero, move.target) !== move.target) this.walk(hero, { ...move, from: hero.pos })
    }
  }

  /** Gives the positions for the frame push. */
  step(): (Point & { uid: number })[] {
    const positions = []
    for (const hero of this.match.heroes.all) {
      const dash = dashOf(hero)
      if (dash) hero.pos = towards(hero.pos, dash.terminus, (dash.speed * FRAME_MS) / 1000)
      if (!hero.move) continue
      hero.pos = nextPosition(hero, hero.move)
      positions.push({ uid: hero.uid, ...hero.pos })
    }
    return positions
  }

  private walk(hero: Hero, wanted: Move): void {
    const move = { ...wanted, target: this.match.lines.endOfWalk(hero, wanted.target) }
    const isCut = move.target !== wanted.target
    if (isCut) move.corner = undefined
    // Snapshots contain whether a hero runs only while he moves, so a client that has reconnected since may not know it.
    if (!hero.move && hero.isRunning) this.match.push('BATTLE_ATTRIBS_UPDATE', { heroUid: hero.uid, runningState: 1 })
    hero.move = move
    hero.dir = move.rad
    this.match.push('BATTLE_BRO_START_MOVE', { heroUid: hero.uid, ...moveEntry(hero, move), id: move.id, adjustFlag: isCut || undefined })
  }

  /** The client then sends the move of a joystick that is still held again. */
  release({ seat, owner }: Hero): void {
    if (!owner && seat.overTime === null) this.match.push('BATTLE_LIMIT_MOVE', { limitFlag: ++this.releases }, [seat])
  }
}

function dashOf(hero: Hero): Dash | undefined {
  for (const { dash } of hero.statuses.values()) if (dash) return dash
  return undefined
}

/** The client rounds each axis down to hundredths in just this way. */
function nextPosition({ pos, isRunning, attribs }: Hero, { from, target }: Move): Point {
  const stride = ((isRunning ? attribs.runSpeed : attribs.moveSpeed) * FRAME_MS) / 1000
  const length = distance(from, target)
  const left = length && ((target.x - pos.x) * (target.x - from.x) + (target.y - pos.y) * (target.y - from.y)) / length
  // A hero who has been put beside his way, or beyond its end, stands there when he is level with the target.
  if (left <= stride) return distance(pos, target) <= 2 * stride ? target : pos
  const along = (delta: number) => (Math.abs(delta / length) < 1e-5 ? 0 : Math.floor((delta / length) * stride * 100) / 100)
  return { x: hundredths(pos.x + along(target.x - from.x)), y: hundredths(pos.y + along(target.y - from.y)) }
}
