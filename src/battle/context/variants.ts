/** Arrows and sounds have variants for skins and customizations. Their names end with a suffix. Without a variant, the plain name is used. */
import type { AttributeComp } from '#battle/comps/AttributeComp'
import { CombatApi } from '#battle/context/CombatApi'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { CustomizeType } from '#common/define/Enums'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { SoundId } from '#services/sound/BaseSoundMgr'
import { EffectSuffixConfig } from '#tables/readers/EffectSuffixConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'

const ARROW_PACKAGE = 'arrowFui'

/**
 * Only the suffixed name is checked against the package; the plain `name` comes back unchecked, so
 * a caller can still get a name that has no item.
 */
function arrowWith(name: string, suffix: string | undefined): string {
  return suffix && FuiPackage.has(ARROW_PACKAGE, name + suffix) ? name + suffix : name
}

function soundWith(id: SoundId, suffix: string | undefined): SoundId {
  // The suffix is a string, so even a numeric id is joined as text: 12 with '_a' is looked up as
  // '12_a'.
  return suffix && MusicConfig.inst.hasMusicData(id + suffix) ? id + suffix : id
}

export function getSkillArrowBySkin(entity: CoreEntity | null | undefined, name: string): string {
  return arrowWith(name, entity?.attributeComp?.roleSkinTypeData?.skillArrowSubfix)
}

export function getItemArrowByCustomize(userId: Id, itemId: number, name: string): string {
  // For items the customization is a map from an item's `subID` to a customize id, so items that
  // share a `subID` share the variant. Without a map, the item table isn't read.
  const bySubId = customizationsOf(userId)?.[CustomizeType.itemFx] as Record<number, number> | undefined
  const row = bySubId && ItemConfig.inst.getTypeData(itemId)
  return row ? arrowWith(name, EffectSuffixConfig.inst.getSuffix(CustomizeType.itemFx, bySubId[row.subID])) : name
}

export function getSoundIdBySkin(attributes: AttributeComp | null | undefined, id: SoundId): SoundId {
  return soundWith(id, attributes?.roleSkinTypeData?.effectSuffix)
}

/** The sound of opening a coffer. */
export function getXuanGuanCustomizeSoundId(userId: Id, id: SoundId): SoundId {
  // Here the customization is a single id. A missing one becomes NaN, which is falsy like 0, so
  // both keep the plain sound.
  const customizeId = Number(customizationsOf(userId)?.[CustomizeType.hallwayFx])
  return customizeId ? soundWith(id, EffectSuffixConfig.inst.getSuffix(CustomizeType.hallwayFx, customizeId)) : id
}

/**
 * Undefined without a running battle or a role for that user, hence the `?.` in both callers.
 */
function customizationsOf(userId: Id) {
  return CombatApi.battleProxy?.getRoleInfo(userId)?.useCustomize
}
