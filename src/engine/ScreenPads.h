#pragma once
#include <map>

union SDL_Event;
struct _SDL_GameController;

// The game pads that are plugged in, as input of the next frame.
class ScreenPads {
public:
    ~ScreenPads();
    void Handle(const SDL_Event& event);

private:
    void TellNames() const;
    std::map<int, _SDL_GameController*> pads_;  // by the number that their events bear
};
