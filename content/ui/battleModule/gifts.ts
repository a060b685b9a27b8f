/** Gifts from the spectator room: the column of who got what, and the place of a gift's effect. */
import { hudText } from '../kit/hud'
import { bare, holder, row, steps } from '../kit/index'

const appear = steps({
  '': [
    [0, { alpha: 0 }],
    [0.3, { alpha: 1 }],
  ],
})

const GiftRecordItem = bare(
  220,
  36,
  { opaque: false, transitions: { t0: appear, reset: steps({ '': [[0, { alpha: 1 }]] }) } },
  row(
    { gap: 6, h: 36, live: true },
    hudText('tfSender', '', { color: 'accent' }),
    hudText('', '送给'),
    hudText('tfReceiver', '', { color: 'accent' }),
    holder('iconBox', 48, 48, { scale: 0.7, pivot: [0.5, 0.5] }),
    hudText('tfNum'),
  ),
)

export const items = { BattleGiftFxUI: holder('', 1280, 720), BattleGiftRecordUI: holder('', 220, 36), GiftRecordItem }
