// Texts and numbers here are stored on the players' devices: they stay as they are.

/** Stored values of the sound switches, then endings of the keys under which the volumes are stored. */
export enum MusicStute {
  OPEN_MUSIC = 'open_music',
  CLOSE_MUSIC = 'close_music',
  effectVolume = 'effectVolume',
  bgVolume = 'bgVolume',
}

export enum FrameRate {
  FRAME_30 = 'frame_30_test',
  FRAME_60 = 'frame_60_test',
}

export enum AntiAlias {
  LOW = 'antiAlias_low',
  HIGHT = 'antiAlias_height',
}

/** The sound of likes in a battle. */
export enum LikeSound {
  OPEN = 'open',
  CLOSE = 'close',
}

export enum RenderQuailty {
  LOW = 1,
  MID,
  HIght,
}

/** Positions of the camera slider. */
export enum cameraValue {
  near = 0,
  standard = 100,
}

/** Pages of the camera setting's controller: which of the two presets the slider stands on. */
export enum cameraState {
  empty,
  near,
  standard,
}

/** What a sound is played as; decides which volume it follows. */
export enum Sound {
  MUSIC = 1,
  EFFECT,
  AUDIO,
}
