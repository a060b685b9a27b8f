/** Steps that show and hide players and things. */
import { CombatApi } from '#battle/context/CombatApi'
import { EntitySubType } from '#battle/define/EntityType'
import { entitiesOf, heroOf, playerOf, setHidden, setPresent } from '#battle/extras/guide/actors'
import type { DirectorStep } from '#battle/extras/guide/DirectorStep'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { isMe } from '#common/users'
import { listOf } from '#tables/listOf'

function hidePlayers(which: (player: BattleRoleInfo) => boolean): void {
  for (const { heroUid } of CombatApi.battleProxy.roles.filter(which)) setHidden(CombatApi.creator.getEntity(heroUid), true)
}

export function guideHideAllPlayer(): void {
  hidePlayers(({ userID }) => !isMe(userID))
}

export function guideHidePlayer({ list }: DirectorStep): void {
  hidePlayers(({ guideUid }) => listOf(list).includes(guideUid))
}

/** Shows the players in the list, up to the first one that doesn't exist. Lessons that the content team has written may count on that. */
export function showPlayer({ list }: DirectorStep): void {
  for (const guideUid of listOf(list)) {
    if (!playerOf(guideUid)) return
    setHidden(heroOf(guideUid), false)
  }
}

export function showAllGhost(): void {
  for (const ghost of CombatApi.creator.getEntitysBysubType(EntitySubType.Ghost)) setHidden(ghost, false)
}

export function showEntity(step: DirectorStep): void {
  for (const entity of entitiesOf(step, step.guideUid)) setHidden(entity, 'hide' in step)
}

export function guideDoCollision(step: DirectorStep): void {
  for (const entity of entitiesOf(step, step.guideId)) setPresent(entity, !('disenable' in step))
}
