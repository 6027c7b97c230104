#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Movie;

// Plays one film, which the player may skip after a question.
class MoviePlayerComponent : public NorwendBehaviour {
public:
    using MovieEnd = Callback<MoviePlayerComponent&>;

    // Again for the next showing: the film stays loaded. One that can't be played ends at once.
    void Play(const std::string& path, const MovieEnd& OnMovieEnd);
    void OnClickScreen();  // asks whether to skip
    void Delete();

    bool IsLoad() const;  // it plays, or never will
    bool IsDone() const { return isDone_; }

private:
    Routine Watch(MovieEnd OnMovieEnd);
    void AskToSkip();

    Bound<Movie> PlaybackControl{"PlaybackControl"};
    bool isOpened_ = false, isDone_ = false, isSkip_ = false;
    bool isAsking_ = false;
    RoutineHandle watch_;
};
