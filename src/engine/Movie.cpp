#include "Movie.h"

#include <cstdint>

#include "Assets.h"
#include "ComponentType.h"
#include "Interface.h"
#include "Log.h"
#include "MovieDecoder.h"
#include "Sound.h"
#include "Sprite.h"

COMPONENT(Movie);

// ---- The length, out of the file's header

namespace {

// Reads numbers of the file's byte order; whatever lies behind its end is 0.
std::uint64_t NumberAt(std::string_view bytes, std::size_t place, int size) {
    std::uint64_t number = 0;
    for (int i = 0; i < size; ++i)
        number = number << 8 | (place + i < bytes.size() ? static_cast<std::uint8_t>(bytes[place + i]) : 0);
    return number;
}

// A file is a row of boxes: size, name, content, which may be boxes again. Empty when there is none of the name.
std::string_view FindBox(std::string_view boxes, std::string_view name) {
    constexpr std::size_t kHeader = 8, kLongHeader = 16;
    while (boxes.size() >= kHeader) {
        std::uint64_t size = NumberAt(boxes, 0, 4);
        const std::size_t header = size == 1 ? kLongHeader : kHeader;
        if (size == 1)
            size = NumberAt(boxes, kHeader, 8);
        else if (size == 0)
            size = boxes.size();  // the last one reaches to the end
        if (size < header || size > boxes.size())
            return {};
        if (boxes.substr(4, 4) == name)
            return boxes.substr(header, size - header);
        boxes.remove_prefix(size);
    }
    return {};
}

}  // namespace

float Movie::LengthOf(std::string_view file) {
    const std::string_view header = FindBox(FindBox(file, "moov"), "mvhd");
    const bool isLong = NumberAt(header, 0, 1) == 1;
    const auto unitsPerSecond = NumberAt(header, isLong ? 20 : 12, 4);
    const auto units = NumberAt(header, isLong ? 24 : 16, isLong ? 8 : 4);
    return unitsPerSecond ? static_cast<float>(static_cast<double>(units) / static_cast<double>(unitsPerSecond)) : 0;
}

// ---- Playing

static std::vector<Movie*>& Movies() {
    static auto* movies = new std::vector<Movie*>;
    return *movies;
}
const std::vector<Movie*>& Movie::All() {
    return Movies();
}
Movie::Movie() {
    Movies().push_back(this);
}
Movie::~Movie() {
    request_.Abort();
    std::erase(Movies(), this);
}

void Movie::Open(const std::string& path) {
    Unload();
    isOpen_ = true;
    if (path.starts_with("http")) {
        request_ = HttpRequest::Get(path, {.timeoutSeconds = 600, .sizeLimit = 128u << 20});
        return;
    }
    const auto file = std::dynamic_pointer_cast<TextAsset>(Assets::LoadFile(path));
    Begin(file ? file->bytes : "");
}

void Movie::OnFrame() {
    if (request_ && request_.IsDone()) {
        const HttpRequest answer = std::exchange(request_, {});
        Begin(answer.HasFailed() ? std::string_view() : answer.Bytes());
    }
    if (decoder_ && IsPlaying())
        decoder_->MoveTo(time);
}

void Movie::Begin(std::string_view file) {
    length_ = LengthOf(file);
    hasFailed_ = length_ <= 0;
    if (hasFailed_)
        Log::Warning("a film can't be played");
    else
        Play();
    if (!hasFailed_)
        sound_ = AudioClip::FromBytes(std::string(file));
    if (!hasFailed_ && picture)
        ShowPictures(file);
}

void Movie::ShowPictures(std::string_view file) {
    try {
        decoder_ = std::make_unique<MovieDecoder>(file);
    } catch (const std::runtime_error& error) {
        Log::Warning(error.what());
        return;
    }
    picture->texture = decoder_->Picture();
    const auto width = static_cast<float>(picture->texture->Width());
    const auto height = static_cast<float>(picture->texture->Height());
    const auto* root = InterfaceRoot::Above(GetObject());
    const Vector2 screen = room.x > 0 ? room : root ? root->Size() : Display::Size();
    const float scale = std::min(screen.x / width, screen.y / height);
    picture->SetSize(static_cast<int>(width * scale), static_cast<int>(height * scale));
}

void Movie::Unload() {
    if (request_)
        request_.Abort();
    request_ = {};
    decoder_.reset();
    sound_.reset();
    Stop();
    length_ = 0;
    isOpen_ = hasFailed_ = false;
}

Movie::State Movie::GetState() const {
    if (hasFailed_)
        return State::Error;
    if (!isOpen_ || length_ <= 0)
        return State::NotReady;
    if (IsPlaying())
        return State::Playing;
    return time > 0 ? State::Paused : State::EndReached;
}
