import { announceVersion } from '#server/announcement'
import type { Answers } from '#server/answers'
import { forManagers } from '#server/managers/forManagers'

export const WispwoldArea: Answers = {
  /** The announcement counts as unread again. */
  setVersion: forManagers((player, _request, game) => announceVersion(player, game, { isRead: 0 })),
}
