/** Pushes about boxes. Only coffers are shown. The pushes name them by `boxId` or by `boxUid`, which is the same id. */
import { battleTimeOf } from '#common/BattleTime'
import { SoundEnum } from '#common/define/SoundEnum'
import { commonCell, getCofferBoxName, getHeroTitle, handleTrainingBrocast, sendTrainingEvent } from '#modules/TrainingGym/gameLogic/commentary'
import type { PushHandlers } from '#modules/TrainingGym/gameLogic/pushes/PushHandlers'
import { REFUSED } from '#modules/TrainingGym/gameLogic/pushes/PushHandlers'
import { playSound, replaySound } from '#modules/TrainingGym/gameLogic/sounds'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'

/**
 * Each handler looks its coffer up first and does nothing when the id is unknown. An opening
 * begins in BATTLE_BRO_OPEN_BOX and ends in either the FINISH or the CANCEL push; both must call
 * endOpening and take the user out of `quietOpeners`.
 */
export const cofferPushes: PushHandlers = {
  BATTLE_BRO_OPEN_BOX(gym, { userID, boxId }) {
    const [opener, coffer] = [gym.heroOfUser(userID), gym.coffer(boxId)]
    if (!coffer) return
    // The coffer keeps its audio item, so opening it again replays that item instead of creating a
    // second one.
    coffer.sound = replaySound(coffer.sound, SoundEnum.KaiXuanGuan)
    coffer.isOpening = true
    sendTrainingEvent(`${getHeroTitle(opener)}正在开启${getCofferBoxName(coffer.color)}`, [opener?.heroUid])
    sendGymNote('OPEN_COFFER_START', { color: coffer.color, heroUid: opener?.heroUid })
    // An unknown opener ends here too. Past this line he exists, and his element equals the
    // coffer's colour.
    if (!gym.isGhostTraining || opener?.fiveElements !== coffer.color) return
    // `add` returns the set itself, so `size` already includes this opener. A user who starts
    // twice is counted once.
    sendTrainingEvent(`有${gym.quietOpeners.add(opener.userID).size}人在悄悄开启同属性玄关`)
  },

  BATTLE_OPEN_BOX_SPEED(gym, { boxId, progress, speed }) {
    const coffer = gym.coffer(boxId)
    if (!coffer) return
    coffer.openSpeed = speed
    coffer.openProgress = progress
  },

  BATTLE_BRO_OPEN_BOX_FINISH(gym, { userID, boxId }) {
    const [opener, coffer] = [gym.heroOfUser(userID), gym.coffer(boxId)]
    if (!coffer) return
    coffer.openTimes++
    // Raised before the key is built, so a hero's first box reads `openCoffer1`. Without a known
    // opener only the coffer's own count rises.
    if (opener) handleTrainingBrocast(commonCell(`openCoffer${++opener.openSafeBoxCnt}`), { prefix: getHeroTitle(opener) }, [opener.heroUid])
    sendGymNote('TRAINING_UPDATE_COFFER_BOX')
    gym.banners.cofferBoxOpen1(opener, coffer)
    if (coffer.isFull) {
      // Turns a count into an index from zero: a count of 1 gives 0.
      coffer.openIndex = gym.getOpenBox3Cnt() - 1
      gym.banners.cofferBoxOpen3(coffer.color)
    }
    sendGymNote('OPEN_COFFER_FINISH', coffer.color)
    coffer.endOpening()
    // A Set doesn't match the number 7 with the string '7', hence the conversion.
    gym.quietOpeners.delete(String(userID))
    playSound(coffer.isFull ? SoundEnum.KaiXuanGuan_3Ci : SoundEnum.KaiXuanGuan_1Ci)
  },

  BATTLE_BRO_CANCEL_OPEN_BOX(gym, { userID, boxId }) {
    const coffer = gym.coffer(boxId)
    if (!coffer) return
    coffer.endOpening()
    sendGymNote('OPEN_COFFER_CANCEL', coffer.color)
    gym.quietOpeners.delete(String(userID))
  },

  BATTLE_BRO_UPDATE_BOX(gym, { code, boxUid, pos }) {
    const coffer = gym.coffer(boxUid)
    // A refused push, or one without a position, leaves the coffer where it was.
    if (coffer && pos && code !== REFUSED) coffer.pos = pos
  },

  BATTLE_EFFECT_BROKEN_ARRAY_BLOCK(gym, { boxUid, blockEndTime }) {
    const coffer = gym.coffer(boxUid)
    if (!coffer) return
    sendGymNote('COFFER_BLOCK', coffer.color)
    coffer.blockEndTime = battleTimeOf(blockEndTime)
    sendTrainingEvent(`${getCofferBoxName(coffer.color)}被封锁`)
  },
}
