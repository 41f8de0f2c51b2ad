#include "baker/sound/Speech.h"

#include "baker/sound/Melody.h"
#include "baker/sound/Synthesis.h"
#include "engine/files/Bytes.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

extern char** environ;

namespace
{
// What a program writes to its standard output. None if it can't be started or reports a failure.
std::optional<Bytes> RunProgram(std::vector<std::string> words)
{
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0)
        return std::nullopt;

    std::vector<char*> arguments;
    for (std::string& word : words)
        arguments.push_back(word.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    pid_t     program = 0;
    const int error   = posix_spawnp(&program, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(ends[1]);

    Bytes     output;
    std::byte buffer[65536];
    for (ssize_t count; error == 0 && (count = read(ends[0], buffer, sizeof(buffer))) > 0;)
        output.insert(output.end(), buffer, buffer + count);
    close(ends[0]);

    int status = 1;
    if (error != 0 || waitpid(program, &status, 0) != program || status != 0)
        return std::nullopt;
    return output;
}

// Speech programs write their WAV before they know its length, so only its start is to be trusted.
std::optional<Samples> ReadWav(const Bytes& wav)
{
    constexpr std::size_t RatePlace = 24;

    const std::size_t data = AsText(wav).find("data");
    if (data == std::string_view::npos || data < RatePlace)
        return std::nullopt;
    std::uint32_t rate = 0;
    std::memcpy(&rate, &wav[RatePlace], sizeof(rate));

    const std::size_t         start = data + 8;
    std::vector<std::int16_t> numbers((wav.size() - std::min(start, wav.size())) / sizeof(std::int16_t));
    if (numbers.empty())
        return std::nullopt;
    std::memcpy(numbers.data(), wav.data() + start, numbers.size() * sizeof(std::int16_t));

    Samples samples(numbers.begin(), numbers.end());
    return Respeed(samples * (1 / 32768.f), static_cast<float>(rate) / SamplesPerSecond);
}

std::vector<std::string> MakeCommand(const std::string& text, Narrator narrator)
{
    switch (narrator)
    {
    case Narrator::EnglishMan: return { "flite", "-voice", "rms", "-t", text, "-o", "/dev/stdout" };
    case Narrator::EnglishWoman: return { "flite", "-voice", "slt", "-t", text, "-o", "/dev/stdout" };
    case Narrator::ScottishMan: return { "flite", "-voice", "awb", "-t", text, "-o", "/dev/stdout" };
    case Narrator::HindiMan: return { "espeak-ng", "-v", "hi", "-s", "160", "--stdout", "--", text };
    case Narrator::HindiWoman: return { "espeak-ng", "-v", "hi+female3", "-s", "160", "--stdout", "--", text };
    }
    return {};
}

// Quiet syllables come up to the loud ones.
Samples EvenOut(Samples voice)
{
    constexpr float Loud    = 0.12f;
    constexpr float Rising  = 0.0015f;  // a part of the difference in each sample
    constexpr float Falling = 0.0001f;

    float level = 0;
    for (float& sample : voice)
    {
        const float now = std::abs(sample);
        level += (now - level) * (now > level ? Rising : Falling);
        sample *= std::pow(std::max(level, 0.02f) / Loud, -0.5f);
    }
    return voice;
}

// The programs know no tones above 8 kHz. What is just below them, bent out of shape, makes some.
Samples MakeAir(const Samples& voice)
{
    Samples air = Filter(voice, Keep::High, 3500);
    for (float& sample : air)
        sample = std::abs(sample);
    return Filter(Filter(std::move(air), Keep::High, 7500), Keep::High, 7500);
}
}

std::optional<Samples> Speak(const std::string& text, Narrator narrator, const VoiceStyle& style)
{
    const std::optional<Bytes> wav = RunProgram(MakeCommand(text, narrator));
    std::optional<Samples>     raw = wav ? ReadWav(*wav) : std::nullopt;
    if (!raw || raw->empty())
        return std::nullopt;

    const Melody melody = { .speed  = style.speed * (1 + 0.12f * style.excitement),
                            .pitch  = style.pitch * (1 + 0.35f * style.excitement),
                            .range  = 1.8f + style.excitement,
                            .stress = 0.12f + 0.2f * style.excitement };
    return Sing(ToPeak(Filter(std::move(*raw), Keep::High, 60)), melody);
}

Samples ToBroadcast(Samples voice)
{
    voice = Filter(Filter(std::move(voice), Keep::High, 85), Keep::Low, 7800);
    voice = EvenOut(ToPeak(std::move(voice)));

    Samples near = voice;
    Mix(near, Filter(voice, Keep::Band, 160, 0.8f), 0, 0.35f);   // close to the microphone
    Mix(near, Filter(voice, Keep::Band, 3200, 0.7f), 0, 0.45f);  // consonants
    Mix(near, MakeAir(voice), 0, 0.5f);
    return ToPeak(std::move(near));
}
