// For the ground and things on it: as bright as the light that falls on them.
#include "light.glsl"

// Parts of the picture in the full red and yellow of a flame shine by themselves: windows and paper lanterns.
float flame(vec4 color) {
  return smoothstep(0.9, 0.98, color.r) * (1. - smoothstep(0.6, 0.75, color.b));
}

vec4 shade() {
  vec3 light = lightAt(vCanvas).rgb;
  if (useHighShadow > 0.5) {
    for (int i = 0; i < 4; i++) light += lightAt(vCanvas + poissonDisk[i].xy).rgb;
    light /= 5.;
  }
  vec4 color = texture(picture, vUv) * vColor;
  return mix(bathedIn(color, light), color, 0.62 * flame(color));
}
