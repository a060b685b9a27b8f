import type { AttributeComp } from '#battle/comps/AttributeComp'
import { InViewKnowColor } from '#battle/context/battleKind'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { FallKnowFive } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { Config } from '#common/Config'
import { RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { parseJson } from '#common/parseJson'
import { storage } from '#platform/engine/storage'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'

/** Pages of "five". */
enum Page {
  Empty,
  Marked,
  Known,
  Eliminated,
}

/** The badge of a human's element: the true one once it is known, until then what the viewer has marked. */
export class HumanHeroFiveComp extends FuiComponent {
  /** Whether the viewer may still mark an element. */
  fiveSelectFlag = true

  private page!: FuiController
  private element!: FuiController
  /** The falls that he has left. */
  private falls!: FuiController

  override onConstruct(): void {
    super.onConstruct()
    this.page = this.getController('five')
    this.element = this.getController('element')
    this.falls = this.getController('c1')
  }

  /** Marks that a device has kept from an earlier battle are dropped. */
  initData(): void {
    const key = `${Config.gameID}${GlobalValue.userInfo.userID}FiveCompView`
    const kept = storage.getItem(key)
    if (kept && !(parseJson(kept) as Record<string, unknown> | null)?.[CombatApi.battleProxy.battleID]) storage.removeItem(key)
  }

  setSelectFiveValue(elementName: string): void {
    if (this.fiveSelectFlag && this.page.selectedIndex !== Page.Eliminated) this.show(Page.Marked, CombatDefine.FIVE_NAME.indexOf(elementName))
  }

  OnEcsUpdate(life: AttributeComp, role: BattleRoleInfo): void {
    if (life.isDie) {
      this.show(Page.Eliminated, role.fiveElemId)
      return
    }
    const isFirstFall = life.hp <= 0 && life.beRescueCount === 0
    this.fiveSelectFlag = life.hp > 0 && life.beRescueCount === 0 && !viewerKnows(life, role)
    if (this.fiveSelectFlag) {
      // The spectator has switched to a player who knows less, or the battle was restarted.
      if (this.page.selectedIndex !== Page.Marked) this.show(Page.Empty, 0)
      return
    }
    if (isFirstFall && this.page.selectedIndex !== Page.Known) this.getTransition('t0').play()
    this.show(Page.Known, role.fiveElemId)
    this.falls.selectedIndex = Math.max(0, life.remainRescueCount + 1)
  }

  private show(page: Page, element: number): void {
    this.page.selectedIndex = page
    if (element === this.element.selectedIndex) return
    this.element.selectedIndex = element
    this.getChild('txt').text = CombatDefine.FIVE_NAME[element]
  }
}

/** Whether the viewer was told the element or has worked it out. A new ghost is taught it when the human before this one falls. */
function viewerKnows(life: AttributeComp, role: BattleRoleInfo): boolean {
  if (CombatApi.battleProxy.getRoleInfo(CombatApi.viewOwnerUserId)?.getFiveElemId(role.userID)) return true
  return CombatApi.viewEntity?.roleType === RoleType.GHOST && life.preFallDownKnowFive === FallKnowFive.knowShow && !InViewKnowColor()
}

bindToBattleUi(HumanHeroFiveComp, BATTLE_UI, 'HumanHeroFiveComp')
