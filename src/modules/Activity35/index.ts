/*
 * Registers the palace map's page, without an icon, and types its start parameters. The inherited
 * mediator runs the page; this one supplies id and window and its own way to hide the dot.
 */
import { ActivityId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Activity35Window } from '#modules/Activity35/Activity35Window'
import type { MapUnlockParams } from '#widgets/features/activity/families/MapUnlockMediator'
import { MapUnlockMediator } from '#widgets/features/activity/families/MapUnlockMediator'
import { definePage } from '#widgets/features/activity/PageMediator'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Activity35: MapUnlockParams
  }
}

class Activity35Mediator extends MapUnlockMediator {
  protected readonly page = { id: ActivityId.PalaceMap, window: Activity35Window }

  protected hideRedDot(): void {
    // Hiding means setting this mark in the input cache to 1; nothing is drawn here.
    MVCMgr.inputCacheProxy.newMapOpenDot35 = 1
  }
}

export const register = definePage(UIDefine.Activity35, Activity35Mediator)
