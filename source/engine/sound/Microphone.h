#pragma once

#include <cstdint>
#include <memory>
#include <span>

// The machine's microphone. Nothing is recorded but between Start and Stop.
class Microphone
{
public:
    Microphone();
    ~Microphone();

    // One channel. False, with a message in the log, if there is no microphone or the system refuses it.
    [[nodiscard]] bool Start(int rate);
    void               Stop();
    bool               GetIsRecording() const { return m_Device != nullptr; }

    // Fills all of it from what was recorded since the last call. False, and nothing is taken, while there is less.
    bool Read(std::span<std::int16_t> samples);

private:
    struct Device;

    std::unique_ptr<Device> m_Device;
};
