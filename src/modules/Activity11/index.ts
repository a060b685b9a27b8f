/*
 * Registers a map-unlock page for its activity and declares the parameters its module is started
 * with. The mediator adds how the red dot is put out.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { Activity11Window } from '#modules/Activity11/Activity11Window'
import type { MapUnlockParams } from '#widgets/features/activity/families/MapUnlockMediator'
import { MapUnlockMediator } from '#widgets/features/activity/families/MapUnlockMediator'
import { definePage } from '#widgets/features/activity/PageMediator'

/**
 * Declaration merging adds an entry to the shared interface; this is for type checks and does
 * nothing at run time.
 */
declare module '#framework/module/startRecords' {
  interface StartRecords {
    Activity11: MapUnlockParams
  }
}

class Activity11Mediator extends MapUnlockMediator {
  protected readonly page = { id: ActivityId.FactoryMap, window: Activity11Window }

  protected hideRedDot(): void {
    // Two marks are set, one in the shared input cache and one in the activity's own custom data.
    MVCMgr.inputCacheProxy.newMapOpenDot = 1
    ActivityMgr.setCustomDataValue(this.page.id, { lastState: 1 })
  }
}

export const register = definePage(UIDefine.Activity11, Activity11Mediator)
