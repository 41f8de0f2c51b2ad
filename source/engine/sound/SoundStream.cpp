/*
 * Plays samples as they arrive, by queueing each block as a buffer of one OpenAL source. Open
 * creates the source when it is first needed, and again if another context has become current. The
 * source's list of pieces mirrors its queue, oldest first, so the time left can be added up.
 */
#include "engine/sound/SoundStream.h"

#include "engine/sound/AlBuffer.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <deque>

// Buffers are freed together with their context.
struct SoundStream::Source
{
    struct Piece
    {
        ALuint buffer  = 0;
        float  seconds = 0;
    };

    ~Source()
    {
        // The ids of sources belong to their context, so in another one these calls could hit
        // other sounds.
        if (alcGetCurrentContext() != context)
            return;
        alSourceStop(source);
        alDeleteSources(1, &source);
        for (const Piece& piece : pieces)
            alDeleteBuffers(1, &piece.buffer);
    }

    void DropPlayed()
    {
        ALint played = 0;
        for (alGetSourcei(source, AL_BUFFERS_PROCESSED, &played); played > 0 && !pieces.empty(); --played)
        {
            ALuint buffer = 0;
            alSourceUnqueueBuffers(source, 1, &buffer);
            alDeleteBuffers(1, &buffer);
            // Buffers come back in the order in which they were queued, so this is the front
            // piece.
            pieces.pop_front();
        }
    }

    ALCcontext*       context = nullptr;
    ALuint            source  = 0;
    std::deque<Piece> pieces;
};

SoundStream::SoundStream(int rate)
    : m_Rate(rate)
{}

SoundStream::~SoundStream() = default;

bool SoundStream::Open()
{
    ALCcontext* context = alcGetCurrentContext();
    if (m_Source && m_Source->context == context)
        return true;
    m_Source.reset();
    if (!context)
        return false;
    // Clears older errors, so that the check below sees only that of alGenSources.
    alGetError();
    ALuint source = 0;
    alGenSources(1, &source);
    if (alGetError() != AL_NO_ERROR)
        return false;
    alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
    // Brings back a volume that was set before there was a source.
    alSourcef(source, AL_GAIN, m_Volume);
    m_Source          = std::make_unique<Source>();
    m_Source->context = context;
    m_Source->source  = source;
    return true;
}

void SoundStream::Play(std::span<const std::int16_t> samples)
{
    if (samples.empty() || !Open())
        return;
    // A stopped source starts again at the front of its queue, so played buffers must go first or
    // they would be heard twice.
    m_Source->DropPlayed();
    ALuint buffer = 0;
    alGenBuffers(1, &buffer);
    FillAlBuffer(buffer, samples, 1, m_Rate);
    alSourceQueueBuffers(m_Source->source, 1, &buffer);
    m_Source->pieces.push_back({ buffer, static_cast<float>(samples.size()) / static_cast<float>(m_Rate) });
    ALint state = AL_STOPPED;
    alGetSourcei(m_Source->source, AL_SOURCE_STATE, &state);
    // The source stops by itself when its queue runs empty.
    if (state != AL_PLAYING)
        alSourcePlay(m_Source->source);
}

void SoundStream::SetVolume(float volume)
{
    m_Volume = volume;
    if (m_Source && m_Source->context == alcGetCurrentContext())
        alSourcef(m_Source->source, AL_GAIN, volume);
}

bool SoundStream::GetNeedsMore(float seconds)
{
    if (!Open())
        return false;
    m_Source->DropPlayed();
    // A piece that is still playing counts in full.
    float left = 0;
    for (const Source::Piece& piece : m_Source->pieces)
        left += piece.seconds;
    return left < seconds;
}
