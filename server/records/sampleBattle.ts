/** Ten seconds in the town: a human crosses the square, and the ghost comes after her. */
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { BattleScript, Push } from '#server/records/recordBattle'

/**
 * A third of `FRAMES_PER_FILE`, so by default the whole battle fits into one sub-file.
 */
const FRAMES = 294
/** Units in each frame. */
const STEP = 4

/**
 * `from` and `until` are frames. When the ghost sets out at 30, the human is at 516, and the gap
 * stays 316 until she stops. `until` has to be below `FRAMES`, because the last frame pushes
 * nothing but the settlement and a stop there would be lost.
 */
const walkers = [
  { uid: 1, userID: '9001', userName: '提灯的阿萤', roleType: RoleType.HUMAN, roleId: 101, skinId: 10101, x: 400, from: 1, until: 250 },
  { uid: 2, userID: '9002', userName: '夜巡人', roleType: RoleType.GHOST, roleId: 301, skinId: 30101, x: 200, from: 30, until: 290 },
]

type Walker = (typeof walkers)[number]

/**
 * Before `from` a walker stands at `x`, and after `until` at the end of the way, for the human 400
 * + 4 * 249 = 1396.
 */
function placeOf({ x, from, until }: Walker, frameId: number): { x: number; y: number } {
  return { x: x + STEP * (Math.min(Math.max(frameId, from), until) - from), y: 840 }
}

/**
 * One push starts the walk and names its target, another ends it; in the frames between there is
 * none.
 */
function movesOf(walker: Walker, frameId: number): Push[] {
  const { uid: heroUid, from, until } = walker
  const pos = placeOf(walker, frameId)
  if (frameId === from) return [[BattleServerRoute.BATTLE_BRO_START_MOVE, { heroUid, pos, rad: 0, target: placeOf(walker, until), speed: 1 }]]
  return frameId === until ? [[BattleServerRoute.BATTLE_BRO_STOP_MOVE, { heroUid, pos }]] : []
}

const users = walkers.map(({ userID, userName, roleType, roleId, skinId }) => ({ userID, userName, camp: roleType, roleType, roleId, useRoleInfo: { skinId } }))

export const sampleBattle: BattleScript = {
  frames: FRAMES,
  loadData: { usersInfo: users },
  battleData: (frameId) => ({
    mode: GameModeID.free,
    battleType: TypeDefine.BATTLE_TYPE_NORMAL,
    mapId: 1,
    userList: users,
    heroList: walkers.map((walker) => {
      const { uid, userID, roleType, roleId, skinId } = walker
      return { uid, userID, roleType, roleId, skinId, pos: placeOf(walker, frameId) }
    }),
  }),
  pushes: (frameId) => (frameId === FRAMES ? [[BattleServerRoute.BATTLE_SETTLEMENT, {}]] : walkers.flatMap((walker) => movesOf(walker, frameId))),
}
