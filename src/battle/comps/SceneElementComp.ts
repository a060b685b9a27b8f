import type { ElementDrop } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import { GongStationLight } from '#common/define/Enums'
import type { Vec2 } from '#platform/util/geometry'
import type { AudioItem } from '#services/sound/AudioItem'
import type { SceneElementTypeData } from '#tables/readers/SceneElementConfig'

/** The state of a lamp, an altar, a coffin or the like. Times are battle ms. */
export class SceneElementComp extends BaseComponent {
  static override readonly field = 'sceneElementComp'

  typeData!: SceneElementTypeData
  /** Its meaning depends on the kind of element: see `BattleEnums`. */
  status = 0
  createTime = 0
  endTime = 0
  /** Where the server has put it last. Critters walk on from there by themselves. */
  sentPos: Vec2 | null = null
  /** Time until which a candle can't be lit again. */
  igniteEndTime = 0
  playActivate = 0
  dropData: ElementDrop | null = null
  /** Only for bats: whether they fly, and the door that they fly to. */
  batFly: boolean | number = false
  inDoorKey = ''
  readonly misc: { light: GongStationLight } = { light: GongStationLight.none }

  // --- being handled
  handleUserID: Id | null | undefined = null
  handleStartTime = 0
  handleEndTime = 0
  handleOver = 0
  startAudio: AudioItem | null | undefined = null

  get light(): GongStationLight {
    return this.misc.light
  }

  set light(light: GongStationLight) {
    this.misc.light = light
  }

  /** Disposed and not only stopped, because a stopped loop would begin again when the viewer comes near. */
  audioDispose(): void {
    this.startAudio?.dispose()
    this.startAudio = null
  }

  override dispose(): void {
    this.audioDispose()
    super.dispose()
  }
}
