// For things that can only be seen where a lamp shines on them.
#include "light.glsl"

vec4 shade() {
  vec4 light = lightAt(vCanvas);
  return litBy(texture(picture, vUv) * vColor, mix(light.rgb, vec3(1.), smoothstep(0.1, 0.7, light.a))) * smoothstep(0., 0.2, light.a);
}
