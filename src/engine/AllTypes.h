#pragma once
#include <vector>

struct ComponentType;

// Every class of components, in any order.
std::vector<const ComponentType*> AllTypes();
