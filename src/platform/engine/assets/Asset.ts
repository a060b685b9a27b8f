/** A loaded file. It is usable until it is released, even if somebody still refers to it then. */
export abstract class Asset {
  private valid = true
  private _name = ''
  private _nativeUrl = ''

  /** Last part of its path in the bundle; "" for one that code has made. */
  get name(): string {
    return this._name
  }

  /** Address of its file, for players that read files themselves. */
  get nativeUrl(): string {
    return this._nativeUrl
  }

  /** false once it has been released. */
  get isValid(): boolean {
    return this.valid
  }

  destroy(): void {
    if (!this.valid) return
    this.valid = false
    this.engFree()
  }

  /** Frees the memory; called once. */
  protected engFree(): void {}

  engOrigin(name: string, nativeUrl: string): void {
    this._name = name
    this._nativeUrl = nativeUrl
  }
}

export type AssetType<A extends Asset = Asset> = abstract new (...args: never[]) => A
