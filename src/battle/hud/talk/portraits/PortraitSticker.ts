import type { FuiComponent } from '#platform/ui/FuiComponent'
import { EffectConfig } from '#tables/readers/EffectConfig'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

/** The last sticker that the player of a portrait has sent. */
export class PortraitSticker {
  private skin: AniDbSkin | null = null

  constructor(private readonly layer: FuiComponent) {}

  show(effectId: number): void {
    const effect = EffectConfig.inst.getTypeData(effectId)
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
