#version 330
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 color; // the fourth: how far it gives light itself

uniform mat4 toWorld;
uniform mat4 toView;
uniform vec3 key;    // towards the lights, which keep their places for the viewer
uniform vec3 fill;
uniform vec4 tint;
uniform vec4 haze;   // the fourth: how far colours sink into it
uniform vec2 shine;  // of the lamps; of the flash
uniform vec4 stroke; // beat from 0 to 1, lobes, tendrils, running light
uniform vec3 body;   // half width, length behind the origin, length before it

out vec4 paint;

const float turn = 6.2831853;
const vec3 keyColor = vec3(1.30, 1.11, 0.94); // warm, from the upper left
const vec3 fillColor = vec3(0.03, 0.07, 0.13); // faint blue, from the lower right
const vec3 ambient = vec3(0.17, 0.31, 0.46);

// The tips run late, and no two tendrils wave together.
vec3 swim(vec3 point)
{
    float side = point.x / body.x;
    float behind = max(-point.y / body.y, 0.0);
    point.x += stroke.z * body.y * behind * behind * sin(stroke.x * turn - 3.5 * behind + 2.5 * side);
    point.y += stroke.y * body.x * side * side * sin(stroke.x * turn - 1.2 * abs(side));
    return point;
}

// The running light comes in behind the tail and has left the nose when the next stroke begins.
vec3 lamp()
{
    float ahead = (position.y + body.y) / (body.y + body.z) - (stroke.x * 1.5 - 0.25);
    float near = 1.0 - smoothstep(0.0, 0.25, abs(ahead));
    return mix(color.rgb, mix(color.rgb * 0.85, color.rgb + 0.45, near), stroke.w) * shine.x;
}

// Faces are flat, so their corners know all about their colour.
void main()
{
    gl_Position = toView * (toWorld * vec4(swim(position), 1.0));
    vec3 facing = normalize(mat3(toWorld) * normal);
    vec3 light = ambient + keyColor * max(dot(facing, key), 0.0) + fillColor * max(dot(facing, fill), 0.0);
    vec3 lit = min(mix(color.rgb * light, lamp(), color.a) * tint.rgb, 1.0);
    paint = vec4(mix(mix(lit, haze.rgb, haze.a), vec3(1.0), shine.y), 1.0) * tint.a;
}
