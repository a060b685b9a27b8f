/*
 * Registers a page of star gifts, built wholly by the shared family function.
 */
import { starGiftItems } from './kit/activityFamilies'
import { uiPackage } from './kit/index'

uiPackage(
  'Activity35',
  starGiftItems('云起贺礼', 10, { x: -3, y: 0, scale: 0.45, hasStep: false }, { accent: 'moon', emblem: 'star', sentence: '每一颗星，都是一盏灯', seed: 35 }),
)
