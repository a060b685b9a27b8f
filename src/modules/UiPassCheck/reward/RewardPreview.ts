import { BundleDefine, FrameType, ItemSubType, ItemType, RewardType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { PassBackground } from '#modules/UiPassCheck/PassCheckDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { PassCheckLevelTypeData } from '#tables/readers/PassCheckLevelConfig'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { TitleConfig } from '#tables/readers/TitleConfig'
import type { ItemEquipBox } from '#widgets/cells/ItemEquipBox'
import { firstRewardOf, isSkinReward } from '#widgets/features/pass/passRewards'
import { AT_ORIGIN, RoleFigure } from '#widgets/features/roles/RoleFigure'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

/** Levels whose figures are shown with the usual background. */
const PLAIN_LEVELS = [1, 7]
const FIGURES: readonly number[] = [ItemSubType.SKIN, ItemSubType.RoleExperienceCard, ItemSubType.SkinExperienceCard]
const FRAME_SIZES: Partial<Record<FrameType, [width: number, height: number]>> = { [FrameType.Head]: [120, 120], [FrameType.Chat]: [130, 56] }
const EQUIPMENT_SCALE = 0.8

/** The large view of the chosen level's reward. */
export class RewardPreview {
  private readonly itemBox: FuiComponent
  private readonly box: FuiComponent
  private readonly boxSize: [width: number, height: number]
  private readonly figure: RoleFigure
  private animation: AniDbSkin | null = null

  constructor(private readonly tab: FuiComponent) {
    this.itemBox = tab.getChild('itemBox')
    this.box = this.itemBox.getChild('box')
    this.boxSize = [this.box.width, this.box.height]
    this.figure = new RoleFigure(tab.getChild('dbBox'), AT_ORIGIN)
  }

  /** Returns the background for this reward. */
  show(row: PassCheckLevelTypeData): PassBackground {
    const reward = firstRewardOf(row)
    this.clear()
    if (!reward) return PassBackground.REWARD
    this.showTexts(row, reward)
    const idle = this.itemBox.getTransition('t0')
    if (row.stopAni || row.dbShow) idle.stop()
    else idle.play(null, -1)
    if (reward.type !== RewardType.role && reward.type !== RewardType.skin && !FIGURES.includes(reward.itemTypeData.subType)) {
      this.showItem(row, reward)
      return PassBackground.REWARD
    }
    this.tab.getChild('dbBox').setScale(row.scale, row.scale)
    this.figure.show(reward.skinID || reward.itemTypeData.skinID)
    return PLAIN_LEVELS.includes(row.level) ? PassBackground.REWARD : PassBackground.FIGURE
  }

  clear(): void {
    this.figure.free()
    this.animation?.free()
    this.animation = null
    FrameMgr.instance.removeFrameUi(this.box)
    this.box.removeChildren(0, -1, true)
    this.box.setSize(...this.boxSize)
    this.box.setScale(1, 1)
    selectPage(this.tab, 'itemBoxC', 0)
  }

  private showTexts(row: PassCheckLevelTypeData, reward: ItemInfo): void {
    const tab = this.tab
    const label = tab.getChild<FuiComponent>('labelUpLevel')
    label.text = row.level
    selectPage(label, 'showUpC', !!row.advance)
    selectPage(tab, 'showC', !!row.showLabel)
    selectPage(tab, 'standC', row.showStage || 0)
    selectPage(tab, 'qualityC', reward.itemTypeData.quality || 0)
    tab.getChild('txtAmount').text = reward.amount > 1 ? `x${reward.amount}` : ''
    tab.getChild('txtName').text = (row.bonusName || reward.itemTypeData.name) + suffixOf(reward)
  }

  private showItem({ dbShow, level }: PassCheckLevelTypeData, reward: ItemInfo): void {
    const box = this.box
    if (reward.type === RewardType.frame) {
      box.setSize(...(FRAME_SIZES[reward.frameType as FrameType] ?? this.boxSize))
      selectPage(this.tab, 'itemBoxC', reward.frameType === FrameType.Chat)
      FrameMgr.instance.setFrameUi(box, reward.frameID)
    } else if (reward.type === RewardType.title) showPicture(box, BundleDefine.TITLE_ICON, `title_${TitleConfig.inst.getTypeData(reward.titleID)?.resId}`)
    else if (dbShow) this.play(`${level}/${level}`)
    else if (reward.itemTypeData.type === ItemType.EQUIP) this.showEquipment(reward)
    else showPicture(box, BundleDefine.ITEM_BIG_ICON, reward.itemTypeData.icon)
  }

  private showEquipment(reward: ItemInfo): void {
    const picture = this.box.addChild(FuiUtil.createExObject<ItemEquipBox>(UIDefine.commui, 'ItemEquipBox'))
    picture.initView(reward, true)
    picture.setPivot(0.5, 0.5)
    picture.setScale(EQUIPMENT_SCALE, EQUIPMENT_SCALE)
    picture.center(false, false)
  }

  private play(path: string): void {
    this.animation = DBParser.instance.getDbSkin(BundleDefine.PASS_CHECK, path)
    if (!this.animation) return
    this.animation.show()
    this.animation.play()
    this.itemBox.getChild<FuiComponent>('otherDbBox').addChild(this.animation)
  }
}

export function roleOfSkin({ skinID, itemTypeData }: ItemInfo): RoleTypeData | null {
  return RoleConfig.inst.getTypeData(RoleSkinConfig.inst.getTypeData(skinID || itemTypeData.skinID)?.roleID)
}

function suffixOf(reward: ItemInfo): string {
  if (reward.itemTypeData.subType === ItemSubType.Gift) return '(礼物)'
  return isSkinReward(reward) && reward.type !== RewardType.role ? `-${roleOfSkin(reward)?.name ?? ''}` : ''
}
