#pragma once
#include <string_view>

#include "Http.h"
#include "Playable.h"

class AudioClip;
class MovieDecoder;
class TextureWidget;

// Plays a film from a web address or from the files of the program. One whose pictures can't be read lasts its time all
// the same.
class Movie : public Playable {
public:
    enum class State { NotReady, Playing, Paused, EndReached, Error };
    Bound<TextureWidget> picture{"picture", Absent};  // fills its room as far as the film's shape allows
    Vector2 room;                                     // none: the whole screen

    Movie();
    ~Movie() override;

    void Open(const std::string& path);  // and plays it from its beginning as soon as it is there
    void Unload();
    State GetState() const;
    float Length() const override { return length_; }

    static float LengthOf(std::string_view file);  // in seconds; 0 for anything that is no film

    // Films are heard past the mixer, which is often muted for their sake.
    static inline float volume = 1;
    static const std::vector<Movie*>& All();
    const Shared<AudioClip>& Sound() const { return sound_; }  // null before it is open

private:
    float Speed() const override { return 1; }
    bool IgnoresTimeScale() const override { return true; }
    void OnShown() override {}  // only Open plays
    void OnFrame() override;
    void Begin(std::string_view file);
    void ShowPictures(std::string_view file);

    HttpRequest request_;
    std::unique_ptr<MovieDecoder> decoder_;
    Shared<AudioClip> sound_;
    float length_ = 0;
    bool isOpen_ = false, hasFailed_ = false;
};
