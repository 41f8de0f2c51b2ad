#include "engine/device/Machine.h"

#include "engine/Log.h"
#include "engine/device/Mail.h"
#include "engine/files/Crypto.h"
#include "engine/files/Encoding.h"
#include "engine/files/Preferences.h"
#include "engine/time/MainThread.h"

#include <SDL.h>
#include <fmt/format.h>
#include <fstream>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

extern char** environ;

namespace
{
constexpr std::size_t LongestAddress = 2000;

// The rest of the first line that begins with this text, without quotes.
std::string FindLine(const char* file, std::string_view beginning)
{
    std::ifstream lines(file);
    for (std::string line; std::getline(lines, line);)
        if (line.starts_with(beginning))
        {
            std::erase(line, '"');
            const std::size_t start = line.find_first_not_of(" \t:=", beginning.size());
            return start == std::string::npos ? "" : line.substr(start);
        }
    return "";
}

std::string ReadId()
{
    Preferences& preferences = Preferences::Get();
    std::string  id          = preferences.GetText("MachineId");
    if (id.empty())
    {
        id = ToHex(Crypto::RandomBytes(16));
        preferences.SetText("MachineId", id);
        preferences.SaveNow();  // immediately, because accounts depend on it
    }
    return id;
}

MachineInfo AskSystem()
{
    char hostName[256] = {};
    gethostname(hostName, sizeof(hostName) - 1);

    MachineInfo info;
    info.id              = ReadId();
    info.name            = hostName;
    info.model           = FindLine("/sys/class/dmi/id/product_name", "");
    info.system          = FindLine("/etc/os-release", "PRETTY_NAME");
    info.processor       = FindLine("/proc/cpuinfo", "model name");
    info.memoryMegabytes = SDL_GetSystemRAM();
    return info;
}

bool OpenWithSystem(const std::string& address)
{
    const char* arguments[] = { "xdg-open", address.c_str(), nullptr };
    pid_t       browser     = 0;
    const int   error       = posix_spawnp(&browser, arguments[0], nullptr, nullptr, const_cast<char**>(arguments), environ);
    if (error != 0)
    {
        Log::Error(fmt::format("{} is not opened: can't start xdg-open: {}.", address, std::strerror(error)));
        return false;
    }
    // The process may run as long as the browser. This thread waits for its end, because otherwise it would remain in the
    // system's process list.
    std::thread([browser] { waitpid(browser, nullptr, 0); }).detach();
    return true;
}

// Spaces become "%20", because mail programs would show a "+".
std::string EscapeForAddress(std::string_view text)
{
    std::string escaped;
    for (const unsigned char c : text)
        escaped += std::isalnum(c) ? std::string(1, static_cast<char>(c)) : fmt::format("%{:02X}", c);
    return escaped;
}

bool GetIsSafeAddress(std::string_view address)
{
    const auto isAllowed = [](char c) {
        return std::isalnum(static_cast<unsigned char>(c)) ||
               std::string_view("-._~:/?#[]@!$&'()*+,;=%").find(c) != std::string_view::npos;
    };
    return address.starts_with("https://") && address.size() <= LongestAddress &&
           std::all_of(address.begin(), address.end(), isAllowed);
}
}

const MachineInfo& Machine::GetInfo()
{
    if (!m_Info)
        m_Info = AskSystem();
    return *m_Info;
}

std::string Machine::GetClipboard() const
{
    if (SDL_WasInit(SDL_INIT_VIDEO) == 0)
        return m_Clipboard;
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Machine::SetClipboard(std::string_view text)
{
    m_Clipboard = text;
    if (SDL_WasInit(SDL_INIT_VIDEO) != 0 && SDL_SetClipboardText(m_Clipboard.c_str()) != 0)
        Log::Warning(fmt::format("The clipboard takes no text: {}. It keeps the old one.", SDL_GetError()));
}

bool Machine::OpenAddress(const std::string& address)
{
    if (!GetIsSafeAddress(address))
    {
        Log::Error(fmt::format("\"{}\" is not opened: it is no plain https address.", address));
        return false;
    }

    return OpenWithSystem(address);
}

bool WriteMail(std::string_view mailbox, std::string_view subject, std::string_view body)
{
    return OpenWithSystem(
        fmt::format("mailto:{}?subject={}&body={}", mailbox, EscapeForAddress(subject), EscapeForAddress(body)));
}

void Machine::ShowToast(std::string text)
{
    if (OnToast.GetIsEmpty())
        Log::Info("Toast: " + text);
    OnToast.Call(std::move(text));
}

Permission Machine::GetPermission(std::string_view name) const
{
    const auto pretended = m_Pretended.find(name);
    return pretended != m_Pretended.end() ? pretended->second.now : Permission::Granted;
}

void Machine::AskPermission(std::string_view name, std::function<void(Permission answer)> onAnswer)
{
    if (const auto pretended = m_Pretended.find(name); pretended != m_Pretended.end())
        pretended->second.now = pretended->second.afterAsking;
    MainThread::Post([answer = GetPermission(name), onAnswer = std::move(onAnswer)] { onAnswer(answer); });
}

void Machine::OpenSettings()
{
    Log::Info("This system has no settings for the game: it grants everything.");
}

void Machine::Pretend(std::string_view permission, Permission now, Permission afterAsking)
{
    m_Pretended.insert_or_assign(std::string(permission), Answers{ now, afterAsking });
}
