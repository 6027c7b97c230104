#pragma once
#include <stdexcept>
#include <string>
#include <vector>

class SceneObject;

// A layout:
//
//     Window title="My shop" width=900           a part of the kit (content/UI/Kit), with what differs; two blanks a
//     level
//       : UIShopWindow height=5                  a component beside those of the part, and what it is given
//       goldLabel = Label color=$accent          a name is that of a member; $names are in Kit/Theme.txt
//       tabs*3 = Tab text=All|New|Old            tabs0, tabs1 and tabs2, each with what stands below the line
//       Row gap=20                               what nobody asks for needs no name
//         OnClickBuy = Button text=$DIC_CMN_OK   a button calls the handler whose name it bears, or calls=OnClickBuy
//       badge = Sprite color=D04040 at=20/40 off  also turn=0/90/0, scale=2, layer=5, tag=Player
//
// A member points to what bears its name, a list to those with its name and a number; "member=Name" on its component
// names another object, by a path where it takes one ("Row/badge", ".", "../x"), and "member=none" leaves it empty.
// What a layout leaves out is there for the code, but unseen; a handler that nothing calls gets a button.
//
// A part is a layout that begins with what it takes: "takes text=Hello width=200"; $text stands for it. What is put
// into a part goes to its innermost object "Content". A class is a part too, as it builds itself; "Object" is an empty
// one.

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

// Builds the tree of a layout. A mistake in it throws std::runtime_error with file and line.
SceneObject& LoadLayout(SceneObject& parent, const LayoutText& text, bool active = true);
