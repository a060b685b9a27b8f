/*
 * Promotes the character stories through the showcase layout: a headline, three rows on how to
 * read them and what it brings, a dim note and a button to go there.
 */
import { activityPage, mainButton } from './kit/activity'
import { ABOVE_BUTTON, showcase } from './kit/activityFamilies'
import { text, uiPackage } from './kit/index'

const MainUI = activityPage(
  {},
  ...showcase(
    { accent: 'violet', emblem: 'story', title: '灯下故事', sentence: '每盏灯，都有来历', seed: 32 },
    '角色故事连载中',
    [
      ['levelUp', '升级解锁', '角色等级越高，能读的篇章越多'],
      ['gift', '读完有礼', '从第二章起，每章都有奖励'],
      ['like', '由你决定', '为后续的情节投上一票'],
    ],
    text('', '从你常用的角色读起', { color: 'dim', ...ABOVE_BUTTON }),
    mainButton('btnGo', '去读故事'),
  ),
)

uiPackage('AuthorExposure', { MainUI })
