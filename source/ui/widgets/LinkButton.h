#pragma once

#include "engine/scenes/Component.h"

// Beside a button: opens one of the game's web addresses. It hides itself while that address is not configured.
class LinkButton : public Component
{
    REFLECTED(LinkButton);

public:
    enum class Link { News, Community };

protected:
    void OnStart() override;

private:
    Link m_Link = Link::News;
};
