import { Asset } from '#platform/engine/assets/Asset'

export class SkeletonAsset extends Asset {}
