import { SoundEnum } from '#common/define/SoundEnum'
import { sample } from '../sample'

export default sample('music', [{ id: String(SoundEnum.Lobby_BGM), url: 'town' }])
