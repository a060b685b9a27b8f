/*
 * Plays the server's part in a guided battle by turning elapsed time and queued requests into
 * pushes through `world.emit`. Each `update` first counts frames, then lets the timed rules finish
 * or cancel what is under way, and answers the queued requests last. The rule objects share one
 * `PushRows`, and with it the world and the state, so what one of them sets there is seen by the
 * others in the same update. Requests are looked up by route, and a handler can hold up the queue
 * by returning false.
 */
import type { GuideClientBattleComp } from '#battle/comps/GuideClientBattleComp'
import type { PushName } from '#battle/define/pushes'
import { Casts } from '#battle/extras/guide/server/Casts'
import { ChargedItem } from '#battle/extras/guide/server/ChargedItem'
import { GhostAttack } from '#battle/extras/guide/server/GhostAttack'
import type { World } from '#battle/extras/guide/server/PushRows'
import { PushRows } from '#battle/extras/guide/server/PushRows'
import { Stamina } from '#battle/extras/guide/server/Stamina'
import { TimedActions } from '#battle/extras/guide/server/TimedActions'
import { Config } from '#common/Config'
import { BattleServerRoute as Route } from '#common/define/BattleServerRoute'

/** After a longer pause, only the last of the missed frames is sent. */
const MAX_PAUSE_MS = 4000

/** Simulates the battle server for one hero: it counts the frames, controls the times and answers the player's requests. */
export class SimulatedServer {
  private readonly stamina: Stamina
  private readonly actions: TimedActions
  private readonly item: ChargedItem
  private readonly ghostAttack: GhostAttack
  private readonly casts: Casts
  /** The handlers of requests, by route. One that returns false refuses the request. */
  private readonly answers: Record<string, ((request: never) => unknown) | undefined>

  constructor(
    private readonly world: World,
    readonly state: GuideClientBattleComp,
  ) {
    const rows = new PushRows(world, state)
    this.stamina = new Stamina(rows)
    this.actions = new TimedActions(rows)
    // The item and the casts get the same `TimedActions` as the server, since using an item or
    // casting has to break off the very box or rescue that is polled here.
    this.item = new ChargedItem(rows, this.actions)
    this.ghostAttack = new GhostAttack(rows)
    this.casts = new Casts(rows, this.ghostAttack, this.actions)
    const echo = (name: PushName) => (request: object) => world.emit(name, request)
    this.answers = {
      [Route.broadcastMinimap]: echo('BATTLE_BRO_MINIMAP'),
      [Route.broadcastChannel]: echo('BATTLE_BRO_CHANNEL'),
      [Route.updateDir]: echo('BATTLE_ATTRIBS_UPDATE'),
      [Route.cast]: (request) => this.casts.cast(request),
      [Route.cancelPreCast]: ({ skillId }) => this.casts.userCancelPreCast(skillId),
      [Route.startRun]: () => this.stamina.startRun(),
      [Route.stopRun]: () => this.stamina.stopRun(),
      [Route.openBox]: (request) => this.actions.openBox(request),
      [Route.cancelOpenBox]: () => this.actions.cancelOpenBox(),
      [Route.rescue]: (request) => this.actions.rescue(request),
      [Route.pickItem]: (request) => this.item.pickItem(request),
      [Route.useItem]: (request) => this.item.useItem(request),
      [Route.finishEnergyStorageItem]: (request) => this.item.finishEnergyStorageItem(request),
      [Route.cancelUseItem]: () => this.item.cancelUseItem(),
    }
  }

  /** `elapsedMs`: real time since the last call. */
  update(elapsedMs: number): void {
    // The order matters. A box that is full is opened before `checkMoveState` can cancel it, even
    // if the hero has just started to move. Requests come last, so what they start is first
    // checked in the next update.
    this.updateFrameId(elapsedMs)
    this.actions.updateOpenBox()
    this.casts.update()
    this.actions.updateresCueFinish()
    this.item.updateCancleUseItem()
    this.item.updateServerEffect()
    this.stamina.updatePower(elapsedMs)
    this.actions.checkMoveState()
    this.ghostAttack.updateSoul()
    this.doRequestData()
  }

  private updateFrameId(elapsedMs: number): void {
    const { state } = this
    // Only this call's time counts as a pause, not the remainder carried over in `frameTime`.
    const wasPaused = elapsedMs > MAX_PAUSE_MS
    state.frameTime += elapsedMs
    while (state.frameTime >= Config.syncFrameTime) {
      state.frameTime -= Config.syncFrameTime
      state.frameId++
      // The frame number still counts every missed frame. If a frame took 100 ms, a call with 5000
      // ms would raise `frameId` by 50 but send only the 50th.
      if (!wasPaused || state.frameTime < Config.syncFrameTime) this.world.emit('BATTLE_BRO_FRAME', { frameId: state.frameId })
    }
  }

  /** After a refused request, the others wait for the next update. */
  private doRequestData(): void {
    const requests = this.state.requestDataList
    // The request is taken off the list before it is answered, so a refused one is dropped and not
    // tried again.
    for (let request = requests.shift(); request; request = requests.shift()) {
      // Only a strict false refuses, for example a start of a run with too little stamina.
      // Handlers without a result, and routes without a handler, go on to the reply below.
      if (this.answers[request.route]?.(request.data as never) === false) return
      if (request.msgRoute) this.world.emit(request.msgRoute as PushName, request.data as object)
    }
  }
}
