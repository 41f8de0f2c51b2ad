#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Button;

// Links to the game's web pages, and an e-mail to the support. A button without an address in content/Settings/Release.json is
// hidden.
class FollowUsPanelView : public Component
{
    REFLECTED(FollowUsPanelView);

protected:
    void OnStart() override;

private:
    void Link(const Handle<Button>& button, const std::string& address);

    Handle<Button> m_VideosBtn;
    Handle<Button> m_PhotosBtn;
    Handle<Button> m_CommunityBtn;
    Handle<Button> m_RateusBtn;
    Handle<Button> m_ReachUsButton;
};
