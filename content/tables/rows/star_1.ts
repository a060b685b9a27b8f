/*
 * Builds the `star_1` rows by passing seven grade names to `ladder`.
 */
import { ladder } from '../ladder'
import { sample } from '../sample'

export default sample('star_1', ladder(['青铜', '白银', '黄金', '翡翠', '琉璃', '紫晶', '长明王者'], 5))
