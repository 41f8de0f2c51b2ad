#pragma once

#include "engine/Listeners.h"
#include "engine/Service.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

// What the system tells of itself; empty or 0 where it doesn't.
struct MachineInfo
{
    std::string id;  // of this installation: drawn once, the same at each start
    std::string name;
    std::string model;   // "ThinkPad X1"
    std::string system;  // "Debian GNU/Linux 12 (bookworm)"
    std::string processor;
    int         processorCount  = 1;
    int         memoryMegabytes = 0;
    int         screenWidth     = 0;  // of the whole screen, in pixels
    int         screenHeight    = 0;
    float       screenDpi       = 0;
};

enum class Permission {
    Denied,  // for good: only the system's settings can change it
    Granted,
    ShouldAsk,
};

// The telephone or computer that the game runs on. The GPU is in drawing/Device.h.
class Machine : public Service<Machine>
{
public:
    // Asked of the system when first wanted.
    const MachineInfo& GetInfo();

    std::string GetClipboard() const;
    void        SetClipboard(std::string_view text);

    // In the player's browser. Only https: servers send addresses too. False, with a message in the log, if it is
    // refused or there is no browser.
    bool OpenAddress(const std::string& address);

    // A short message over everything. The UI listens and shows it.
    Listeners<std::string> OnToast;
    void                   ShowToast(std::string text);

    // "CAMERA". A computer grants everything. The player's answer comes in a later frame.
    Permission GetPermission(std::string_view name) const;
    void       AskPermission(std::string_view name, std::function<void(Permission answer)> onAnswer);
    // The game's page in the system's settings, where the player can grant what he has denied.
    void       OpenSettings();

    // Plays a telephone, and a player who answers, to tests and developers.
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
