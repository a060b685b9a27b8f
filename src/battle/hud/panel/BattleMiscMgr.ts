import type { TouchRecord } from '#battle/hud/panel/TipsCloser'
import { TipsCloser } from '#battle/hud/panel/TipsCloser'
import { UIDefine } from '#common/define/UIDefine'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import type { RawTouch } from '#platform/engine/input'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemTips } from '#widgets/cells/ItemTips'
import { BaseSkillTipsUI } from '#widgets/skills/BaseSkillTipsUI'

export function touchRecord({ id, x, y }: RawTouch): TouchRecord {
  return { id, xpos: x, ypos: y }
}

/** Creates the tips of skills and items. There is one of each in a battle, and the caller places it. */
export class BattleMiscMgr {
  static readonly instance = new BattleMiscMgr()

  private m_pSkillTips: BaseSkillTipsUI | null = null
  private m_pItemTips: ItemTips | null = null
  private readonly skillCloser = new TipsCloser(() => this.m_pSkillTips?.hide())
  private readonly itemCloser = new TipsCloser(() => this.m_pItemTips?.removeFromParent())

  createSkillTips(skillId: number, roleId: number, touch: TouchRecord): BaseSkillTipsUI {
    this.m_pSkillTips ??= new BaseSkillTipsUI()
    this.m_pSkillTips.show()
    // false: else the tip would close at any touch, even that of the joystick.
    this.m_pSkillTips.showSkillInfo(skillId, roleId, false)
    this.skillCloser.watch(touch, true, true)
    return this.m_pSkillTips
  }

  createItemTips(item: ItemTypeData | null | undefined, closeOnRelease: boolean, closeOnMove: boolean, touch: TouchRecord): ItemTips | undefined {
    if (!item) return undefined
    const tips = this.m_pItemTips ?? (FuiPackage.create(UIDefine.commui, 'ItemTips', ItemTips) as ItemTips)
    this.m_pItemTips = tips
    tips.initView(item)
    tips.data = touch
    MyLayerMgr.instance.windowLayer.addChild(tips).ensureSize()
    this.itemCloser.watch(touch, closeOnRelease, closeOnMove)
    return tips
  }

  /** The next battle creates new tips. */
  dispose(): void {
    this.skillCloser.stop()
    this.itemCloser.stop()
    this.m_pSkillTips?.dispose()
    this.m_pItemTips?.dispose()
    this.m_pSkillTips = this.m_pItemTips = null
  }
}
