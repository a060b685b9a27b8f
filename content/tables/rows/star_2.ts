import { ladder } from '../ladder'
import { sample } from '../sample'

export default sample('star_2', ladder(['初来乍到', '崭露头角', '略有小成', '驾轻就熟', '炉火纯青', '出神入化', '一代宗师'], 5))
