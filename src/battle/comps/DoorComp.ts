import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { PolyDefault } from '#battle/geometry/PolyDefault'
import type { BattleShaderInfo } from '#battle/model/BattleShaderInfo'
import type { Vec2 } from '#platform/util/geometry'
import type { AudioItem } from '#services/sound/AudioItem'

export class DoorComp extends BaseComponent {
  static override readonly field = 'doorComp'

  /** `ITEMTYPE` */
  type = 0
  opened = false
  /** While the door is barred, only this camp can open it; 0: not barred. The times are battle ms. */
  forbidCamp = 0
  startTime = 0
  endTime = 0
  banAudioItem: AudioItem | null | undefined = null
  /** The door's outline, its obstacle while it is closed, and its shape that blocks sight. */
  list: readonly Vec2[] = []
  poly: PolyDefault | null = null
  shaderInfo: BattleShaderInfo | null | undefined = null
  /** Degrees. */
  angle = 0

  override dispose(): void {
    this.banAudioItem?.dispose()
    super.dispose()
  }
}
