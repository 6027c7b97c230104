#pragma once
#include <functional>
#include <map>
#include <string>

struct LayoutText;

// What all layouts share, from the folder UI/Kit of the program.
namespace Kit {

using Values = std::map<std::string, std::string, std::less<>>;

// What "$name" stands for in every layout: a value of the theme, else a text of the game; null when it is neither.
const std::string* FindValue(const std::string& name);
inline std::function<std::string(const std::string& key)> textOf;  // empty when there is none

// A layout that others use, by its name in the kit or by its path below UI; null when there is none.
const LayoutText* Find(std::string_view name);

void ReadAgain();  // the files have changed

}  // namespace Kit
