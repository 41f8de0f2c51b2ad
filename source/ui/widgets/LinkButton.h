#pragma once

#include "engine/scenes/Component.h"

// Stands on a button: opens one of the game's web addresses. Hidden if that address isn't configured.
class LinkButton : public Component
{
    REFLECTED(LinkButton);

public:
    enum class Link { News, Community, Videos };

protected:
    void OnStart() override;

private:
    Link m_Link = Link::News;
};
