/** The news of the version, which comes with every login. */
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

/** The one that the gift-code page takes. It contains neither O nor 0, which the page's field doesn't take. */
export const GIFT_CODE = 'DENGHUI888'

const NEWS = {
  title: '萤谷灯会，今夜开幕',
  imgRes: 'lanternFair',
  info: [
    '各位灯客，萤谷小镇的灯都点起来了。',
    '一、石兰、银钩来到小镇，前往“特惠”可以提前结识她们（角色达到5级后开放）。',
    '二、冲星大赛开赛，五行者与审判者各设榜单，名次越高朱玉越多（角色达到5级后开放）。',
    `灯会期间在“兑换码”页输入 [color=#B9382A]${GIFT_CODE}[/color]，可领取一份见面礼。`,
  ].join('\n'),
}

/** The plain guest begins without an announcement. */
const newsOf = (player: Player) => player.part('announcement', () => ({ ...NEWS, isRead: Number(player.kind === 'plain') }))

/** `changes`: another text, or that it was read. */
export function announceVersion(player: Player, game: Game, changes: Partial<ReturnType<typeof newsOf>> = {}): void {
  game.push(player, 'msgVersion', Object.assign(newsOf(player), changes))
}
