#pragma once

#include "economy/inbox/Inbox.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class Icon;
class RewardList;
class Text;
class UIGenericButton;

// One message of the inbox, with its buttons.
class UIInboxItem : public Component
{
    REFLECTED(UIInboxItem);

public:
    void Show(const InboxItem& message);

private:
    void OnAction();
    void OnDelete();
    void Navigate() const;

    Handle<Icon>            m_Sign;
    Handle<GameObject>      m_NewMark;
    Handle<Text>            m_Subject;
    Handle<Text>            m_Body;
    Handle<RewardList>      m_Rewards;
    Handle<UIGenericButton> m_Action;
    Handle<GameObject>      m_Delete;

    InboxItem m_Message;
};
