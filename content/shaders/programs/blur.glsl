float bell(float pixels, float deviation) {
  return exp(-pixels * pixels / (2. * deviation * deviation));
}

// Each sample lies between two pixels and so reads both.
vec4 blurAlong(vec2 axis) {
  vec4 sum = texture(picture, vUv);
  float weights = 1.;
  for (float pixels = 1.5; pixels < 18.; pixels += 2.) {
    float weight = 2. * bell(pixels, 6.5);
    vec2 away = axis * pixels / size;
    sum += weight * (texture(picture, vUv - away) + texture(picture, vUv + away));
    weights += 2. * weight;
  }
  return sum / weights * vColor;
}
