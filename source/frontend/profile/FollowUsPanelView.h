#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Button;

// The game's pages on the web, and a mail to its makers. A button whose address content/Settings/Release.json lacks is hidden.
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
