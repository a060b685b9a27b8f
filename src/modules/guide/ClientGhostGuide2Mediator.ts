/*
 * Binds the shared ghost logic to one step table, one battle record and one set of screens, and
 * adds no behaviour of its own. Being first makes the base class preload battle files, also while
 * the film plays.
 */
import { BaseGhostGuideMediator } from '#modules/guide/BaseGhostGuideMediator'
import { GuideGhost2EndComp } from '#modules/guide/screens/endings'
import { GuideGhostStartUI } from '#modules/guide/screens/GuideGhostStartUI'
import { GuideMcComp } from '#modules/guide/screens/GuideMcComp'
import { GuideVideoUI } from '#modules/guide/screens/intro/GuideVideoUI'
import { GhostGuideSkinComp, GuideCommFullUI, GuideCommFullUIEx, GuideCommTxtComp, GuideCommUIEx } from '#modules/guide/screens/prompts'
import { GhostGuide2Config } from '#tables/readers/GhostGuide2Config'

/**
 * The keys are item names in the package `GUIDE_UI`, so they must match it exactly. One class may
 * serve several items.
 */
const screens = {
  CommTxtCom10: GuideCommTxtComp,
  CommTxtCom12: GuideCommTxtComp,
  videoUI: GuideVideoUI,
  ghostSkinComp: GhostGuideSkinComp,
  startMc: GuideGhostStartUI,
  outFiveComp: GuideMcComp,
  shitongUI: GuideMcComp,
  cofferAoYiUI: GuideMcComp,
  cofferInfoUI: GuideCommFullUI,
  whoOpenCofferUI: GuideCommUIEx,
  GhostEndUI1: GuideCommFullUI,
  GhostEndUI2: GuideCommFullUIEx,
  GhostEndUI3: GuideGhost2EndComp,
}

/** The ghost's tutorial, when it comes first. */
export class ClientGhostGuide2Mediator extends BaseGhostGuideMediator {
  constructor(name: string) {
    super(name, { table: GhostGuide2Config.inst, record: 'config/guideGhostBattle2', isFirst: true, screens })
  }
}
