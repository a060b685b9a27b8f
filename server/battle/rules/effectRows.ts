/** How a row of `skill_item_effect` is read: a selection of targets, and a deed. */
import type { Row } from '#server/battle/rowOf'
import { rowOf } from '#server/battle/rowOf'
import type { Hero } from '#server/battle/state'

export type EffectRow = Row<'skill_item_effect'>

/** Column `selectScript`. */
export enum Selection {
  /** The targets of the effect that applies this one. */
  Inherited,
  Caster,
  Fan,
  Circle,
  Everywhere,
}

/** Column `applyScript`. */
export enum Deed {
  Damage = 3001,
  Statuses,
  Heal,
  ClearStatuses,
  Place,
  Move,
  Reveal,
  Seal,
  Bar,
  Summon,
  Peek,
}

export interface Aimed {
  row: EffectRow
  targets: readonly Hero[]
}

export function effectRows(ids: readonly number[] | undefined): EffectRow[] {
  return (ids ?? []).flatMap((id) => rowOf('skill_item_effect', id) ?? [])
}

export function looksForEnemies({ selectScript = Selection.Inherited, effectArg }: EffectRow): boolean {
  return selectScript >= Selection.Fan && effectArg?.who !== 'friend'
}

export function doesAny(ids: readonly number[] | undefined, ...deeds: Deed[]): boolean {
  return effectRows(ids).some((row) => deeds.includes(row.applyScript as Deed) || doesAny(row.applyEffects, ...deeds))
}
