import type { Answers } from '#server/answers'

export const WispwoldArea: Answers = {
  roleStory(player, _request, game) {
    game.push(player, 'MSG_ROLE_STORY', { roleStoryAwards: {}, roleStoryVoteAwards: {} })
  },
}
