#include "engine/sound/FilmFile.h"

#include "engine/base/Error.h"
#include "engine/sound/AvFile.h"

Bytes FilmFile::Make(const std::vector<Frame>& frames, int32_t perSecond) {
    auto check = [](int result) {
        if (result < 0) throw FormatError("a film cannot be written");
    };
    AVFormatContext* file = nullptr;
    check(avformat_alloc_output_context2(&file, nullptr, "matroska", nullptr));
    file->flags |= AVFMT_FLAG_BITEXACT;
    AVStream* stream = avformat_new_stream(file, nullptr);
    stream->time_base = {1, perSecond};
    stream->avg_frame_rate = {perSecond, 1};
    stream->codecpar->codec_type = AVMEDIA_TYPE_VIDEO;
    stream->codecpar->codec_id = AV_CODEC_ID_PNG;
    stream->codecpar->format = AV_PIX_FMT_RGBA;
    stream->codecpar->width = frames.at(0).picture.width;
    stream->codecpar->height = frames.at(0).picture.height;
    // The file's chapters are the cues; it frees them.
    file->chapters = static_cast<AVChapter**>(av_calloc(frames.size(), sizeof(AVChapter*)));
    for (size_t i = 0; i < frames.size(); ++i) {
        if (frames[i].cue.empty()) continue;
        auto* chapter = static_cast<AVChapter*>(av_mallocz(sizeof(AVChapter)));
        chapter->id = static_cast<int64_t>(file->nb_chapters) + 1;
        chapter->time_base = {1, perSecond};
        chapter->start = static_cast<int64_t>(i), chapter->end = chapter->start + 1;
        av_dict_set(&chapter->metadata, "title", frames[i].cue.c_str(), 0);
        file->chapters[file->nb_chapters++] = chapter;
    }
    check(avio_open_dyn_buf(&file->pb));
    check(avformat_write_header(file, nullptr));
    AVPacket* packet = av_packet_alloc();
    for (size_t i = 0; i < frames.size(); ++i) {
        const std::vector<uint8_t> png = EncodePng(frames[i].picture);
        check(av_new_packet(packet, static_cast<int>(png.size())));
        std::memcpy(packet->data, png.data(), png.size());
        packet->pts = packet->dts = static_cast<int64_t>(i);
        packet->duration = 1;
        packet->flags = AV_PKT_FLAG_KEY;
        av_packet_rescale_ts(packet, {1, perSecond}, stream->time_base);
        check(av_write_frame(file, packet));
        av_packet_unref(packet);
    }
    check(av_write_trailer(file));
    uint8_t* data = nullptr;
    const int size = avio_close_dyn_buf(file->pb, &data);
    Bytes bytes(data, data + size);
    av_free(data);
    av_packet_free(&packet);
    avformat_free_context(file);
    return bytes;
}
