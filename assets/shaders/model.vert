#version 330
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 color; // the fourth: how far it gives light itself

uniform mat4 toWorld;
uniform mat4 toView;

out vec3 facing;
out vec4 plate;

void main()
{
    gl_Position = toView * (toWorld * vec4(position, 1.0));
    facing = mat3(toWorld) * normal;
    plate = color;
}
