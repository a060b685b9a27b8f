/*
 * Counts up the progress of a search from the percentage that `setData` brings, and shows it on
 * one of two rings. `OnEcsUpdate` adds the share of each frame and picks the ring anew by the
 * statuses of the viewed role, so a slowdown can begin or end during the search. A null search and
 * a completed one both end in the same notification, which asks for the display to be taken out of
 * the scene.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hasRule } from '#battle/context/player'
import { EntityType } from '#battle/define/EntityType'
import { SceneDefine } from '#battle/define/SceneDefine'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { BattleCircleBarUI } from '#battle/hud/controls/bars/BattleCircleBarUI'
import { clockwiseRing } from '#battle/hud/controls/bars/BattleCircleBarUI'
import { StatusDefine } from '#common/define/StatusDefine'
import { selectPage } from '#widgets/selectPage'

interface Search {
  /** Percent. */
  progress: number
  /** The box's entity type. */
  type: number
  /**
   * In the same unit as `elapsed`; while it is 0 the bar stands still.
   */
  totalTime: number
  /** 1: slowed down. */
  status: number
}

/** The ring over a box that is being searched. A battle has one; whoever gives it data also puts it into the scene. */
export class BattleSearchBarUI extends BaseBattleUI<Search> {
  private rings!: BattleCircleBarUI[]
  private progress = 0

  override onConstruct(): void {
    super.onConstruct()
    this.rings = [clockwiseRing(this, 'yellowComp'), clockwiseRing(this, 'pipeComp')]
  }

  override setData(search: Search | null): void {
    super.setData(search)
    if (!search) {
      this.leaveScene()
      return
    }
    this.progress = search.progress
    selectPage(this, 'status', search.status)
    selectPage(this, 'type', search.type === EntityType.ItemBox)
  }

  override OnEcsUpdate(elapsed: number): void {
    if (!this.m_pData?.totalTime || !this.parent || CombatApi.frameJam.value) return
    // With a total time of 4000, a frame of 40 adds 1 percent.
    this.progress += (elapsed / this.m_pData.totalTime) * 100
    const role = CombatApi.viewEntity
    // 0 or 1 serves both as the page and as the index in `rings`, so the order of the rings in
    // `onConstruct` must match the pages.
    const page = Number(hasRule(role, StatusDefine.STATUS_OPEN_ITEM_BOX_BAR_DE_BUFF) || hasRule(role, StatusDefine.STATUS_OPEN_KEY_BOX_BAR_DE_BUFF))
    selectPage(this, 'status', page)
    this.rings[page].value = this.progress / 100
    if (this.progress >= 100) this.leaveScene()
  }

  private leaveScene(): void {
    CombatApi.facade.sendNotification(SceneDefine.REMOVE_ITEM_TO_SCENE, { display: this })
  }
}

bindToBattleUi(BattleSearchBarUI, BATTLE_UI, 'searchBarUI')
