/** The effects, stickers and sprays that a player has chosen, for himself and for his roles. */
import { CustomizeType } from '#common/define/Enums'
import type { Body } from '#server/answers'
import type { SeededRandom } from '#server/battle/SeededRandom'
import { isOwned, updateRole } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { rows } from '#server/tables'

/** Their choices are slots, which may be empty. */
const IN_SLOTS = [CustomizeType.sticker, CustomizeType.sprayPaint]

function entriesOf(type: CustomizeType): readonly Body[] {
  return rows(CustomizeType[type] as keyof typeof CustomizeType)
}

/** The plain effect of the same kind, for the same item. Each side has its own for movement: 0 is that of whoever wears it. */
function plainOne(type: CustomizeType, id: number): number | undefined {
  if (type === CustomizeType.moveFx) return 0
  const entries = entriesOf(type)
  const subId = entries.find((entry) => entry.id === id)?.subId
  return entries.find((entry) => entry.default && entry.subId === subId)?.id
}

/** "Random use": of each kind that has it switched on, one of the player's effects for this battle. */
export function drawEffects({ userInfo: { haveCustomize, randomCustomize } }: Player, random: SeededRandom, game: Game): Body {
  const kinds = Object.entries(randomCustomize ?? {}).flatMap(([type, isOn]) => (isOn ? Number(type) : []))
  const ownedOf = (type: CustomizeType) => entriesOf(type).filter(({ id, default: isPlain }) => isPlain || isOwned(haveCustomize[type]?.[id], game))
  return Object.fromEntries(kinds.map((type) => [type, random.pick(ownedOf(type))?.id]))
}

/** What was owned for a time and has run out is no longer in use: a plain effect takes its place, and a slot becomes empty. It is no longer marked as new, either. */
export function endExpiredEffects(player: Player, game: Game): void {
  const { haveCustomize, roleData } = player.userInfo
  for (const [type, records] of Object.entries<Body>(haveCustomize)) {
    for (const [id, record] of Object.entries<Body>(records)) {
      if (!record.new || isOwned(record, game)) continue
      record.new = 0
      game.push(player, 'msgUpdateHaveCustomize', { customizeType: Number(type), customizeID: Number(id), updata: record })
    }
  }
  for (const owner of [player.userInfo, ...Object.values<Body>(roleData)]) {
    for (const [kind, choice] of Object.entries(owner.useCustomize ?? {})) {
      const type = Number(kind)
      const expired = Object.keys(haveCustomize[type] ?? {}).filter((id) => !isOwned(haveCustomize[type][id], game))
      if (expired.length === 0) continue
      const updata = expired.reduce((left, id) => replace(left, Number(id), IN_SLOTS.includes(type) ? undefined : plainOne(type, Number(id))), choice)
      if (JSON.stringify(updata) === JSON.stringify(choice)) continue
      const useCustomize = { ...owner.useCustomize, [type]: updata }
      if (owner !== player.userInfo) updateRole(player, owner.id, { useCustomize }, game)
      else {
        owner.useCustomize = useCustomize
        game.push(player, 'msgUpdateUseCustomize', { customizeType: type, updata })
      }
    }
  }
}

/** A choice is an id, or a record of choices by item, camp or slot. */
function replace(choice: unknown, id: number, other: number | undefined): unknown {
  if (typeof choice !== 'object' || !choice) return Number(choice) === id ? other : choice
  const changed = Object.entries(choice).map(([key, one]) => [key, replace(one, id, other)])
  return Object.fromEntries(changed.filter(([, one]) => one !== undefined))
}
