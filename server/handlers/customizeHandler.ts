import { CustomizeType, CustomizeUseSubType, CustomizeUseType } from '#common/define/Enums'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { updateRole } from '#server/belongings'
import type { Player } from '#server/Player'
import { rows } from '#server/tables'

/** 0 is the choice of nothing. */
function mayUse(player: Player, type: CustomizeType, id: unknown): boolean {
  const entry = rows(CustomizeType[type] as keyof typeof CustomizeType).find((row) => row.id === id)
  return id === 0 || (!!entry && !!(entry.default || player.userInfo.haveCustomize[type]?.[Number(id)]))
}

/** What is in use has a shape of its own for each kind. */
function chosen(subType: CustomizeUseSubType | undefined, before: Body | undefined, { customizeID, customizeData, itemID, roleType }: Body): unknown {
  if (subType === CustomizeUseSubType.ITEM) return { ...before, [Number(itemID)]: customizeID }
  if (subType === CustomizeUseSubType.ROLE_TYPE) return { ...before, [Number(roleType)]: customizeData ?? customizeID }
  return customizeData ?? customizeID
}

export const WispwoldArea: Answers = {
  useCustomize(player, request, game) {
    const { customizeType, customizeID, customizeData, roleID } = request
    const kind = rows('customize').find(({ id }) => id === customizeType)
    const ids = customizeData ? Object.values(customizeData) : [customizeID]
    if (!kind || !ids.every((id) => mayUse(player, customizeType, id))) return refuse('尚未拥有该定制')
    const ofRole = kind.useType === CustomizeUseType.ROLE
    const owner = ofRole ? player.userInfo.roleData[Number(roleID)] : player.userInfo
    if (!owner) return refuse('尚未拥有该角色')
    const updata = chosen(kind.useSubType, owner.useCustomize?.[customizeType], request)
    const useCustomize = { ...owner.useCustomize, [customizeType]: updata }
    if (ofRole) return updateRole(player, owner.id, { useCustomize }, game)
    owner.useCustomize = useCustomize
    game.push(player, 'msgUpdateUseCustomize', { customizeType, updata })
  },
}
