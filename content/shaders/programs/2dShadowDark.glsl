// For things that must stay visible in the dark: without light they are only darkened.
#include "light.glsl"

// Figures stand upright, so light at their feet counts for the head too. Otherwise the head of a figure below a wall would lie in the wall's shadow.
float shineAtFeet() {
  vec2 down = vec2(0., -0.07 * uResolution.y);
  return max(lightAt(vCanvas).a, max(lightAt(vCanvas + down).a, lightAt(vCanvas + 2. * down).a));
}

vec4 shade() {
  vec4 color = texture(picture, vUv) * vColor;
  vec3 veiled = mix(color.rgb, darkShadowColor.rgb * color.a, darkShadowColor.a);
  return vec4(mix(veiled, color.rgb, smoothstep(0., 0.4, shineAtFeet())), color.a);
}
