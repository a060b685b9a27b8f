import { StatusProp } from '#common/define/Enums'
import { distance } from '#server/battle/points'
import type { ClientRule } from '#server/battle/rules/conditions'
import { hasRule, isUnder } from '#server/battle/rules/conditions'
import { Rule } from '#server/battle/rules/Rule'
import { statusParams } from '#server/battle/snapshot'
import type { Cause, Dash, Hero, Status, Task } from '#server/battle/state'
import type { Row } from '#server/tables'
import { rowOf } from '#server/tables'

interface Giving {
  giver?: Hero
  cause?: Cause
  dash?: Dash
  /** The disguise that the player has chosen. */
  skinId?: number
}

/** The status rule that ends a task of each kind, besides one that forbids walking. */
const BANS: Record<Task['kind'], ClientRule> = {
  opening: 'STATUS_TYPE_NO_OPEN_ACTION',
  handling: 'STATUS_TYPE_NO_OPEN_ACTION',
  rescue: 'STATUS_TYPE_NO_RESUE',
  item: 'STATUS_TYPE_NO_USE_ITEM',
}

export class Statuses extends Rule {
  /** Given again, a status starts anew, with one more layer where its row allows that. */
  give(hero: Hero, id: number, { giver = hero, cause = {}, dash, skinId }: Giving = {}): void {
    const row = rowOf('status', id)
    if (!row || !this.match.heroes.all.includes(hero)) return
    const before = hero.statuses.get(id)
    before?.timer?.cancel()
    const duration = dash ? Math.max(1, Math.round((distance(dash.origin, dash.terminus) / dash.speed) * 1000)) : (row.keepTime ?? 0)
    const layers = Math.min((before?.layers ?? 0) + 1, row.misc?.maxFloor || 1)
    const timer = duration ? this.match.after(duration, () => this.clear(hero, id)) : undefined
    const status: Status = { row, giver, cause, since: this.match.time, duration, layers, dash, timer }
    hero.statuses.set(id, status)
    const told = { targetUid: hero.uid, statusId: id, params: statusParams(this.match, status) }
    if (before && layers > before.layers) this.match.push('BATTLE_UPDATE_STATUS', told)
    else this.match.push('BATTLE_ADD_STATUS', { ...told, heroUid: giver.uid })
    this.match.skills.setStage(hero, status, status.since + duration)
    const disguises = disguisesOf(row)
    if (disguises) this.changeSkin(hero, skinId && disguises.includes(skinId) ? skinId : disguises[0])
    this.applyBans(hero, status)
    this.onChange(hero)
  }

  /** `params` stay empty when the status has run out. */
  clear(hero: Hero, id: number, params: Cause & { isBreak?: boolean } = {}): void {
    const status = hero.statuses.get(id)
    if (!status) return
    status.timer?.cancel()
    hero.statuses.delete(id)
    // The client ends a slide at its terminus. When the slide is broken off, it gets a new one.
    if (status.dash && !params.isBreak) hero.pos = status.dash.terminus
    this.match.push('BATTLE_CLEAR_STATUS', {
      heroUid: hero.uid,
      statusId: id,
      params: status.dash && params.isBreak ? { ...params, terminus: hero.pos } : params,
    })
    this.match.skills.setStage(hero, status)
    if (disguisesOf(status.row)) this.changeSkin(hero, hero.ownSkinId)
    this.onChange(hero)
  }

  clearAll(hero: Hero): void {
    this.breakWhere(hero, () => true)
  }

  clearTimed(hero: Hero): void {
    this.breakWhere(hero, ({ duration }) => duration > 0)
  }

  unhide(hero: Hero): void {
    this.breakWhere(hero, ({ row }) => hasRule(row, 'STATUS_TYPE_VISIBLE') || hasRule(row, 'STATUS_TYPE_VISIBLE_CAMP'))
  }

  /** Ends a status that blocks a hit; returns false if there is none. */
  block(hero: Hero): boolean {
    const shield = [...hero.statuses.values()].find(({ row }) => row.statusProps?.some(([property]: number[]) => property === StatusProp.HitsBlocked))
    if (shield) this.clear(hero, shield.row.id, { isBreak: true })
    return !!shield
  }

  private breakWhere(hero: Hero, fits: (status: Status) => boolean): void {
    for (const status of [...hero.statuses.values()].filter(fits)) this.clear(hero, status.row.id, { isBreak: true })
  }

  /** Ends what the new status forbids. A status that the hero has given himself doesn't interrupt his own casts. */
  private applyBans(hero: Hero, { row, giver }: Status): void {
    const { tasks, skills, stamina } = this.match
    if (hero.task && (hasRule(row, 'STATUS_TYPE_NO_MOVE') || hasRule(row, BANS[hero.task.kind]))) tasks.cancel(hero)
    if (giver !== hero && hasRule(row, 'STATUS_TYPE_NO_USE_SKILL')) skills.interrupt(hero)
    if (isUnder(hero, 'STATUS_TYPE_NO_RUM')) stamina.stopRun(hero)
  }

  private onChange(hero: Hero): void {
    this.match.heroes.refresh(hero)
    this.match.moves.updateHold(hero)
    // Whoever is held may be on his way through the door.
    if (!hero.isHeld) this.match.doors.release(hero)
    this.match.boxes.updateSpeed(hero)
  }

  private changeSkin(hero: Hero, skinId: number): void {
    hero.skinId = skinId
    this.match.push('BATTLE_EFFECT_CHANGE_HERO_SKIN', { heroUid: hero.uid, skinId })
  }
}

function disguisesOf(row: Row<'status'>): number[] | undefined {
  return row.applyArg?.effectStatusList?.TRANSFIGURATION?.skinIds
}
