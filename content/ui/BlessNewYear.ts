/*
 * Builds the New Year blessing activity: three steps to follow, a copy button, a progress figure
 * and the red packet to claim.
 */
import { activityPage, doneText, mainButton, testerButtons } from './kit/activity'
import { showcase } from './kit/activityFamilies'
import { button, text, uiPackage } from './kit/index'

/**
 * `hasGetC` puts the done text in place of the claim button: page 0 still offers it, page 1 shows
 * it as taken.
 */
const MainUI = activityPage(
  { controllers: { hasGetC: 2 } },
  ...showcase(
    { accent: 'ember', emblem: 'luck', title: '新春祝福', sentence: '道一声新年好，领一个红包', seed: 43 },
    '把祝福送给好友',
    [
      ['edit', '复制祝福', '“新年快乐”'],
      ['chat', '私聊发给好友', '每位好友计一次'],
      ['luck', '领取红包', '大年初一起，送满即可领取'],
    ],
    button('btnCopyWord', '复制', { x: 436, y: 94, w: 128 }),
    text('txtProgress', '', { style: 'number', color: 'accent', x: 404, y: 222, w: 160, align: 'right' }),
    mainButton('btnGetRed', '领取红包', { show: { hasGetC: 0 } }),
    doneText('已领取', { show: { hasGetC: 1 } }),
  ),
  testerButtons({ btnReset: '重置' }, { x: 16, y: 536 }),
)

uiPackage('BlessNewYear', { MainUI })
