#include <vorbis/vorbisenc.h>

#include <filesystem>
#include <fstream>
#include <stdexcept>

#include "Rendering.h"

namespace {

constexpr size_t kBlock = 1024;
constexpr float kMonoQuality = 0.4f, kStereoQuality = 0.3f;

/// An encoder with everything that has to be released again.
struct Encoder {
    vorbis_info info;
    vorbis_comment comment;
    vorbis_dsp_state state;
    vorbis_block block;
    ogg_stream_state stream;
    std::ofstream file;

    Encoder(const std::string& path, int channels) : file(path, std::ios::binary) {
        vorbis_info_init(&info);
        float quality = channels == 2 ? kStereoQuality : kMonoQuality;
        if (vorbis_encode_init_vbr(&info, channels, static_cast<long>(kRate), quality) != 0) {
            throw std::runtime_error("the encoder refuses its settings");
        }
        vorbis_comment_init(&comment);
        vorbis_analysis_init(&state, &info);
        vorbis_block_init(&state, &block);
        // The number of the stream is taken from the name, so that the bytes are the same every time.
        ogg_stream_init(&stream, static_cast<int>(HashOf(std::filesystem::path(path).stem().string()) & 0x7fffffff));
    }
    ~Encoder() {
        ogg_stream_clear(&stream);
        vorbis_block_clear(&block);
        vorbis_dsp_clear(&state);
        vorbis_comment_clear(&comment);
        vorbis_info_clear(&info);
    }
    Encoder(const Encoder&) = delete;

    void WriteHeader() {
        ogg_packet packets[3];
        vorbis_analysis_headerout(&state, &comment, &packets[0], &packets[1], &packets[2]);
        for (ogg_packet& packet : packets) ogg_stream_packetin(&stream, &packet);
        WritePages(true);
    }
    void WriteBlocks() {
        ogg_packet packet;
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            while (vorbis_bitrate_flushpacket(&state, &packet)) {
                ogg_stream_packetin(&stream, &packet);
                WritePages(false);
            }
        }
    }
    void WritePages(bool all) {
        ogg_page page;
        while (all ? ogg_stream_flush(&stream, &page) : ogg_stream_pageout(&stream, &page)) {
            file.write(reinterpret_cast<char*>(page.header), page.header_len);
            file.write(reinterpret_cast<char*>(page.body), page.body_len);
        }
    }
};

}  // namespace

void Rendering::Write(const std::string& file) const {
    Encoder encoder(file, channels);
    encoder.WriteHeader();
    for (size_t at = 0; at < samples[0].size(); at += kBlock) {
        size_t count = std::min(kBlock, samples[0].size() - at);
        float** block = vorbis_analysis_buffer(&encoder.state, static_cast<int>(count));
        for (int c = 0; c < channels; c++) {
            for (size_t i = 0; i < count; i++) block[c][i] = static_cast<float>(samples[c][at + i]);
        }
        vorbis_analysis_wrote(&encoder.state, static_cast<int>(count));
        encoder.WriteBlocks();
    }
    vorbis_analysis_wrote(&encoder.state, 0);  // the end
    encoder.WriteBlocks();
    encoder.WritePages(true);
    encoder.file.close();
    if (!encoder.file) throw std::runtime_error("can't write " + file);
}
