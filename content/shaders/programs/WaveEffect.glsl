// Water: the picture wobbles by a texel or two, and waves run over it.
vec4 shade() {
  vec2 texels = vec2(textureSize(picture, 0));
  vec2 at = vUv * texels;
  vec2 wave = sin(vec2(at.y * 0.21 + uTime * 2.4, at.x * 0.13 + at.y * 0.05 + uTime * 1.7));
  vec4 color = texture(picture, vUv + 1.5 * wave / texels) * vColor;
  vec3 light = readTarget(shadowMap, vCanvas / screenSize * shadowMapScale).rgb;
  return vec4(color.rgb * light * (0.92 + 0.08 * wave.x * wave.y), color.a);
}
