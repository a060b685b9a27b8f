import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { MinimapSignal } from '#battle/define/requests'
import type { BattleSmallMapComp } from '#battle/hud/minimap/BattleSmallMapComp'
import { MapSignalType } from '#battle/hud/minimap/mapSignals'
import { MapUseType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { Log } from '#common/Log'
import { centred } from '#framework/ui/centred'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { SoundMgr } from '#services/sound/SoundMgr'

const LOG_TAG = '小地图提示'
const KINDS: Record<number, { item: string; sound: SoundEnum } | undefined> = {
  [MapSignalType.DANGER]: { item: 'MapSignalTipRed', sound: SoundEnum.MapSignalWarn },
  [MapSignalType.NOTE]: { item: 'MapSignalTipBlue', sound: SoundEnum.MapSignalTip },
}

/** The signals of the viewer's camp on one view. */
export class SignalMarks {
  /** All that were ever created; those without a parent wait to be used again. */
  private readonly marks: FuiComponent[] = []

  constructor(private readonly view: BattleSmallMapComp) {}

  show({ camp, type, index, x, y }: MinimapSignal): void {
    const { view } = this
    if (!view.hasScale || camp !== CombatApi.viewEntity?.camp) return
    const kind = KINDS[type]
    if (!kind) Log.e(LOG_TAG, `type:${type}类型没有实现`)
    const mark = kind && this.getUnusedMark(kind.item)
    if (!kind || !mark) return
    mark.getChild<FuiComponent>('mc').getChild('txt').text = index
    mark.setPosition(x * view.curScaleX, y * view.curScaleY)
    view.otherBox.addChild(mark)
    // A signal lasts as long as this animation, which the package draws (`content/ui/battleModule/mapMarks.ts`).
    mark.getTransition('t0').play(() => mark.removeFromParent())
    if (view.mapUseType === MapUseType.SMALL) SoundMgr.instance.playEffect(kind.sound)
  }

  clearTips(): void {
    for (const mark of this.marks) {
      mark.getTransition('t0').stop()
      mark.removeFromParent()
    }
  }

  dispose(): void {
    for (const mark of this.marks.splice(0)) mark.dispose()
  }

  private getUnusedMark(item: string): FuiComponent | null {
    const unused = this.marks.find((mark) => !mark.parent && mark.packageItem?.name === item)
    if (unused) return unused
    const created = createBattleUi<FuiComponent>(item)
    if (created) this.marks.push(centred(created))
    else Log.w(LOG_TAG, '创建失败，找不到资源', item)
    return created
  }
}
