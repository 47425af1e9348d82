// The text of all shaders. What they compute is the look of the game: change it with pictures side by side.
#pragma once

namespace engine::gl::text {

// Sunlight, light from sky and ground, gloss, glow and haze. The pixel is tone(shade + light * share of sun that arrives).
inline constexpr char lighting[] = R"(
uniform vec3 eye, sun, sunLight, skyLight, groundLight, haze;
uniform vec2 hazeRange;  // where it begins, 1 / depth
vec3 tone(vec3 c) {  // from light to screen; half keeps the hue, half burns out to white
    float m = max(max(c.r, c.g), max(c.b, .001));
    return sqrt(mix(c * ((1. - exp(-1.35 * m)) / m), 1. - exp(-1.35 * c), .4));
}
void illuminate(vec3 albedo, float gloss, float glow, float open, vec3 normal, vec3 place, out vec3 shade, out vec3 light) {
    vec3 view = eye - place;
    float away = length(view);
    view /= away;
    float direct = clamp((dot(normal, sun) + .22) / 1.22, 0., 1.);
    direct *= direct * (1.6 - .6 * direct);
    float edge = 1. - max(dot(normal, view), 0.);
    edge *= edge;
    edge *= edge;
    float g = gloss * gloss;
    float shine = pow(max(dot(normal, normalize(view + sun)), 0.), 8. + 120. * g) * gloss * (.22 + 1.1 * g);
    vec3 around = albedo * mix(groundLight, skyLight, normal.y * .5 + .5) * mix(albedo * .55 + .08, vec3(1), open)
                + skyLight * edge * .30 * open * (.35 + .65 * max(normal.y + .4, 0.));
    shade = mix(around, albedo * 1.9, glow);
    light = (albedo * sunLight * direct + sunLight * shine) * (1. - glow);
    float t = clamp((away - hazeRange.x) * hazeRange.y, 0., 1.);
    t *= t;
    shade = mix(shade, haze, t);
    light *= 1. - t;
}
)";

// Places a corner: BENDS mixes two bones.
inline constexpr char placing[] = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;  // w: share of the second bone
layout(location = 2) in uvec4 kind;   // colour, light from around, two bones
layout(location = 3) in vec4 row0;    // one instance: its place, and its colours
layout(location = 4) in vec4 row1;
layout(location = 5) in vec4 row2;
layout(location = 6) in vec4 highlight;
layout(location = 7) in vec4 seat;
layout(location = 8) in vec4 tint;
uniform mat4 viewProjection;
#ifdef BENDS
uniform vec4 bones[96];
#endif
void bend(inout vec3 p, inout vec3 n) {
#ifdef BENDS
    int i = int(kind.z) * 3, j = int(kind.w) * 3;
    vec4 a = mix(bones[i], bones[j], normal.w);
    vec4 b = mix(bones[i + 1], bones[j + 1], normal.w);
    vec4 c = mix(bones[i + 2], bones[j + 2], normal.w);
    vec4 q = vec4(p, 1);
    p = vec3(dot(a, q), dot(b, q), dot(c, q));
    n = vec3(dot(a.xyz, n), dot(b.xyz, n), dot(c.xyz, n));
#endif
}
vec3 inWorld(vec3 p) { vec4 q = vec4(p, 1); return vec3(dot(row0, q), dot(row1, q), dot(row2, q)); }
)";

// PIXEL_LIGHT lights every pixel; otherwise every corner, once in the shade and once in the sun.
// Marks of a colour: 1 takes the seat's colour, 2 ("top") and 3 ("rim") take the highlight.
inline constexpr char solidVertex[] = R"(
uniform mat4 shadowProjection;
uniform vec4 palette[48], paletteKind[48];  // colour and gloss; glow and mark
#ifdef PIXEL_LIGHT
out vec3 vNormal, vPlace, vColor;
out vec3 vSurface;
#else
out vec3 vShade, vLit;
#endif
#ifdef SHADOWS
out vec3 vShadow;
#endif
#ifdef CLEAR
out float vAlpha;
#endif
void main() {
    vec3 p = position, n = normal.xyz;
    bend(p, n);
    vec3 place = inWorld(p);
    n = normalize(vec3(dot(row0.xyz, n), dot(row1.xyz, n), dot(row2.xyz, n)));
    gl_Position = viewProjection * vec4(place, 1);

    int c = int(min(kind.x, 47u));
    vec3 albedo = palette[c].rgb;
    float gloss = palette[c].a, glow = paletteKind[c].x, mark = paletteKind[c].y, open = float(kind.y) / 255.;
    if (mark == 1.) albedo = seat.rgb;
    else if (mark == 2.) { albedo = mix(albedo, highlight.rgb, highlight.a * .76); glow = max(glow, highlight.a * .10); }
    else if (mark == 3.) { albedo = mix(albedo, highlight.rgb * 1.15, highlight.a); glow = max(glow, highlight.a * .55); }
    albedo *= tint.rgb;
    glow = max(glow, seat.a);
#ifdef SHADOWS
    vShadow = (shadowProjection * vec4(place + n * .02, 1)).xyz;
#endif
#ifdef CLEAR
    vAlpha = tint.a;
#endif
#ifdef PIXEL_LIGHT
    vNormal = n; vPlace = place; vColor = albedo; vSurface = vec3(gloss, glow, open);
#else
    vec3 shade, light;
    illuminate(albedo, gloss, glow, open, n, place, shade, light);
    vShade = tone(shade);
    vLit = tone(shade + light);
#endif
}
)";

// Gives the final colour of a model's pixel; its inputs must have the same defines as solidVertex.
// arriving() is the share of sun from 0 to 1. A lookup compares the third coordinate of vShadow
// with the stored depth. SOFT_SHADOWS averages nine lookups 1.2 shadow pixels apart, so with four
// of nine in shade s is 5/9. Without SHADOWS it has no effect, since that case is tested first.
// With light per corner, both colours have already gone through tone(), so mixing them is enough.
// CLEAR multiplies colour and alpha together, which keeps the result multiplied by its alpha.
inline constexpr char solidFragment[] = R"(
#ifdef PIXEL_LIGHT
in vec3 vNormal, vPlace, vColor;
in vec3 vSurface;
#else
in vec3 vShade, vLit;
#endif
#ifdef SHADOWS
in vec3 vShadow;
uniform sampler2DShadow shadows;
#endif
#ifdef CLEAR
in float vAlpha;
#endif
out vec4 pixel;
float arriving() {
#ifndef SHADOWS
    return 1.;
#elif defined(SOFT_SHADOWS)
    float e = 1.2 / float(textureSize(shadows, 0).x), s = 0.;
    for (int i = -1; i < 2; i++) for (int j = -1; j < 2; j++) s += texture(shadows, vShadow + vec3(i, j, 0) * e);
    return s / 9.;
#else
    return texture(shadows, vShadow);
#endif
}
void main() {
    float s = arriving();
#ifdef PIXEL_LIGHT
    vec3 shade, light;
    illuminate(vColor, vSurface.x, vSurface.y, vSurface.z, normalize(vNormal), vPlace, shade, light);
    pixel = vec4(tone(shade + light * s), 1);
#else
    pixel = vec4(mix(vShade, vLit, s), 1);
#endif
#ifdef CLEAR
    pixel *= vAlpha;
#endif
}
)";

// Needs the text of placing in front, which declares position, bend() and inWorld(). The normal is
// a zero that bend() demands and nobody reads, though normal.w still mixes the two bones.
// viewProjection is the sun's here, not the camera's: Prepare sets shadowView. Of the instance
// just the three rows are read, so DrawGroup feeds no more than these in the shadow mode.
inline constexpr char shadowVertex[] = R"(
void main() {
    vec3 p = position, n = vec3(0);
    bend(p, n);
    gl_Position = viewProjection * vec4(inWorld(p), 1);
}
)";
// Empty because the shadow frame has a depth attachment and no colour. The card writes the depth
// by itself.
inline constexpr char shadowFragment[] = "void main() {}\n";

// Light walls, soft discs: unlit, seen through, the corner's light from around is its alpha.
inline constexpr char glowVertex[] = R"(
out vec4 vColor;
void main() {
    vec3 p = position, n = vec3(0);
    bend(p, n);
    float alpha = tint.a * float(kind.y) / 255.;
    vColor = vec4(sqrt(tint.rgb) * alpha, alpha);
    gl_Position = viewProjection * vec4(inWorld(p), 1);
}
)";
// Passes the colour on without light or tone(): glowVertex has already taken the square root,
// which roughly undoes the power of 2.2 in Linear(), and has multiplied by alpha. The name and
// type of vColor must match the vertex text it is linked with.
inline constexpr char plainFragment[] = "in vec4 vColor;\nout vec4 pixel;\nvoid main() { pixel = vColor; }\n";

// Sea and sky: one triangle behind everything. Each pixel looks along its ray to the level of the water.
inline constexpr char seaVertex[] = R"(
uniform mat4 toWorld;  // from the screen
out vec3 vRay;
void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 3. : -1., gl_VertexID == 2 ? 3. : -1.);
    gl_Position = vec4(corner, 1, 1);
    vec4 far = toWorld * vec4(corner, 1, 1), near = toWorld * vec4(corner, -1, 1);
    vRay = far.xyz / far.w - near.xyz / near.w;
}
)";
// Rays above a slope of -.02 are sky and return early, so the division by vRay.y below never meets
// zero. From an eye 10 above the water, a ray with y = -.5 has reach -10 / -.5 = 20. The ray is
// not of unit length, so the distance is reach * length(vRay), and 150 counts as fully away. There
// the sea has turned to pale, which is also the sky's colour at -.02: from 3 or more above the
// water (3 / .02 = 150) no seam shows. fromIsland counts in radii: the shadow is full up to .6 and
// gone at 1.6.
inline constexpr char seaFragment[] = R"(
in vec3 vRay;
out vec4 pixel;
uniform sampler2D foamPattern;
uniform vec3 eye, seaNear, seaFar, foam, horizon, island;  // island: place and 1 / radius of its shadow
uniform float seaHeight, time;
void main() {
    float up = vRay.y / length(vRay);
    vec3 pale = mix(horizon, vec3(1), .30);  // the air is brightest where sea and sky meet
    if (up > -.02) {
        vec3 sky = mix(pale, horizon, smoothstep(-.02, .22, up));
        pixel = vec4(sky * mix(vec3(1), vec3(.78, .90, 1.), smoothstep(.15, .60, up)), 1);
        return;
    }
    float down = vRay.y;
    float reach = (seaHeight - eye.y) / down;
    vec2 place = eye.xz + vRay.xz * reach;
    float away = clamp(reach * length(vRay) / 150., 0., 1.);
    float pattern = texture(foamPattern, place * .035 + time * .01).r;
    float fromIsland = length((place - island.xy) * vec2(1, 1.25)) * island.z;
    vec3 c = mix(seaNear, seaFar, clamp(fromIsland * .22 + away * .5, 0., 1.)) * (1. - .30 * clamp(1.6 - fromIsland, 0., 1.));
    c = mix(c, foam, pattern * (1. - away * .6) * .55);
    pixel = vec4(mix(c, pale, away * away), 1);
}
)";

// Flat pictures: widgets, sprites, lines, particles, text. Pictures and results are multiplied by their alpha.
inline constexpr char flatVertex[] = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
uniform mat4 viewProjection;
uniform vec2 offset;
out vec2 vUv;
out vec4 vColor;
#ifdef MASKED
uniform mat4 toMask;
out vec2 vMask;
#endif
void main() {
#ifdef MASKED
    vMask = (toMask * vec4(position, 1)).xy;
#endif
    vUv = uv + offset;
    vColor = vec4(color.rgb * color.a, color.a);
    gl_Position = viewProjection * vec4(position, 1);
}
)";
// Picture and vColor are both multiplied by their alpha, so their product is too, and each later
// factor must go to all four channels. MASKED fades towards the borders of the mask: with
// sharpness 10, a pixel .05 inside gets .5, from .1 on it gets 1, and outside the mask the clamp
// gives 0. The grey weights add up to 1, so white stays white. BRIGHTENS sets alpha to 0: where
// blending keeps 1 - alpha of what is behind, the picture is then purely added to it.
inline constexpr char flatFragment[] = R"(
in vec2 vUv;
in vec4 vColor;
out vec4 pixel;
uniform sampler2D picture;
#ifdef MASKED
in vec2 vMask;
uniform sampler2D mask;
uniform vec2 sharpness;
#endif
void main() {
    pixel = texture(picture, vUv) * vColor;
#ifdef MASKED
    vec2 fade = clamp(min(vMask, 1. - vMask) * sharpness, 0., 1.);
    pixel *= fade.x * fade.y * texture(mask, vMask).a;
#endif
#ifdef GREY
    pixel.rgb = vec3(dot(pixel.rgb, vec3(.30, .59, .11)));
#endif
#ifdef BRIGHTENS
    pixel.a = 0.;
#endif
}
)";

}  // namespace engine::gl::text
