/*
 * Looks in each update for the nearest role of the wanted camps around a centre effect and keeps
 * the displays in step with it: the arrow and text slots of a skeleton, the needle, and a mark on
 * the minimap of the centre's owner. The mark changes only when the search result does, and it
 * needs no skeleton. `release` has to follow the last update, since it takes the mark away and
 * restores the slots for the skeleton's next use.
 */
import { RoleNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { CoreEntity, EffectEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'
import { Needle, skeletonOf } from '#battle/scripts/pointing'
import { StatusDefine } from '#common/define/StatusDefine'
import type { Slot } from '#platform/skeleton/Slot'

/** The pictures of the compass's text: first the five seats, then the five elements. */
const SEATS = 5
const NO_PICTURE = -1

/** Points at the nearest standing role, shows its name, and marks it on the owner's minimap. */
export class Compass {
  private readonly target = new Held<RoleEntity>()
  private readonly needle = new Needle()
  /**
   * Undefined until `update` has a skeleton to look the slots up in. Afterwards null stands for a
   * missing slot, and the lookup isn't repeated.
   */
  private arrow: Slot | null | undefined
  private text: Slot | null | undefined
  private restText = NO_PICTURE

  /** Place, camp and owner are those of `centre`. `selfCamp`: 0 searches the other camps, anything else his own. */
  constructor(
    private readonly centre: EffectEntity,
    private readonly selfCamp: number | undefined,
  ) {}

  /** `searcher` is never found himself. */
  update(face: EffectEntity | undefined, searcher: CoreEntity | null | undefined): void {
    const skin = skeletonOf(face)
    if (skin && this.arrow === undefined) {
      this.arrow = skin.getSlot('arrorSlot')
      this.text = skin.getSlot('txtSlot')
      this.restText = this.text?.displayIndex ?? NO_PICTURE
    }
    const found = this.search(searcher)
    if (skin) this.showSlots(found !== undefined)
    if (found !== this.target.entity) this.mark(found)
    if (!found || !skin) return
    const { index, beRescueCount, FiveElements } = found.attributeComp
    // After a rescue the player's element is known.
    const name = beRescueCount === 0 ? index - 1 : SEATS + FiveElements - 1
    // Pictures count from 0: a role with index 3 gets 2, while a rescued one with `FiveElements` 2
    // gets 5 + 2 - 1 = 6. As long as the arrow has no picture, the text has none either.
    if (this.text) this.text.displayIndex = this.arrow?.displayIndex === NO_PICTURE ? NO_PICTURE : name
    this.needle.point(skin, found.positionComp, this.centre.positionComp)
  }

  /** Resets the skeleton, which returns to its pool. */
  release(): void {
    this.mark(undefined)
    this.needle.release()
    // The slots are still hidden if the last search found nobody.
    this.showSlots(true)
    if (this.text) this.text.displayIndex = this.restText
  }

  private search(searcher: CoreEntity | null | undefined): RoleEntity | undefined {
    const { camp, positionComp } = this.centre
    let nearest: RoleEntity | undefined
    let least = Number.POSITIVE_INFINITY
    for (let node = CombatApi.creator.getNodeList(RoleNode).head; node; node = node.next) {
      const role = node.entity
      const isOfCamp = this.selfCamp === 0 ? role.camp !== 0 && role.camp !== camp : role.camp === camp
      if (!isOfCamp || role === searcher || !canBeFound(role)) continue
      const squaredDistance = CombatMath.getDistance(positionComp, role.positionComp)
      // Squares have the same order as the distances, so no root is needed. At equal distance the
      // role earlier in the list stays.
      if (squaredDistance >= least) continue
      least = squaredDistance
      nearest = role
    }
    return nearest
  }

  private mark(role: RoleEntity | undefined): void {
    const owner = this.centre.ownerBattleUserId
    // The old target must lose its mark before `hold` replaces it, because it can't be reached
    // from here afterwards.
    this.target.entity?.visibleComp.delShowInSmallMap(owner, CombatDefine.MINMAP_SHOW_BY_SEARCH)
    this.target.hold(role)?.visibleComp.addShowInSmallMap(owner, CombatDefine.MINMAP_SHOW_BY_SEARCH)
  }

  private showSlots(isShown: boolean): void {
    if (this.arrow) this.arrow.visible = isShown
    if (this.text) this.text.visible = isShown
  }
}

function canBeFound({ subType, attributeComp, statusComp }: RoleEntity): boolean {
  return subType !== EntitySubType.Other && !attributeComp.hurtInfloor && !statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_NO_FIND_BY_SEARCH)
}
