import type { CustomizePreviewArgs } from '#modules/Customize/preview/previewArgs'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'

export type PreviewSkin = Pick<AniDbSkin, 'play' | 'free' | 'setPosition' | 'rotation' | 'currentTime' | 'gotoAndPlayByTime' | 'playComplete'>

/** Creates a skin and adds it to the layer. */
export type SkinMaker = (bundle: string, path: string, armature: string) => PreviewSkin | null

type RecordId = CustomizePreviewArgs['id']

export interface PlacedSkin {
  skin: PreviewSkin
  id: RecordId
  path: string
}

/** The skins in one layer of a preview. Each one is released when it is removed. */
export class PreviewLayer {
  /** The skin that was added last, until it is removed. */
  current: PlacedSkin | undefined
  private placed: PlacedSkin[] = []
  private turn = 0

  constructor(private readonly make: SkinMaker) {}

  /** Index of the next of `count` ids. It goes on from preview to preview. */
  nextTurn(count = 1): number {
    this.turn = (this.turn + 1) % (count || 1)
    return this.turn
  }

  find(id: RecordId): PlacedSkin | undefined {
    return this.placed.find((placed) => placed.id === id)
  }

  add(id: RecordId, bundle: string, path: string, armature: string): PlacedSkin | undefined {
    const skin = this.make(bundle, path, armature)
    this.current = skin ? { skin, id, path } : undefined
    if (this.current) this.placed.push(this.current)
    return this.current
  }

  remove(id: RecordId): void {
    const placed = this.find(id)
    this.placed = this.placed.filter((other) => other !== placed)
    if (placed === this.current) this.current = undefined
    placed?.skin.free()
  }

  clear(): void {
    for (const { skin } of this.placed.splice(0)) skin.free()
    this.current = undefined
  }
}
