/*
 * Registers an event's package, which a shared builder makes from its title and looks.
 */
import { starGiftItems } from './kit/activityFamilies'
import { uiPackage } from './kit/index'

uiPackage(
  'Activity11',
  starGiftItems('青铜贺礼', 15, { x: -38, y: -37, scale: 0.7, hasStep: true }, { accent: 'ember', emblem: 'star', sentence: '星越多，路越亮', seed: 11 }),
)
