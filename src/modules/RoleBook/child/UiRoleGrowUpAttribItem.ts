/*
 * Draws an emblem from four layered pictures chosen by level and turns its frame on request.
 */
import { BundleDefine } from '#common/define/Enums'
import { FuiButton } from '#platform/ui/FuiButton'
import type { RoleTalentTypeData } from '#tables/readers/RoleTalentConfig'
import { showPicture } from '#widgets/pictures/showPicture'

/** The frames of the five levels turn about these points. */
const FRAME_PIVOTS: readonly [x: number, y: number][] = [
  [0.5, 0.566],
  [0.495, 0.568],
  [0.498, 0.541],
  [0.5, 0.555],
  [0.5, 0.55],
]
const ENDLESS = -1

/** A talent's emblem. */
export class UiRoleGrowUpAttribItem extends FuiButton {
  setAttribData(talent: RoleTalentTypeData, level: number, rotates = false): void {
    // Level 0 borrows the look of level 1. Level 3 loads circleBg3, bottomBg3 and frame3 and takes
    // the third pivot; a level above 5 would find no pivot.
    const look = level || 1
    const layers = { circleBox: 'circleBg', bottomBox: 'bottomBg', frameBox: 'frame', iconBox: talent.talentImg }
    for (const [holder, picture] of Object.entries(layers)) showPicture(this.getChild(holder), BundleDefine.ROLE_TALENT, picture + look)
    this.getChild('frameBox').setPivot(...FRAME_PIVOTS[look - 1])
    const turning = this.getTransition('t0')
    // A turn that is already running is left alone, so filling the emblem again doesn't restart
    // it.
    if (!rotates) turning.stop()
    else if (!turning.playing) turning.play(null, ENDLESS)
  }
}
