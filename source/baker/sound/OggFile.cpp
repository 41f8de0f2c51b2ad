/*
 * Encodes samples as Ogg Vorbis files in memory. Each Make function prepares its samples, creates
 * one Encoder and calls Encode once, which writes the headers, feeds the sound in blocks and marks
 * its end. Packets go from the encoder into the stream, which gathers them into pages, and Append
 * copies these into the result. A loop is stored with extra sound around it and with tags that
 * tell a player where to jump.
 */
#include "baker/sound/OggFile.h"

#include "baker/sound/Synthesis.h"

#include <stdexcept>
#include <vorbis/vorbisenc.h>

namespace
{
constexpr float       Quality   = 0.5f;  // of 1; about 160 kbit/s for two channels
constexpr std::size_t BlockSize = 4096;
constexpr std::size_t LoopLead  = 8192;  // more than the encoder analyses at once

// The loop, with a part of its end before it and a part of its start after it.
Samples Surround(const Samples& loop)
{
    Samples surrounded(loop.size() + 2 * LoopLead);
    // The sample at LoopLead is the loop's first. Adding the length LoopLead times doesn't change
    // the remainder, but keeps the unsigned number from going below 0, even if the loop is shorter
    // than LoopLead. With 100 samples, the lead begins at sample 8, and repeats the loop until it
    // ends at 99.
    for (std::size_t i = 0; i < surrounded.size(); ++i)
        surrounded[i] = loop[(i + loop.size() * LoopLead - LoopLead) % loop.size()];
    return surrounded;
}

// The page only points into the stream's memory, which later calls reuse, so its bytes are copied
// at once.
void Append(Bytes& bytes, const ogg_page& page)
{
    const auto append = [&bytes](const unsigned char* data, long length) {
        const auto* start = reinterpret_cast<const std::byte*>(data);
        bytes.insert(bytes.end(), start, start + length);
    };
    append(page.header, page.header_len);
    append(page.body, page.body_len);
}

// Owns the encoder's objects, which must be cleared in reverse order.
class Encoder
{
public:
    using Comments = std::vector<std::pair<const char*, std::size_t>>;

    explicit Encoder(int channels, const Comments& comments = {}, int rate = SamplesPerSecond, float quality = Quality)
    {
        // Each object builds on those before it: the state keeps a pointer to the info, and the
        // block one to the state.
        vorbis_info_init(&m_Info);
        if (vorbis_encode_init_vbr(&m_Info, channels, rate, quality) != 0)
            throw std::runtime_error("the sound library refuses these settings");
        vorbis_comment_init(&m_Comment);
        for (const auto& [name, value] : comments)
            vorbis_comment_add_tag(&m_Comment, name, std::to_string(value).c_str());
        vorbis_analysis_init(&m_State, &m_Info);
        vorbis_block_init(&m_State, &m_Block);
        // The number tells apart streams that share a file. There is just one here, so it can be
        // fixed.
        ogg_stream_init(&m_Stream, 1);
    }
    ~Encoder()
    {
        ogg_stream_clear(&m_Stream);
        vorbis_block_clear(&m_Block);
        vorbis_dsp_clear(&m_State);
        vorbis_comment_clear(&m_Comment);
        vorbis_info_clear(&m_Info);
    }
    // The library's objects point at each other and own memory, so a copy would clear the same
    // memory twice.
    Encoder(const Encoder&)            = delete;
    Encoder& operator=(const Encoder&) = delete;

    // Can be used once per object, since it ends the stream. Needs as many channels as the
    // constructor was given, all as long as the first.
    Bytes Encode(std::initializer_list<const Samples*> channels)
    {
        Bytes bytes;
        WriteHeaders(bytes);
        const std::size_t count = (*channels.begin())->size();
        for (std::size_t first = 0; first < count; first += BlockSize)
        {
            // 10000 samples go in as 4096, 4096 and 1808.
            const std::size_t length = std::min(BlockSize, count - first);
            float**           buffer = vorbis_analysis_buffer(&m_State, static_cast<int>(length));
            // The library returns one pointer for each channel, in the order of the list.
            for (const Samples* channel : channels)
                std::copy_n(channel->begin() + static_cast<std::ptrdiff_t>(first), length, *buffer++);
            vorbis_analysis_wrote(&m_State, static_cast<int>(length));
            WriteBlocks(bytes);
        }
        // Without this, the encoder would keep waiting for more, and the last samples would be
        // missing.
        vorbis_analysis_wrote(&m_State, 0);  // the end
        WriteBlocks(bytes);
        return bytes;
    }

private:
    void WriteHeaders(Bytes& bytes)
    {
        ogg_packet headers[3];
        vorbis_analysis_headerout(&m_State, &m_Comment, &headers[0], &headers[1], &headers[2]);
        for (ogg_packet& header : headers)
            ogg_stream_packetin(&m_Stream, &header);
        ogg_page page;
        // Flush writes pages even if they aren't full, so the sound begins on a new page, as the
        // format demands.
        while (ogg_stream_flush(&m_Stream, &page) != 0)
            Append(bytes, page);
    }

    void WriteBlocks(Bytes& bytes)
    {
        ogg_packet packet;
        ogg_page   page;
        // The encoder holds samples back until it has enough for a block, so a call may write
        // nothing.
        while (vorbis_analysis_blockout(&m_State, &m_Block) == 1)
        {
            // No packet is asked for here, because packets come out of the bitrate management
            // below.
            vorbis_analysis(&m_Block, nullptr);
            vorbis_bitrate_addblock(&m_Block);
            while (vorbis_bitrate_flushpacket(&m_State, &packet) != 0)
                ogg_stream_packetin(&m_Stream, &packet);
        }
        // Only full pages come out, until the last packet: it is marked as the end, which releases
        // the rest.
        while (ogg_stream_pageout(&m_Stream, &page) != 0)
            Append(bytes, page);
    }

    vorbis_info      m_Info;
    vorbis_comment   m_Comment;
    vorbis_dsp_state m_State;
    vorbis_block     m_Block;
    ogg_stream_state m_Stream;
};
}

Bytes MakeOgg(const Stereo& sound)
{
    return Encoder(2).Encode({ &sound.left, &sound.right });
}

Bytes MakeOgg(const Samples& sound)
{
    return Encoder(1).Encode({ &sound });
}

Bytes MakeSpeechOgg(const Samples& voice)
{
    constexpr int   SpeechRate    = 24'000;
    constexpr float SpeechQuality = 0.3f;
    constexpr float HighestTone   = 10'000;

    // A rate of 24000 can only hold tones below 12000 hertz; higher ones would come back as false
    // lower tones. Filtering twice makes the cut steeper.
    const Samples smooth = Filter(Filter(voice, Keep::Low, HighestTone), Keep::Low, HighestTone);
    const Samples fewer  = Respeed(smooth, static_cast<float>(SamplesPerSecond) / SpeechRate);
    return Encoder(1, {}, SpeechRate, SpeechQuality).Encode({ &fewer });
}

Bytes MakeOggLoop(const Stereo& loop)
{
    const Samples left  = Surround(loop.left);
    const Samples right = Surround(loop.right);
    // A player that knows these tags goes from the end of the loop back to LOOPSTART. The sound
    // around both points is the same, so the encoder treats them alike and the jump isn't heard.
    // The length is that of the loop without its surroundings.
    return Encoder(2, { { "LOOPSTART", LoopLead }, { "LOOPLENGTH", loop.left.size() } }).Encode({ &left, &right });
}
