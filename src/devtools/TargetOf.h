#pragma once
#include <string>

class SceneObject;

// How a ButtonPress is told of a thing, so that it finds it wherever it lies; empty for what has no name.
std::string TargetOf(const SceneObject& top, const SceneObject& touched);
