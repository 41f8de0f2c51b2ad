#pragma once

#include <cstdint>
#include <memory>
#include <span>

// The device's microphone. It only records between Start and Stop.
class Microphone
{
public:
    Microphone();
    ~Microphone();

    // Records one channel. False, with a message in the log, if there is no microphone or the system refuses.
    [[nodiscard]] bool Start(int rate);
    void               Stop();
    bool               GetIsRecording() const { return m_Device != nullptr; }
    bool               GetIsLost() const;  // started, but unplugged since then: it records nothing more until the next start

    // Fills `samples` with new sound. If there isn't enough yet, returns false and reads nothing.
    bool Read(std::span<std::int16_t> samples);

private:
    struct Device;

    std::unique_ptr<Device> m_Device;
};
