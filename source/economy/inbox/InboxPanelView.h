#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class GameObject;
class UIInboxItem;

// The list of the player's messages.
class InboxPanelView : public Orvel::UI::AnimatableState
{
    REFLECTED(InboxPanelView);

protected:
    void OnShow() override;
    void OnUpdate() override;

private:
    Handle<GameObject> m_Content;
    Handle<GameObject> m_SampleMessage;
    Handle<GameObject> m_NoMessages;

    std::vector<Handle<GameObject>> m_Rows;  // a row hides itself when its message is removed
};
