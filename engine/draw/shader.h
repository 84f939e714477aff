// The only shader, in three forms. With kOnlyPictures before the second part it is as short as most of a frame
// allows; with kOutlinePictures it looks around each pixel of a picture for an outline, which is slow and seldom
// needed. Looks lie in a texture, seven texels each and kLooksPerLine in a line, so that drawables of different
// looks can be drawn together.
#pragma once

// Holds the GLSL source as strings to be joined: the version line, then one define or none, then
// the vertex or the fragment part. The vertex part reads the look that a vertex names by its row,
// and hands it on unchanged over the quad, with the place in untransformed units so that clip,
// hole and fade can be compared with it. The fragment part discards what lies outside the clip and
// colours by kind, then applies circle, highlight, grey, hole and fade in this order. The short
// form stops after clip and tint.
constexpr int kTexelsPerLook = 7;
constexpr int kLooksPerLine = 128;

// GLSL ES wants the version before anything else, so this comes ahead of the defines too.
constexpr const char* kVersion = "#version 300 es\n";
// This form knows the clip and the tint, including the tint from the look. Every kind other than a
// picture becomes a plain tinted quad, so letters, rings, soft lines and looks with any effect
// need one of the longer forms.
constexpr const char* kOnlyPictures = "#define ONLY_PICTURES\n";
// Adds eight samples per pixel, 45 degrees apart on a circle as wide as the outline, and lays the
// strongest alpha beneath the picture. It changes nothing together with kOnlyPictures, whose main
// never calls picture().
constexpr const char* kOutlinePictures = "#define OUTLINE_PICTURES\n";

// The flat outputs are taken from a single vertex of each triangle, so all vertices of a quad must
// carry the same lookRow and kind. Tints arrive with colour and alpha apart; the fragment shader
// multiplies them. The view maps its own edges to -1 and 1: with middle 100 and size 200, x = 200
// gives (200 - 100) * 2 / 200 = 1.
constexpr const char* kVertexShader = R"(
precision highp float;
precision highp int;
layout(location = 0) in vec2 at;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 tint;
layout(location = 3) in vec2 across;
layout(location = 4) in uint lookRow;
layout(location = 5) in uint kind;
uniform vec4 view;  // its middle, and 2 / its size
uniform highp sampler2D looks;
out vec2 vAt;
out vec2 vUv;
out vec2 vAcross;
out vec4 vTint;
flat out int vKind;
flat out vec4 vClip;
flat out vec4 vOutline;
flat out vec4 vHighlight;
flat out vec4 vEffects;  // grey, circle, outline width, the hole's form: 1 is round, 2 a mask
flat out vec4 vHole;
flat out vec4 vFade;  // low and high edge, width, axis

vec4 look(int texel) {
  int row = int(lookRow);
  return texelFetch(looks, ivec2(row % 128 * 7 + texel, row / 128), 0);
}

void main() {
  vAt = at;
  vUv = uv;
  vAcross = across;
  vKind = int(kind);
  vClip = look(0);
  vTint = tint * look(1);
  vOutline = look(2);
  vHighlight = look(3);
  vEffects = look(4);
  vHole = look(5);
  vFade = look(6);
  gl_Position = vec4((at - view.xy) * view.zw, 0.0, 1.0);
}
)";

// Colours are multiplied by their alpha everywhere in here.
constexpr const char* kFragmentShader = R"(
precision highp float;
precision highp int;
in vec2 vAt;
in vec2 vUv;
in vec2 vAcross;
in vec4 vTint;
flat in int vKind;
flat in vec4 vClip;
flat in vec4 vOutline;
flat in vec4 vHighlight;
flat in vec4 vEffects;
flat in vec4 vHole;
flat in vec4 vFade;
uniform sampler2D colors;
uniform sampler2D letters;
uniform float pixelsPerUnit;
out vec4 result;

const int kPicture = 1;
const int kLetter = 2;
const int kLetterShadow = 3;
const int kRing = 4;
const int kLine = 5;
const float kReach = 8.0;  // of the letters' distances, in texels

vec4 over(vec4 top, vec4 below) { return top + below * (1.0 - top.a); }

// How much of the pixel lies inside an ellipse around the middle, for a point from -1 to 1.
float inEllipse(vec2 p, float radius, float pixel) { return clamp((radius - length(p)) / pixel + 0.5, 0.0, 1.0); }

vec4 letter(float distance, float texelsPerPixel, float outline) {
  float scale = 1.0 / max(texelsPerPixel, 0.0001);
  float inside = (distance - 128.0 / 255.0) * 255.0 / 127.0 * kReach * scale;
  float body = clamp(inside + 0.5, 0.0, 1.0);
  float width = min(outline, (kReach - 0.75) * scale);
  float line = outline > 0.0 ? clamp(inside + width + 0.5, 0.0, 1.0) : 0.0;
  if (vKind == kLetterShadow) return vec4(vTint.rgb, 1.0) * vTint.a * max(body, line);
  return over(vec4(vTint.rgb, 1.0) * body, vec4(vOutline.rgb, 1.0) * vOutline.a * line) * vTint.a;
}

vec4 picture(vec4 color, vec2 right, vec2 up, float outline) {
  vec4 body = color * vec4(vTint.rgb, 1.0);
#ifdef OUTLINE_PICTURES
  if (outline > 0.0) {
    float around = 0.0;
    for (int i = 0; i < 8; ++i) {
      float angle = float(i) * 0.785398;
      vec2 to = vUv + (right * cos(angle) + up * sin(angle)) * outline;
      around = max(around, textureLod(colors, to, 0.0).a);
    }
    body = over(body, vec4(vOutline.rgb, 1.0) * vOutline.a * around);
  }
#endif
  return body * vTint.a;
}

#ifdef ONLY_PICTURES
void main() {
  vec4 color = texture(colors, vUv);
  if (any(lessThan(vAt, vClip.xy)) || any(greaterThanEqual(vAt, vClip.zw))) discard;
  if (vKind != kPicture) color = vec4(1.0);
  result = color * vec4(vTint.rgb, 1.0) * vTint.a;
}
#else
void main() {
  // What needs the neighbouring pixels comes first, for all kinds.
  vec2 right = dFdx(vUv);
  vec2 up = dFdy(vUv);
  vec2 acrossPixel = vec2(length(vec2(dFdx(vAcross.x), dFdy(vAcross.x))), length(vec2(dFdx(vAcross.y), dFdy(vAcross.y))));
  vec2 fromMiddle = vAcross * 2.0 - 1.0;
  float radiusPixel = max(length(vec2(dFdx(length(fromMiddle)), dFdy(length(fromMiddle)))), 0.0001);
  vec4 color = texture(colors, vUv);
  float distance = texture(letters, vUv).r;
  if (any(lessThan(vAt, vClip.xy)) || any(greaterThanEqual(vAt, vClip.zw))) discard;

  float outline = vEffects.z * pixelsPerUnit;
  if (vKind == kPicture) {
    color = picture(color, right, up, outline);
  } else if (vKind == kLetter || vKind == kLetterShadow) {
    float texelsPerPixel = length(right * vec2(textureSize(letters, 0)));
    color = letter(distance, texelsPerPixel, outline);
  } else {
    color = vec4(vTint.rgb, 1.0) * vTint.a;
    if (vKind == kRing) {
      color *= inEllipse(fromMiddle, 1.0, radiusPixel);
      if (vUv.x > 0.0) color *= 1.0 - inEllipse(fromMiddle, vUv.x, radiusPixel);
    } else if (vKind == kLine) {
      vec2 inside = min(vAcross, 1.0 - vAcross) / max(acrossPixel, vec2(0.00001));
      color *= clamp(inside.x, 0.0, 1.0) * clamp(inside.y, 0.0, 1.0);
    }
  }

  if (vEffects.y > 0.0) color *= inEllipse(fromMiddle, 1.0, radiusPixel);
  color.rgb = mix(color.rgb, vHighlight.rgb * color.a, vHighlight.a);
  color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), vEffects.x);
  if (vEffects.w > 1.0) {
    color *= textureLod(letters, vHole.xy + fromMiddle * vec2(vHole.z, -vHole.w), 0.0).a;
  } else if (vHole.z > 0.0 && vHole.w > 0.0) {
    vec2 p = abs(vAt - vHole.xy) / vHole.zw;
    float outside = vEffects.w > 0.0 ? length(p) : max(p.x, p.y);
    color *= clamp((outside - 1.0) * min(vHole.z, vHole.w) * pixelsPerUnit + 0.5, 0.0, 1.0);
  }
  if (vFade.z > 0.0) {
    float at = vFade.w > 0.0 ? vAt.y : vAt.x;
    color *= clamp(min(at - vFade.x, vFade.y - at) / vFade.z, 0.0, 1.0);
  }
  result = color;
}
#endif
)";
