/*
 * Lists the reasons for which a player can be reported, each with a short explanation.
 */
import { ComplainType } from '#common/define/Enums'
import { sample } from '../sample'

const { IN_BATTLE, NOT_IN_BATTLE } = ComplainType

/**
 * Reasons 3 and 4 are for outside a battle, 7 and 8 for inside; the others leave `type` empty.
 */
export default sample('tipOff', [
  { id: 1, reason: '言语辱骂', tips: '谩骂、嘲讽或骚扰他人' },
  { id: 2, reason: '广告刷屏', tips: '发布广告，或反复刷屏' },
  { id: 3, type: NOT_IN_BATTLE, reason: '昵称头像违规', tips: '昵称、头像或签名不当' },
  { id: 4, type: NOT_IN_BATTLE, reason: '欺诈行为', tips: '骗取账号或财物' },
  { id: 5, reason: '消极比赛', tips: '挂机，或故意不救队友' },
  { id: 6, reason: '使用外挂', tips: '加速、透视或利用漏洞' },
  { id: 7, type: IN_BATTLE, reason: '串通对手', tips: '向对手透露队友位置' },
  { id: 8, type: IN_BATTLE, reason: '恶意捣乱', tips: '故意堵门或丢弃钥匙' },
])
