#include "baker/sound/Speech.h"

#include "baker/sound/Synthesis.h"
#include "engine/Math.h"
#include "engine/files/Files.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

extern char** environ;

namespace
{
// Returns a program's standard output. None if it can't be started or fails.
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
    // Festival prints a warning for each pair of sounds that its voice lacks.
    posix_spawn_file_actions_addopen(&actions, STDERR_FILENO, "/dev/null", O_WRONLY, 0);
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

// Speech programs write the WAV header before they know the length, so the length in it is ignored.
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

std::optional<Samples> PronounceEnglish(const std::string& text, Narrator narrator)
{
    const char* voice = narrator == Narrator::EnglishMan ? "rms" : narrator == Narrator::EnglishWoman ? "slt" : "awb";

    const std::optional<Bytes> wav = RunProgram({ "flite", "-voice", voice, "-t", text, "-o", "/dev/stdout" });
    return wav ? ReadWav(*wav) : std::nullopt;
}

// The Hindi voice has no intonation method, and fails without one. This one is nearly flat.
constexpr const char* HindiSetUp = R"((voice_hindi_NSK_diphone)
(Parameter.set 'Int_Method 'DuffInt)
(Parameter.set 'Int_Target_Method Int_Targets_Default)
(set! duffint_params '((start {}) (end 118)))
(define (say file text) (utt.save.wave (utt.synth (eval (list 'Utterance 'Text text))) file 'riff))
)";

// Removes the hiss in the recordings of the Hindi voice, which is audible in pauses and quiet syllables.
Samples WithoutHiss(Samples voice)
{
    constexpr float Hiss = 0.0025f, Spoken = 0.006f;  // of the mean level between 200 and 2000 Hz

    Samples level = Filter(Filter(voice, Keep::High, 200), Keep::Low, 2000);
    for (float& sample : level)
        sample = std::abs(sample);
    level = Filter(std::move(level), Keep::Low, 25);

    // Opens early and closes late, to keep the consonants around a vowel.
    const std::size_t early = CountOf(0.05f);
    const float       fall  = 1.f / static_cast<float>(CountOf(0.16f));
    float             open  = 0;
    for (std::size_t i = 0; i < voice.size(); ++i)
    {
        open = std::max(open - fall, Clamp01((level[std::min(i + early, level.size() - 1)] - Hiss) / (Spoken - Hiss)));
        voice[i] *= std::min(1.5f * open, 1.f);
    }
    return voice;
}

// Returns as many texts as festival manages: sometimes it crashes, but can say the same text at a slightly different pitch.
void PronounceHindi(std::span<const std::string> texts, const std::filesystem::path& folder, int pitch,
                    std::vector<Samples>& voices)
{
    const auto fileOf = [&folder](std::size_t text) { return folder / fmt::format("{}.wav", text); };

    std::string script = fmt::format(HindiSetUp, pitch);
    for (std::size_t i = voices.size(); i < texts.size(); ++i)
    {
        std::string text = texts[i];
        std::erase_if(text, [](char letter) { return letter == '"' || letter == '\\'; });
        script += fmt::format("(say \"{}\" \"{}\")\n", fileOf(i).string(), text);
    }
    if (WriteFile(folder / "say.scm", script))
        RunProgram({ "festival", "--batch", (folder / "say.scm").string() });

    while (const std::optional<Bytes> wav = ReadFile(fileOf(voices.size())))
    {
        std::optional<Samples> voice = ReadWav(*wav);
        if (!voice)
            return;
        voices.push_back(WithoutHiss(Filter(std::move(*voice), Keep::High, 60)));
    }
}

std::optional<std::vector<Samples>> PronounceHindi(const std::vector<std::string>& texts)
{
    constexpr int StartHertz = 124, MostTries = 6;

    std::string folder = (std::filesystem::temp_directory_path() / "ardentia-speech-XXXXXX").string();
    if (!mkdtemp(folder.data()))
        return std::nullopt;
    std::vector<Samples> voices;
    for (int tries = 0; tries < MostTries && voices.size() < texts.size();)
    {
        const std::size_t before = voices.size();
        PronounceHindi(texts, folder, StartHertz + tries, voices);
        tries = voices.size() > before ? 1 : tries + 1;
    }
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
    return voices.size() == texts.size() ? std::optional(std::move(voices)) : std::nullopt;
}

// Makes quiet syllables as loud as the others.
Samples EvenOut(Samples voice)
{
    constexpr float Loud    = 0.12f;
    constexpr float Rising  = 0.0015f;  // the part of the difference that is added with each sample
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

// The programs produce no frequencies above 8 kHz. This creates some by distorting those just below.
Samples MakeAir(const Samples& voice)
{
    Samples air = Filter(voice, Keep::High, 3500);
    for (float& sample : air)
        sample = std::abs(sample);
    return Filter(Filter(std::move(air), Keep::High, 7500), Keep::High, 7500);
}
}

std::optional<std::vector<Samples>> Pronounce(const std::vector<std::string>& texts, Narrator narrator)
{
    if (narrator == Narrator::HindiMan && !texts.empty())
        return PronounceHindi(texts);

    std::vector<Samples> voices;
    for (const std::string& text : texts)
    {
        std::optional<Samples> voice = PronounceEnglish(text, narrator);
        if (!voice)
            return std::nullopt;
        voices.push_back(std::move(*voice));
    }
    return voices;
}

Melody MelodyOf(const VoiceStyle& style)
{
    constexpr float Shout = 0.25f;  // noticeable only for sixes and wickets

    return { .speed  = style.speed * (1 + 0.12f * style.excitement),
             .pitch  = style.pitch * (1 + 0.35f * style.excitement + Shout * std::pow(style.excitement, 4.f)),
             .range  = 1.8f + style.excitement,
             .stress = 0.12f + 0.2f * style.excitement };
}

std::optional<Samples> Speak(const std::string& text, Narrator narrator, const VoiceStyle& style)
{
    const std::optional<std::vector<Samples>> voices = Pronounce({ text }, narrator);
    if (!voices || voices->front().empty())
        return std::nullopt;
    return Sing(ToPeak(Filter(voices->front(), Keep::High, 60)), MelodyOf(style));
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
