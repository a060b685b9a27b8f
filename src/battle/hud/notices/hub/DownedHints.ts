/*
 * Controls two hosted prompts: one for curing a teammate, shown and hidden by the caller, and one
 * for the viewer's own fall, which update drives by itself. Being down comes first: it hides the
 * cure prompt.
 */
import { CombatApi } from '#battle/context/CombatApi'
import type { Hosted, HostedPanels } from '#battle/hud/notices/hub/HostedPanels'
import { centredAt } from '#battle/hud/notices/pieces/views'
import { GameModeID, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { CommConfig } from '#tables/readers/CommConfig'
import { selectPage } from '#widgets/selectPage'

/** Tells a new human what to do when a teammate is down, and when he himself is down. */
export class DownedHints {
  private readonly cure: Hosted
  private readonly fall: Hosted
  /**
   * Read once on construction, so stars won later don't change it.
   */
  private readonly hasFewStars = GlobalValue.userInfo.getModeData(GameModeID.free).humanStar <= CommConfig.inst.freeNewPlayerTip

  constructor(panels: HostedPanels) {
    this.cure = panels.add('cureMcUI', centredAt(-105))
    this.fall = panels.add('fallUI', centredAt(-125))
  }

  showCure(page: number): void {
    const prompt = this.cure.get()
    if (!prompt) return
    // Set before the parent check, so repeated calls also refresh the visibility of a prompt that
    // is already up.
    prompt.visible = !isViewerDown()
    if (prompt.parent) return
    selectPage(prompt.getChild('desc'), 'c1', page)
    this.cure.show()
    prompt.getTransition('t1').stop()
    prompt.getTransition('t0').play()
  }

  hideCure(): void {
    const prompt = this.cure.current
    // A second call while t1 runs must not start it again, or the removal at its end would be put
    // off.
    if (!prompt?.parent || prompt.getTransition('t1').playing) return
    prompt.getTransition('t0').stop()
    prompt.getTransition('t1').play(() => prompt.removeFromParent())
  }

  update(): void {
    const isDown = isViewerDown()
    if (isDown && this.cure.current) this.cure.current.visible = false
    const isWaiting = isDown && !CombatApi.viewEntity?.attributeComp?.isRescueing && this.isNewHuman()
    // The prompt is first shown when it is needed; after that it is kept, and only its visibility
    // follows the state. A rescue in progress hides it.
    const hint = this.fall.current ?? (isWaiting ? this.fall.show() : null)
    if (hint) hint.visible = isWaiting
  }

  private isNewHuman(): boolean {
    const { battleProxy } = CombatApi
    const me = battleProxy.getMyRoleInfo()
    return this.hasFewStars && !GlobalValue.isAudience && battleProxy.mode === GameModeID.free && me?.roleType === RoleType.HUMAN && !me.isOver
  }
}

function isViewerDown(): boolean {
  // Without a viewed entity or its attributes, the viewer counts as standing.
  return CombatApi.viewEntity?.attributeComp?.hurtInfloor ?? false
}
