/** Skills, attacks and items, and their effects on the map. */
import { ItemSubType, SkillsubType, SkillType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { TypeDefine } from '#common/define/TypeDefine'
import { commonCell, findSpecialStatus, getHeroTitle, handleTrainingBrocast } from '#modules/TrainingGym/gameLogic/commentary'
import type { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import type { PushHandlers } from '#modules/TrainingGym/gameLogic/pushes/PushHandlers'
import { REFUSED } from '#modules/TrainingGym/gameLogic/pushes/PushHandlers'
import { endSound, playSound } from '#modules/TrainingGym/gameLogic/sounds'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import { EffectConfig } from '#tables/readers/EffectConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { SkillTypeData } from '#tables/readers/SkillConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import type { SkillItemEffectTypeData } from '#tables/readers/SkillItemEffectConfig'
import { SkillItemEffectConfig } from '#tables/readers/SkillItemEffectConfig'

/** `gymEffectFlowType`: the animation at the removal is played on the effect's owner. */
const ON_OWNER = 1

const skillRow = (id: number | undefined) => SkillConfig.inst.getTypeData(id, false)
const effectRow = (id: number | undefined) => SkillItemEffectConfig.inst.getTypeData(id, false)
/**
 * An id of 0 or none skips the table and gives null, so callers then show and play nothing.
 */
const lookRow = (id: number | undefined) => (id ? EffectConfig.inst.getTypeData(id, false) : null)

/**
 * Normal attacks get no line here. Driving skills always do, and other types only with the
 * sub-type MORE_SKILL. The enums hold strings, so the table's values are converted before
 * comparing.
 */
function isCommented({ skillType, skillSubType }: SkillTypeData): boolean {
  const type = String(skillType)
  return type !== SkillType.NOR_ATTACK && (type === SkillType.DRIVING_SKILL || String(skillSubType) === SkillsubType.MORE_SKILL)
}

/** The line names the special states that caster and target are in. */
function commentHit({ tipsInGymWhenHitTarget: tips }: SkillItemEffectTypeData, caster: Hero, target: Hero, name: string): void {
  if (!tips) return
  // There are four wordings: `base` when neither is in a special state, `spSelf` for the caster
  // alone, `spTarget` for the target alone and `spBoth` for both.
  const [own, other] = [findSpecialStatus(caster, tips.selfSpStateIdArr), findSpecialStatus(target, tips.targetSpStateIdArr)]
  const [withoutOther, withOther] = own ? [tips.spSelf, tips.spBoth] : [tips.base, tips.spTarget]
  // Missing states are dropped, so the wording's arguments move up: two arguments without any
  // state, three with one and four with both. The order is caster, his state, the skill or item,
  // the target's state.
  const args = [getHeroTitle(caster), own, name, other].filter((arg) => arg !== undefined)
  handleTrainingBrocast(other ? withOther : withoutOther, { args }, [target.heroUid, caster.heroUid])
}

export const skillPushes: PushHandlers = {
  BATTLE_CAST(gym, { heroUid, skillId }) {
    const [caster, row] = [gym.hero(heroUid), skillRow(skillId)]
    if (!row || !isCommented(row)) return
    handleTrainingBrocast(row.tipsInGymWhenUsed, { prefix: getHeroTitle(caster) }, [heroUid])
    sendGymNote('HERO_USE_SKILL', heroUid)
    // The line and the note don't need a known caster, but the sounds below do.
    if (!caster) return
    // A skill without its own sound gets the common one of the caster's side, which isn't kept.
    // Its own sound is stored by skill id, so that BATTLE_OVER_CAST can end it and a second cast
    // meanwhile doesn't start it twice.
    if (!row.soundInGym) playSound(caster.isHuman ? SoundEnum.wuxingskill : SoundEnum.shenpanzheskill)
    else if (!caster.skillSounds.has(skillId)) caster.skillSounds.set(skillId, playSound(row.soundInGym))
  },

  BATTLE_OVER_CAST: (gym, { heroUid, skillId }) => endSound(gym.hero(heroUid)?.skillSounds, skillId),

  BATTLE_ATTACK(gym, { code, heroUid, targetUid, damage, skillId }) {
    const [attacker, target] = [gym.hero(heroUid), gym.hero(targetUid)]
    // Compared with `false` exactly, so an unknown target or an unset flag still lets the attack
    // through.
    if (code === REFUSED || target?.dobrocast === false || skillRow(skillId)?.skillType !== TypeDefine.SKILL_TYPE_ATTACK) return
    handleTrainingBrocast(commonCell('attack'), { prefix: getHeroTitle(attacker), suffix: getHeroTitle(target) }, [heroUid, targetUid])
    // Damage that reaches the remaining health counts as a kill: 30 against 30 does, 30 against 31
    // doesn't. A target on its last life is left out.
    if (attacker && target && target.hp <= damage && target.life > 1) {
      attacker.killNum++
      gym.banners.killBrocast(attacker, target)
    }
    playSound(SoundEnum.xunlianattack)
  },

  BATTLE_JUDGE: () => void playSound(SoundEnum.xunliancaijue),

  BATTLE_EFFECT_CRASH(gym, { code, heroUid, targetUid, effectId, itemId, skillId }) {
    const [caster, target, row] = [gym.hero(heroUid), gym.hero(targetUid), effectRow(effectId)]
    if (code === REFUSED || !caster || !target || !row) return
    // The item's name goes before the skill's when the push has both. A missing row gives an empty
    // name instead of stopping the line.
    const name = (itemId ? ItemConfig.inst.getTypeData(itemId, false) : skillRow(skillId))?.name ?? ''
    // A hit on oneself has its own wording and ends here, without the animation and sound of a hit
    // on a target.
    if (caster === target) {
      handleTrainingBrocast(row.tipsInGymWhenHitSelf?.base, { args: [getHeroTitle(caster), name] }, [targetUid])
      return
    }
    commentHit(row, caster, target, name)
    if (!row.effectInGymWhenHitTarget) return
    sendGymNote('ADD_ONE_SHOT_EFFECT', { targetUid, resName: row.effectInGymWhenHitTarget })
    playSound(row.soundInGymWhenHitTarget)
  },

  BATTLE_CREATE_EFFECT(gym, body) {
    const { effectId, effectUid, pos } = body
    // Kept because the removal handler takes only `effectUid` from its push, and needs the
    // effect's id and owner from here. The key is a string, so numeric and text ids find the same
    // entry.
    gym.m_pEffectDic.set(String(effectUid), body)
    const look = lookRow(effectRow(effectId)?.clientEffectId)
    if (look?.effectInGym) sendGymNote('ADD_EFFECT', { effectUid, pos, resName: look.effectInGym })
    playSound(look?.soundInGym)
  },

  BATTLE_UPDATE_EFFECT: (_gym, body) => sendGymNote('UPDATE_EFFECT', body),

  BATTLE_REMOVE_EFFECT({ m_pEffectDic }, { effectUid }) {
    sendGymNote('REMOVE_EFFECT', { effectUid })
    // Has to be read before the entry is deleted. An effect that was never recorded still gets its
    // REMOVE_EFFECT note, but no closing animation or sound.
    const created = m_pEffectDic.get(String(effectUid))
    m_pEffectDic.delete(String(effectUid))
    // The closing look is a row of its own, found through `removeEffectId` and not through the
    // `clientEffectId` used at creation.
    const look = lookRow(effectRow(created?.effectId)?.removeEffectId)
    if (look?.effectInGym && look.gymEffectFlowType === ON_OWNER) sendGymNote('ADD_ONE_SHOT_EFFECT', { targetUid: created?.heroUid, resName: look.effectInGym })
    // Played whatever the flow type is; only the animation depends on ON_OWNER.
    playSound(look?.soundInGym)
  },

  BATTLE_USE_ITEM(gym, { heroUid, itemId }) {
    const row = ItemConfig.inst.getItemLevel0(itemId)
    if (!row) return
    handleTrainingBrocast(row.tipsInGymWhenUsed, { prefix: getHeroTitle(gym.hero(heroUid)) }, [heroUid])
    // Items of this sub-type get a banner besides the spoken line.
    if (row.subType === ItemSubType.GuiJu) gym.banners.ghostPropBrocast(row)
    if (row.gymItemUseResName) sendGymNote('ADD_ONE_SHOT_EFFECT', { targetUid: heroUid, resName: row.gymItemUseResName })
  },
}
