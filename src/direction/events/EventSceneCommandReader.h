#pragma once
#include <string>
#include <vector>

// Cuts the script of an event scene into its commands:
//
//     // Rowan waits at the pier.
//     <CreateNpc=1.0,1.0,5,1001,0.0,0.0,0.0,90.0,1> <MoveCharacter=2.0,,5,0,1,0,10.0,0.0,4.0>
//
// What stands outside of "<" and ">" is a remark.
class EventSceneCommandReader {
public:
    struct CommandData {
        std::string key, value;  // its name, and all behind the first "="
    };
    std::vector<CommandData> DataList;
    bool IsValid() const { return !DataList.empty(); }
    void Read(const std::vector<std::string>& lines);
};
