/*
 * Wraps the single row `commonTips` in a list, as `sample` is given rows in lists.
 */
import { commonTips } from '../gymCommentary'
import { sample } from '../sample'

export default sample('gymCommTips', [commonTips])
