import { ladder } from '../ladder'
import { sample } from '../sample'

export default sample('star_2', ladder(['云起', '青铜', '白银', '黄金', '玄玉', '明珠', '一代宗师'], 5))
