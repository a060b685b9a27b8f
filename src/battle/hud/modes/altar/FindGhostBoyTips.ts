import type { StopListening } from '#battle/context/BattleScope'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { playVoice, showFigure } from '#battle/hud/modes/altar/pieces'
import { TypeDefine } from '#common/define/TypeDefine'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { selectPage } from '#widgets/selectPage'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'

/** Sound ids for the first, second and third time. */
const VOICES = [1026, 1027, 1028]

/** Index of the card's closing transition. */
const CLOSING = 1

/** Shown when the player has found the ghost boy, until he touches something else. */
export class FindGhostBoyTips extends FuiComponent {
  private figure: AniDbSkin | null = null
  private stopWatching: StopListening | undefined

  override onConstruct(): void {
    super.onConstruct()
    this.stopWatching = CombatApi.scope.onTouchBeside([this.node], 'begin', () => {
      this.stopWatching?.()
      const closing = this.getTransitionAt(CLOSING)
      if (closing) closing.play(() => this.dispose())
      else this.dispose()
    })
  }

  setTimes(times: number): void {
    this.figure ??= showFigure(this, TypeDefine.GHOST_BOY_URL)
    const voice = VOICES[times - 1]
    if (!voice) return
    playVoice(voice)
    selectPage(this, 'c1', times - 1)
  }

  override dispose(): void {
    this.stopWatching?.()
    this.figure?.free()
    this.figure = null
    super.dispose()
  }
}

bindToBattleUi(FindGhostBoyTips, BATTLE_UI, 'FindGhostBoyTips')
