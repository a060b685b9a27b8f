import { BATTLE_UI, bindToBattleChild, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { IconBox } from '#battle/hud/pieces/IconBox'
import { passedTime } from '#common/BattleTime'
import { BundleDefine } from '#common/define/Enums'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { Tagged } from '#platform/ui/text/Tagged'
import { StatusConfig } from '#tables/readers/StatusConfig'

/** A status, by its id or in a record. */
export type StatusRef = number | { statusId: number }

const JUST_GIVEN_MS = 1000

const idOf = (status: StatusRef) => (typeof status === 'number' ? status : status.statusId)
const rowOf = (status: StatusRef) => StatusConfig.inst.getTypeData(idOf(status))

/** The statuses that an offering has added or removed. */
export class UiBuffEvent extends FuiComponent {
  private curseWords: string | Tagged = ''

  override onConstruct(): void {
    super.onConstruct()
    this.curseWords = this.getChild('txtDesc').writtenText
  }

  setAddBuffData(statuses: readonly StatusRef[]): void {
    this.getChild('txtDesc').text = '蜡烛忽然亮了，阴森诡异\n你发现身体变得沉重了'
    this.show('新增:', statuses)
  }

  /** A curse removes a status or a layer of it, or gives a bad one. What it removes may still be there for a moment. */
  setDecBuffData(statuses: readonly StatusRef[]): void {
    this.getChild('txtDesc').text = this.curseWords
    const status = statuses.length > 0 ? CombatApi.controlEntity?.statusComp?.getBuff(idOf(statuses[0])) : undefined
    this.show(status && passedTime() - status.statrTime < JUST_GIVEN_MS ? '新增:' : '移除:', statuses)
  }

  private show(heading: string, statuses: readonly StatusRef[]): void {
    const list = this.getChild<FuiList>('buffList')
    list.itemRenderer = (index, cell: GongStationBuffItem) => cell.setData(statuses[index])
    list.numItems = statuses.length
    const first = statuses.length > 0 ? rowOf(statuses[0]) : null
    // The status bar shows the time that is left, but this page the whole time.
    this.getChild('txtBuffDesc').text = first ? Tagged.of(heading + first.desc).replace('{0}', () => Math.round((first.keepTime ?? 0) / 1000)) : ''
  }
}

class GongStationBuffItem extends FuiComponent {
  private picture: IconBox | undefined

  setData(status: StatusRef): void {
    this.picture ??= new IconBox(this.getChild('imgContainer'))
    this.picture.show(BundleDefine.STATUS_ICON, rowOf(status)?.icon)
  }
}

bindToBattleUi(UiBuffEvent, BATTLE_UI, 'UiBuffEvent')
bindToBattleChild(GongStationBuffItem, 'UiBuffEvent', 'buffList')
