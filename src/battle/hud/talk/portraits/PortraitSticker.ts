import type { FuiComponent } from '#platform/ui/FuiComponent'
import { EffectConfig } from '#tables/readers/EffectConfig'
import { StickerConfig } from '#tables/readers/StickerConfig'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

/** A bit of a sticker's `displayType`. */
const ON_PORTRAIT = 1

/** The last sticker that the player of a portrait has sent. */
export class PortraitSticker {
  private skin: AniDbSkin | null = null

  constructor(private readonly layer: FuiComponent) {}

  /** Only for stickers that are shown on portraits. */
  show(stickerId: number): void {
    const sticker = StickerConfig.inst.getTypeData(stickerId, false)
    const effect = sticker && sticker.displayType & ON_PORTRAIT ? EffectConfig.inst.getTypeData(sticker.effectId) : null
    if (!effect) return
    this.remove()
    const skin = DBParser.instance.getDbSkin(effect.bundleName, effect.url, { armature: effect.armature, useInBattle: true })
    this.skin = skin
    if (!skin) return
    this.layer.addChild(skin).show()
    skin.play(effect.animation, 1)
  }

  /** Returns the skin to its factory. */
  remove(): void {
    this.skin?.removeFromParent()
    this.skin?.free()
    this.skin = null
  }
}
