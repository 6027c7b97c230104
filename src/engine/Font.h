#pragma once
#include "Component.h"

// What labels are written in: a typeface of the system, or whatever other font replaces it at the moment.
class Font : public Component {
public:
    Setting<std::string> file{"file"};  // "NAME.ttc#1": the second typeface in a collection
    Bound<Font> replacement{"replacement", Absent};
    const std::string& File() const { return replacement ? replacement->File() : file.Get(); }
};
