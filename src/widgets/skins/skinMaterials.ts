import { Config } from '#common/Config'
import { BundleDefine } from '#common/define/Enums'
import { LoadMgr } from '#framework/load/LoadMgr'
import { assets } from '#platform/engine/assets/assets'
import { Material } from '#platform/engine/render/Material'
import type { Renderable } from '#platform/engine/render/Renderable'
import { Texture } from '#platform/engine/render/Texture'

const BUILT_IN = '2d-sprite'

/** The latest request of each display. A material that was loaded for an earlier one is ignored. */
const latestRequests = new WeakMap<Renderable, object>()

/** Loads a material of the shaders' bundle and gives the display its own copy of it. */
export function applyMaterial(display: Renderable, name: string, normalMapName: string | null): void {
  const request = {}
  latestRequests.set(display, request)
  const isCurrent = () => display.isValid && latestRequests.get(display) === request
  if (name === BUILT_IN) {
    display.setMaterial(Material.builtin(BUILT_IN))
    return
  }
  const apply = (material: Material) => {
    if (!isCurrent()) return
    const variant = material.variant(display)
    display.setMaterial(variant)
    if (!normalMapName) return
    LoadMgr.getInstance().loadRes(BundleDefine.NORMALMAP, normalMapName, Texture, (texture) => {
      if (!isCurrent()) return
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
  latestRequests.delete(display)
}
