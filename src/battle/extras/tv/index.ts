/** What only a spectator has. The HUD makes the panel when the battle starts; its classes enter themselves here. */
import '#battle/extras/tv/RecordControlBar'
import '#battle/extras/tv/TvAudienceUI'

export function install(): void {}
