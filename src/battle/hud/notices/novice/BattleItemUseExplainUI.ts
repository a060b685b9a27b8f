import type { StatusComp } from '#battle/comps/StatusComp'
import { bindToHudKey, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { EcsDefine } from '#battle/define/EcsDefine'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { raisesNoWarning, squaredDistanceToGhost } from '#battle/hud/notices/pieces/ghosts'
import { BundleDefine } from '#common/define/Enums'
import { Log } from '#common/Log'
import { isMe } from '#common/users'
import { assets } from '#platform/engine/assets/assets'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { ItemConfig } from '#tables/readers/ItemConfig'

const isUnnoticed = (statuses: StatusComp) => statuses.isVisible || raisesNoWarning(statuses)

/** Explains an item that a new human has picked up, unless a ghost is near. */
export class BattleItemUseExplainUI extends BaseBattleUI<{ id: number }> {
  /** The items that this game explains. */
  itemList: number[] | null = null
  private readonly explained = new Set<number>()
  private card: FuiComponent | null = null

  constructor() {
    super()
    this.opaque = false
    this.visible = false
  }

  override setData(item: { id: number } | null): void {
    Log.d('BattleItemUseExplainUI', 'asked to explain', item)
    if (!item) return
    const refusal = this.refusalOf(item.id)
    this.card ??= refusal ? null : createCard(item.id)
    if (refusal || !this.card) {
      Log.d('BattleItemUseExplainUI', `item ${item.id}: ${refusal ?? 'no explanation is loaded'}`)
      return
    }
    this.explained.add(item.id)
    this.visible = true
    this.addChild(this.card).getChild('btn').node.on('touch-start', this.close, this)
    this.card.getTransition('t0').play(() => this.close())
  }

  private refusalOf(itemId: number): string | undefined {
    const viewer = CombatApi.viewEntity
    if (this.card) return 'another is being explained'
    if (!viewer?.attributeComp || !isMe(viewer.ownerBattleUserId)) return 'the player is watching'
    if (!this.itemList?.includes(itemId)) return 'not for this game'
    if (this.explained.has(itemId)) return 'explained before'
    return squaredDistanceToGhost(viewer, isUnnoticed) < viewer.attributeComp.dangerWarning ** 2 ? 'a ghost is near' : undefined
  }

  private close(): void {
    this.card?.dispose()
    this.card = null
    this.visible = false
  }
}

function createCard(itemId: number): FuiComponent | null {
  const name = ItemConfig.inst.getTypeData(itemId, false)?.battleItemUsePkgName
  const bundle = assets.getBundle(BundleDefine.BATTLE_ITEM_USE)
  return name && bundle && FuiPackage.add(bundle, `${name}/${name}`) ? createBattleUi<FuiComponent>('skin', name) : null
}

bindToHudKey(BattleItemUseExplainUI, EcsDefine.HUD_ITEM_USE_EXPLAIN_UI)
