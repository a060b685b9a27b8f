import type { AttributeComp } from '#battle/comps/AttributeComp'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hasRule } from '#battle/context/player'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { passedTime } from '#common/BattleTime'
import { StatusDefine } from '#common/define/StatusDefine'
import { GlobalValue } from '#common/GlobalValue'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { selectPage } from '#widgets/selectPage'

const FULL = 100
const LOW = 10
/** The server takes the oxygen away once a second. Here it takes a little longer, so that the bar is never empty too soon. */
const DRAIN_MS = 1100
/** Share of the remaining gap that is filled in each tick. */
const REFILL_SHARE = 1 / 18

/** The viewed role's oxygen, while it dives and until it has recovered. */
export class BattleOxygenBarUI extends BaseBattleUI {
  private value = 0
  private lastTime = 0
  /** The role's oxygen during a dive, counted down here between the server's updates. */
  private localOxygen: number | null = null
  private choking!: FuiComponent
  private roleKey = ''

  override onConstruct(): void {
    super.onConstruct()
    this.visible = false
    this.choking = this.getChild('mc')
    this.choking.visible = false
  }

  override setData(): void {
    this.lastTime = passedTime()
  }

  playMc(): void {
    this.choking.visible = true
    this.choking.getTransition('t0').play()
    this.setBarValue(0)
  }

  override OnEcsUpdate(): void {
    const role = CombatApi.viewEntity
    const elapsed = passedTime() - this.lastTime
    this.lastTime += elapsed
    if (GlobalValue.isInSettlement) this.visible = false
    if (GlobalValue.isInSettlement || !role?.attributeComp) return
    if (role.key !== this.roleKey) this.follow(role.key, role.attributeComp)
    if (hasRule(role, StatusDefine.STATUS_TYPE_DIVE)) this.drain(role.attributeComp, elapsed)
    else this.refill(role.attributeComp)
  }

  /** Starts at the role's present oxygen, because a player may reconnect, or be watched, in the middle of a dive. */
  private follow(key: string, { oxygen, maxOxygen }: AttributeComp): void {
    this.roleKey = key
    this.localOxygen = null
    this.setBarValue((oxygen / maxOxygen) * FULL || 0)
  }

  /** Called while the role dives. The bar never rises then. */
  private drain({ oxygen, maxOxygen, roleTypeData }: AttributeComp, elapsed: number): void {
    this.visible = true
    if (oxygen === 0) {
      this.localOxygen = null
      this.setBarValue(0)
      return
    }
    this.localOxygen = Math.max(0, (this.localOxygen ?? oxygen) - (elapsed * roleTypeData.oxygenSubtract) / DRAIN_MS)
    this.setBarValue(Math.min(this.value, (this.localOxygen / maxOxygen) * FULL))
  }

  private refill({ oxygen, maxOxygen }: AttributeComp): void {
    this.choking.visible = false
    this.localOxygen = null
    if (oxygen >= maxOxygen) {
      this.setBarValue(FULL)
      this.visible = false
    } else this.setBarValue(this.value + ((oxygen / maxOxygen) * FULL - this.value) * REFILL_SHARE)
  }

  setBarValue(value: number): void {
    if (value === this.value) return
    this.value = value
    selectPage(this, 'c1', value <= LOW)
    const bar = this.getChild<FuiLoader>('barLoader').component as FuiProgressBar | null
    if (bar) bar.value = value
  }
}

bindToBattleUi(BattleOxygenBarUI, BATTLE_UI, 'OxygenBarUI')
