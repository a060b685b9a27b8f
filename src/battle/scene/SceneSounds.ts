import { CombatApi } from '#battle/context/CombatApi'
import { anyOf } from '#common/ArrayUtil'
import { WEATHER } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { GlobalValue } from '#common/GlobalValue'
import { now } from '#platform/engine/time'
import type { Vec2 } from '#platform/util/geometry'
import type { AudioItem } from '#services/sound/AudioItem'
import { SoundMgr } from '#services/sound/SoundMgr'
import { MapConfig } from '#tables/readers/MapConfig'

/** The rain's volume, and the seconds that it takes to get there. */
const RAIN = { indoors: { volume: 0, seconds: 1 }, outdoors: { volume: 0.3, seconds: 2 } }

/** The map's music, piece after piece with pauses between them, and the rain. */
export class SceneSounds {
  private piece: AudioItem | undefined
  /** Engine time at which the next piece starts; Infinity while a piece is loading. */
  private nextPlayTime = 0
  private rain: AudioItem | undefined
  private isIndoors = false

  playSceneSound(time: number): void {
    if (!GlobalValue.gameStart || GlobalValue.isInSettlement) return
    const map = CombatApi.sceneProxy
    if (this.nextPlayTime <= time) {
      this.playSound()
    } else if (this.piece && map.dirtyBgVolume) {
      map.dirtyBgVolume = false
      this.piece.setVolume(map.bgVolume)
    }
  }

  /** The rain starts when the viewed role enters a room for the first time, and fades there. Before that it isn't heard. */
  checkRainingSound(viewer: Vec2 | undefined): void {
    if (!viewer || CombatApi.battleProxy.weather !== WEATHER.rain) return
    const isIndoors = CombatApi.sceneProxy.isInRoom(viewer.x, viewer.y) !== 0
    if (isIndoors === this.isIndoors) return
    this.isIndoors = isIndoors
    const { volume, seconds } = isIndoors ? RAIN.indoors : RAIN.outdoors
    this.setRainingSoundVolume(volume, seconds)
  }

  private playSound(): void {
    this.nextPlayTime = Number.POSITIVE_INFINITY
    const map = CombatApi.sceneProxy
    const row = MapConfig.inst.getTypeData(map.mapId, false)
    const piece = anyOf(row?.sceneSoundList ?? [])
    if (!piece) return
    const [shortest, longest] = row?.soundRandomTime ?? [0, 0]
    this.piece = SoundMgr.instance.playMusic(piece, {
      loaded: (clip) => {
        this.nextPlayTime = now() + 1000 * (clip.duration + shortest + Math.random() * (longest - shortest))
      },
    })
    this.piece?.setVolume(map.bgVolume)
  }

  private setRainingSoundVolume(volume: number, seconds: number): void {
    this.rain ??= SoundMgr.instance.playEffect(SoundEnum.Raining)
    this.rain?.setVolumeLerp(volume, seconds)
  }
}
