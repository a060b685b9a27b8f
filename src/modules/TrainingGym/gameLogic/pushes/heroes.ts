/** Health, statuses, rescues, eliminations and scores. */
import { SoundEnum } from '#common/define/SoundEnum'
import { StatusDefine } from '#common/define/StatusDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { commonCell, getHeroFiveProp, getHeroTitle, handleTrainingBrocast, rescueFiveInfo, sendTrainingEvent } from '#modules/TrainingGym/gameLogic/commentary'
import type { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import { LIVES } from '#modules/TrainingGym/gameLogic/Hero'
import type { PushHandlers } from '#modules/TrainingGym/gameLogic/pushes/PushHandlers'
import { endSound, playSound, replaySound } from '#modules/TrainingGym/gameLogic/sounds'
import type { TrainingControler } from '#modules/TrainingGym/gameLogic/TrainingControler'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import { SoundMgr } from '#services/sound/SoundMgr'
import { listOf } from '#tables/listOf'
import { StatusConfig } from '#tables/readers/StatusConfig'

/**
 * Ids come as numbers in the pushes and as strings from a hero's `statusList`, so both are turned
 * into numbers here. The result can be missing, which the callers have to check.
 */
const statusRow = (id: number | string) => StatusConfig.inst.getTypeData(Number(id), false)
const forbidsMoving = (id: string) => listOf(statusRow(id)?.clientRule).includes(StatusDefine.STATUS_TYPE_NO_MOVE)

/** Announces seat, element and event, one after another. Returns the ids of the sounds, so that they can be stopped. */
function playHeroAnnouncement({ index, fiveElements }: Hero, event: SoundEnum): number[] {
  const sounds = [TypeDefine.getSoundIdByPos(index), TypeDefine.getSoundIdByEle(fiveElements), event]
  // The manager gets a copy, so whatever it does with its list can't change the ids that are
  // returned for stopping.
  SoundMgr.instance.playMulEffect([...sounds])
  return sounds
}

function onKnockedDown(gym: TrainingControler, hero: Hero): void {
  // The element is named only while `life` stands exactly one below LIVES. Any other knockdown
  // gets the short text.
  const text = hero.life === LIVES - 1 ? `被击倒，暴露了${getHeroFiveProp(hero)}属性` : '被击倒'
  sendTrainingEvent(getHeroTitle(hero) + text, [hero.heroUid])
  // An elimination that is still being announced is cut off, so that two announcements don't talk
  // over each other. The new ids are kept because BATTLE_USER_GAME_OVER stops them in turn.
  SoundMgr.instance.stopMulEffect(gym.knockOutSoundList)
  gym.manDownSoundList = playHeroAnnouncement(hero, SoundEnum.ManDown)
}

export const heroPushes: PushHandlers = {
  // The push may carry just some of the fields; those that are missing leave the hero's values as
  // they are.
  BATTLE_ATTRIBS_UPDATE(gym, { heroUid, runningState, runState, moveSpeed, runSpeed, hp }) {
    const hero = gym.hero(heroUid)
    if (!hero) return
    // `runningState` can only switch running on. `runState` comes second and wins: with
    // `runningState` 1 and `runState` 0 the hero ends up not running.
    if (runningState === 1) hero.isRunning = true
    if (runState !== undefined) hero.isRunning = runState === 1
    // With `??` a speed of 0 is taken over, and only a missing one keeps the old value.
    hero.moveSpeed = moveSpeed ?? hero.moveSpeed
    hero.runSpeed = runSpeed ?? hero.runSpeed
    // Unchanged health stops here, so a repeated 0 doesn't announce the same knockdown again.
    if (hp === undefined || hp === hero.hp) return
    hero.hp = hp
    if (hp === 0 && !hero.isOver) onKnockedDown(gym, hero)
  },

  BATTLE_USER_ATTRIB_UPDATE(gym, { userID, fiveElemId }) {
    const hero = gym.heroOfUser(userID)
    // A missing or zero element keeps the one already known.
    if (hero && fiveElemId) hero.fiveElements = fiveElemId
  },

  BATTLE_ADD_STATUS(gym, { targetUid, heroUid, statusId }) {
    const [target, giver, row] = [gym.hero(targetUid), gym.hero(heroUid), statusRow(statusId)]
    if (!target || !row) return
    target.addStatus(statusId)
    const prefix = giver === target ? getHeroTitle(target) : `${getHeroTitle(giver)}对${getHeroTitle(target)}`
    handleTrainingBrocast(row.tipsInGymWhenAdd, { prefix }, [targetUid, heroUid])
    if (row.effectInGym) sendGymNote('ADD_STATUS_EFFECT', { heroUid: targetUid, resName: row.effectInGym })
    // One sound is kept for each status. Adding the status again must not start another, because
    // BATTLE_CLEAR_STATUS can stop only the one in the map.
    if (row.soundInGym && !target.statusSounds.has(statusId)) target.statusSounds.set(statusId, playSound(row.soundInGym))
    // Worked out from the whole list, so this has to follow `addStatus`. A harmless new status
    // doesn't release a hero whom an older one still holds.
    target.isForbidMove = [...target.statusList].some(forbidsMoving)
  },

  BATTLE_CLEAR_STATUS(gym, { heroUid, statusId }) {
    const [holder, row] = [gym.hero(heroUid), statusRow(statusId)]
    if (!holder || !row) return
    holder.removeStatus(statusId)
    handleTrainingBrocast(row.tipsInGymWhenRemove, { prefix: getHeroTitle(holder) }, [heroUid])
    if (row.effectInGym) sendGymNote('REMOVE_STATUS_EFFECT', { heroUid, resName: row.effectInGym })
    // Read from what is left after the removal: of two statuses that forbid moving, taking one
    // away still leaves the hero held.
    holder.isForbidMove = [...holder.statusList].some(forbidsMoving)
    endSound(holder.statusSounds, statusId)
  },

  BATTLE_BRO_REVIVE(gym, { heroUid }) {
    const hero = gym.hero(heroUid)
    if (!hero) return
    handleTrainingBrocast(commonCell('revive'), { prefix: getHeroTitle(hero) }, [heroUid])
    // Health is filled here without waiting for an attribute push. A later push with 0 then
    // differs from it and counts as a new knockdown.
    hero.hp = hero.maxHp
  },

  BATTLE_BRO_RESCUE_START(gym, { heroUid, targetHeroUid }) {
    const wording = { prefix: getHeroTitle(gym.hero(heroUid)), suffix: getHeroTitle(gym.hero(targetHeroUid)) }
    handleTrainingBrocast(commonCell('rescue'), wording, [heroUid, targetHeroUid])
    sendGymNote('TRAINING_RESCUE_START', targetHeroUid)
    // The gym has a single rescue sound, shared by all rescues. Both the cancel and the finish
    // push stop it.
    gym.rescueSound = replaySound(gym.rescueSound, SoundEnum.xunlianjiuren)
  },

  BATTLE_BRO_RESCUE_CANCEL(gym, { targetHeroUid }) {
    sendGymNote('TRAINING_RESCUE_END', targetHeroUid)
    gym.rescueSound?.stopAllEffect()
  },

  BATTLE_BRO_RESCUE_FINISH(gym, { heroUid, targetHeroUid }) {
    const [rescuer, rescued] = [gym.hero(heroUid), gym.hero(targetHeroUid)]
    const wording = { prefix: getHeroTitle(rescuer), suffix: getHeroTitle(rescued) + rescueFiveInfo(rescuer, rescued) }
    handleTrainingBrocast(commonCell('rescueFinish'), wording, [heroUid, targetHeroUid])
    sendGymNote('TRAINING_RESCUE_END', targetHeroUid)
    // The line and the note above go out even when one of the two is unknown, but the banner needs
    // both heroes.
    if (rescuer && rescued) gym.banners.reliveBrocast(rescuer, rescued)
    gym.rescueSound?.stopAllEffect()
  },

  BATTLE_USER_GAME_OVER(gym, { userID }) {
    const [hero, ghost] = [gym.heroOfUser(userID), gym.getGhost()]
    if (!hero) return
    // Set before the heroes are counted below, so the first elimination already reads `judge1` and
    // the second `judge2`.
    hero.isOver = true
    sendTrainingEvent(`${getHeroTitle(hero)}被淘汰`, [hero.heroUid])
    sendGymNote('HUMAN_OUT', hero)
    gym.banners.outBrocast(hero)
    const cell = commonCell(`judge${gym.heroList.filter(({ isOver }) => isOver).length}`)
    handleTrainingBrocast(cell, { prefix: getHeroTitle(ghost), args: [getHeroFiveProp(hero)] }, [hero.heroUid, ghost?.heroUid])
    // The hero's knockdown may still be sounding, and so may an earlier elimination. Both are
    // stopped before the new announcement replaces the stored ids.
    SoundMgr.instance.stopMulEffect([...gym.manDownSoundList, ...gym.knockOutSoundList])
    gym.knockOutSoundList = playHeroAnnouncement(hero, SoundEnum.Knockout)
  },

  BATTLE_EVALUATE(gym, { userID, score }) {
    const hero = gym.heroOfUser(userID)
    if (!hero) return
    // The push carries the change and not the total: 10 followed by 5 raises the score by 15.
    hero.score += score
    sendGymNote('HERO_SCORE_UPDATE', { hero, deltaScore: score })
  },
}
