/*
 * Checks how a material stores property values and how a variant falls back to the material it
 * came from. Both tests start from a fresh material with a two-number, a four-number and a texture
 * property and one switch, so nothing carries over between them.
 */
import { expect, test, vi } from 'vitest'
import { Material } from '#platform/engine/render/Material'
import { Sprite } from '#platform/engine/render/Sprite'
import { Texture } from '#platform/engine/render/Texture'
import { Color } from '#platform/util/Color'

const fog = () =>
  new Material({ vertex: 'sprite', fragment: 'Fog', defines: { THICK: true }, properties: { denom: [0, 0], mainColor: [1, 1, 1, 1], shadowMap: 'texture' } })
/**
 * Works only for a name that was set on the material or its base; otherwise `engValue` gives null,
 * and spreading that throws.
 */
const numbers = (material: Material, name: string) => [...(material.engValue(name) as Float32Array)]

test('values are copied; unknown names and values of the wrong kind are ignored', () => {
  const material = fog()
  const point = { x: 2, y: 3 }
  material.setProperty('denom', point)
  point.x = 9
  material.setProperty('mainColor', new Color(255, 0, 255, 0))
  material.setProperty('denom', new Texture(1, 1))
  material.setProperty('shadowMap', 1)
  material.setProperty('other', 1)
  expect([numbers(material, 'denom'), numbers(material, 'mainColor')]).toEqual([
    [2, 3],
    [1, 0, 1, 0],
  ])
  expect([material.engValue('shadowMap'), material.engValue('other')]).toEqual([null, null])
})

test('a variant follows its material in all that it was not given, and is drawn apart only once it was given something', () => {
  const material = fog()
  const owner = new Sprite()
  const refresh = vi.spyOn(owner, 'refreshMaterial')
  const variant = material.variant(owner)
  material.setProperty('denom', [4, 5])
  material.define('THICK', false)
  expect([numbers(variant, 'denom'), variant.isDefined('THICK'), variant.engAlike === material]).toEqual([[4, 5], false, true])

  variant.setProperty('denom', [6, 7])
  // Only the first own value ends the sharing, so this second one reuses the stored array and must
  // not refresh the owner again.
  variant.setProperty('denom', [8, 9])
  expect([numbers(variant, 'denom'), numbers(material, 'denom'), variant.engAlike === variant]).toEqual([[8, 9], [4, 5], true])
  expect(refresh).toHaveBeenCalledOnce()
})
