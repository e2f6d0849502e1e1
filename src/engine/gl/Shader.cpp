/*
 * Builds a program from two sources and sets its uniforms by name. The constructor compiles both
 * parts, links them and throws with the driver's log if either step fails. Each setter goes
 * through `location`, which asks OpenGL once for a name and remembers the answer.
 */
#include "engine/gl/Shader.h"

#include <GLES3/gl3.h>

#include <stdexcept>

namespace engine {
namespace {

uint32_t compile(uint32_t kind, std::string_view source) {
    // `#version` must come before all else in the source, so these lines go in front. The copy
    // also ends in a zero, which a `string_view` doesn't promise and `glShaderSource` needs when
    // no length is given.
    const std::string whole = "#version 300 es\nprecision highp float;\nprecision highp int;\n" + std::string(source);
    const char* text = whole.c_str();
    const uint32_t shader = glCreateShader(kind);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (!good) {
        char reason[1024] = "";
        glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
        throw std::runtime_error(std::string("a shader doesn't compile: ") + reason);
    }
    return shader;
}

}  // namespace

Shader::Shader(std::string_view vertexSource, std::string_view fragmentSource) : program_(glCreateProgram()) {
    const uint32_t parts[] = {compile(GL_VERTEX_SHADER, vertexSource), compile(GL_FRAGMENT_SHADER, fragmentSource)};
    for (const uint32_t part : parts) {
        glAttachShader(program_, part);
        // This only marks the part: it stays while attached and goes along with the program.
        glDeleteShader(part);
    }
    glLinkProgram(program_);
    int good = 0;
    glGetProgramiv(program_, GL_LINK_STATUS, &good);
    if (!good) {
        char reason[1024] = "";
        glGetProgramInfoLog(program_, sizeof reason, nullptr, reason);
        throw std::runtime_error(std::string("a shader doesn't link: ") + reason);
    }
}

Shader::~Shader() { glDeleteProgram(program_); }

void Shader::use() const { glUseProgram(program_); }

int Shader::location(const char* name) {
    // A missing uniform is remembered too, as -1, a location that the `glUniform` calls ignore
    // silently.
    const auto [entry, isNew] = locations_.try_emplace(name, -1);
    if (isNew) entry->second = glGetUniformLocation(program_, name);
    return entry->second;
}

void Shader::set(const char* name, int value) { glUniform1i(location(name), value); }
void Shader::set(const char* name, float value) { glUniform1f(location(name), value); }
void Shader::set(const char* name, const vec2& value) { glUniform2fv(location(name), 1, &value.x); }
void Shader::set(const char* name, const vec3& value) { glUniform3fv(location(name), 1, &value.x); }
void Shader::set(const char* name, const vec4& value) { glUniform4fv(location(name), 1, &value.x); }
// The 0 means no transposing: the columns lie one after another, as OpenGL expects them.
void Shader::set(const char* name, const mat4& value) { glUniformMatrix4fv(location(name), 1, 0, &value[0].x); }
void Shader::set(const char* name, std::span<const vec4> values) {
    // `values` must hold at least one item, since the address of the first is taken.
    glUniform4fv(location(name), int(values.size()), &values[0].x);
}

}  // namespace engine
