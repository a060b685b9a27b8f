/** Small animals that run or fly away when somebody comes near. */
import { CombatApi } from '#battle/context/CombatApi'
import { registerScripts } from '#battle/context/ScriptDefine'
import { ElementScript, LOOPED, ONCE } from '#battle/scripts/elements/ElementScript'
import { Glide } from '#battle/scripts/elements/Glide'
import { OwnSound } from '#battle/scripts/OwnSound'
import { anyOf } from '#common/ArrayUtil'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import type { Vec2 } from '#platform/util/geometry'

/** The shortest and the longest, in seconds. */
type Span = [number, number]

interface WalkerParam {
  /** A hero within this distance wakes the critter. */
  distance: number
  soundId?: number
  /** Seconds for the whole path. */
  time?: number
  /** The length of a nap, and the time between two naps. */
  sleepTime?: Span
  sleepRandom?: Span
}

const SECONDS_A_POINT = 5

/** Walks one of the paths in its row's `misc`, with naps on the way, and fades at the end. */
export class sceneElement_1002 extends ElementScript<WalkerParam> {
  private glide!: Glide
  /** What is left of the path; null: the row has none. */
  private points: Vec2[] | null = null
  private secondsAPoint = SECONDS_A_POINT
  private isAwake = false
  private napMs = 0
  private untilNapMs = Number.POSITIVE_INFINITY

  protected override start(): boolean {
    const { time, sleepTime, sleepRandom } = this.m_pParam
    const misc: unknown = this.m_pExData?.td?.misc
    const paths: Vec2[][] = Array.isArray(misc) ? misc : []
    this.glide = new Glide(this.m_pEntity.positionComp)
    this.points = anyOf(paths)?.slice() ?? null
    if (time) this.secondsAPoint = time / (this.points?.length || 1)
    if (sleepTime && sleepRandom && Math.min(...sleepTime, ...sleepRandom) > 0) this.untilNapMs = drawMs(sleepRandom)
    return false
  }

  protected override step(sliceMs: number): boolean {
    if (this.isAwake && this.points?.length === 0 && !this.glide.isUnderWay) return this.fadeAway(sliceMs)
    if (this.naps(sliceMs)) return false
    if (this.isAwake) this.moveByPath(sliceMs)
    else if (this.heroWithin(this.m_pParam.distance)) this.awake()
    return false
  }

  /** The end of a nap wakes the critter, even if nobody has come near. */
  private naps(sliceMs: number): boolean {
    if (this.napMs > 0) {
      this.napMs -= sliceMs
      if (this.napMs <= 0) this.awake()
      return true
    }
    this.untilNapMs -= sliceMs
    if (this.untilNapMs > 0) return false
    this.napMs = drawMs(this.m_pParam.sleepTime)
    this.untilNapMs = drawMs(this.m_pParam.sleepRandom)
    this.skin.play('idle', LOOPED)
    return true
  }

  private awake(): void {
    this.isAwake = true
    this.skin.play('move', LOOPED)
    this.playHere(this.m_pParam.soundId)
    if (!this.points) Log.w(this.scriptName, `scene element ${this.m_pEntity.id} has no path`)
  }

  private moveByPath(sliceMs: number): void {
    const point = this.glide.isUnderWay ? undefined : this.points?.shift()
    if (point) {
      this.glide.start(point.x, point.y, this.secondsAPoint)
      this.m_pEntity.displayComp.mustAngle = -(this.glide.heading + 90)
    }
    this.glide.advance(sliceMs)
  }
}

function drawMs([shortest, longest]: Span = [0, 0]): number {
  return Math.floor(1000 * (shortest + Math.random() * (longest - shortest)))
}

/** Appears when a hero comes within `distance`, and fades. If the player's own hero has startled it, that is reported to the server. */
export class sceneElement_1003 extends ElementScript<{ distance: number; soundId?: number }> {
  private isOut = false
  private isFading = false

  protected override step(sliceMs: number): boolean {
    if (this.isOut) {
      this.isFading ||= this.skin.playComplete()
      return this.isFading && this.fadeAway(sliceMs)
    }
    const waker = this.heroWithin(this.m_pParam.distance)
    if (!waker) return false
    this.isOut = true
    this.skin.play('out', ONCE)
    if (waker === this.m_pCreator.getHeroEntityByUserId(GlobalValue.userInfo.userID)) CombatApi.link.requests.touchSceneElement(this.m_pEntity.id)
    this.playHere(this.m_pParam.soundId)
    return false
  }
}

/** Bats fly out through the door that has startled them; `flyTime` is in seconds. */
export class sceneElement_3003 extends ElementScript<{ flyDistance: number; flyTime: number; soundDistance: number; soundId?: number }> {
  private glide!: Glide
  private flutter = new OwnSound()

  protected override start(): boolean {
    this.glide = new Glide(this.m_pEntity.positionComp)
    this.flutter = new OwnSound(this.m_pParam.soundId)
    return false
  }

  protected override step(sliceMs: number): boolean {
    const state = this.m_pEntity.sceneElementComp
    if (!state?.batFly) return this.glide.advance(sliceMs) && this.endWithEntity()
    state.batFly = 0
    const door = this.m_pCreator.getEntity(state.inDoorKey)
    if (!door?.doorComp || !door.positionComp) return this.endWithEntity()
    this.takeOff(door.positionComp, door.doorComp.angle === 90)
    return false
  }

  protected override release(): void {
    this.flutter.stop()
  }

  private takeOff(door: Vec2, isSideways: boolean): void {
    const { flyDistance, flyTime, soundDistance } = this.m_pParam
    const { positionComp: at, displayComp: display } = this.m_pEntity
    const way = (isSideways ? door.x > at.x : door.y > at.y) ? 1 : -1
    if (isSideways) this.glide.start(at.x + way * flyDistance, at.y, flyTime)
    else this.glide.start(at.x, at.y + way * flyDistance, flyTime)
    display.mustAngle = isSideways ? way * 90 : 90 + way * 90
    if (this.squaredDistanceTo(CombatApi.viewEntity) <= soundDistance ** 2) this.flutter.play()
  }
}

registerScripts({ sceneElement_1002, sceneElement_1003, sceneElement_3003 })
