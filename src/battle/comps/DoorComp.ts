import type { Pos } from '#battle/define/snapshot'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { PolyDefault } from '#battle/geometry/PolyDefault'
import type { BattleShaderInfo } from '#battle/model/BattleShaderInfo'
import type { AudioItem } from '#services/sound/AudioItem'

export class DoorComp extends BaseComponent {
  static override readonly field = 'doorComp'

  /** `ITEMTYPE` */
  type = 0
  opened = false
  /** While it is barred: the only camp that may still open it (0: not barred), and the battle times of the ban. */
  forbidCamp = 0
  startTime = 0
  endTime = 0
  banAudioItem: AudioItem | null | undefined = null
  /** The door's outline, the obstacle made of it while it is closed, and what blocks sight. */
  list: readonly Pos[] = []
  poly: PolyDefault | null = null
  shaderInfo: BattleShaderInfo | null | undefined = null
  /** Degrees. */
  angle = 0

  override dispose(): void {
    this.banAudioItem?.stopAllEffect()
    super.dispose()
  }
}
