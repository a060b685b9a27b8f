import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { AudioItem } from '#services/sound/AudioItem'

export interface DynamicSound {
  /** Distance from the entity up to which the sound is heard. */
  range: number
  item: AudioItem
  isAudible: boolean
}

/** Sound loops of the entity. `DynamicSoundSystem` sets their volume by distance. */
export class DynamicSoundComp extends BaseComponent {
  static override readonly field = 'dynamicSoundComp'

  sounds: readonly DynamicSound[] = []

  addItem(range: number, item: AudioItem): void {
    this.sounds = [...this.sounds.filter((sound) => sound.item !== item && !sound.item.disposed), { range, item, isAudible: false }]
  }

  override dispose(): void {
    for (const { item } of this.sounds) item.dispose()
    super.dispose()
  }
}
