/** The tutorials. They are no module that anybody opens: their code comes with the bundle "guide" after the login. */

import { ChannelFun } from '#common/ChannelFun'
import { DebugValue } from '#common/DebugValue'
import type { RoleType } from '#common/define/Enums'
import { GuideDefine } from '#common/define/GuideDefine'
import { QLLogCustomEventEnum } from '#common/define/QLLogCustomEventEnum'
import { TaskQueueHelper } from '#common/TaskQueueHelper'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseGuideMediator } from '#modules/guide/BaseGuideMediator'
import { loadGuideUi } from '#modules/guide/battle/preloads'
import { ClientGhostGuide2Mediator } from '#modules/guide/ClientGhostGuide2Mediator'
import { ClientGhostGuideMediator } from '#modules/guide/ClientGhostGuideMediator'
import { ClientHumanGuide2Mediator } from '#modules/guide/ClientHumanGuide2Mediator'
import { ClientHumanGuideMediator } from '#modules/guide/ClientHumanGuideMediator'
import type { Tutorials } from '#session/guide/GameGuideLoadMgr'
import { GameGuideLoadMgr } from '#session/guide/GameGuideLoadMgr'
import { campsInOrder, tutorialNameOf } from '#session/guide/tutorials'

const CLASSES = { ClientHumanGuideMediator, ClientGhostGuideMediator, ClientHumanGuide2Mediator, ClientGhostGuide2Mediator }

function enter(camp: RoleType): BaseGuideMediator {
  const name = tutorialNameOf(camp)
  const tutorial = new CLASSES[name](name)
  MVCMgr.facade.registerMediator(tutorial)
  return tutorial
}

const tutorials: Tutorials = {
  begin({ camp, start }, loaded) {
    const tutorial = enter(camp)
    const complete = () => {
      loaded()
      tutorial.loadComplete()
      ChannelFun.vqStatLogCustomEvent?.(QLLogCustomEventEnum.finish_load_resources)
    }
    const queue = new TaskQueueHelper(complete, (progress) => FullViewLoading.setProgress(GuideDefine.LOAD_NAME, progress))
    tutorial.startLoad(queue, start)
    loadGuideUi(queue)
    queue.start()
  },

  // The second tutorial uses the package of the first, so nothing has to be loaded.
  replaceFirst() {
    const [first, second] = campsInOrder()
    MVCMgr.facade.removeMediator(tutorialNameOf(first))
    if (DebugValue.isDebugAuToGuide) return
    const tutorial = enter(second)
    tutorial.overFirstGuide()
    tutorial.loadComplete()
  },
}

export function register(): void {
  GameGuideLoadMgr.instance.tutorials = tutorials
}
