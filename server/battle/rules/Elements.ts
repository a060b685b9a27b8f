/*
 * Lets heroes use things on the map and keeps the state of these things in `all`. A request first
 * passes `findReachable`, which checks that the thing exists, that the hero may act and that he is
 * near. `handle` then reserves the element, starts a timed task and runs the action from
 * `actionAt` when the time is up, while `pray` takes effect at once and costs an item. Later
 * status changes go through `set`, which also tells the clients. `setUp` has to run before the
 * rest, since the lookups search `all`.
 */
import { SCENEELEMENT_FLAME_STATUS, SceneElementDropType } from '#battle/define/BattleEnums'
import { EntitySubType } from '#battle/define/EntityType'
import type { ElementDrop } from '#battle/define/pushes'
import { PrayEventId } from '#common/define/Enums'
import { refuse } from '#server/answers'
import { heading } from '#server/battle/points'
import type { Refusal } from '#server/battle/refusals'
import { IN_USE, NO_SUCH, NOT_NOW, TOO_FAR } from '#server/battle/refusals'
import { isFree, isHuman } from '#server/battle/rules/conditions'
import { Rule } from '#server/battle/rules/Rule'
import type { Hero, Outcome, SceneElement } from '#server/battle/state'
import { SCENE_ELEMENTS } from '#server/battle/tuning'
import type { Request } from '#server/requests'
import { rowOf } from '#server/tables'

const OFF = 0
const ON = 1
/** Codes of an altar's refusals. With 1 the client says that the player has nothing to offer, with 2 it counts the cool-down. */
const COOLING_DOWN = 2
const OUT_OF_USE = 3

/** Things on the map that heroes can use: generator and lamps, candle, coffin, altars, escape doors. */
export class Elements extends Rule {
  all: readonly SceneElement[] = []
  /**
   * Stays undefined until a human has finished using the open escape door.
   */
  escape: Outcome['escape']
  /**
   * Set when the door is announced, while its status is still OFF, so a value here doesn't mean
   * that the door can be used.
   */
  private escapeDoor: SceneElement | undefined

  /** The one that can be used now. */
  get openEscapeDoor(): SceneElement | undefined {
    return this.escapeDoor?.status === ON ? this.escapeDoor : undefined
  }

  /** The town's lamps are lit at first, so the ghost has something to switch off. */
  setUp(): void {
    const { ground, mode } = this.match
    // In a mode without escape doors they are left out of `all`, so no request can find one and
    // `callEscapeDoor` has none to pick from.
    const rows = ground.elements.filter(({ type }) => type !== EntitySubType.EscapeDoor || mode.hasEscapeDoors)
    this.all = rows.map((row) => {
      const status = row.type === EntitySubType.Lamp || row.type === EntitySubType.ElectricGenerator ? ON : OFF
      return { uid: this.match.newUid(), row, pos: { x: row.pos[0], y: row.pos[1] }, status, handling: null, readyTime: 0 }
    })
  }

  /** Announces one of the doors, which opens a while later. */
  callEscapeDoor(): void {
    // A door is chosen once: after that, calls get undefined here and return, so a second door
    // can't open.
    const door = this.escapeDoor ? undefined : this.match.random.pick(this.ofKind(EntitySubType.EscapeDoor))
    if (!door) return
    this.escapeDoor = door
    this.match.push('BATTLE_BRO_SCENE_ELEMENT_UPDATE', { uid: door.uid, playActivate: 1 })
    this.match.after(SCENE_ELEMENTS.escapeDelay, () => this.set(door, ON))
  }

  handle(hero: Hero, { uid }: Request): Refusal {
    const { tasks, time } = this.match
    const element = this.findReachable(hero, uid)
    if (typeof element === 'string') return element
    // Chosen before the wait, run after it. An element that would do nothing, such as a coffin
    // already open, is refused here before any task begins.
    const finish = this.actionAt(element, hero)
    if (!finish) return NOT_NOW
    if (element.handling) return IN_USE
    const duration = element === this.escapeDoor ? SCENE_ELEMENTS.escapeTime : SCENE_ELEMENTS.handleTime
    const named = { uid: element.uid, userID: hero.seat.userID }
    // Both ends of the task, this one and the finish below, must clear `handling`, or the element
    // would answer IN_USE from then on.
    const cancel = () => {
      element.handling = null
      this.match.push('BATTLE_BRO_SCENE_ELEMENT_INTERRUPT_HANDLE', named)
    }
    tasks.begin(hero, { kind: 'handling', cancel })
    // The state holds match time, while the push below carries server time.
    element.handling = { hero, startTime: time, endTime: time + duration }
    hero.dir = heading(hero.pos, element.pos)
    this.match.push('BATTLE_BRO_SCENE_ELEMENT_START_HANDLE', {
      ...named,
      handleStartTime: this.match.toServerTime(),
      handleEndTime: this.match.toServerTime() + duration,
    })
    tasks.finishAfter(hero, duration, () => {
      element.handling = null
      this.match.push('BATTLE_BRO_SCENE_ELEMENT_FINISH_HANDLE', named)
      finish()
    })
  }

  /** Changes nothing: answers whether an offering would be taken. */
  approachAltar(hero: Hero, { uid }: Request): Refusal {
    const altar = this.findReachable(hero, uid)
    if (typeof altar === 'string') return refuse(altar, OUT_OF_USE)
    if (altar.row.type !== EntitySubType.GongStation) return refuse(NO_SUCH, OUT_OF_USE)
    // The refusal's text is the time left: with `readyTime` 30000 at match time 12000 it is
    // "18000". At exactly 30000 the altar works again.
    if (altar.readyTime > this.match.time) return refuse(String(altar.readyTime - this.match.time), COOLING_DOWN)
    if (this.match.bags.itemsOf(hero.seat, 'item').length === 0) return '你身上没有道具，无法摆放'
  }

  /**
   * Consumes the whole item, whatever uses it has left. The cool-down is stored on the altar, so
   * it holds for every hero and not just for the one who prayed.
   */
  pray(hero: Hero, request: Request): Refusal {
    const { bags, statuses, random } = this.match
    const refusal = this.approachAltar(hero, request)
    if (refusal) return refusal
    // Can't be missing, because `approachAltar` has just found the element by the same uid.
    const altar = this.all.find(({ uid }) => uid === Number(request.uid))!
    const item = bags.itemsOf(hero.seat, 'item').find(({ uid }) => uid === request.itemUid)
    if (!item) return NO_SUCH
    // An item that is being wound up or charged still belongs to that task, so it can't be
    // offered.
    if (hero.task?.item === item) return IN_USE
    const isBlessed = random.next() < SCENE_ELEMENTS.blessingChance
    // The row may hold one id, a list or nothing: 7 becomes [7], [7, 8] stays as it is, and a
    // missing entry gives an empty list. Without an id the item and the cool-down are still spent,
    // but no status is given.
    const statusId = random.pick<number>([altar.row.serverMisc?.[isBlessed ? 'bless' : 'curse'] ?? []].flat())
    altar.prayEventId = isBlessed ? PrayEventId.addBuff : PrayEventId.decBuff
    altar.readyTime = this.match.time + SCENE_ELEMENTS.altarCoolDown
    bags.remove(hero.seat, item)
    if (statusId) statuses.give(hero, statusId)
    // Read after `give`, so `floor` includes the layer that this prayer may have added.
    const statusList = statusId ? [{ statusId, floor: hero.statuses.get(statusId)?.layers }] : []
    this.match.push('BATTLE_BRO_GONG_STATION_EVENT', { userID: hero.seat.userID, uid: altar.uid, eventId: altar.prayEventId, eventData: { statusList } })
  }

  /** The element, or the reason why the hero can't use it. */
  private findReachable(hero: Hero, uid: Request['uid']): SceneElement | string {
    const element = this.all.find((one) => one.uid === Number(uid))
    if (!element) return NO_SUCH
    if (!isFree(hero, 'STATUS_TYPE_NO_OPEN_ACTION')) return NOT_NOW
    // A row without `triggerDistance` counts as 0, which leaves just the allowance for lag that
    // `isNear` adds.
    return this.match.lines.isNear(hero, element.pos, element.row.triggerDistance ?? 0) ? element : TOO_FAR
  }

  /** What happens when the hero uses the element; undefined if nothing would. */
  private actionAt(element: SceneElement, hero: Hero): (() => void) | undefined {
    // The generator works in either state, candles and coffins only while OFF. Anything else has
    // to be the open escape door, used by a human; altars end up undefined here, because they are
    // used through `pray`.
    const { type } = element.row
    if (type === EntitySubType.ElectricGenerator) return () => this.switchLamps(element)
    if (type === EntitySubType.LaZu && element.status === OFF) return () => this.light(element)
    if (type === EntitySubType.GuanCai && element.status === OFF) return () => this.openCoffin(element, hero)
    if (element !== this.openEscapeDoor || !isHuman(hero)) return undefined
    return () => {
      this.escape = { seat: hero.seat, doorUid: element.uid }
    }
  }

  /** Some flames are green, which changes nothing but what players say about them. */
  private light(candle: SceneElement): void {
    const { yellow, green, none } = SCENEELEMENT_FLAME_STATUS
    // Must come before `set`, which reads it for the push.
    candle.igniteEndTime = this.match.time + SCENE_ELEMENTS.burning
    this.set(candle, this.match.random.next() < 0.5 ? yellow : green)
    this.match.after(SCENE_ELEMENTS.burning, () => this.set(candle, none))
  }

  /** Gives one of the items that the coffin's dialog promises. */
  private openCoffin(coffin: SceneElement, hero: Hero): void {
    const { bags, random } = this.match
    const row = rowOf('item', random.pick<number>(rowOf('comm', 'battleOpenGuanCaiUI')?.list.itemList ?? []))
    // The coffin opens even if no item row was found; then the push has no drop data and nothing
    // is given.
    this.set(coffin, ON, row && { dropType: SceneElementDropType.item, userID: hero.seat.userID, dropItemIdList: [row.id] })
    if (!row) return
    const item = bags.newItem(row)
    if (bags.hasRoom(hero.seat, item)) bags.add(hero.seat, item)
    else bags.putDown(item, hero.pos)
  }

  private switchLamps(generator: SceneElement): void {
    // The generator's own status decides, and the lamps follow it instead of each being flipped.
    // It starts ON, so the first use turns everything off.
    const status = generator.status === ON ? OFF : ON
    for (const element of [generator, ...this.ofKind(EntitySubType.Lamp)]) this.set(element, status)
  }

  private ofKind(kind: EntitySubType): SceneElement[] {
    return this.all.filter(({ row }) => row.type === kind)
  }

  private set(element: SceneElement, status: number, dropData?: ElementDrop): void {
    const { uid, igniteEndTime } = element
    element.status = status
    this.match.push('BATTLE_BRO_SCENE_ELEMENT_UPDATE', { uid, status, dropData, igniteEndTime: igniteEndTime && this.match.toServerTime(igniteEndTime) })
  }
}
