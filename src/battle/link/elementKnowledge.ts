/** At first the players' elements are secret. Rescues and falls reveal some of them, by these rules. */
import { InViewKnowColor } from '#battle/context/battleKind'
import { CombatApi } from '#battle/context/CombatApi'
import { FallKnowFive } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { addPrompt } from '#battle/link/common'
import { FiveState } from '#battle/model/ElementDeduction'
import { ELEMENTS, RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { FiveElemConfig } from '#tables/readers/FiveElemConfig'

const { FIVE_NAME } = CombatDefine

/** Relations between the elements of the rescuer and the rescued. They change the speed of the rescue, and so they become known. */
const RELATIONS = [
  { id: 1, prompt: CombatDefine.PROMPT_TYPE_SHENG, name: '相生' },
  { id: 2, prompt: CombatDefine.PROMPT_TYPE_KE, name: '相克' },
]

export function relationOf(own: number, other: number): (typeof RELATIONS)[number] | undefined {
  return RELATIONS.find(({ id }) => FiveElemConfig.inst.getRelationById(own, id) === other)
}

/** What the rescuer has learned about his own element from the speed of the rescue. */
export function rescueLine(own: number, rescued: number): string {
  const relation = relationOf(own, rescued)
  const lesson = relation ? `与之${relation.name}，你是${FIVE_NAME[own]}` : `无相生相克，你不是${namesOf(FiveElemConfig.inst.getNoElem(rescued))}`
  return `救了${FIVE_NAME[rescued]}，${lesson}`
}

/** What everybody learns from a fall. */
export function fallLine(isOwn: boolean, seat: number, element: number): string {
  return `${isOwn ? '你被击倒' : `${seat}号倒地`}，暴露五行:${FIVE_NAME[element]}`
}

/** Shows both players what the rescue has revealed about the rescuer's element. That of the rescued is known already. */
export function rescueFiveInfo(rescuer: RoleEntity, rescued: RoleEntity): void {
  const { deduction } = CombatApi.battleProxy
  const me = CombatApi.battleProxy.getMyRoleInfo()
  const rescuerId = rescuer.ownerBattleUserId
  if (!me?.fiveElemId || (me.userID !== rescuerId && me.userID !== rescued.ownerBattleUserId)) return
  if (rescuer.statusComp.hasClientRuleType(StatusDefine.STATUS_NO_PROMPT_BY_CURE)) return

  const own = rescuer.attributeComp.FiveElements
  const other = rescued.attributeComp.FiveElements
  const isSecret = rescuer.attributeComp.beRescueCount === 0 && !me.getFiveElemId(rescuerId)
  const relation = relationOf(own, other)
  if (relation) {
    if (isSecret) addPrompt(relation.prompt, rescuerId, { five1: FIVE_NAME[own] })
    me.setGuessFiveElemId(rescuerId)
  } else if (isSecret && me.userID !== rescuerId) noKnowFiveByCure(other, me.userID)
  if (me.userID !== rescuerId) return

  deduction.addHlepDesc(rescueLine(own, other))
  if (relation) {
    deduction.meFiveInfo(own, FiveState.MINE)
    return
  }
  for (const element of FiveElemConfig.inst.getNoElem(other)) deduction.meFiveInfo(element, FiveState.NOT_MINE)
  if (isSecret) noKnowFiveByCure(other, rescuerId)
}

/** A fall reveals the human's element, from which the ghost learns who has the next one. */
export function setKnowFiveByFall(fallen: RoleEntity, dieColor: number): void {
  const { battleProxy: model, creator } = CombatApi
  const nextRole = model.getNextFiveRole(fallen.ownerBattleUserId)
  const next = nextRole && creator.getEntity(nextRole.heroUid)?.attributeComp
  if (!next || next.preFallDownKnowFive !== FallKnowFive.none || next.isElementExposed) return
  const hub = CombatApi.hud(EcsDefine.HUD_MISC_UI)
  if (InViewKnowColor() || !hub) {
    next.preFallDownKnowFive = FallKnowFive.knowShow
    return
  }
  next.preFallDownKnowFive = FallKnowFive.know
  const konwColorList = model.getAliveRolesByRoleType(RoleType.HUMAN).flatMap(({ heroUid }) => {
    const human = creator.getEntity(heroUid)?.attributeComp
    return human?.isElementExposed ? human.FiveElements : []
  })
  hub.showKnowFive({ dieColor, nextUid: nextRole.heroUid, konwColorList })
}

/** Updates the help texts and the player's deduction of his own element after a fall. */
export function noteExposedElement({ attributeComp, ownerBattleUserId }: RoleEntity): void {
  const { deduction } = CombatApi.battleProxy
  const { FiveElements: element, index, beRescueCount } = attributeComp
  const isOwn = ownerBattleUserId === CombatApi.battleProxy.getMyRoleInfo()?.userID
  if (beRescueCount === 0) deduction.addHlepDesc(fallLine(isOwn, index, element))
  deduction.meFiveInfo(element, isOwn ? FiveState.MINE : FiveState.NOT_MINE)
}

/** Lists the elements that the rescuer may have if there was no relation to this element. */
export function noKnowFiveByCure(element: number, userId: string): void {
  const related = FiveElemConfig.inst.getNoElem(element)
  const desc = namesOf(ELEMENTS.filter((other) => other !== element && !related.includes(other)))
  addPrompt(CombatDefine.PROMPT_TYPE_FIVE_NOTHING, userId, { desc })
}

function namesOf(elements: readonly number[]): string {
  return elements
    .map((element) => FIVE_NAME[element])
    .reverse()
    .join('/')
}
