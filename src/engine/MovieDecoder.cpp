#include "MovieDecoder.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

#include <cstring>
#include <stdexcept>

namespace {

template <auto free>
struct Freed {
    template <class T>
    void operator()(T* object) const {
        free(&object);
    }
};
struct FreedContext {
    void operator()(SwsContext* context) const { sws_freeContext(context); }
};

void Check(bool ok, const char* what) {
    if (!ok)
        throw std::runtime_error(std::string("a film can't be shown: ") + what);
}

}  // namespace

struct MovieDecoder::File {
    explicit File(std::string_view file) : bytes(file) {}
    ~File() {
        avformat_close_input(&format);
        if (input) {
            av_freep(&input->buffer);
            avio_context_free(&input);
        }
    }

    static int Read(void* self, std::uint8_t* buffer, int size) {
        auto& file = *static_cast<File*>(self);
        const std::size_t count = std::min(static_cast<std::size_t>(size), file.bytes.size() - file.place);
        if (!count)
            return AVERROR_EOF;
        std::memcpy(buffer, file.bytes.data() + file.place, count);
        file.place += count;
        return static_cast<int>(count);
    }
    static std::int64_t Seek(void* self, std::int64_t offset, int whence) {
        auto& file = *static_cast<File*>(self);
        const auto size = static_cast<std::int64_t>(file.bytes.size());
        if (whence & AVSEEK_SIZE)
            return size;
        const std::int64_t base = whence == SEEK_CUR   ? static_cast<std::int64_t>(file.place)
                                  : whence == SEEK_END ? size
                                                       : 0;
        if (base + offset < 0 || base + offset > size)
            return AVERROR(EINVAL);
        file.place = static_cast<std::size_t>(base + offset);
        return base + offset;
    }

    void Open() {
        constexpr int kBuffer = 32 * 1024;
        input =
            avio_alloc_context(static_cast<std::uint8_t*>(av_malloc(kBuffer)), kBuffer, 0, this, Read, nullptr, Seek);
        format = avformat_alloc_context();
        Check(input && format, "no memory");
        format->pb = input;
        Check(avformat_open_input(&format, nullptr, nullptr, nullptr) == 0, "its form is unknown");
        Check(avformat_find_stream_info(format, nullptr) >= 0, "its form is unknown");
        const AVCodec* codec = nullptr;
        stream = av_find_best_stream(format, AVMEDIA_TYPE_VIDEO, -1, -1, &codec, 0);
        Check(stream >= 0 && codec, "it has no pictures of a known kind");
        decoder.reset(avcodec_alloc_context3(codec));
        Check(decoder && avcodec_parameters_to_context(decoder.get(), format->streams[stream]->codecpar) >= 0 &&
                  avcodec_open2(decoder.get(), codec, nullptr) == 0,
              "its pictures can't be read");
    }
    double TimeOf(const AVFrame& picture) const {
        const double unit = av_q2d(format->streams[stream]->time_base);
        const std::int64_t start = format->streams[stream]->start_time;
        return static_cast<double>(picture.best_effort_timestamp - (start == AV_NOPTS_VALUE ? 0 : start)) * unit;
    }

    const std::string bytes;
    std::size_t place = 0;
    AVIOContext* input = nullptr;
    AVFormatContext* format = nullptr;
    int stream = -1;
    std::unique_ptr<AVCodecContext, Freed<avcodec_free_context>> decoder;
    std::unique_ptr<AVPacket, Freed<av_packet_free>> packet{av_packet_alloc()};
    std::unique_ptr<AVFrame, Freed<av_frame_free>> frame{av_frame_alloc()}, next{av_frame_alloc()};
    std::unique_ptr<SwsContext, FreedContext> colors;
};

MovieDecoder::MovieDecoder(std::string_view file) : file_(std::make_unique<File>(file)) {
    av_log_set_level(AV_LOG_QUIET);
    file_->Open();
    Check(Next(), "it is empty");
    TakePicture();
}

MovieDecoder::~MovieDecoder() = default;

// The next picture of the film; false at its end, where the last one stays.
bool MovieDecoder::Next() {
    for (;;) {
        const int answer = avcodec_receive_frame(file_->decoder.get(), file_->next.get());
        if (answer == 0) {
            file_->frame.swap(file_->next);
            return true;
        }
        if (answer != AVERROR(EAGAIN))
            return false;
        AVPacket* packet = file_->packet.get();
        if (av_read_frame(file_->format, packet) < 0) {
            avcodec_send_packet(file_->decoder.get(), nullptr);  // hands out what it still has
            continue;
        }
        if (packet->stream_index == file_->stream)
            avcodec_send_packet(file_->decoder.get(), packet);  // a broken one is left out
        av_packet_unref(packet);
    }
}

void MovieDecoder::Rewind() {
    av_seek_frame(file_->format, file_->stream, 0, AVSEEK_FLAG_BACKWARD);
    avcodec_flush_buffers(file_->decoder.get());
    shown_ = -1;
}

void MovieDecoder::MoveTo(float seconds) {
    if (seconds < shown_)
        Rewind();
    bool isNew = false;
    while (shown_ < seconds && Next()) {
        shown_ = file_->TimeOf(*file_->frame);
        isNew = true;
    }
    if (isNew)
        TakePicture();
}

void MovieDecoder::TakePicture() {
    const AVFrame& frame = *file_->frame;
    const int width = picture_ ? picture_->Width() : frame.width, height = picture_ ? picture_->Height() : frame.height;
    file_->colors.reset(sws_getCachedContext(file_->colors.release(), frame.width, frame.height,
                                             static_cast<AVPixelFormat>(frame.format), width, height, AV_PIX_FMT_BGRA,
                                             SWS_BILINEAR, nullptr, nullptr, nullptr));
    Check(file_->colors != nullptr, "its colours are unknown");
    std::vector<std::uint32_t> pixels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
    std::uint8_t* const rows[] = {reinterpret_cast<std::uint8_t*>(pixels.data())};
    const int rowSize[] = {width * 4};
    sws_scale(file_->colors.get(), frame.data, frame.linesize, 0, frame.height, rows, rowSize);
    if (picture_)
        picture_->SetPixels(std::move(pixels));
    else
        picture_ = Shared<Texture>::Make(width, height, std::move(pixels));
}
