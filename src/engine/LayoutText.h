#pragma once
#include <stdexcept>
#include <string>
#include <vector>

// The lines of a layout, read but not yet resolved. `SceneObject.h` has the format.
struct LayoutLine {
    enum class Kind { Object, Component, Takes };
    struct Value {
        std::string name, text;
        bool isQuoted = false;  // else $names in it stand for something
    };

    Kind kind = Kind::Object;
    int number = 0;
    std::size_t depth = 0;
    std::string name;  // of an object; empty: it needs none
    int count = 0;     // of "tabs*3"; 0: there is one, without a number
    std::string what;  // the part or component
    std::vector<Value> values;
};

struct LayoutText {
    struct Mistake : std::runtime_error {  // tells file and line
        using std::runtime_error::runtime_error;
    };

    LayoutText(std::string file, std::string_view text);
    std::string file;
    std::vector<LayoutLine> lines;
};
