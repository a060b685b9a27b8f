/*
 * Builds the window that demonstrates skills: a column of skill buttons, a film area and a
 * description below. The film's holder and the cover button btnPlayMovie share the rectangle FILM,
 * so both change together.
 */
import { bare, glow, group, holder, icon, list, page, part, rich, ring, roundSlot, screen, screenHead, uiPackage, well } from './kit/index'

/** It lies above all that is drawn, so it begins below the messages. */
const FILM = { x: 160, w: 768, h: 432 }

/**
 * The ring is as large as the button and appears only while the radio button is selected, around
 * the slot of 72.
 */
const skillBtn = bare(
  84,
  84,
  { as: 'radio' },
  roundSlot(72, { at: 'center' }),
  holder('iconContainer', 52, 52, { at: 'center', scale: 0.84, pivot: [0.5, 0.5] }),
  ring(84, { show: { button: 'selected' } }),
)

/**
 * Page some of film shows the play sign, page none the large skill icon instead. The ground of
 * 1280 × 720 is scaled by 768 / 1280 = 0.6, which gives exactly 768 × 432; another shape of FILM
 * would leave a gap or be cut. The lower well ends at 432 + 20 + 104 = 556, level with the skill
 * list.
 */
const VideoWindow = screen(
  {},
  page(),
  ...screenHead('closeBtn', 'play', '技能演示'),
  group(
    '',
    { at: 'center', y: 62, w: 976, h: 556 },
    list('skillList', 'skillBtn', { x: 48, w: 84, h: 556, gap: 12 }),
    well({ ...FILM, x: FILM.x - 4, y: -4, w: FILM.w + 8, h: FILM.h + 8 }),
    holder('skillMovieBox', FILM.w, FILM.h, { x: FILM.x }),
    part(
      'btnPlayMovie',
      { ...FILM, as: 'button', clip: true, controllers: { film: ['none', 'some'] } },
      holder('bg', 1280, 720, { scale: FILM.w / 1280 }),
      holder('roleImg', 320, 268, { x: 40, y: 134 }),
      roundSlot(112, { at: 'center', show: { film: 'some' } }),
      icon('play', 60, undefined, { at: 'center', x: 4, show: { film: 'some' } }),
      part(
        'skillImg',
        { at: 'center', x: 130, w: 200, h: 200, opaque: false, touch: false, optional: true, show: { film: 'none' } },
        glow(320, { at: 'center' }),
        roundSlot(200),
        holder('box', 52, 52, { at: 'center', scale: 2.3, pivot: [0.5, 0.5] }),
      ),
    ),
    well({ x: FILM.x - 4, y: FILM.h + 20, w: FILM.w + 8, h: 104 }, rich('txtSkillDesc', '', { x: 24, y: 16, w: FILM.w - 40, h: 76, shrink: true })),
  ),
)

// skillBtn is registered because skillList asks for its rows by that name.
uiPackage('RoleSkillVideo', { VideoWindow, skillBtn })
