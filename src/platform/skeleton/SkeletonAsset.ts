/*
 * Holds the armatures read from one skeleton file, and registers the loader that builds them from
 * its JSON.
 */
import { Asset } from '#platform/engine/assets/Asset'
import { registerLoader } from '#platform/engine/assets/loaders'
import type { ArmatureData, SkeletonFile } from '#platform/skeleton/data'
import { readSkeleton } from '#platform/skeleton/data'

/** Bones, slots and animations of one or more armatures, without their pictures. */
export class SkeletonAsset extends Asset {
  engArmatures: ReadonlyMap<string, ArmatureData>

  constructor(file: SkeletonFile) {
    super()
    this.engArmatures = readSkeleton(file)
  }

  protected override engFree(): void {
    // An empty map instead of null, so a lookup after the release finds nothing rather than
    // throwing.
    this.engArmatures = new Map()
  }
}

registerLoader('skeleton', { type: SkeletonAsset, load: async (source) => new SkeletonAsset(await source.json()) })
