import { PRIVILEGE } from '#common/define/Enums'
import type { Answer } from '#server/answers'
import { refuse } from '#server/answers'

export function forManagers(answer: Answer): Answer {
  return (player, request, game) => (player.userInfo.privilege >= PRIVILEGE.G_MANAGE ? answer(player, request, game) : refuse('没有管理员权限'))
}

/** The tools share a few routes; `methods` in the request names the one that is meant. */
export function byMethod(methods: Record<string, Answer>): Answer {
  return forManagers((player, request, game) => {
    const { methods: name = '' } = request
    return Object.hasOwn(methods, name) ? methods[name](player, request, game) : refuse('没有这条指令')
  })
}
