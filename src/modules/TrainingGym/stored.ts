import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { TrainingGymDefine } from '#modules/TrainingGym/gameLogic/TrainingGymDefine'

/** A mark in the local storage of this device. */
function mark(key: () => string) {
  return {
    isSet: () => Boolean(LocalStorageMgr.instance.getLocalStorage(key())),
    set: () => LocalStorageMgr.instance.setLocalStorage(key(), '1'),
  }
}

export const rulesShown = mark(() => TrainingGymDefine.FST_OPEN_TRAINING_GYM + GlobalValue.userInfo.userID)
export const exitTipShown = mark(() => 'EXITABLE_TIPS_SHOWN')
export const exitsWithoutAsking = mark(() => 'NOMORE_TIPS_EXIT_CONFIRM')
