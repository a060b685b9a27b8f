// The ground and what stands on it: as bright as the light that arrives.
#include "light.glsl"

vec4 shade() {
  vec3 light = lightAt(vCanvas).rgb;
  if (useHighShadow > 0.5) {
    for (int i = 0; i < 4; i++) light += lightAt(vCanvas + poissonDisk[i].xy).rgb;
    light /= 5.;
  }
  return litBy(texture(picture, vUv) * vColor, light);
}
