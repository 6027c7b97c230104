#pragma once
// Only for painters: a program on the graphics card, whose values are set by name.
#include <GLES3/gl3.h>

#include <array>
#include <map>
#include <string>

#include "Canvas.h"
#include "Maths.h"

class ShaderProgram {
public:
    // `defines` stands before both texts: one text serves several programs.
    ShaderProgram(std::string_view vertex, std::string_view fragment, std::string_view defines = "")
        : id_(Canvas::Compile(Whole(vertex, defines).c_str(), Whole(fragment, defines).c_str())) {}

    void Use() const { glUseProgram(id_); }
    int At(std::string_view name) {  // below 0: it has no such value
        const auto found = places_.find(name);
        if (found != places_.end())
            return found->second;
        const std::string key(name);
        return places_[key] = glGetUniformLocation(id_, key.c_str());
    }
    void Set(std::string_view name, int v) { glUniform1i(At(name), v); }
    void Set(std::string_view name, float v) { glUniform1f(At(name), v); }
    void Set(std::string_view name, Vector2 v) { glUniform2f(At(name), v.x, v.y); }
    void Set(std::string_view name, Vector3 v) { glUniform3f(At(name), v.x, v.y, v.z); }
    void Set(std::string_view name, Vector4 v) { glUniform4f(At(name), v.x, v.y, v.z, v.w); }
    void Set(std::string_view name, const std::array<float, 16>& m) {
        glUniformMatrix4fv(At(name), 1, false, m.data());
    }

private:
    static std::string Whole(std::string_view text, std::string_view defines) {
        return "#version 300 es\nprecision highp float;\nprecision highp sampler2DShadow;\n" + std::string(defines) +
               std::string(text);
    }

    const unsigned id_;  // goes with the screen
    std::map<std::string, int, std::less<>> places_;
};
