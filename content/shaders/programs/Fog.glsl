// Fog that is thickest where lamps shine into it.
#include "light.glsl"

vec4 shade() {
  vec4 fog = texture(picture, vUv) * vColor * vec4(mainColor.rgb, 1.) * mainColor.a * fogAlpha;
  return litBy(fog, vec3(mix(0.7, 1., lightAt(vCanvas).a)));
}
