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
  private readonly _stamina: Stamina
  private readonly _handling: Handling
  private readonly _item: ChargedItem
  private readonly _blows: Blows
  private readonly _casts: Casts
  /** By route. An answer of false refuses. */
  private readonly _answers: Record<string, ((request: never) => unknown) | undefined>

  constructor(
    private readonly _world: World,
    readonly state: GuideClientBattleComp,
  ) {
    const stage = new Stage(_world, state)
    this._stamina = new Stamina(stage)
    this._handling = new Handling(stage)
    this._item = new ChargedItem(stage, this._handling)
    this._blows = new Blows(stage)
    this._casts = new Casts(stage, this._blows, this._handling)
    const echo = (name: PushName) => (request: object) => _world.emit(name, request)
    this._answers = {
      [Route.broadcastMinimap]: echo('BATTLE_BRO_MINIMAP'),
      [Route.broadcastChannel]: echo('BATTLE_BRO_CHANNEL'),
      [Route.updateDir]: echo('BATTLE_ATTRIBS_UPDATE'),
      [Route.cast]: (request) => this._casts.cast(request),
      [Route.cancelPreCast]: ({ skillId }) => this._casts.userCancelPreCast(skillId),
      [Route.startRun]: () => this._stamina.startRun(),
      [Route.stopRun]: () => this._stamina.stopRun(),
      [Route.openBox]: (request) => this._handling.openBox(request),
      [Route.cancelOpenBox]: () => this._handling.cancelOpenBox(),
      [Route.rescue]: (request) => this._handling.rescue(request),
      [Route.pickItem]: (request) => this._item.pickItem(request),
      [Route.useItem]: (request) => this._item.useItem(request),
      [Route.finishEnergyStorageItem]: (request) => this._item.finishEnergyStorageItem(request),
      [Route.cancelUseItem]: () => this._item.cancelUseItem(),
    }
  }

  /** `elapsedMs`: real time since the last call. */
  update(elapsedMs: number): void {
    this.updateFrameId(elapsedMs)
    this._handling.updateOpenBox()
    this._casts.update()
    this._handling.updateresCueFinish()
    this._item.updateCancleUseItem()
    this._item.updateServerEffect()
    this._stamina.updatePower(elapsedMs)
    this._handling.checkMoveState()
    this._blows.updateSoul()
    this.doRequestData()
  }

  private updateFrameId(elapsedMs: number): void {
    const { state } = this
    const isStalled = elapsedMs > LONGEST_STALL
    state.frameTime += elapsedMs
    while (state.frameTime >= Config.syncFrameTime) {
      state.frameTime -= Config.syncFrameTime
      state.frameId++
      if (!isStalled || state.frameTime < Config.syncFrameTime) this._world.emit('BATTLE_BRO_FRAME', { frameId: state.frameId })
    }
  }

  /** Requests that come after a refused one wait for the next update. */
  private doRequestData(): void {
    const requests = this.state.requestDataList
    for (let request = requests.shift(); request; request = requests.shift()) {
      if (this._answers[request.route]?.(request.data as never) === false) return
      if (request.msgRoute) this._world.emit(request.msgRoute as PushName, request.data as object)
    }
  }
}
