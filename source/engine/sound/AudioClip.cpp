/*
 * Turns Ogg Vorbis bytes into clips and hands out their samples piece by piece. Reading a clip
 * checks its format, finds the part that loops, and either unpacks a short clip at once or keeps
 * the compressed bytes. A reader then copies from the unpacked samples, or unpacks with a decoder
 * of its own, so that several readers can be at different places in one clip. Places are counted
 * from the start of the loop; the frames before it are added only when a decoder moves.
 */
#include "engine/sound/AudioClip.h"

#include "engine/Log.h"
#include "engine/resources/Resources.h"

#include <fmt/format.h>
#include <vorbis/vorbisfile.h>

namespace
{
// Unpacking holds up the frame that plays a sound first: 2 s in stereo take 3 ms. Longer ones are unpacked while they play.
constexpr float LongestUnpackedSeconds = 2;
constexpr int   MostClipChannels       = 2;
constexpr int   LowestRate             = 8'000;
constexpr int   HighestRate            = 96'000;

// The file of a loop has a part of its end before it and a part of its start after it, because encoding changes the ends of
// files. These comments say where the loop starts and ends.
std::size_t ReadComment(vorbis_comment& comments, const char* name, std::size_t byDefault)
{
    // Null if the file has no such comment. Text that isn't a number gives 0, and the caller
    // limits values that are too large.
    const char* text = vorbis_comment_query(&comments, name, 0);
    return text ? std::strtoull(text, nullptr, 10) : byDefault;
}

}

// Unpacks from memory.
struct AudioClipReader::Decoder
{
    explicit Decoder(BytesView compressed)
        : bytes(compressed)
    {
        // There is no function for closing, because the bytes belong to the clip.
        const ov_callbacks callbacks = { &Read, &Seek, nullptr, &Tell };
        isOpen                       = ov_open_callbacks(this, &file, nullptr, 0, callbacks) == 0;
    }
    ~Decoder() { Close(); }
    // The library keeps the address of this object for its callbacks, so it must stay where it was
    // made.
    Decoder(const Decoder&)            = delete;
    Decoder& operator=(const Decoder&) = delete;

    // Also necessary after failures: otherwise the library would use incomplete tables, and crash.
    void Close()
    {
        // The flag is cleared first, so that the destructor doesn't clear the file again after a
        // failure.
        if (std::exchange(isOpen, false))
            ov_clear(&file);
    }

    void MoveTo(std::size_t frame)
    {
        if (isOpen && ov_pcm_seek(&file, static_cast<ogg_int64_t>(frame)) != 0)
            Close();
    }

    // The number of samples that were read; only smaller at the end.
    std::size_t Unpack(std::span<std::int16_t> samples)
    {
        std::size_t done = 0;
        while (isOpen && done < samples.size())
        {
            int        section = 0;
            // In bytes, and limited before the cast, because a long span could exceed an int.
            const auto room    = static_cast<int>(std::min<std::size_t>((samples.size() - done) * sizeof(samples[0]), 1 << 16));
            const long length =
                ov_read(&file, reinterpret_cast<char*>(&samples[done]), room, 0, sizeof(samples[0]), 1, &section);
            if (length == OV_HOLE)  // a damaged place; the sound continues after it
                continue;
            // After an error the decoder stays closed, and later calls give 0 samples. At the
            // normal end it stays open, so that a loop can move back.
            if (length < 0)
                Close();
            if (length <= 0)
                break;
            // The length is in bytes: 4096 bytes are 2048 samples, or 1024 frames in stereo.
            done += static_cast<std::size_t>(length) / sizeof(samples[0]);
        }
        return done;
    }

    static std::size_t Read(void* to, std::size_t size, std::size_t count, void* decoder)
    {
        auto&             self   = *static_cast<Decoder*>(decoder);
        // The place never passes the end, because Seek refuses such offsets; so the subtraction
        // can't wrap.
        const std::size_t length = std::min(size * count, self.bytes.size() - self.place);
        std::copy_n(self.bytes.begin() + static_cast<std::ptrdiff_t>(self.place), length, static_cast<std::byte*>(to));
        self.place += length;
        return length / size;
    }
    static int Seek(void* decoder, ogg_int64_t offset, int whence)
    {
        auto&             self = *static_cast<Decoder*>(decoder);
        const ogg_int64_t base =
            whence == SEEK_SET ? 0 : static_cast<ogg_int64_t>(whence == SEEK_CUR ? self.place : self.bytes.size());
        // The end itself is allowed: the library goes there to find out how long the sound is.
        if (base + offset < 0 || base + offset > static_cast<ogg_int64_t>(self.bytes.size()))
            return -1;
        self.place = static_cast<std::size_t>(base + offset);
        return 0;
    }
    static long Tell(void* decoder) { return static_cast<long>(static_cast<Decoder*>(decoder)->place); }

    BytesView      bytes;
    std::size_t    place = 0;
    OggVorbis_File file{};
    bool           isOpen = false;
};

std::shared_ptr<AudioClip> AudioClip::Read(Bytes bytes, std::string_view name)
{
    const std::shared_ptr<AudioClip> clip(new AudioClip);
    clip->m_Name       = name;
    clip->m_Compressed = std::move(bytes);

    // Views the bytes in the clip, since the parameter was moved from above.
    AudioClipReader::Decoder decoder(clip->m_Compressed);
    decoder.MoveTo(0);  // initialises the decoder's tables
    const vorbis_info* info   = decoder.isOpen ? ov_info(&decoder.file, -1) : nullptr;
    const ogg_int64_t  frames = decoder.isOpen ? ov_pcm_total(&decoder.file, -1) : 0;
    // A decoder that failed to open or to move has no info, and is refused here too.
    if (!info || frames <= 0 || info->channels > MostClipChannels || info->rate < LowestRate || info->rate > HighestRate)
    {
        Log::Error(fmt::format("The sound {} is damaged or no sound. It counts as missing.", name));
        return nullptr;
    }

    const auto      all      = static_cast<std::size_t>(frames);
    vorbis_comment& comments = *ov_comment(&decoder.file, -1);
    clip->m_Channels         = info->channels;
    clip->m_Rate             = static_cast<int>(info->rate);
    // At least one frame remains after the lead, which keeps the limits of the next line in order.
    // With 100,000 frames, a start of 2,000 and a length of 99,000, the length becomes 98,000.
    clip->m_Lead             = std::min(ReadComment(comments, "LOOPSTART", 0), all - 1);
    clip->m_Frames           = std::clamp<std::size_t>(ReadComment(comments, "LOOPLENGTH", all), 1, all - clip->m_Lead);

    if (clip->GetSeconds() <= LongestUnpackedSeconds)
    {
        std::vector<std::int16_t> samples(clip->m_Frames * static_cast<std::size_t>(clip->m_Channels));
        decoder.MoveTo(clip->m_Lead);
        // Unpacking can end early, so the number of frames is taken from what really came out.
        samples.resize(decoder.Unpack(samples));
        clip->m_Samples    = std::move(samples);
        clip->m_Frames     = clip->m_Samples.size() / static_cast<std::size_t>(clip->m_Channels);
        // Frees the bytes that the decoder views, so nothing may be unpacked after this. Empty
        // bytes also tell readers to use the samples.
        clip->m_Compressed = {};
    }
    return clip;
}

// The frames are counted before the samples are moved, because members are initialised in the
// order of their declaration. There must be at least one channel.
AudioClip::AudioClip(std::vector<std::int16_t> samples, int channels, int rate, std::string name)
    : m_Name(std::move(name))
    , m_Channels(channels)
    , m_Rate(rate)
    , m_Frames(samples.size() / static_cast<std::size_t>(channels))
    , m_Samples(std::move(samples))
{}

AudioClipReader::AudioClipReader(std::shared_ptr<const AudioClip> clip, float fromSeconds)
    : m_Clip(std::move(clip))
{
    if (!m_Clip->m_Compressed.empty())
        m_Decoder = std::make_unique<Decoder>(m_Clip->m_Compressed);
    // Half a second at 44,100 Hz is frame 22,050.
    MoveTo(static_cast<std::size_t>(std::max(fromSeconds, 0.f) * static_cast<float>(m_Clip->GetRate())));
}

// Defined here, where Decoder is complete. Moving a reader passes on only the pointer, so the
// decoder keeps its address.
AudioClipReader::AudioClipReader(AudioClipReader&&) noexcept            = default;
AudioClipReader& AudioClipReader::operator=(AudioClipReader&&) noexcept = default;
AudioClipReader::~AudioClipReader()                                     = default;

std::size_t AudioClipReader::Read(std::span<std::int16_t> samples, bool isLooping)
{
    std::size_t done = ReadToEnd(samples);
    while (isLooping && done < samples.size())
    {
        // A loop of 1,000 mono samples fills a span of 2,500 with 1,000, 1,000 and 500.
        MoveTo(0);
        const std::size_t count = ReadToEnd(samples.subspan(done));
        // Without this, a clip that gives no samples would keep the loop running forever.
        if (count == 0)
            break;
        done += count;
    }
    return done;
}

std::size_t AudioClipReader::ReadToEnd(std::span<std::int16_t> samples)
{
    const auto  channels = static_cast<std::size_t>(m_Clip->GetChannels());
    std::size_t count    = 0;
    // Stops at the end of the loop, though the file may go on after it.
    if (m_Decoder)
        count = m_Decoder->Unpack(samples.first(std::min(samples.size(), (m_Clip->m_Frames - m_Frame) * channels)));
    else
    {
        const std::size_t first = std::min(m_Frame * channels, m_Clip->m_Samples.size());
        count                   = std::min(samples.size(), m_Clip->m_Samples.size() - first);
        std::copy_n(m_Clip->m_Samples.begin() + static_cast<std::ptrdiff_t>(first), count, samples.begin());
    }
    // Spans should hold whole frames: after 5 stereo samples the place moves by 2 frames, and
    // unpacked clips would give the fifth sample again.
    m_Frame += count / channels;
    return count;
}

void AudioClipReader::MoveTo(std::size_t frame)
{
    // A place after the end becomes the end, where nothing is left to read.
    m_Frame = std::min(frame, m_Clip->GetFrames());
    if (m_Decoder)
        m_Decoder->MoveTo(m_Clip->m_Lead + m_Frame);
}

void RegisterAudioClips(Resources& resources)
{
    resources.Register<AudioClip>(
        { .ending = ".ogg", .parse = [](const Bytes& bytes, std::string_view path) { return AudioClip::Read(bytes, path); } });
}
