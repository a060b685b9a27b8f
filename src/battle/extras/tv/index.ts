/** The additions for spectators. Their panel is created by the HUD. Its classes register themselves when they are imported here. */
import '#battle/extras/tv/RecordControlBar'
import '#battle/extras/tv/TvAudienceUI'

export function install(): void {}
