#pragma once

#include "engine/Listeners.h"
#include "engine/Service.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

// Data about the device; empty or 0 if the system doesn't provide it.
struct MachineInfo
{
    std::string id;  // of this installation: created once at random
    std::string name;
    std::string model;   // "ThinkPad X1"
    std::string system;  // "Debian GNU/Linux 12 (bookworm)"
    std::string processor;
    int         memoryMegabytes = 0;
};

enum class Permission {
    Denied,  // permanently; the player can only change it in the system's settings
    Granted,
    ShouldAsk,
};

// The phone or computer on which the game runs. For the GPU, see drawing/Device.h.
class Machine : public Service<Machine>
{
public:
    // Read from the system at the first call.
    const MachineInfo& GetInfo();

    std::string GetClipboard() const;
    void        SetClipboard(std::string_view text);

    // Opens an address in the player's browser. Only https is allowed, because addresses also come from servers. False, with a
    // message in the log, if it is refused or there is no browser.
    bool OpenAddress(const std::string& address);

    // A short message on top of everything. The UI shows it.
    Listeners<std::string> OnToast;
    void                   ShowToast(std::string text);

    // `name` is for example "CAMERA". Computers grant everything. The player's answer comes in a later frame.
    Permission GetPermission(std::string_view name) const;
    void       AskPermission(std::string_view name, std::function<void(Permission answer)> onAnswer);
    // Opens the game's page in the system's settings, where the player can grant permissions that he has denied.
    void       OpenSettings();

    // For tests and developers: simulates a phone, and the player's answer.
    void Pretend(std::string_view permission, Permission now, Permission afterAsking = Permission::Denied);

private:
    struct Answers
    {
        Permission now;
        Permission afterAsking;
    };

    std::optional<MachineInfo>                  m_Info;
    std::map<std::string, Answers, std::less<>> m_Pretended;
    std::string                                 m_Clipboard;  // for a run without a window
};
