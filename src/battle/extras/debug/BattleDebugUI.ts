/*
 * Refreshes a text in the battle's HUD at each `OnEcsUpdate`, as long as the debug switch is on.
 * The switch is read anew each time, so it takes effect during a battle, and the text is not built
 * while it is off.
 */
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { DebugValue } from '#common/DebugValue'
import type { FuiObject } from '#platform/ui/FuiObject'

/** Shows the speeds and the place of the controlled role as a text, if testers have switched that on. */
export class BattleDebugUI extends BaseBattleUI {
  private textField!: FuiObject

  override onConstruct(): void {
    super.onConstruct()
    this.textField = this.getChild('title')
  }

  showDebugInfo(isShown: boolean): void {
    this.textField.visible = isShown
  }

  override OnEcsUpdate(): void {
    this.showDebugInfo(DebugValue.isDebugSpeed)
    if (DebugValue.isDebugSpeed) this.textField.text = describeRole()
  }
}

/**
 * Speeds and place are those of the controlled role, but the last two lines belong to the viewed
 * entity, which can be another one. Without a viewed entity they show "undefined".
 */
function describeRole(): string {
  const { controlEntity: role, viewEntity: viewed } = CombatApi
  if (!role?.isRole()) return ''
  const { roleMoveComp: move, positionComp: place } = role
  return [
    `移动速度：${move.moveSpeed} `,
    `奔跑速度：${move.runSpeed}`,
    ` 坐标${place.sceneX.toFixed(1)},${place.sceneY.toFixed(1)})`,
    ` 移动状态${move.moveState}`,
    ` 当前玩家UserId:${viewed?.ownerBattleUserId}`,
    ` 当前英雄uid:${viewed?.key}`,
  ].join('\n')
}

// Runs when the module is loaded, so importing it is enough to bind the class.
bindToBattleChild(BattleDebugUI, 'UISkin', 'debugUI')
