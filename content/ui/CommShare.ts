/*
 * Builds a share sheet at the bottom of the screen, with a button for each entry of TARGETS.
 */
import { area, iconButton, panel, row, screen, text, uiPackage } from './kit/index'

const TARGETS = { btnQQ: ['chat', 'QQ'], btnQzone: ['star', '空间'], btnWx: ['service', '微信'], btnTl: ['friends', '朋友圈'] }

/**
 * The area inside the panel keeps taps there from reaching shpBg.
 */
const ShareUI = screen(
  {},
  area('shpBg', { at: 'fill' }),
  panel(
    { at: 'bottom', y: -40, w: 600, h: 204 },
    area('', { w: 600, h: 204 }),
    text('', '分享到', { style: 'heading', at: 'top', y: 22 }),
    row({ at: 'top', y: 80, gap: 56 }, ...Object.entries(TARGETS).map(([name, [sign, title]]) => iconButton(name, sign, title))),
  ),
)

uiPackage('CommShare', { ShareUI })
