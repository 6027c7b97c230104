#pragma once
extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

#include <memory>
#include <string>
#include <string_view>

// The pictures or the sound of a file in memory, one frame after the other. For .cpp files only.
class MediaFile {
public:
    MediaFile(std::string_view file, AVMediaType kind);  // throws std::runtime_error when it has none that can be read
    ~MediaFile();
    MediaFile(const MediaFile&) = delete;

    bool Next();  // false at its end, where the last frame stays
    void Rewind();
    const AVFrame& Frame() const { return *frame_; }
    double Time() const;     // of the frame, in seconds
    double Seconds() const;  // of the whole, as the file tells
    const AVCodecParameters& Form() const { return *format_->streams[stream_]->codecpar; }

private:
    template <auto free>
    struct Freed {
        template <class T>
        void operator()(T* object) const {
            free(&object);
        }
    };
    static int Read(void* self, std::uint8_t* buffer, int size);
    static std::int64_t Seek(void* self, std::int64_t offset, int whence);
    void Open(AVMediaType kind);
    void Close();

    const std::string bytes_;
    std::size_t place_ = 0;
    AVIOContext* input_ = nullptr;
    AVFormatContext* format_ = nullptr;
    int stream_ = -1;
    std::unique_ptr<AVCodecContext, Freed<avcodec_free_context>> decoder_;
    std::unique_ptr<AVPacket, Freed<av_packet_free>> packet_{av_packet_alloc()};
    std::unique_ptr<AVFrame, Freed<av_frame_free>> frame_{av_frame_alloc()}, next_{av_frame_alloc()};
};
