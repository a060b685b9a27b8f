import { CustomizeType, RedDotType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { HudRedButton } from '#modules/HudMain/child/HudRedButton'
import type { BaseCustomizeTypeData } from '#tables/BaseCustomizeTypeData'
import { HallwayFxConfig } from '#tables/readers/HallwayFxConfig'
import { HonorTipConfig } from '#tables/readers/HonorTipConfig'
import { ItemFxConfig } from '#tables/readers/ItemFxConfig'
import { MoveFxConfig } from '#tables/readers/MoveFxConfig'
import { ReviveFxConfig } from '#tables/readers/ReviveFxConfig'
import { SprayPaintConfig } from '#tables/readers/SprayPaintConfig'
import { StickerConfig } from '#tables/readers/StickerConfig'

interface Candidate {
  kind: CustomizeType
  row: BaseCustomizeTypeData
}

/** All customizations that are listed, without those that every player has. Knockout effects have no tab on which they could be made. */
function candidates(): Candidate[] {
  const tables: [CustomizeType, readonly BaseCustomizeTypeData[]][] = [
    [CustomizeType.moveFx, MoveFxConfig.inst.dicList],
    [CustomizeType.itemFx, ItemFxConfig.inst.dicList],
    [CustomizeType.hallwayFx, HallwayFxConfig.inst.dicList],
    [CustomizeType.honorTip, HonorTipConfig.inst.dicList],
    [CustomizeType.sticker, StickerConfig.inst.dicList],
    [CustomizeType.reviveFx, ReviveFxConfig.inst.dicList],
    [CustomizeType.sprayPaint, SprayPaintConfig.inst.dicList],
  ]
  return tables.flatMap(([kind, rows]) => rows.filter((row) => row.default !== 1 && row.isShow !== 0).map((row) => ({ kind, row })))
}

/** Shows a dot when the player can get another customization. Each is announced only once until the game is restarted. */
export class HudCustomizeRedButton extends HudRedButton {
  /** Only these are checked each second. */
  private unannounced: Set<Candidate> | null = null

  updateDot(): void {
    const { userInfo } = GlobalValue
    if (!userInfo) return
    const announcedIds = MVCMgr.inputCacheProxy.customizeDotMap
    this.unannounced ??= new Set(candidates())
    for (const candidate of this.unannounced) {
      const { kind, row } = candidate
      if (row.id in announcedIds) this.unannounced.delete(candidate)
      else if (!userInfo.haveCustomize?.[kind]?.[row.id] && MVCMgr.itemProxy.canMakeCustomize(row)) {
        announcedIds[row.id] = kind
        this.redDot.type = RedDotType.EXCLAM
      }
    }
  }
}
