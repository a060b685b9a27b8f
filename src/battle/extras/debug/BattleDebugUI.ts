import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { DebugValue } from '#common/DebugValue'
import type { FuiObject } from '#platform/ui/FuiObject'

/** The controlled role's speeds and place in words, while the testers' speed switch is on. */
export class BattleDebugUI extends BaseBattleUI {
  private words!: FuiObject

  override onConstruct(): void {
    super.onConstruct()
    this.words = this.getChild('title')
  }

  /** The words stay until the next frame. */
  showDebugInfo(isShown: boolean): void {
    this.words.visible = isShown
  }

  override OnEcsUpdate(): void {
    this.showDebugInfo(DebugValue.isDebugSpeed)
    if (DebugValue.isDebugSpeed) this.words.text = describeRole()
  }
}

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

bindToBattleUi(BattleDebugUI, BATTLE_UI, 'BattleDebugUI')
