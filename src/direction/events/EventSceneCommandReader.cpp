/*
 * Turns script lines into pairs of name and parameter text, in their order; each Read starts
 * afresh.
 */
#include "EventSceneCommandReader.h"

#include "engine/Log.h"
#include "engine/ParseText.h"

void EventSceneCommandReader::Read(const std::vector<std::string>& lines) {
    DataList.clear();
    for (const std::string& line : lines) {
        if (line.starts_with("//"))
            continue;
        for (const auto piece : SplitText(line, '>')) {
            if (!piece.starts_with('<'))
                continue;
            // In "<CreateNpc=1.0,1.0" it is at 10, so the key is the 9 letters from 1 on.
            const auto equals = piece.find('=');
            if (equals == piece.npos)
                Log::Warning("event scene: '" + std::string(piece) + ">' has no '='");
            else
                DataList.push_back({std::string(piece.substr(1, equals - 1)), std::string(piece.substr(equals + 1))});
        }
    }
}
