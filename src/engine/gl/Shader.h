#pragma once
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/base/Math.h"

namespace engine {

/// A vertex and a fragment program. The sources start without a `#version` line; precision is set for them.
class Shader {
public:
    Shader(std::string_view vertexSource, std::string_view fragmentSource);
    ~Shader();
    Shader(const Shader&) = delete;
    Shader& operator=(const Shader&) = delete;

    void use() const;
    /// Sets a uniform of the shader in use; one that the compiler dropped is ignored. Samplers take their unit.
    void set(const char* name, int value);
    void set(const char* name, float value);
    void set(const char* name, const vec2& value);
    void set(const char* name, const vec3& value);
    void set(const char* name, const vec4& value);
    void set(const char* name, const mat4& value);
    void set(const char* name, std::span<const vec4> values);

private:
    int location(const char* name);

    uint32_t program_ = 0;
    std::unordered_map<std::string, int> locations_;
};

}  // namespace engine
