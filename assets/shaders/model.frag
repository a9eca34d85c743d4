#version 330
// x right, y up, z away from the viewer.
in vec3 facing;
in vec4 plate;

uniform vec4 tint;
uniform float glow;

out vec4 pixel;

const vec3 key = normalize(vec3(-0.55, 0.62, -0.75));
const vec3 keyColor = vec3(1.0, 0.97, 0.92);
const vec3 fill = normalize(vec3(0.7, -0.6, -0.35));
const vec3 fillColor = vec3(0.10, 0.20, 0.34);
const vec3 ambient = vec3(0.26, 0.30, 0.40);

void main()
{
    vec3 normal = normalize(facing);
    vec3 light = ambient
        + keyColor * max(dot(normal, key), 0.0)
        + fillColor * max(dot(normal, fill), 0.0);
    vec3 color = mix(plate.rgb * light, plate.rgb * glow, plate.a);
    pixel = vec4(color * tint.rgb, 1.0) * tint.a;
}
