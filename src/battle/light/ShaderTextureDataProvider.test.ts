/*
 * Checks the bytes that lights and walls are packed into, without a graphics device. Each test
 * builds a fresh provider, feeds it through one update method, then reads cells back from
 * `imgData`. Rows 0 to 11 hold walls, 12 to 14 shadowed lights and 15 to 17 the others.
 */
import { expect, test, vi } from 'vitest'
import { renderLights } from '#battle/light/frameLights'
import { MyLight } from '#battle/light/MyLight'
import { ShaderTextureDataProvider } from '#battle/light/ShaderTextureDataProvider'
import { WallLines } from '#battle/light/WallLines'

function packer() {
  const walls = new WallLines()
  const shadowMap = { setProperty: vi.fn() }
  const provider = new ShaderTextureDataProvider({ lineForLightMap: walls, materials: { shadowMap } } as never)
  // Set by hand because `calcDenom` isn't called here; half of it, 640 by 360, is added to light
  // positions.
  provider.canvas = { width: 1280, height: 720 }
  /** The cell's last texel: it is right only if the whole block was filled. */
  const cell = (column: number, row: number) => {
    const at = ((row * 5 + 4) * 250 + column * 5 + 4) * 4
    return [...provider.imgData.data.subarray(at, at + 4)]
  }
  return { provider, cell, walls, shadowMap }
}

function light(range: number, calcOcclusion = true): MyLight {
  return Object.assign(new MyLight([1, 0.2, 0, 1], { x: 0, y: 0 }, 1.8, range), { calcOcclusion })
}

// In the first case x is 100 + 640 = 740, stored as 7 and 40, and the range is 255 * 70 / 5000,
// cut to 3.
test.each([
  [70, [100, 200], [7, 40, 5, 60], 3],
  [5000, [0, 0], [6, 40, 3, 60], 255],
  [9999, [-700, 30_000], [0, 0, 255, 99], 255],
])('a light of range %i at %o is held within its codes', (range, [x, y], place, rangeCode) => {
  const { provider, cell } = packer()
  provider.updateCenterViewLight([1, 0.2, 0, 1.8], [x, y, 1.8, range])
  expect([cell(0, 12), cell(0, 13), cell(0, 14), cell(1, 12)]).toEqual([[255, 51, 0, 255], place, [1, rangeCode, 0, 0], [0, 0, 0, 0]])
})

test('lights that walls stop and those they don’t have their own rows, and the former can find the row of their walls', () => {
  const { provider, cell } = packer()
  // The view light already holds index 0, so the last light has index 3: column 2 plus the one
  // unshadowed light before it.
  renderLights.push(light(200), light(400, false), light(600))
  provider.updateLight()
  expect([cell(1, 14), cell(0, 17), cell(2, 14)]).toEqual([
    [1, 10, 0, 0],
    [1, 20, 0, 0],
    [1, 30, 1, 0],
  ])
})

test('walls: duplicates go where that is asked for, and what has no room spills into no other row', () => {
  const { provider, cell, walls, shadowMap } = packer()
  const line = Float64Array.of(0, 0, 1234.7, 99.2)
  // Light 0 keeps one wall, light 1 keeps 25 of 30, and light 12 has no row.
  for (let i = 0; i < 30; i++) for (const index of [0, 1, 12]) walls.add(index, line, index === 0)
  walls.add(3, Float64Array.of(-6000, 40_000, 0, 0), false)
  provider.updateWall()
  expect(shadowMap.setProperty).toHaveBeenCalledWith('lineNum', 1 + 25 + 1)
  expect([cell(0, 0), cell(1, 0), cell(2, 0), cell(49, 1), cell(0, 2), cell(0, 3), cell(0, 12)]).toEqual([
    [50, 0, 50, 0],
    [62, 34, 50, 99],
    [0, 0, 0, 0],
    [62, 34, 50, 99],
    [0, 0, 0, 0],
    [0, 0, 255, 99],
    [0, 0, 0, 0],
  ])
})
