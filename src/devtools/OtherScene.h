#pragma once
#include <string>

// Leads developers out of the running game into whatever ./run --show knows: a gallery, a window or any component. The
// server is left, and the tables are those of the sample world.
namespace OtherScene {
bool GoTo(const std::string& name);  // false: there is no such thing. Without a name it is the title
}
