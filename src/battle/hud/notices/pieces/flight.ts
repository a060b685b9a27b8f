/*
 * Starts a particle effect at one point of the host, moves it to another, then disposes it and
 * reports the arrival.
 */
import { CombatApi } from '#battle/context/CombatApi'
import { BattleParticleCom } from '#battle/skins/BattleParticleCom'
import { BattlePlugPkgName, BundleDefine } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { Vec2 } from '#platform/util/geometry'

const FLIGHT_SECONDS = 1

/** Sparks in an element's colour fly between two points of the host. */
export function flySparks(host: FuiComponent, element: number, from: Vec2, to: Vec2, arrived: () => void): void {
  const sparks = host.addChild(BattleParticleCom.createParticle(BundleDefine.BATTLE_PLUG, `${BattlePlugPkgName.CofeBoxOpen}/particle_${element}`))
  sparks.setPosition(from.x, from.y)
  // The component stays at `from` and only its inner box moves, so the target is an offset: from
  // (100, 200) to (300, 50) gives x 200, y 150.
  CombatApi.scope
    .tween(sparks.particleBox)
    // The emitter's y points up.
    .to(FLIGHT_SECONDS, { x: to.x - from.x, y: from.y - to.y })
    .call(() => {
      // If the host was disposed in mid-flight, `arrived` is never called, so nothing essential
      // may depend on it.
      if (host.isDisposed) return
      sparks.dispose()
      arrived()
    })
    .start()
}
