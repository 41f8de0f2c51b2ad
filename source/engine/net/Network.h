#pragma once

#include "engine/Listeners.h"
#include "engine/Service.h"

#include <filesystem>
#include <optional>

enum class Reachability { None, Mobile, Local };

// Whether this machine is connected, and how: mobile networks may cost the player money. Only a request can show whether a
// server can be reached.
class Network : public Service<Network>
{
public:
    explicit Network(std::filesystem::path routeFolder = "/proc/net");

    Reachability            GetReachability() const { return m_Pretended.value_or(m_Reachability); }
    Listeners<Reachability> OnChanged;

    // For tests and developers: simulates a connection or its loss. None: the real state again.
    void Pretend(std::optional<Reachability> reachability);

    void Update(float realSeconds);  // for the engine's loop

private:
    Reachability AskSystem() const;
    void         Change(std::optional<Reachability> pretended, Reachability real);

    std::filesystem::path       m_RouteFolder;
    Reachability                m_Reachability = Reachability::None;
    std::optional<Reachability> m_Pretended;
    float                       m_SecondsSinceAsked = 0;
};
