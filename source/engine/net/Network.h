#pragma once

#include "engine/Listeners.h"
#include "engine/Service.h"

#include <filesystem>
#include <optional>

enum class Reachability { None, Mobile, Local };

// Whether this machine has a way out, and over what: a telephone network costs the player money. Whether a server can
// be reached is known only by asking it.
class Network : public Service<Network>
{
public:
    explicit Network(std::filesystem::path routeFolder = "/proc/net");

    Reachability            GetReachability() const { return m_Pretended.value_or(m_Reachability); }
    Listeners<Reachability> OnChanged;

    // Plays an outage, or the way back from it, to tests and developers. None: the truth again.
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
