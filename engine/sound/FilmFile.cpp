/*
 * Encodes drawn pictures as MPEG-4 video and puts them into a Matroska file in memory, together
 * with an optional sound and with cues as chapters. Make sets up the encoder and both streams
 * before it writes the header, copies the sound's packets without encoding them again, and then
 * draws, converts and encodes one picture after the other. Times are counted in ticks of one frame
 * until they are rescaled for the file. Library calls that report errors as negative numbers go
 * through Check, which turns these into a FormatError.
 */
#include "engine/sound/FilmFile.h"

#include <algorithm>

#include "engine/base/Error.h"
#include "engine/sound/AvFile.h"

namespace {
constexpr int QUALITY = 4;  // 1 is best

int Check(int result) {
    if (result < 0) throw FormatError("a film cannot be written");
    return result;
}

// The file's chapters are the cues; it frees them.
void AddCues(AVFormatContext* file, std::vector<FilmFile::Cue> cues) {
    // MovieImage goes through the chapters in order and stops at the first that is still to come,
    // so they must be sorted by time. Cues of the same second keep the order they were given in.
    std::ranges::stable_sort(cues, {}, &FilmFile::Cue::second);
    // One place more than needed, so that a film without cues does not ask for zero bytes.
    file->chapters = static_cast<AVChapter**>(av_calloc(cues.size() + 1, sizeof(AVChapter*)));
    for (auto& cue : cues) {
        auto* chapter = static_cast<AVChapter*>(av_mallocz(sizeof(AVChapter)));
        chapter->id = static_cast<int64_t>(file->nb_chapters) + 1;
        chapter->time_base = {1, 1000};
        // In milliseconds, as the time base says: a cue at 2.5 seconds starts at 2500.
        chapter->start = static_cast<int64_t>(cue.second * 1000);
        chapter->end = chapter->start + 1;
        av_dict_set(&chapter->metadata, "title", cue.text.c_str(), 0);
        file->chapters[file->nb_chapters++] = chapter;
    }
}
}  // namespace

Bytes FilmFile::Make(const std::function<ImageData(int32_t frame)>& draw) const {
    const AVRational tick{1, perSecond};
    const AVCodec* codec = avcodec_find_encoder(AV_CODEC_ID_MPEG4);
    if (!codec) throw FormatError("there is no encoder for films");
    AVCodecContext* context = avcodec_alloc_context3(codec);
    context->width = width, context->height = height;
    context->time_base = tick, context->framerate = {perSecond, 1};
    context->pix_fmt = AV_PIX_FMT_YUV420P;
    // At most one second lies between two key frames.
    context->gop_size = perSecond;
    context->global_quality = FF_QP2LAMBDA * QUALITY;
    // QSCALE makes the encoder keep to global_quality instead of a bit rate. GLOBAL_HEADER puts
    // the codec's setup data into the context, from where it reaches the file's header.
    context->flags |= AV_CODEC_FLAG_QSCALE | AV_CODEC_FLAG_BITEXACT | AV_CODEC_FLAG_GLOBAL_HEADER;
    Check(avcodec_open2(context, codec, nullptr));

    AVFormatContext* file = nullptr;
    Check(avformat_alloc_output_context2(&file, nullptr, "matroska", nullptr));
    file->flags |= AVFMT_FLAG_BITEXACT;
    AVStream* stream = avformat_new_stream(file, nullptr);
    stream->time_base = tick, stream->avg_frame_rate = {perSecond, 1};
    // Only after avcodec_open2, which fills in the setup data that is copied here.
    Check(avcodec_parameters_from_context(stream->codecpar, context));
    AddCues(file, cues);
    std::optional<AvFile> heard;
    AVStream* soundStream = nullptr;
    if (!sound.empty()) {
        heard.emplace(sound, AVMEDIA_TYPE_AUDIO);
        if (!heard->IsOpen()) throw FormatError("a film's sound cannot be read");
        soundStream = avformat_new_stream(file, nullptr);
        Check(avcodec_parameters_copy(soundStream->codecpar, heard->Format()->streams[0]->codecpar));
        // The tag comes from the sound's own container; zero lets the Matroska writer choose one
        // that fits.
        soundStream->codecpar->codec_tag = 0;
    }
    Check(avio_open_dyn_buf(&file->pb));
    Check(avformat_write_header(file, nullptr));

    AVPacket* packet = av_packet_alloc();
    while (heard && av_read_frame(heard->Format(), packet) >= 0) {
        // The header may have changed the time base of the stream, so this is read after it was
        // written.
        av_packet_rescale_ts(packet, heard->Format()->streams[0]->time_base, soundStream->time_base);
        packet->stream_index = soundStream->index;
        Check(av_interleaved_write_frame(file, packet));
    }
    AVFrame* frame = av_frame_alloc();
    frame->width = width, frame->height = height, frame->format = context->pix_fmt;
    Check(av_frame_get_buffer(frame, 0));
    SwsContext* convert = sws_getContext(width, height, AV_PIX_FMT_RGBA, width, height, AV_PIX_FMT_YUV420P,
                                         SWS_BILINEAR | SWS_ACCURATE_RND, nullptr, nullptr, nullptr);
    const auto drain = [&] {
        while (avcodec_receive_packet(context, packet) == 0) {
            packet->stream_index = stream->index;
            packet->duration = 1;
            // At 25 frames a second and a time base of 1/1000, frame 3 moves from tick 3 to 120,
            // and its duration from 1 to 40.
            av_packet_rescale_ts(packet, tick, stream->time_base);
            Check(av_interleaved_write_frame(file, packet));
        }
    };
    for (int32_t i = 0; i < frames; ++i) {
        const ImageData picture = draw(i);
        // From the bottom up.
        const int stride = width * 4;
        // Starts at the last row and steps back by one row each time. With width 4 and height 3 a
        // row has 16 bytes, and the rows are read from bytes 32, 16 and 0.
        const uint8_t* rows[4] = {reinterpret_cast<const uint8_t*>(picture.pixels.data()) +
                                  static_cast<size_t>(stride) * static_cast<size_t>(height - 1)};
        const int strides[4] = {-stride};
        // The encoder may still refer to the buffer of the frame before; this gives the frame a
        // new one then.
        Check(av_frame_make_writable(frame));
        sws_scale(convert, rows, strides, 0, height, frame->data, frame->linesize);
        frame->pts = i;
        Check(avcodec_send_frame(context, frame));
        drain();
    }
    // A null frame tells the encoder that no more will come, so that drain gets the packets it has
    // held back.
    Check(avcodec_send_frame(context, nullptr));
    drain();
    // Writes out the packets that still wait to be interleaved, so the buffer can be closed only
    // after it.
    Check(av_write_trailer(file));
    uint8_t* data = nullptr;
    const int size = avio_close_dyn_buf(file->pb, &data);
    Bytes bytes(data, data + size);
    av_free(data);
    sws_freeContext(convert);
    av_frame_free(&frame);
    av_packet_free(&packet);
    avcodec_free_context(&context);
    avformat_free_context(file);
    return bytes;
}
