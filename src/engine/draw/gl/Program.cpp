/*
 * Compiles a vertex and a fragment text into one program and sets its uniforms by name. Use must
 * come before Set, because glUniform changes the program in use. Each location is asked for once
 * and then kept under a view of its name, so the characters of a name must outlive the program.
 */
#include "engine/draw/gl/Program.h"

#include <epoxy/gl.h>

#include <stdexcept>

namespace engine::gl {
namespace {

std::uint32_t Compile(std::uint32_t kind, const std::string& text) {
    const std::uint32_t shader = glCreateShader(kind);
    const char* start = text.c_str();
    glShaderSource(shader, 1, &start, nullptr);
    glCompileShader(shader);
    GLint isGood = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
    if (isGood) return shader;
    // The driver cuts a longer message to fit and ends it with a zero.
    char message[2000] = "";
    glGetShaderInfoLog(shader, sizeof message, nullptr, message);
    glDeleteShader(shader);
    throw std::runtime_error("the graphics driver refuses a shader: " + std::string(message));
}

}  // namespace

Program::Program(std::string_view vertex, std::string_view fragment, const std::vector<std::string>& defines, bool isEmbedded) {
    // The version must come before everything else in the text. ES gives fragment shaders no
    // default precision for floats or shadow samplers, so the head sets it.
    std::string head = isEmbedded ? "#version 300 es\nprecision highp float;\nprecision highp int;\nprecision highp sampler2DShadow;\n"
                                  : "#version 330 core\n";
    for (const std::string& define : defines) head += "#define " + define + "\n";
    const std::uint32_t parts[] = {Compile(GL_VERTEX_SHADER, head + std::string(vertex)),
                                   Compile(GL_FRAGMENT_SHADER, head + std::string(fragment))};
    id = glCreateProgram();
    for (const std::uint32_t part : parts) {
        glAttachShader(id, part);
        glDeleteShader(part);  // goes with the program
    }
    glLinkProgram(id);
    GLint isGood = 0;
    glGetProgramiv(id, GL_LINK_STATUS, &isGood);
    if (!isGood) throw std::runtime_error("the graphics driver cannot link a shader");
}

Program::~Program() { glDeleteProgram(id); }

void Program::Use() const { glUseProgram(id); }

int Program::Find(std::string_view name) {
    const auto found = places.find(name);
    // OpenGL reads the name up to a zero, so the view must end at one. A uniform that the shader
    // doesn't use gives -1, which is kept as well; glUniform ignores it.
    return found != places.end() ? found->second : places[name] = glGetUniformLocation(id, name.data());
}

void Program::Set(std::string_view name, int v) { glUniform1i(Find(name), v); }
void Program::Set(std::string_view name, float v) { glUniform1f(Find(name), v); }
void Program::Set(std::string_view name, Vec2 v) { glUniform2f(Find(name), v.x, v.y); }
void Program::Set(std::string_view name, Vec3 v) { glUniform3f(Find(name), v.x, v.y, v.z); }
void Program::Set(std::string_view name, const Mat4& m) { glUniformMatrix4fv(Find(name), 1, GL_FALSE, m.m); }
// The list must not be empty, since its first element is read for the address.
void Program::Set(std::string_view name, std::span<const Vec4> list) { glUniform4fv(Find(name), GLsizei(list.size()), &list[0].x); }

}  // namespace engine::gl
