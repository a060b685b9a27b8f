/** A map is drawn from the component "map" of its UI package: layers of nothing but images, whose names say where and how they are shown. */
import { CombatApi } from '#battle/context/CombatApi'
import { SceneDefine } from '#battle/define/SceneDefine'
import { BattleMapLayerInfo } from '#battle/scene/map/BattleMapLayerInfo'
import type { SceneComp } from '#battle/scene/SceneComp'
import { Config } from '#common/Config'
import { ShaderDefine } from '#common/define/ShaderDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { Sprite } from '#platform/engine/render/Sprite'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiImage } from '#platform/ui/FuiImage'
import { InteractiveGrassRenderer } from '#services/scene/InteractiveGrassRenderer'
import { NormalLightSpriteRender } from '#services/scene/NormalLightSpriteRender'
import type { MapTypeData } from '#tables/readers/MapConfig'

/** The last word that a name contains decides; a name without any stays on the scene layer of the one before. */
const LAYER_WORDS = [
  ['zero', SceneDefine.SCENE_BG_LAYER_ZERO],
  ['back', SceneDefine.SCENE_BG_LAYER],
  ['other1', SceneDefine.GRASS_LAYER],
  ['grass', SceneDefine.GRASS_LAYER],
  ['front', SceneDefine.SCENE_FORNT_LAYER],
  ['wall', SceneDefine.WALL_LAYER],
] as const

/**
 * Wraps each image and registers it for its later uses: `mapImgList` for culling, `livelyImages`
 * for the work on grass and covers in each tick, and the scene layer that it is drawn on.
 */
export function addImageLayers(scene: SceneComp, pictures: FuiComponent, row: MapTypeData): void {
  let target: string = SceneDefine.ITEM_LAYER
  for (const layer of pictures.children) {
    // "Last" means last in the table, not in the name: "back_grass" goes to the grass layer, but
    // "grass_front" and "front_grass" both go to the front.
    target = LAYER_WORDS.filter(([word]) => layer.name.includes(word)).at(-1)?.[1] ?? target
    // The target has been set by now, so even a skipped layer decides where following layers
    // without a word go.
    if (!(layer instanceof FuiComponent) || (layer.name.includes('grass') && !Config.useInteractiveGrass)) continue
    for (const image of layer.children) {
      if (!(image instanceof FuiImage)) continue
      const mapImage = handleLayerAsset(layer.name, image, row)
      if (target === SceneDefine.SCENE_FORNT_LAYER) {
        // The word "hiding" counts only on the front layer. Such a cover starts transparent, and
        // `coverViewer` fades it in.
        mapImage.isCover = layer.name.includes('hiding')
        if (mapImage.isCover) mapImage.alpha = 0
      }
      scene.mapImgList.push(mapImage)
      if (mapImage.isCover || layer.name.includes('grass')) scene.livelyImages.push(mapImage)
      scene.addSceneItem(mapImage, target)
    }
  }
}

function handleLayerAsset(layerName: string, image: FuiImage, row: MapTypeData): BattleMapLayerInfo {
  const mapImage = new BattleMapLayerInfo(image, layerName.includes('base'))
  // Tested before grass, so a name with both "_n" and "grass" gets the normal map renderer and
  // doesn't sway. With normal maps off, or in a battle ground, the same layer falls through to the
  // branches below.
  if (layerName.includes('_n') && Config.useNormalMap && CombatApi.battleProxy.battleType !== TypeDefine.BATTLE_TYPE_BATTLE_GROUND) {
    mapImage.init(NormalLightSpriteRender, image)
    // The normal map is requested only when the material is in place, because it is set as a
    // property of the sprite's current material and would be lost if that were replaced
    // afterwards.
    mapImage.updateShadowShader(ShaderDefine.SpriteNormalMap, () => mapImage.loadNormalMap(image.spriteFrame?.texture.name ?? '', row))
  } else if (layerName.includes('grass')) {
    mapImage.init(InteractiveGrassRenderer, image)
    mapImage.addInteractiveGrass(1)
  } else {
    mapImage.init(Sprite, image)
    mapImage.updateShadowShader(ShaderDefine.Shadow)
  }
  return mapImage
}
