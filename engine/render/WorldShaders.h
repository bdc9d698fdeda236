#pragma once

// The programs that draw the world. Light, haze and sky are worked out for corners, so that filling the triangles costs
// next to nothing: the game also runs without a graphics card.
namespace WorldShaders {

inline constexpr char Common[] = R"(
uniform mat4 viewProjection;
uniform vec3 eye;
uniform vec3 skyUp, skyLevel, skyBelow, skyDeep, glowTowards, skyGlow;

vec3 Sky(vec3 direction)
{
    float down = -direction.y;
    vec3 colour = mix(skyLevel, skyBelow, smoothstep(0.0, 0.5, down));
    colour = mix(colour, skyDeep, smoothstep(0.4, 0.985, down));
    colour = mix(colour, skyUp, smoothstep(0.0, 0.8, -down));
    float near = max(dot(direction, glowTowards), 0.0);
    near *= near * near;
    return colour + skyGlow * near * near;
}

// Where a point is drawn, as deep as what lies so much nearer. Never all the way to the eye.
vec4 Nearer(vec3 world, float by)
{
    float part = min(by / distance(eye, world), 0.5);
    vec4 drawn = viewProjection * vec4(world, 1.0);
    drawn.z = (viewProjection * vec4(mix(world, eye, part), 1.0)).z / (1.0 - part);
    return drawn;
}
)";

inline constexpr char Model[] = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normalAndOpen;
layout(location = 2) in vec4 colourAndGlow;
layout(location = 3) in vec4 placeX;
layout(location = 4) in vec4 placeY;
layout(location = 5) in vec4 placeZ;
layout(location = 6) in vec4 tint;
layout(location = 7) in vec4 opacityAndGlow;
layout(location = 8) in float top;
uniform vec3 toSun, light, shade, bounce, closed;
uniform float hazy;
out vec4 colour;
out float gl_ClipDistance[1];

void main()
{
    vec4 point = vec4(position, 1.0);
    vec3 world = vec3(dot(placeX, point), dot(placeY, point), dot(placeZ, point));
    vec3 normal = normalAndOpen.xyz * 2.0 - 1.0;
    normal = normalize(vec3(dot(placeX.xyz, normal), dot(placeY.xyz, normal), dot(placeZ.xyz, normal)));
    gl_Position = viewProjection * vec4(world, 1.0);
    gl_ClipDistance[0] = top - position.y;

    vec3 own = mix(colourAndGlow.rgb, tint.rgb, tint.a);
    float glow = max(colourAndGlow.a, opacityAndGlow.y);
    float lit = smoothstep(-0.45, 0.85, dot(normal, toSun));
    vec3 c = own * (mix(shade, light, lit) + bounce * max(0.4 - normal.y, 0.0)) * mix(closed, vec3(1.0), normalAndOpen.w);
    c = mix(c, own * 1.04, glow);

    vec3 way = world - eye;
    float distance = length(way);
    float haze = max(0.95 * (1.0 - exp(-0.0085 * max(distance - 21.0, 0.0))), 0.5 * (1.0 - exp(0.035 * min(world.y + 0.8, 0.0))));
    c = mix(c, Sky(way / distance), haze * hazy * (1.0 - 0.6 * glow));
    colour = vec4(c, opacityAndGlow.x);
}
)";

inline constexpr char Plain[] = R"(
in vec4 colour;
out vec4 pixel;
void main() { pixel = colour; }
)";

inline constexpr char SkyVertex[] = R"(
layout(location = 0) in vec2 place;
uniform vec3 right, up, forward;
out vec4 colour;
void main()
{
    gl_Position = vec4(place, 1.0, 1.0);
    colour = vec4(Sky(normalize(forward + place.x * right + place.y * up)), 1.0);
}
)";

inline constexpr char ShadowVertex[] = R"(
layout(location = 0) in vec2 place;
layout(location = 1) in vec4 middleAndRadius;
layout(location = 2) in float strength;
out vec2 part;
out float full;
void main()
{
    part = place;
    full = strength;
    vec3 world = middleAndRadius.xyz + vec3(place.x, 0.0, place.y) * middleAndRadius.w;
    const float rise = 1.2; // the ground isn't flat: what lies nearer by less than this is dark too
    gl_Position = Nearer(world, rise);
}
)";
inline constexpr char ShadowPixel[] = R"(
in vec2 part;
in float full;
uniform vec4 shadow;
out vec4 pixel;
void main()
{
    float dark = full * shadow.a * (1.0 - smoothstep(0.5, 1.0, length(part)));
    pixel = vec4(mix(vec3(1.0), shadow.rgb, dark), 1.0);
}
)";

inline constexpr char SpotVertex[] = R"(
layout(location = 0) in vec2 place;
layout(location = 1) in vec4 middleAndSize;
layout(location = 2) in vec4 ownColour;
layout(location = 3) in float hardness;
uniform vec3 right, up;
out vec2 part;
out vec4 colour;
out float soft;
void main()
{
    part = place;
    colour = ownColour;
    soft = min(hardness, 0.98);
    vec3 world = middleAndSize.xyz + (place.x * right + place.y * up) * (middleAndSize.w * 0.5);
    gl_Position = Nearer(world, middleAndSize.w * 0.5); // as deep as its front, so that the ground does not cut it
}
)";
inline constexpr char SpotPixel[] = R"(
in vec2 part;
in vec4 colour;
in float soft;
out vec4 pixel;
void main() { pixel = vec4(colour.rgb, colour.a * (1.0 - smoothstep(soft, 1.0, length(part)))); }
)";

}
