import { BoxAniSkin } from '#battle/skins/BoxAniSkin'
import { CofferBoxAniSkin } from '#battle/skins/CofferBoxAniSkin'
import { DoorAniSkin } from '#battle/skins/DoorAniSkin'
import { ItemAniSkin } from '#battle/skins/ItemAniSkin'
import { RoleAniSkin } from '#battle/skins/RoleAniSkin'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'
import type { SkinClass } from '#widgets/skins/DBAssetFactroy'

/** The skin classes that a row of the effect table may name. */
export const SKIN_CLASSES: Readonly<Record<string, SkinClass<AniDbSkin> | undefined>> = {
  AniDbSkin,
  BoxAniSkin,
  CofferBoxAniSkin,
  DoorAniSkin,
  ItemAniSkin,
  RoleAniSkin,
}
