import { BundleDefine } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import type { ChatMessage } from '#models/vo/chat'
import { ShareCard } from '#modules/Chating/share/ShareCard'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { AchievementIDConfig } from '#tables/readers/AchievementIDConfig'
import { showPicture } from '#widgets/pictures/showPicture'
import { AchIcon } from '#widgets/ranks/AchIcon'
import { selectPageIfThere } from '#widgets/selectPage'

export class ShareAchCom extends ShareCard {
  private box!: FuiComponent
  private achNamePos!: FuiComponent
  private txtContent!: FuiTextField

  declare private medal: AchIcon

  override onConstruct(): void {
    super.onConstruct()
    this.medal = AchIcon.create(this.box)
  }

  /** An achievement that isn't reached yet, level 0, shows the medal and the name of its first level. */
  initData({ achID = 0, achLevel = 0, achNum = 0 }: ChatMessage): void {
    const row = AchievementIDConfig.inst.getTypeData(achID, false)
    const reachedLevel = Number(achLevel)
    const level = reachedLevel || 1
    this.visible = row?.limit[level - 1] !== undefined
    if (!row || !this.visible) return
    selectPageIfThere(this, 'levelC', reachedLevel)
    this.medal.setLv(row.id, level)
    showPicture(this.achNamePos, BundleDefine.ACH_ICON, `achName/ach_${row.id}_${level}`)
    const reached = (size?: number) => StringUtil.toUbbHEX(Number(achNum), '#FFCC66', size)
    // "n/m" is what has been reached. Where the two stand apart, m is the threshold of the level.
    this.txtContent.text = Tagged.of(row.desc).replace(/n\/m|n|m/g, (found) =>
      found === 'm' ? row.limit?.[level - 1] : reached(found === 'n' ? undefined : 16),
    )
  }
}
