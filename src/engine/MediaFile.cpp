/*
 * Decodes one stream of a film or sound with FFmpeg out of a copy of the file in memory. The
 * library fetches bytes through Read and Seek, which share place_ as their position. Next passes
 * packets to the decoder until a frame comes out, and Rewind starts over. Frame and Time are
 * meaningful only after Next has returned true.
 */
#include "MediaFile.h"

#include <cstring>
#include <stdexcept>

static void Check(bool ok, const char* what) {
    if (!ok)
        throw std::runtime_error(std::string("a film or sound can't be read: ") + what);
}

MediaFile::MediaFile(std::string_view file, AVMediaType kind) : bytes_(file) {
    // This setting holds for the whole process, not just for this file.
    av_log_set_level(AV_LOG_QUIET);
    try {
        Open(kind);
    } catch (...) {
        // The destructor doesn't run when a constructor throws, so what Open has made so far must
        // be released here.
        Close();
        throw;
    }
}
MediaFile::~MediaFile() {
    Close();
}

// The format goes first, as it still uses input_, which it doesn't free itself because the caller
// supplied it. Both pointers end up null, so closing again does nothing.
void MediaFile::Close() {
    avformat_close_input(&format_);
    if (input_) {
        // Taken from the context, since the library may have replaced the buffer it was given.
        av_freep(&input_->buffer);
        avio_context_free(&input_);
    }
}

int MediaFile::Read(void* self, std::uint8_t* buffer, int size) {
    auto& file = *static_cast<MediaFile*>(self);
    // Seek keeps place_ from passing the size, so the subtraction can't wrap around.
    const std::size_t count = std::min(static_cast<std::size_t>(size), file.bytes_.size() - file.place_);
    if (!count)
        return AVERROR_EOF;
    std::memcpy(buffer, file.bytes_.data() + file.place_, count);
    file.place_ += count;
    return static_cast<int>(count);
}
std::int64_t MediaFile::Seek(void* self, std::int64_t offset, int whence) {
    auto& file = *static_cast<MediaFile*>(self);
    const auto size = static_cast<std::int64_t>(file.bytes_.size());
    // Not a move: the library is asking how long the file is.
    if (whence & AVSEEK_SIZE)
        return size;
    const std::int64_t base = whence == SEEK_CUR   ? static_cast<std::int64_t>(file.place_)
                              : whence == SEEK_END ? size
                                                   : 0;
    // The very end is a valid place. In a file of 1000 bytes, -100 from the end leads to 900; a
    // refused move leaves place_ alone.
    if (base + offset < 0 || base + offset > size)
        return AVERROR(EINVAL);
    file.place_ = static_cast<std::size_t>(base + offset);
    return base + offset;
}

void MediaFile::Open(AVMediaType kind) {
    constexpr int kBuffer = 32 * 1024;
    input_ = avio_alloc_context(static_cast<std::uint8_t*>(av_malloc(kBuffer)), kBuffer, 0, this, Read, nullptr, Seek);
    format_ = avformat_alloc_context();
    Check(input_ && format_, "no memory");
    // Must be set before opening, so that the library reads through the callbacks and needs no
    // file name.
    format_->pb = input_;
    format_->protocol_whitelist = av_strdup("");  // a list of films may name files of this machine
    Check(avformat_open_input(&format_, nullptr, nullptr, nullptr) == 0, "its form is unknown");
    Check(avformat_find_stream_info(format_, nullptr) >= 0, "its form is unknown");
    const AVCodec* codec = nullptr;
    stream_ = av_find_best_stream(format_, kind, -1, -1, &codec, 0);
    Check(stream_ >= 0 && codec, "it holds nothing of a known kind");
    decoder_.reset(avcodec_alloc_context3(codec));
    if (decoder_)
        decoder_->max_pixels = 4096 * 2304;  // films may come from outside
    Check(decoder_ && avcodec_parameters_to_context(decoder_.get(), format_->streams[stream_]->codecpar) >= 0 &&
              avcodec_open2(decoder_.get(), codec, nullptr) == 0,
          "its kind can't be read");
}

// Counts from the start of the stream, which need not be 0. With a time base of 1/90000, a
// timestamp 180000 past the start is 2 seconds.
double MediaFile::Time() const {
    const AVStream& stream = *format_->streams[stream_];
    const std::int64_t start = stream.start_time == AV_NOPTS_VALUE ? 0 : stream.start_time;
    return static_cast<double>(frame_->best_effort_timestamp - start) * av_q2d(stream.time_base);
}
// 0 means that the length is unknown.
double MediaFile::Seconds() const {
    return format_->duration == AV_NOPTS_VALUE ? 0 : static_cast<double>(format_->duration) / AV_TIME_BASE;
}

// Asks the decoder first, because one packet may yield several frames or none.
bool MediaFile::Next() {
    for (;;) {
        const int answer = avcodec_receive_frame(decoder_.get(), next_.get());
        if (answer == 0) {
            // Decoding into next_ keeps the last good frame, as the library empties its target
            // even when it has nothing to give.
            frame_.swap(next_);
            return true;
        }
        // Anything but a request for more input ends the film, be it the end or an error.
        if (answer != AVERROR(EAGAIN))
            return false;
        if (av_read_frame(format_, packet_.get()) < 0) {
            avcodec_send_packet(decoder_.get(), nullptr);  // hands out what it still has
            continue;
        }
        if (packet_->stream_index == stream_)
            avcodec_send_packet(decoder_.get(), packet_.get());  // a broken one is left out
        // Each packet must be released, also those of other streams, or its data would leak.
        av_packet_unref(packet_.get());
    }
}

void MediaFile::Rewind() {
    av_seek_frame(format_, stream_, 0, AVSEEK_FLAG_BACKWARD);
    // Drops frames from before the jump and ends the draining that Next began at the end of the
    // file; without it no more frames would come.
    avcodec_flush_buffers(decoder_.get());
}
