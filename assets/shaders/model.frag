#version 330
in vec3 facing;
in vec4 plate;

uniform vec3 key;  // towards the lights, which keep their places for the viewer
uniform vec3 fill;
uniform vec4 tint;
uniform float glow;

out vec4 pixel;

const vec3 keyColor = vec3(1.30, 1.11, 0.94); // warm, from the upper left
const vec3 fillColor = vec3(0.03, 0.07, 0.13); // faint blue, from the lower right
const vec3 ambient = vec3(0.17, 0.31, 0.46);

void main()
{
    vec3 normal = normalize(facing);
    vec3 light = ambient + keyColor * max(dot(normal, key), 0.0) + fillColor * max(dot(normal, fill), 0.0);
    vec3 color = mix(plate.rgb * light, plate.rgb * glow, plate.a);
    pixel = vec4(color * tint.rgb, 1.0) * tint.a;
}
