#pragma once
#include <string_view>

#include "Http.h"
#include "Playable.h"

// Plays a film from a web address or from the files of the program. Like sounds it lasts as long as it does: its
// pictures aren't decoded.
class Movie : public Playable {
public:
    enum class State { NotReady, Playing, Paused, EndReached, Error };

    void Open(const std::string& path);  // and plays it from its beginning as soon as it is there
    void Unload();
    State GetState() const;
    float Length() const override { return length_; }

    static float LengthOf(std::string_view file);  // in seconds; 0 for anything that is no film

private:
    float Speed() const override { return 1; }
    bool IgnoresTimeScale() const override { return true; }
    void OnShown() override {}  // only Open plays
    void OnFrame() override;
    void Begin(std::string_view file);

    HttpRequest request_;
    float length_ = 0;
    bool isOpen_ = false, hasFailed_ = false;
};
