import { vi } from 'vitest'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Steps } from '#content/tutorials/steps'
import { numbered } from '#content/tutorials/steps'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseGuideMediator } from '#modules/guide/BaseGuideMediator'
import { BASE_SCREENS } from '#modules/guide/screens/GuideScreens'
import { GHOST_INTERESTS } from '#modules/guide/steps/interests'
import type { Step } from '#modules/guide/steps/Step'
import type { BaseGuideConfig } from '#tables/BaseGuideConfig'

/** A tutorial of a few steps, which reports to no server. */
export class ShortGuide extends BaseGuideMediator {
  readonly saved: number[] = []
  readonly guideId = 0
  protected readonly battleType = TypeDefine.BATTLE_TYPE_GUIDEHUMAN

  /** Replaces the tutorial of that name, and starts at once. */
  static run(name: string, sections: Record<number, Steps>): ShortGuide {
    const steps = numbered(sections)
    const table = { getDataList: () => [...steps], getTypeData: () => null } as unknown as BaseGuideConfig
    const guide = new ShortGuide(name, { table, record: '', isFirst: false, screens: BASE_SCREENS })
    MVCMgr.facade.removeMediator(name)
    MVCMgr.facade.registerMediator(guide)
    guide.overFirstGuide()
    guide.loadComplete()
    return guide
  }

  get current(): number | undefined {
    return this.data.curGuideTypeData?.id
  }

  override listNotificationInterests(): string[] {
    return [...super.listNotificationInterests(), ...GHOST_INTERESTS]
  }

  protected addStep({ id }: Step): void {
    this.saved.push(id)
  }
}

/** Steps for one of the real tutorials, which knows more kinds. */
export function runIn(Tutorial: new (name: string) => BaseGuideMediator, table: BaseGuideConfig, sections: Record<number, Steps>): BaseGuideMediator {
  vi.spyOn(table, 'getDataList').mockReturnValue(numbered(sections) as ReturnType<BaseGuideConfig['getDataList']>)
  MVCMgr.facade.removeMediator(Tutorial.name)
  const guide = new Tutorial(Tutorial.name)
  MVCMgr.facade.registerMediator(guide)
  guide.overFirstGuide()
  guide.loadComplete()
  return guide
}
