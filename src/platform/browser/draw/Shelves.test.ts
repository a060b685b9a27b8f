/*
 * Runs 3000 pseudo-random steps on one page and compares each new room with those still taken.
 */
import { expect, test } from 'vitest'
import type { Room } from '#platform/browser/draw/Shelves'
import { Shelves } from '#platform/browser/draw/Shelves'

test('things come and go without ever lying on each other, and leave an empty page behind', () => {
  const size = 256
  const shelves = new Shelves(size)
  const taken: Room[] = []
  let seed = 7
  // From 1 to `most`, inclusive. The fixed seed repeats the same sequence in each run.
  const random = (most: number) => {
    seed = (seed * 48271) % 2147483647
    return 1 + (seed % most)
  }
  let full = 0
  for (let i = 0; i < 3000; i++) {
    // Two of five outcomes give a room back, so the page tends to fill up.
    if (random(5) <= 2 && taken.length > 0) {
      shelves.give(taken.splice(random(taken.length) - 1, 1)[0])
      continue
    }
    const room = shelves.take(random(60), random(40))
    if (!room) {
      full++
      continue
    }
    expect(room.x + room.width <= size && room.y + room.height <= size).toBe(true)
    const apart = (other: Room) =>
      room.x + room.width <= other.x || other.x + other.width <= room.x || room.y + room.height <= other.y || other.y + other.height <= room.y
    expect(taken.every(apart)).toBe(true)
    taken.push(room)
  }
  expect(full).toBeGreaterThan(0)
  for (const room of taken) shelves.give(room)
  // Fits only if the shelves are all gone, since any left would take height.
  expect(shelves.take(size, size)).toEqual({ x: 0, y: 0, width: size, height: size })
})
