/*
 * Drives one hero's simulated battle from a single `update` call. The constructor gives all
 * helpers the same `Stage`, so they work on one world and one state and affect each other through
 * it. Each update first counts frames, then runs the timers in a fixed order, and last empties the
 * queue `state.requestDataList` through the table of answers. A new kind of request needs an entry
 * in that table under its route.
 */
import type { GuideClientBattleComp } from '#battle/comps/GuideClientBattleComp'
import type { PushName } from '#battle/define/pushes'
import { Blows } from '#battle/extras/guide/server/Blows'
import { Casts } from '#battle/extras/guide/server/Casts'
import { ChargedItem } from '#battle/extras/guide/server/ChargedItem'
import { Handling } from '#battle/extras/guide/server/Handling'
import type { World } from '#battle/extras/guide/server/Stage'
import { Stage } from '#battle/extras/guide/server/Stage'
import { Stamina } from '#battle/extras/guide/server/Stamina'
import { Config } from '#common/Config'
import { BattleServerRoute as Route } from '#common/define/BattleServerRoute'

/** ms; the frames of a longer stall are made up for in one push. */
const LONGEST_STALL = 4000

/** Plays the battle server for one hero: it counts the frames, runs the timers and answers the player's requests. */
export class ClientServer {
  private readonly stamina: Stamina
  private readonly handling: Handling
  private readonly item: ChargedItem
  private readonly blows: Blows
  private readonly casts: Casts
  /** By route. An answer of false refuses. */
  private readonly answers: Record<string, ((request: never) => unknown) | undefined>

  constructor(
    private readonly world: World,
    readonly state: GuideClientBattleComp,
  ) {
    const stage = new Stage(world, state)
    this.stamina = new Stamina(stage)
    this.handling = new Handling(stage)
    this.item = new ChargedItem(stage, this.handling)
    this.blows = new Blows(stage)
    // `handling` is passed to both the item and the casts as what they interrupt, so using either
    // one drops an open box or a rescue.
    this.casts = new Casts(stage, this.blows, this.handling)
    const echo = (name: PushName) => (request: object) => world.emit(name, request)
    this.answers = {
      [Route.broadcastMinimap]: echo('BATTLE_BRO_MINIMAP'),
      [Route.broadcastChannel]: echo('BATTLE_BRO_CHANNEL'),
      [Route.updateDir]: echo('BATTLE_ATTRIBS_UPDATE'),
      [Route.cast]: (request) => this.casts.cast(request),
      [Route.cancelPreCast]: ({ skillId }) => this.casts.userCancelPreCast(skillId),
      [Route.startRun]: () => this.stamina.startRun(),
      [Route.stopRun]: () => this.stamina.stopRun(),
      [Route.openBox]: (request) => this.handling.openBox(request),
      [Route.cancelOpenBox]: () => this.handling.cancelOpenBox(),
      // Returns false while a rescue is under way, which stops the queue for this update.
      [Route.rescue]: (request) => this.handling.rescue(request),
      [Route.pickItem]: (request) => this.item.pickItem(request),
      [Route.useItem]: (request) => this.item.useItem(request),
      [Route.finishEnergyStorageItem]: (request) => this.item.finishEnergyStorageItem(request),
      [Route.cancelUseItem]: () => this.item.cancelUseItem(),
    }
  }

  /** `elapsedMs`: real time since the last call. */
  update(elapsedMs: number): void {
    this.updateFrameId(elapsedMs)
    // Runs before the casts and before `checkMoveState`, so a box that is already full opens even
    // if the hero moves or casts in the same update.
    this.handling.updateOpenBox()
    // Can cast a next stage by itself, and that cast interrupts a rescue before
    // `updateresCueFinish` looks at it.
    this.casts.update()
    this.handling.updateresCueFinish()
    this.item.updateCancleUseItem()
    this.item.updateServerEffect()
    this.stamina.updatePower(elapsedMs)
    this.handling.checkMoveState()
    this.blows.updateSoul()
    this.doRequestData()
  }

  private updateFrameId(elapsedMs: number): void {
    const { state } = this
    const isStalled = elapsedMs > LONGEST_STALL
    // What is left after the last whole frame carries over. If a frame took 50 ms, 120 ms would
    // give two frames and leave 20.
    state.frameTime += elapsedMs
    while (state.frameTime >= Config.syncFrameTime) {
      state.frameTime -= Config.syncFrameTime
      state.frameId++
      // After a stall `frameId` still counts each frame, but only the last pass, where less than a
      // frame remains, sends it.
      if (!isStalled || state.frameTime < Config.syncFrameTime) this.world.emit('BATTLE_BRO_FRAME', { frameId: state.frameId })
    }
  }

  /** Requests that come after a refused one wait for the next update. */
  private doRequestData(): void {
    const requests = this.state.requestDataList
    // `shift` takes the request out before it is answered, so a refused one is dropped, not
    // repeated, and its `msgRoute` is not sent.
    for (let request = requests.shift(); request; request = requests.shift()) {
      // Only an exact false refuses. A route without an answer gives undefined, so its `msgRoute`
      // is still sent.
      if (this.answers[request.route]?.(request.data as never) === false) return
      if (request.msgRoute) this.world.emit(request.msgRoute as PushName, request.data as object)
    }
  }
}
