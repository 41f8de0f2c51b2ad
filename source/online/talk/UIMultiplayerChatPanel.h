#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Tweens.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

class Button;
class Icon;
class Image;
class UiRect;
struct RoomEvent;

// Pictures that players can send during a match, at most three in five seconds.
class UIMultiplayerChatPanel : public Component
{
    REFLECTED(UIMultiplayerChatPanel);

public:
    void PutAway();  // the pictures, without sending one

protected:
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    void OnClickChatButton();
    void OnChatItemClickHandler(int id);
    void OnSent(int id);
    void OnEvent(const RoomEvent& event);
    void ShowFeedback(int id);
    void HideFeedback();
    void ResetChatCounter();
    void CloseTray(std::function<void()> onEnd);

    std::vector<std::string> m_ChatItemSprites;  // names of icons. Their indices are sent, so add new ones at the end
    Handle<GameObject>       m_ChatItem;
    Handle<Button>           m_ChatButton;
    Handle<UiRect>           m_ChatPanel;
    Handle<UiRect>           m_ChatFeedbackObj;
    Handle<Icon>             m_ChatFeedbackImage;
    Handle<Image>            m_EmojiTimer;  // drains until the next picture may be sent

    int                    m_ChatCounter       = 0;
    float                  m_SecondsOfWindow   = 0;
    float                  m_SecondsWhenLocked = 0;  // 0: not locked
    float                  m_FeedbackSeconds   = 0;
    std::optional<Vector2> m_TrayHome, m_FeedbackHome;
    TweenId                m_TraySlide     = TweenId::None;
    TweenId                m_FeedbackSlide = TweenId::None;
};
