import { Config } from '#common/Config'
import { BundleDefine } from '#common/define/Enums'
import { LoadMgr } from '#framework/load/LoadMgr'
import { assets } from '#platform/engine/assets/assets'
import { Material } from '#platform/engine/render/Material'
import type { Renderable } from '#platform/engine/render/Renderable'
import { Texture } from '#platform/engine/render/Texture'

const BUILT_IN = '2d-sprite'

/** The latest request of each display: materials that an earlier one has loaded are ignored. */
const wishes = new WeakMap<Renderable, object>()

/** Gives the display a variant of its own of a material of the shaders' bundle, as soon as that is loaded. */
export function applyMaterial(display: Renderable, name: string, normalMapName: string | null): void {
  const wish = {}
  wishes.set(display, wish)
  const isWanted = () => display.isValid && wishes.get(display) === wish
  if (name === BUILT_IN) {
    display.setMaterial(0, Material.builtin(BUILT_IN))
    return
  }
  const apply = (material: Material) => {
    if (!isWanted()) return
    const variant = material.variant(display)
    display.setMaterial(0, variant)
    if (!normalMapName) return
    LoadMgr.getInstance().loadRes(BundleDefine.NORMALMAP, normalMapName, Texture, (texture) => {
      if (!isWanted()) return
      variant.setProperty('normalMap', texture)
      display.refreshMaterial()
    })
  }
  const path = name + Config.shadowQuality
  const ready = assets.getBundle(BundleDefine.SHADER)?.get(path, Material)
  if (ready) apply(ready)
  else LoadMgr.getInstance().loadRes(BundleDefine.SHADER, path, Material, apply)
}

/** Keeps the present material: one that is still loading must not replace it. */
export function keepMaterial(display: Renderable): void {
  wishes.delete(display)
}
