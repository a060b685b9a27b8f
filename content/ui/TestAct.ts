/*
 * Declares an activity page that offers two packs side by side, both built by one function and
 * told apart by name and camp. Their reward lists name ItemBox as the cell, so that key must stay
 * in the package.
 */
import { activityPage, BELOW, below, priceButton } from './kit/activity'
import { banner, bare, icon, panel, text, theme, uiPackage, use } from './kit/index'
import { cellHolder, namedReward, namedRewards } from './kit/offers'

/** Five fit beside one another. */
const CELL = 80

/**
 * The price button and the sold-out words share the foot of the card, and stateC shows one or the
 * other. Margins are even: the rewards leave 15 on both sides of 510, the button 145.
 */
const pack = (name: string, camp: 'human' | 'ghost') =>
  bare(
    510,
    BELOW.h,
    { cut: { x: 'even', y: 'even' }, controllers: { stateC: ['open', 'soldOut'] } },
    panel({ at: 'fill' }),
    icon(camp, 40, theme.camp[camp], { x: 32, y: 24 }),
    text('', name, { style: 'heading', x: 84, y: 26 }),
    namedRewards('itemList', 'ItemBox', CELL, { x: 15, y: 130, w: 480 }),
    priceButton('btnBuy', 'emoney', { x: 145, y: 312, w: 220, show: { stateC: 'open' } }),
    text('', '已售罄', { style: 'heading', color: 'dim', y: 326, w: 510, align: 'center', show: { stateC: 'soldOut' } }),
  )

const HumanCom = pack('五行进阶礼包', 'human')
const GhostCom = pack('审判进阶礼包', 'ghost')

/**
 * The second pack starts at 526, which is the first one's width of 510 plus a gap of 16.
 */
const uiSkin = activityPage(
  { cut: { y: 480 } },
  banner({ accent: 'violet', emblem: 'equip', title: '进阶礼包', sentence: '备好装备，再去夜里闯一闯', seed: 42 }),
  below(use('humanCom', HumanCom), use('ghostCom', GhostCom, { x: 526 })),
)

uiPackage('TestAct', {
  uiSkin,
  HumanCom,
  GhostCom,
  ItemBox: namedReward(cellHolder('box', CELL, 0.63, { x: 8 }), CELL, { count: 'txtAmount', name: 'txtName', optional: true }),
})
