/*
 * Decodes one stream, sound or picture, from bytes that already lie in memory. The constructor
 * opens the container and then the codec, and sets m_Stream only when both have worked, so IsOpen
 * has to be true before Next or Time is called. Next takes frames from the codec and feeds it
 * packets, while the library fetches its data through Read and Seek, which share m_At. The bytes
 * are held by reference and the library keeps `this`, so both must stay in place as long as the
 * object lives.
 */
#pragma once
// For .cpp files of this folder only.
extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/imgutils.h>
#include <libavutil/opt.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

#include <cstring>

#include "engine/base/Bytes.h"

// A media file in memory, opened for one stream. Only the formats that the game has: among the library's others are
// lists that have it open files and addresses.
class AvFile {
public:
    // FilmFile writes mpeg4 in matroska, so both names must stay here for MovieImage to open its
    // films.
    static constexpr const char *FORMATS = "ogg,wav,matroska", *CODECS = "opus,vorbis,flac,pcm_s16le,mpeg4";

    AvFile(const Bytes& bytes, AVMediaType type) : m_Bytes(bytes) {
        constexpr int SIZE = 32768;
        auto* buffer = static_cast<unsigned char*>(av_malloc(SIZE));
        m_Io = avio_alloc_context(buffer, SIZE, 0, this, &AvFile::Read, nullptr, &AvFile::Seek);
        m_Format = avformat_alloc_context();
        m_Format->pb = m_Io;
        m_Format->format_whitelist = av_strdup(FORMATS);
        m_Format->codec_whitelist = av_strdup(CODECS);
        if (avformat_open_input(&m_Format, nullptr, nullptr, nullptr) < 0) return;  // frees m_Format
        if (avformat_find_stream_info(m_Format, nullptr) < 0) return;
        const AVCodec* codec = nullptr;
        int index = av_find_best_stream(m_Format, type, -1, -1, &codec, 0);
        if (index < 0 || !codec) return;
        m_Codec = avcodec_alloc_context3(codec);
        m_Codec->codec_whitelist = av_strdup(CODECS);
        avcodec_parameters_to_context(m_Codec, m_Format->streams[index]->codecpar);
        if (avcodec_open2(m_Codec, codec, nullptr) < 0) return;
        m_Stream = m_Format->streams[index];
        m_Packet = av_packet_alloc();
        m_Frame = av_frame_alloc();
    }
    ~AvFile() {
        av_frame_free(&m_Frame);
        av_packet_free(&m_Packet);
        avcodec_free_context(&m_Codec);
        avformat_close_input(&m_Format);
        // The library may have replaced the buffer by another, so the current one is freed through
        // m_Io. The format is closed before that, as it reads through m_Io.
        if (m_Io) av_freep(&m_Io->buffer);
        avio_context_free(&m_Io);
    }
    AvFile(const AvFile&) = delete;

    bool IsOpen() const { return m_Stream; }
    AVFormatContext* Format() const { return m_Format; }
    AVCodecContext* Codec() const { return m_Codec; }
    double Length() const { return m_Format && m_Format->duration > 0 ? double(m_Format->duration) / AV_TIME_BASE : 0; }

    // The next frame, or none at the end or at damaged data.
    AVFrame* Next() {
        // The frame belongs to this object and is overwritten by the next call.
        while (true) {
            int result = avcodec_receive_frame(m_Codec, m_Frame);
            if (result == 0) return m_Frame;
            if (result != AVERROR(EAGAIN) || m_Drained) return nullptr;
            int read = av_read_frame(m_Format, m_Packet);
            if (read < 0) {
                // The codec may still hold frames when the packets run out. The null packet makes
                // it give them up, and m_Drained keeps it from being sent twice.
                m_Drained = true;
                avcodec_send_packet(m_Codec, nullptr);
                continue;
            }
            if (m_Packet->stream_index == m_Stream->index) avcodec_send_packet(m_Codec, m_Packet);
            av_packet_unref(m_Packet);
        }
    }
    double Time(const AVFrame* frame) const {
        // With a time base of 1/1000, a timestamp of 2500 is 2.5 seconds.
        return double(frame->best_effort_timestamp) * av_q2d(m_Stream->time_base);
    }

private:
    static int Read(void* self, uint8_t* to, int size) {
        auto& file = *static_cast<AvFile*>(self);
        int64_t left = int64_t(file.m_Bytes.size()) - file.m_At;
        if (left <= 0) return AVERROR_EOF;
        int count = int(std::min<int64_t>(left, size));
        std::memcpy(to, file.m_Bytes.data() + file.m_At, size_t(count));
        file.m_At += count;
        return count;
    }
    static int64_t Seek(void* self, int64_t offset, int whence) {
        auto& file = *static_cast<AvFile*>(self);
        int64_t size = int64_t(file.m_Bytes.size());
        // A question for the size, which must not move m_At.
        if (whence & AVSEEK_SIZE) return size;
        // The mask drops the flags that the library may add to `whence`. With 1000 bytes, SEEK_END
        // and -100 lead to 900; 1000 itself is allowed, and the next Read reports the end.
        int64_t to = offset + ((whence & 3) == SEEK_CUR ? file.m_At : (whence & 3) == SEEK_END ? size : 0);
        if (to < 0 || to > size) return -1;
        return file.m_At = to;
    }

    const Bytes& m_Bytes;
    int64_t m_At = 0;
    AVIOContext* m_Io = nullptr;
    AVFormatContext* m_Format = nullptr;
    AVCodecContext* m_Codec = nullptr;
    AVStream* m_Stream = nullptr;
    AVPacket* m_Packet = nullptr;
    AVFrame* m_Frame = nullptr;
    bool m_Drained = false;
};
