import { BundleDefine } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import type { DirItem } from '#framework/load/LoadMgr'
import { app } from '#platform/engine/App'
import type { AssetType } from '#platform/engine/assets/Asset'
import { AudioClip } from '#platform/engine/assets/AudioClip'
import { AtlasAsset } from '#platform/skeleton/AtlasAsset'
import { SkeletonAsset } from '#platform/skeleton/SkeletonAsset'
import type { MusicTypeData } from '#tables/readers/MusicConfig'

export type PreloadDirEntry = DirItem

export interface PreloadResEntry {
  /** The path with suffix and extension. */
  path: string
  bundle: string
  type: AssetType
  /** Suffix of a customized variant, else "". */
  suffix: string
  /** The path without suffix and extension. */
  tempPath: string
}

/** How a skin is built from its skeleton. */
interface SkinSource {
  /** 0 for a role's skin. */
  effectId: number
  armatureName: string
  classTypeName: string
}

/** A skin that the battle can build before it is needed. */
export interface PreAnalysisEntry extends SkinSource {
  bundle: string
  path: string
}

interface FileOptions {
  extension?: string
  /** Suffix of a customized variant. */
  suffix?: string
  /** For skeletons. */
  skin?: SkinSource
}

const SKELETON_FILES = [
  [TypeDefine.DB_SKE, SkeletonAsset],
  [TypeDefine.DB_TEX, AtlasAsset],
] as const

/** The files that one battle loads. Each file is added only once. */
export class PreloadLists {
  readonly dirs: PreloadDirEntry[] = []
  readonly resources: PreloadResEntry[] = []
  /** Paths that end in "/". Only their customized variants are files. */
  readonly illegalPaths: PreloadResEntry[] = []
  /** Other players' customized skeletons, which the battle can begin without. */
  readonly variants: PreloadResEntry[] = []
  readonly preAnalysis: PreAnalysisEntry[] = []
  /** Sounds that are played silently once, so that they are decoded. */
  readonly warmUps: string[] = []
  private readonly keys = new Set<string>()

  addDir(path: string, bundle: string): void {
    this.dirs.push(getDirObj(path, bundle))
  }

  addInLoadList(path: string, bundle: string, type: AssetType, { extension = '', suffix = '', skin }: FileOptions = {}): void {
    const byFolder = TypeDefine.folderMode.includes(bundle)
    const ending = byFolder ? '' : suffix + extension
    if (!path || this.checkHasInList(path, bundle, ending)) return
    this.storeKey(path, bundle, ending)
    const entry = getResObj(path + ending, bundle, type, suffix, path)
    if (byFolder) this.addDir(path, bundle)
    else if (!path.endsWith('/')) this.resources.push(entry)
    else {
      this.illegalPaths.push(entry)
      return
    }
    if (skin && type === SkeletonAsset) this.preAnalysis.push({ ...skin, bundle, path })
  }

  /** Adds the skeleton together with its atlas. */
  addSkeleton(path: string, bundle: string, suffix: string, skin: SkinSource): void {
    for (const [extension, type] of SKELETON_FILES) this.addInLoadList(path, bundle, type, { extension, suffix, skin })
  }

  addVariant({ tempPath, bundle }: PreloadResEntry, suffix: string, list: PreloadResEntry[]): void {
    if (this.checkHasInList(tempPath + suffix, bundle, TypeDefine.DB_SKE)) return
    this.storeKey(tempPath + suffix, bundle, TypeDefine.DB_SKE)
    for (const [extension, type] of SKELETON_FILES) list.push(getResObj(tempPath + suffix + extension, bundle, type, suffix, tempPath))
  }

  addLoadMuic({ url, prePlay }: MusicTypeData): void {
    if (this.checkHasInList(url, BundleDefine.MUSIC_URL) || !canLoadSoundRes()) return
    this.addInLoadList(url, BundleDefine.MUSIC_URL, AudioClip)
    if (prePlay === 1) this.warmUps.push(url)
  }

  checkHasInList(path: string, bundle: string, extension = ''): boolean {
    return this.keys.has(`${bundle}/${path}${extension}`)
  }

  storeKey(path: string, bundle: string, extension = ''): void {
    this.keys.add(`${bundle}/${path}${extension}`)
  }
}

export function getDirObj(path: string, bundle: string): PreloadDirEntry {
  return { path, bundle }
}

export function getResObj(path: string, bundle: string, type: AssetType, suffix = '', tempPath = ''): PreloadResEntry {
  return { path, bundle, type, suffix, tempPath }
}

/** Browsers of phones load a sound when it is played. */
export function canLoadSoundRes(): boolean {
  return app.isNative || !GlobalValue.isOnPhone
}
