/*
 * Records 16-bit mono sound with OpenAL's capture functions. Start opens the system's default
 * device and wraps it in a Device, whose lifetime is the recording: its constructor starts the
 * capture, and its destructor stops and closes it. Read then takes whole blocks of samples out of
 * the device's buffer.
 */
#include "engine/sound/Microphone.h"

#include "engine/Log.h"

#include <AL/alc.h>
#include <AL/alext.h>

namespace
{
constexpr int PartOfSecondKept = 2;  // unread sound that is kept, as a part of a second; more is lost
}

struct Microphone::Device
{
    explicit Device(ALCdevice* opened)
        : device(opened)
    {
        alcCaptureStart(device);
    }
    ~Device()
    {
        alcCaptureStop(device);
        alcCaptureCloseDevice(device);
    }
    Device(const Device&)            = delete;
    Device& operator=(const Device&) = delete;

    ALCdevice* device;
};

Microphone::Microphone()  = default;
Microphone::~Microphone() = default;

bool Microphone::Start(int rate)
{
    if (m_Device)
        return true;
    // At a rate of 16000, this asks for room for 8000 samples.
    ALCdevice* device = alcCaptureOpenDevice(nullptr, static_cast<ALCuint>(rate), AL_FORMAT_MONO16, rate / PartOfSecondKept);
    if (!device)
    {
        Log::Info("There is no microphone. The player can only listen.");
        return false;
    }
    m_Device = std::make_unique<Device>(device);
    return true;
}

void Microphone::Stop()
{
    m_Device.reset();
}

bool Microphone::GetIsLost() const
{
    // Stays true before Start and without the extension, so neither counts as a loss.
    ALCint isConnected = ALC_TRUE;
    if (m_Device && alcIsExtensionPresent(m_Device->device, "ALC_EXT_disconnect"))
        alcGetIntegerv(m_Device->device, ALC_CONNECTED, 1, &isConnected);
    return isConnected != ALC_TRUE;
}

bool Microphone::Read(std::span<std::int16_t> samples)
{
    if (!m_Device)
        return false;
    ALCint recorded = 0;
    alcGetIntegerv(m_Device->device, ALC_CAPTURE_SAMPLES, 1, &recorded);
    // All or nothing, because alcCaptureSamples fails if it is asked for more than there is.
    if (recorded < std::ssize(samples))
        return false;
    alcCaptureSamples(m_Device->device, samples.data(), static_cast<ALCsizei>(samples.size()));
    return true;
}
