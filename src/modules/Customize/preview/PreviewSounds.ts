import type { AudioItem } from '#services/sound/AudioItem'
import type { SoundId } from '#services/sound/BaseSoundMgr'
import { SoundMgr } from '#services/sound/SoundMgr'
import { MusicConfig } from '#tables/readers/MusicConfig'

/** The sounds that a preview has started, one for each id. The sound manager doesn't keep them. */
export class PreviewSounds {
  private readonly items = new Map<SoundId, AudioItem>()

  /** The entry's own variant, if there is one. A sound that is still playing goes on. */
  playSound(baseId: number, suffix: string): void {
    const id = suffix && MusicConfig.inst.hasMusicData(baseId + suffix) ? baseId + suffix : baseId
    const held = this.items.get(id)
    if (held?.isPlayComplete) {
      held.playAgain()
      held.play()
    }
    const item = held ?? SoundMgr.instance.playEffect(id, { cache: false })
    if (item) this.items.set(id, item)
  }

  disposeAllSound(): void {
    for (const item of this.items.values()) item.dispose()
    this.items.clear()
  }
}
