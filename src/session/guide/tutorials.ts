/** Which of the four tutorials a player is in, and where it continues after the login. */
import { RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'

export type TutorialName = 'ClientHumanGuideMediator' | 'ClientGhostGuideMediator' | 'ClientHumanGuide2Mediator' | 'ClientGhostGuide2Mediator'

/** `intro` and `steps` run without the lobby. `lesson` resumes a battle of the client alone, `match` one on the server. */
export type TutorialStart = 'intro' | 'steps' | 'lesson' | 'match' | 'lobby'

/** Steps of the ghost's lesson, if the ghost's tutorial is the second one. */
const GHOST_LESSON = { from: 20, until: 550 }

/** The tutorial of that camp, in the order that the server has chosen for the player. */
export function tutorialNameOf(camp: RoleType): TutorialName {
  return `Client${camp === RoleType.HUMAN ? 'Human' : 'Ghost'}Guide${GlobalValue.userInfo.isHumanFirstGuide ? '' : '2'}Mediator`
}

/** The camp of the first tutorial, then that of the second. */
export function campsInOrder(): [RoleType, RoleType] {
  return GlobalValue.userInfo.isHumanFirstGuide ? [RoleType.HUMAN, RoleType.GHOST] : [RoleType.GHOST, RoleType.HUMAN]
}

/** In the order that begins with the humans. Its tutorial goes on with popups that lead into real matches. */
export function isGhostLessonOver(): boolean {
  return GlobalValue.userInfo.ghostGuideId >= GHOST_LESSON.until
}

function isUnfinished(camp: RoleType): boolean {
  const { userInfo } = GlobalValue
  return camp === RoleType.HUMAN ? userInfo.isNewPlayer() || userInfo.isHumanLessonLeft : userInfo.isGhostGuide()
}

export interface DueTutorial {
  camp: RoleType
  isFirst: boolean
  start: TutorialStart
}

/** undefined when both tutorials are finished. */
export function dueTutorial(): DueTutorial | undefined {
  const [first, second] = campsInOrder()
  if (!isUnfinished(second)) return undefined
  const isFirst = isUnfinished(first)
  const camp = isFirst ? first : second
  return { camp, isFirst, start: startOf(camp, isFirst) }
}

function startOf(camp: RoleType, isFirst: boolean): TutorialStart {
  const { guideId, ghostGuideId, isInBattle } = GlobalValue.userInfo
  const { GuideStartBattleId: entry, GuideEndFirst: end } = TypeDefine
  const step = camp === RoleType.HUMAN ? guideId : ghostGuideId
  if (isFirst && step <= entry) return step < entry ? 'intro' : 'steps'
  if (isInBattle) return isFirst ? 'match' : 'lobby'
  const isInLesson = isFirst || camp === RoleType.HUMAN ? step > entry && step < end : step >= GHOST_LESSON.from && step < GHOST_LESSON.until
  return isInLesson ? 'lesson' : 'lobby'
}
