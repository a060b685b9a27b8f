// What must never be lost in the dark: without light it is only veiled.
#include "light.glsl"

vec4 shade() {
  vec4 color = texture(picture, vUv) * vColor;
  vec3 veiled = mix(color.rgb, darkShadowColor.rgb * color.a, darkShadowColor.a);
  return vec4(mix(veiled, color.rgb, smoothstep(0., 0.4, lightAt(vCanvas).a)), color.a);
}
