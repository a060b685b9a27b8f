import type { StopListening } from '#battle/context/BattleScope'
import { CombatApi } from '#battle/context/CombatApi'
import { playSound } from '#battle/context/sounds'
import { touchIn } from '#battle/hud/pieces/touches'
import { BundleDefine } from '#common/define/Enums'
import type { RawTouch } from '#platform/engine/input'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { AudioItem } from '#services/sound/AudioItem'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

export function onTouchOutside(popup: FuiObject, touched: () => void): StopListening {
  return CombatApi.scope.listen(FuiRoot.inst.node, 'touch-start', (touch: RawTouch) => {
    const { x, y } = touchIn(popup, touch)
    if (x < 0 || y < 0 || x > popup.width || y > popup.height) touched()
  })
}

/** Shows a figure in the popup's "dbBox" until the figure is freed. */
export function showFigure(popup: FuiComponent, skeleton: string): AniDbSkin | null {
  const figure = DBParser.instance.getDbSkin(BundleDefine.DB_ASSETS, skeleton, { useInBattle: true })
  if (!figure) return null
  popup.getChild<FuiComponent>('dbBox').addChild(figure).show()
  figure.play('idle', 0)
  return figure
}

/** Always creates a new sound, because one that was faded out would stay silent at the next visit. */
export function playVoice(soundId: number): AudioItem | null {
  return playSound(soundId, { ignoreDistance: true, reuse: false })
}
