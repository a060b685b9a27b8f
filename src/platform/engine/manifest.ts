/** Lists all files of a phone build with their sizes and digests. */
export interface Manifest {
  readonly version: string
  /** The address from which the manifest's files are fetched. */
  readonly packageUrl: string
  /** Folders that are searched before the app's package once this manifest is installed. */
  readonly searchPaths: string[]
  readonly assets: ReadonlyMap<string, ManifestAsset>
  readonly text: string
}

export interface ManifestAsset {
  size: number
  md5: string
  /** True for an archive, whose contents are installed instead of the file itself. */
  compressed?: boolean
}

/** `folder`: where the files are installed; null for the app's package. Throws if the manifest is invalid. */
export function readManifest(text: string, folder: string | null): Manifest {
  const data = JSON.parse(text)
  if (typeof data?.version !== 'string' || typeof data.assets !== 'object' || data.assets === null) throw new Error('this is no manifest')
  const assets = new Map<string, ManifestAsset>(Object.entries(data.assets))
  for (const [path, asset] of assets) {
    if (typeof asset?.md5 !== 'string' || typeof asset.size !== 'number') throw new Error(`size or digest of "${path}" is missing`)
  }
  const inside: string[] = (Array.isArray(data.searchPaths) ? data.searchPaths : []).filter(staysInside)
  const searchPaths = folder === null ? [] : ['', ...inside].map((path) => `${`${folder}/${path}`.replace(/\/+$/, '')}/`)
  return { version: data.version, packageUrl: String(data.packageUrl ?? ''), searchPaths, assets, text }
}

/** Whether a path from outside is relative and doesn't lead out of its folder. */
export function staysInside(path: unknown): path is string {
  return (
    typeof path === 'string' &&
    !/[\\:\0]/.test(path) &&
    path
      .replace(/\/$/, '')
      .split('/')
      .every((part) => !/^\.{0,2}$/.test(part))
  )
}
