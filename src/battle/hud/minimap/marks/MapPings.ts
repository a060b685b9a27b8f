import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { MinimapSignal } from '#battle/define/requests'
import type { BattleSmallMapComp } from '#battle/hud/minimap/BattleSmallMapComp'
import { MapSignalType } from '#battle/hud/minimap/mapSignals'
import { MapUseType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { Log } from '#common/Log'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { SoundMgr } from '#services/sound/SoundMgr'

const LOG_TAG = '小地图提示'
const KINDS: Record<number, { item: string; sound: SoundEnum } | undefined> = {
  [MapSignalType.DANGER]: { item: 'MapSignalTipRed', sound: SoundEnum.MapSignalWarn },
  [MapSignalType.NOTE]: { item: 'MapSignalTipBlue', sound: SoundEnum.MapSignalTip },
}

/** The signals of the viewer's camp on one view. */
export class MapPings {
  /** All that were ever made; those without a parent wait to be used again. */
  private readonly pings: FuiComponent[] = []

  constructor(private readonly view: BattleSmallMapComp) {}

  show({ camp, type, index, x, y }: MinimapSignal): void {
    const { view } = this
    // Ignored while the map window is closed: the ping would only play when the window opens, long after its time.
    if (camp !== CombatApi.viewEntity?.camp || (view.mapUseType !== MapUseType.SMALL && !view.isHostShown)) return
    const kind = KINDS[type]
    if (!kind) Log.e(LOG_TAG, `type:${type}类型没有实现`)
    const ping = kind && this.take(kind.item)
    if (!kind || !ping) return
    ping.getChild<FuiComponent>('mc').getChild('txt').text = index
    ping.setPosition(x * view.curScaleX, y * view.curScaleY)
    view.otherBox.addChild(ping)
    ping.getTransition('t0').play(() => ping.removeFromParent())
    if (view.mapUseType === MapUseType.SMALL) SoundMgr.instance.playEffect(kind.sound)
  }

  clearTips(): void {
    for (const ping of this.pings) {
      ping.getTransition('t0').stop()
      ping.removeFromParent()
    }
  }

  dispose(): void {
    for (const ping of this.pings.splice(0)) ping.dispose()
  }

  private take(item: string): FuiComponent | null {
    const idle = this.pings.find((ping) => !ping.parent && ping.packageItem?.name === item)
    if (idle) return idle
    const made = createBattleUi<FuiComponent>(item)
    if (made) this.pings.push(made)
    else Log.w(LOG_TAG, '创建失败，找不到资源', item)
    return made
  }
}
