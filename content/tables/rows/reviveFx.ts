import { earned, entryLinks, plain } from '../customizations'
import { sample } from '../sample'

export default sample('reviveFx', [plain(1, '重燃'), earned('reviveFx')], entryLinks)
