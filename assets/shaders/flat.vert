#version 330
// Everything flat: sprites, letters, particles, widgets. Colours arrive straight and leave premultiplied.
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 kind; // texture slot, adds its light, keeps to whole rows

uniform mat4 toView;
uniform float rows;

out vec2 point;
out vec4 tint;
flat out int slot;

void main()
{
    gl_Position = toView * vec4(position, 1.0);
    if (kind.z > 0.0)
    {
        float row = (gl_Position.y / gl_Position.w * 0.5 + 0.5) * rows;
        gl_Position.y += (floor(row + 0.5) - row) * 2.0 / rows * gl_Position.w;
    }
    point = uv;
    tint = vec4(color.rgb * color.a, color.a * (1.0 - kind.y));
    slot = int(kind.x);
}
