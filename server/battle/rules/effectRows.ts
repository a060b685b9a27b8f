/** How a row of `skill_item_effect` is read: whom it affects, and what happens to them. */

import type { EffectKind } from '#common/define/Enums'
import { EffectTargets } from '#common/define/Enums'
import type { Hero } from '#server/battle/state'
import type { Row } from '#server/tables'
import { rowOf } from '#server/tables'

export type EffectRow = Row<'skill_item_effect'>

export interface Aimed {
  row: EffectRow
  targets: readonly Hero[]
}

export function effectRows(ids: readonly number[] | undefined): EffectRow[] {
  // An id without a row is left out, so the result can be shorter than `ids`.
  return (ids ?? []).flatMap((id) => rowOf('skill_item_effect', id) ?? [])
}

export function looksForEnemies({ selectScript = EffectTargets.Inherited, effectArg }: EffectRow): boolean {
  // A row that has no `selectScript` is treated as `Inherited`.
  return selectScript >= EffectTargets.Fan && effectArg?.who !== 'friend'
}

export function doesAny(ids: readonly number[] | undefined, ...kinds: EffectKind[]): boolean {
  // Also searches the effects that a row sets off through `applyEffects`, to any depth. Rows must
  // not lead back to themselves there, or a search without a hit would not end.
  return effectRows(ids).some((row) => kinds.includes(row.applyScript as EffectKind) || doesAny(row.applyEffects, ...kinds))
}
