import type { StatusInfo } from '#battle/comps/StatusInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { isViewedUser } from '#battle/context/player'
import { ATGuideDefine } from '#battle/define/ATGuideDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { AddStatusPush, ClearStatusPush } from '#battle/define/pushes'
import type { StatusParams } from '#battle/define/snapshot'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { addPrompt, BY_SERVER, notify, placeOf } from '#battle/link/common'
import { Topic } from '#battle/link/Topic'
import { RoleType } from '#common/define/Enums'
import { Tagged } from '#platform/ui/text/Tagged'
import { listOf } from '#tables/listOf'
import { BattlePromptConfig } from '#tables/readers/BattlePromptConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { SceneElementConfig } from '#tables/readers/SceneElementConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import type { StatusTypeData } from '#tables/readers/StatusConfig'

const DASH_SCRIPT = 'status_2007'

/** `showType` of a prompt that only the player reads whom it is about. */
const FOR_OWN_PLAYER = 0

/** An entry of a status row's `promptList`. */
interface StatusPrompt {
  id: number
  subType: number
}

/** Returns the data of a prompt about a status, or nothing if the prompt isn't shown. */
type PromptData = (status: StatusInfo, row: StatusTypeData, hero: RoleEntity) => object | false | undefined

const PROMPTS_BY_ID: Record<number, PromptData | undefined> = {
  [CombatDefine.PROMPT_TYPE_DAIWEI_SEE_AMY]: (_status, _row, { attributeComp: { index } }) => ({ desc: index ? `${index}号` : '' }),
  [CombatDefine.PROMPT_TYPE_GHOST_HIT_STATUS]: (_status, { desc }, hero) =>
    hero.roleType === RoleType.HUMAN && { index: hero.attributeComp.index, desc: Tagged.of(desc) },
  [CombatDefine.PROMPT_TYPE_HUMMAN_HIT_STATUS]: (_status, { desc }, hero) => ({ desc: Tagged.of(desc), heroUid: hero.key }),
  [CombatDefine.PROMPT_TYPE_SKILL_ADD_STATUS_1]: ({ skillId, addHeroUid }) => {
    const name = CombatApi.creator.getEntity(addHeroUid)?.attributeComp?.roleTypeData?.name
    return skillId !== 0 && name !== undefined && { name, skillId }
  },
  [CombatDefine.PROMPT_TYPE_SKILL_ADD_STATUS_2]: (status) => {
    const name = itemNameOf(status)
    return name !== undefined && { name }
  },
}

/** For all other prompts. Sub type 1 is the countdown of an item's effect on the ghost, 2 names the status. */
const PROMPTS_BY_SUB_TYPE: Record<number, PromptData | undefined> = {
  1: (statusInfo, _row, hero) => {
    const itemName = itemNameOf(statusInfo)
    return hero.roleType === RoleType.GHOST && itemName !== undefined && { statusInfo, itemName }
  },
  2: (_status, { name }) => ({ name }),
}

/** What can end a status: the field of the push that names it, its table, and the prompt that is shown if its row says so. */
const CLEARERS = {
  skill: { field: 'skillId', table: SkillConfig, prompt: CombatDefine.PROMPT_TYPE_SKILL_CLEAR_STATUS_1 },
  item: { field: 'itemId', table: ItemConfig, prompt: CombatDefine.PROMPT_TYPE_ITEM_CLEAR_STATUS_1 },
  sceneElement: { field: 'sceneId', table: SceneElementConfig, prompt: CombatDefine.PROMPT_TYPE_CLEAR_STATUS_SCENEELEMENT },
} as const

/** Statuses that are added, change their layers and end. Their prompts are shown here; `StatusSystem` does the rest. */
export class Statuses extends Topic {
  $BATTLE_ADD_STATUS(body: AddStatusPush): void {
    const hero = this.hero(body.targetUid)
    if (!hero || hero.attributeComp.isDie) return
    this.addStatusPrompt(hero.statusComp.addStatus(body.statusId, body.params, String(body.heroUid ?? ''), BY_SERVER, body), hero)
    notify(CombatDefine.ADD_STATUS, body)
  }

  $BATTLE_UPDATE_STATUS(body: AddStatusPush): void {
    const hero = this.hero(body.targetUid)
    if (!hero) return
    const before = hero.statusComp.getBuff(body.statusId)?.floor ?? 0
    const status = hero.statusComp.updateStatus(body.statusId, body.params)
    if (!status || status.floor === before) return
    const hasGrown = status.floor > before
    const effectId = hasGrown ? status.statusTypeData?.floorAddEffectId : status.statusTypeData?.floorSubEffectId
    if (effectId) this.creator.createEffect(effectId, { source: hero, data: body })
    if (hasGrown) this.addStatusPrompt(status, hero)
    else this.promptClearers(status, body.params, hero)
  }

  $BATTLE_CLEAR_STATUS(body: ClearStatusPush): void {
    const hero = this.hero(body.heroUid)
    if (!hero) return
    const status = hero.statusComp.removeStatus(body.statusId, body.params)
    if (status) {
      this.promptClearers(status, body.params, hero)
      this.endDash(status, body.params, hero)
    }
    this.clearStatusByPrompt(status, hero)
    notify(ATGuideDefine.AT_GUIDE_STATUS_CLEAR, body)
  }

  /**
   * Puts the hero at the end of his dash. When late frames arrive together, the dash's script may not have begun, or may have moved the hero too far,
   * and the next move may follow at once.
   */
  private endDash(status: StatusInfo, params: StatusParams | null | undefined, hero: RoleEntity): void {
    const { condition } = status
    const isSliding = hero.scriptComp.getScript(DASH_SCRIPT)?.m_pExData === status
    if (!condition?.terminus || (status.isApplied && !isSliding && !params?.terminus)) return
    this.link.moves.jump(hero, placeOf(condition.terminus))
    status.condition = { ...condition, terminus: undefined }
  }

  /** Ends all statuses of a hero who is out. */
  endAll(hero: RoleEntity): void {
    const { statusList } = hero.statusComp
    hero.statusComp.removeAllStatus()
    for (const status of statusList) this.clearStatusByPrompt(status, hero)
  }

  /** Shows the status's prompts. Those with a time limit are left out if the status comes from a snapshot. */
  addStatusPrompt(status: StatusInfo | null | undefined, hero: CoreEntity): void {
    if (!status || !hero.isRole()) return
    for (const prompt of promptsOf(status)) {
      const isLasting = !isTimed(prompt.id)
      // A row with one line at most renews it by itself, with the latest text and without further blinks.
      if (isLasting && !BattlePromptConfig.inst.getTypeData(prompt.id, false)?.isOnlyOne) this.renewPrompt(prompt.id, hero)
      else if (isLasting || status.serverType === BY_SERVER) showPrompt(prompt, status, hero)
    }
  }

  /** Tells the player which skill has ended the status. */
  clearStatusBySkillProTip(status: StatusInfo | null | undefined, params: StatusParams | null | undefined, hero: CoreEntity): void {
    promptClearer('skill', status, params, hero)
  }

  clearStatusByItemProTip(status: StatusInfo | null | undefined, params: StatusParams | null | undefined, hero: CoreEntity): void {
    promptClearer('item', status, params, hero)
  }

  clearStatusBySceneElementProTip(status: StatusInfo | null | undefined, params: StatusParams | null | undefined, hero: CoreEntity): void {
    promptClearer('sceneElement', status, params, hero)
  }

  private promptClearers(status: StatusInfo, params: StatusParams | undefined, hero: RoleEntity): void {
    this.clearStatusBySkillProTip(status, params, hero)
    this.clearStatusByItemProTip(status, params, hero)
    this.clearStatusBySceneElementProTip(status, params, hero)
  }

  /** Removes the status's prompts without a time limit, unless they are also about another status. */
  clearStatusByPrompt(status: StatusInfo | null | undefined, hero: CoreEntity): void {
    if (status) for (const { id } of promptsOf(status)) if (!isTimed(id)) this.renewPrompt(id, hero)
  }

  /** To be called when the screen shows another player's view: the list then has the lasting prompts for him. */
  renewPrompts(): void {
    const lasting = new Set<number>()
    for (const { statusComp } of this.creator.getRoleEntitys()) {
      for (const status of statusComp.statusList) for (const { id } of promptsOf(status)) if (!isTimed(id)) lasting.add(id)
    }
    for (const id of lasting) this.renewPrompt(id)
  }

  /**
   * A prompt without a time limit is shown once for each status that has it. They are all worked out anew, because renewals, layers and reconnects would
   * add further ones. `changed`: the hero whose status has begun or ended.
   */
  private renewPrompt(id: number, changed?: CoreEntity): void {
    const list = CombatApi.hud(EcsDefine.HUD_PROMPT_UI)
    const isOwn = BattlePromptConfig.inst.getTypeData(id, false)?.showType === FOR_OWN_PLAYER
    if (!list || (isOwn && changed && CombatApi.viewEntity && !isViewedUser(changed.ownerBattleUserId))) return
    while (list.getInfo(id)) list.removeInfo(id)
    for (const hero of this.creator.getRoleEntitys()) {
      for (const status of hero.statusComp.statusList) for (const prompt of promptsOf(status)) if (prompt.id === id) showPrompt(prompt, status, hero)
    }
  }
}

function promptsOf({ statusTypeData }: StatusInfo): readonly StatusPrompt[] {
  return listOf(statusTypeData?.promptList)
}

/** Doubles and other roles without a player have no prompts. */
function showPrompt({ id, subType }: StatusPrompt, status: StatusInfo, hero: RoleEntity): void {
  const row = status.statusTypeData
  if (!row || hero.attributeComp.onwerHeroUid || hero.subType === EntitySubType.Other) return
  const data = (PROMPTS_BY_ID[id] ?? PROMPTS_BY_SUB_TYPE[subType])?.(status, row, hero)
  if (data) addPrompt(id, hero.ownerBattleUserId, data)
}

function promptClearer(kind: keyof typeof CLEARERS, status: StatusInfo | null | undefined, params: StatusParams | null | undefined, hero: CoreEntity): void {
  const { field, table, prompt } = CLEARERS[kind]
  const id = Number(params?.[field])
  const clearer = status && id ? table.inst.getTypeData(id) : null
  if (clearer?.clearStatusProType !== prompt) return
  addPrompt(prompt, hero.ownerBattleUserId, { name: 'name' in clearer ? clearer.name : '', desc: Tagged.of(status?.statusTypeData?.desc) })
}

function isTimed(promptId: number): boolean {
  return (BattlePromptConfig.inst.getTypeData(promptId, false)?.times ?? 0) > 0
}

function itemNameOf({ itemId }: StatusInfo): string | undefined {
  return itemId ? ItemConfig.inst.getTypeData(itemId)?.name : undefined
}
