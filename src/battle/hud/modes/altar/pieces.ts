import { playSound } from '#battle/context/sounds'
import { BundleDefine } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { AudioItem } from '#services/sound/AudioItem'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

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
