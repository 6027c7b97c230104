#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "Texture.h"

// Takes the pictures out of a film.
class MovieDecoder {
public:
    explicit MovieDecoder(std::string_view file);  // throws std::runtime_error when it holds none that can be read
    ~MovieDecoder();

    // Afterwards Picture() is what is seen at that time.
    void MoveTo(float seconds);
    const Shared<Texture>& Picture() const { return picture_; }

private:
    struct File;
    void TakePicture();

    std::unique_ptr<File> file_;
    Shared<Texture> picture_;
    double shown_ = -1;  // the time of that picture, in seconds
};
