/*
 * Lets the player pick a disguise by the direction of the stick. createUI draws the skins on offer
 * and shows them in a strip at the hero, moving the stick selects one of them, and cast puts the
 * selected skin's id into the request. The offer outlives a cancelled aim and is dropped during
 * the cooldown, so a new one is drawn at the next touch after that.
 */
import { createArrow, showOnHero } from '#battle/context/arrows'
import { CombatApi } from '#battle/context/CombatApi'
import { refuse } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { getSkillArrowBySkin } from '#battle/context/variants'
import type { BattleSelectSkinComp } from '#battle/hud/controls/aim/BattleSelectSkinComp'
import type { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'
import type { JoystickData } from '#battle/hud/panel/joystick/stick'
import { BaseCast } from '#battle/scripts/cast/BaseCast'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { listOf } from '#tables/listOf'
import { MapConfig } from '#tables/readers/MapConfig'

const CHOICES = 3
/** The angles, in radians, at which the directions of the first, second and third skin begin. */
const [DOWN, UP_LEFT, UP_RIGHT] = [0.52, 2.62, 4.71]

/** A disguise. The player chooses one of three skins with the stick's direction. Other skins are offered after a use. */
class Cast_1020 extends BaseCast<{ resName: string }> {
  private strip: BattleSelectSkinComp | null = null
  private skinIds: number[] | null = null

  override createUI(layer: FuiComponent | null, joystick: MyJoystick): void {
    super.createUI(layer, joystick)
    if (this.m_pInfo.status !== 0) return
    this.strip ??= createArrow('skinStrip', getSkillArrowBySkin(CombatApi.controlEntity, this.m_pParam?.resName ?? ''))
    if (!this.strip) return
    this.skinIds ??= drawSkins()
    showOnHero(this.strip, layer)
    this.strip.setSkinIdList(this.skinIds)
  }

  override OnJoystickTouchMove(data: JoystickData, inCancel: boolean, joystick: MyJoystick): void {
    super.OnJoystickTouchMove(data, inCancel, joystick)
    // The third direction spans the zero angle, so it is what remains outside the other two: 1.0
    // gives 1, 3.0 gives 2, and both 5.0 and 0.2 give 3.
    if (data.radian > DOWN && data.radian < UP_RIGHT) this.strip?.setController(data.radian < UP_LEFT ? 1 : 2)
    else this.strip?.setController(3)
  }

  override OnEcsUpdate(elapsed: number): void {
    super.OnEcsUpdate(elapsed)
    if (this.m_pInfo.isCd) this.skinIds = null
  }

  override OnUserTouchEndCancle(): void {
    this.strip?.removeFromParent()
  }

  override removeFromParent(): void {
    super.removeFromParent()
    this.strip?.removeFromParent()
  }

  override disopseUI(): void {
    super.disopseUI()
    this.strip?.dispose()
    this.strip = null
  }

  protected override cast(): void {
    this.strip?.removeFromParent()
    // In a later stage, the cast ends the disguise, so no skin is chosen.
    if (this.m_pInfo.status === 0) {
      // The strip counts from 1 and the array from 0. Without a strip or a selection the index is
      // -1, which finds no skin, so the cast is refused.
      this.m_pSendData.skinId = this.skinIds?.[(this.strip?.selectedIndex ?? 0) - 1]
      if (!this.m_pSendData.skinId) {
        refuse(!!this.strip && '按住技能，拖向想变成的东西')
        return
      }
    }
    super.cast()
  }
}

function drawSkins(): number[] {
  // A copy, because splice below would otherwise empty the map's table row.
  const left = [...listOf(MapConfig.inst.getTypeData(CombatApi.sceneProxy.mapId)?.moyuSkinList)]
  // Each drawn skin leaves the list, so none comes twice. From an empty list splice takes nothing,
  // and flatMap then adds nothing: two skins on the map give an offer of two.
  return Array.from({ length: CHOICES }).flatMap(() => left.splice(Math.floor(Math.random() * left.length), 1))
}

registerScripts({ Cast_1020 })
