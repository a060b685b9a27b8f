/** The news of the version, which comes with every login. */
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'

/** The one that the gift-code page takes. It contains neither O nor 0, which the page's field doesn't take. */
export const GIFT_CODE = 'DENGHUI888'

/** It is shown for as long as the version is, so it tells nothing that ends. */
const NEWS = {
  title: '萤谷灯会，欢迎你来',
  imgRes: 'lanternFair',
  info: [
    '各位灯客，萤谷小镇的灯都点起来了。',
    '一、石兰、银钩来到小镇，前往“商店”就能结识她们。',
    '二、救援和淘汰周榜每周揭晓，名次越高铜钱越多。',
    `三、在“兑换码”页输入 [color=#B9382A]${GIFT_CODE}[/color]，可领取一份见面礼。`,
  ].join('\n'),
}

type News = typeof NEWS & { isRead: number }

/** What is kept: whether the player has read it, and another text, if he was shown one. The plain guest begins without an announcement. */
const keptOf = (player: Player) => player.part<Partial<News>>('announcement', () => ({ isRead: Number(player.kind === 'plain') }))

/** `changes`: another text, or that it was read. */
export function announceVersion(player: Player, game: Game, changes: Partial<News> = {}): void {
  game.push(player, 'msgVersion', { ...NEWS, ...Object.assign(keptOf(player), changes) })
}
