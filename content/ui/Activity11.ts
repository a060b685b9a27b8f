import { mapUnlockItems } from './kit/activityFamilies'
import { uiPackage } from './kit/index'

uiPackage('Activity11', mapUnlockItems('工厂', 15, { accent: 'ember', emblem: 'repair', sentence: '齿轮转起来，灯也别灭', seed: 11 }))
