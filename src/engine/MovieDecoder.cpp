#include "MovieDecoder.h"

extern "C" {
#include <libswscale/swscale.h>
}

#include <stdexcept>

#include "MediaFile.h"

struct MovieDecoder::File : MediaFile {
    explicit File(std::string_view file) : MediaFile(file, AVMEDIA_TYPE_VIDEO) {}
    ~File() { sws_freeContext(colors); }
    SwsContext* colors = nullptr;
};

MovieDecoder::MovieDecoder(std::string_view file) : file_(std::make_unique<File>(file)) {
    if (!file_->Next())
        throw std::runtime_error("a film is empty");
    TakePicture();
}

MovieDecoder::~MovieDecoder() = default;

void MovieDecoder::MoveTo(float seconds) {
    if (seconds < shown_) {
        file_->Rewind();
        shown_ = -1;
    }
    bool isNew = false;
    while (shown_ < seconds && file_->Next()) {
        shown_ = file_->Time();
        isNew = true;
    }
    if (isNew)
        TakePicture();
}

void MovieDecoder::TakePicture() {
    const AVFrame& frame = file_->Frame();
    const int width = picture_ ? picture_->Width() : frame.width, height = picture_ ? picture_->Height() : frame.height;
    file_->colors =
        sws_getCachedContext(file_->colors, frame.width, frame.height, static_cast<AVPixelFormat>(frame.format), width,
                             height, AV_PIX_FMT_BGRA, SWS_BILINEAR, nullptr, nullptr, nullptr);
    if (!file_->colors)
        throw std::runtime_error("the colours of a film are unknown");
    std::vector<std::uint32_t> pixels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
    std::uint8_t* const rows[] = {reinterpret_cast<std::uint8_t*>(pixels.data())};
    const int rowSize[] = {width * 4};
    sws_scale(file_->colors, frame.data, frame.linesize, 0, frame.height, rows, rowSize);
    if (picture_)
        picture_->SetPixels(std::move(pixels));
    else
        picture_ = Shared<Texture>::Make(width, height, std::move(pixels));
}
