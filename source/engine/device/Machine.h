#pragma once

#include "engine/Listeners.h"
#include "engine/Service.h"

#include <functional>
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

// The telephone or computer that the game runs on. The graphics card is in drawing/Device.h.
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

    // A short message over everything. Whoever can show one listens.
    Listeners<std::string> OnToast;
    void                   ShowToast(std::string text);

    // "CAMERA". A computer permits everything; the answer comes in a later frame, as a telephone's would.
    bool GetIsPermitted(std::string_view permission) const;
    void AskPermission(std::string_view permission, std::function<void(bool isGranted)> onAnswer);

private:
    std::optional<MachineInfo> m_Info;
    std::string                m_Clipboard;  // for a run without a window
};
