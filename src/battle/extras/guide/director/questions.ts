/** What steps ask about roles and things. */
import { cofferOfColor } from '#battle/context/player'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import { entitiesOf, heroOf } from '#battle/extras/guide/actors'
import type { DirectorStep } from '#battle/extras/guide/DirectorStep'

export function getHp({ guideUid }: DirectorStep): number {
  return heroOf(guideUid)?.attributeComp.hp ?? 0
}

export function getHumHp({ guideId }: DirectorStep): number {
  return entitiesOf({ subType: EntitySubType.Hum }, guideId)[0]?.attributeComp?.hp ?? 0
}

/** Also returns true if the role doesn't exist. */
export function isFullHp({ guideId }: DirectorStep): boolean {
  const attributes = heroOf(guideId)?.attributeComp
  return attributes?.hp === attributes?.maxHp
}

export function getCofferOpenNum({ color }: DirectorStep): number {
  return cofferOfColor(color)?.boxComp?.openCount ?? 0
}

/** Whether the hero has a status that changes its visibility. */
export function checkPlayerVisible({ guideId }: DirectorStep): boolean {
  return heroOf(guideId)?.statusComp.isVisible ?? false
}

export function checkPlayerPos({ guideId, x, y }: DirectorStep): boolean {
  const position = heroOf(guideId)?.positionComp
  return !!position && position.sceneX === x && position.sceneY === y
}

/** Whether such an entity exists. Also returns true if the step names no kind of entity. */
export function guideCheckEnityExit(step: DirectorStep): boolean {
  return (step.type === undefined && step.subType === undefined) || entitiesOf(step, step.id).length > 0
}

/** Whether the task about an entity is completed: a human isn't down any more, a coffer has been opened, or another thing was removed. */
export function checkGuideData(step: DirectorStep): boolean {
  const { type, subType, guideUid } = step
  if (type === undefined) return false
  if (subType === EntitySubType.Hum) return getHumHp({ guideId: guideUid }) > 0
  if (type === EntityType.CofferBox) return getCofferOpenNum({ color: Number(guideUid) }) > 0
  return entitiesOf(step, guideUid).length === 0
}
