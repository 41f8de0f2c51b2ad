/*
 * Sends pictures to the other players of the room as events, and shows the ones that arrive in a
 * bubble that slides in from the left. A tap on a picture raises the event at once, blocks the
 * chat button and closes the tray, and OnSent counts the picture when the tray has gone. OnFrame
 * runs two separate countdowns, one for the sending limit and one for the bubble. OnEnable has to
 * run before any slide, because it stores the resting positions from which the slides are
 * measured.
 */
#include "online/talk/UIMultiplayerChatPanel.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"
#include "online/session/MLManager.h"
#include "telemetry/AnalyticsEvent.h"

using Protocol::Table;

REFLECT(UIMultiplayerChatPanel)
{
    FIELD(m_ChatItemSprites);
    FIELD(m_ChatItem);
    FIELD(m_ChatButton);
    FIELD(m_ChatPanel);
    FIELD(m_ChatFeedbackObj);
    FIELD(m_ChatFeedbackImage);
    FIELD(m_EmojiTimer);
    METHOD(OnClickChatButton);
}

namespace
{
constexpr int     PicturesInWindow      = 3;
constexpr float   SecondsOfWholeWindow  = 5;
constexpr float   ChatPanelAnimDuration = 0.5f, FeedbackAnimDuration = 0.75f, FeedbackStay = 3;
constexpr Vector2 TrayIsHidden(-900, 0), FeedbackIsHidden(-300, 0);
constexpr auto    PictureKey = MLEventCodes::Params[0];

// The start is read from the rect itself, so a slide that replaces another goes on from where the
// rect is now. The rect is held by reference and must outlive the slide.
TweenId Slide(UiRect& rect, Vector2 goal, float seconds, std::function<void()> onEnd)
{
    return Tweens::Get().Start([&rect] { return rect.GetPosition(); }, goal, seconds,
                               [&rect](Vector2 position) { rect.SetPosition(position); },
                               { .ease = Ease::InOutExpo, .target = &rect, .onEnd = std::move(onEnd) });
}
}

void UIMultiplayerChatPanel::OnStart()
{
    for (std::size_t id = 0; id < m_ChatItemSprites.size(); ++id)
    {
        GameObject& item = m_ChatItem.Get()->Clone(m_ChatItem.Get()->GetParent());
        item.SetActive(true);
        item.GetBelow<Icon>(true)->SetIcon(m_ChatItemSprites[id]);
        // The id is captured by value, because the loop variable is gone by the time of the click.
        item.Get<Button>()->onClick.Add(*this, [this, id] { OnChatItemClickHandler(static_cast<int>(id)); });
    }
}

void UIMultiplayerChatPanel::OnEnable()
{
    // The resting places are read at the first enable and then kept. Later the tray or the bubble
    // may have been left outside the view or half way, and reading again would take that place for
    // its home.
    if (!m_TrayHome)
    {
        m_TrayHome     = m_ChatPanel.Get()->GetPosition();
        m_FeedbackHome = m_ChatFeedbackObj.Get()->GetPosition();
    }
    MLManager::Instance().GetClient().onEvent.AddOnce(this, &UIMultiplayerChatPanel::OnEvent);
    m_ChatPanel.Get()->GetGameObject().SetActive(false);
    m_ChatFeedbackObj.Get()->GetGameObject().SetActive(false);
    // Frees a button that was still blocked when the panel was disabled, and begins a new count.
    ResetChatCounter();
}

void UIMultiplayerChatPanel::OnDisable()
{
    MLManager::Instance().GetClient().onEvent.RemoveAll(this);
    Tweens::Get().Stop(m_TraySlide);
    Tweens::Get().Stop(m_FeedbackSlide);
}

void UIMultiplayerChatPanel::OnClickChatButton()
{
    UiRect& tray = *m_ChatPanel.Get();
    if (tray.GetGameObject().GetIsActive())
        return CloseTray({});  // or it would only close with a picture that the player doesn't want to send
    tray.GetGameObject().SetActive(true);
    tray.SetPosition(*m_TrayHome + TrayIsHidden);
    Tweens::Get().Stop(m_TraySlide);
    m_TraySlide = Slide(tray, *m_TrayHome, ChatPanelAnimDuration, {});
}

void UIMultiplayerChatPanel::PutAway()
{
    // Closing again would stop the slide whose end calls OnSent, and the picture would depend on a
    // slide that was replaced.
    const bool isSending = !m_ChatButton.Get()->GetIsInteractable();  // then it closes by itself
    if (m_ChatPanel.Get()->GetGameObject().GetIsActive() && !isSending)
        CloseTray({});
}

void UIMultiplayerChatPanel::CloseTray(std::function<void()> onEnd)
{
    // Two slides at once would pull the tray towards different goals.
    Tweens::Get().Stop(m_TraySlide);
    m_TraySlide =
        Slide(*m_ChatPanel.Get(), *m_TrayHome + TrayIsHidden, ChatPanelAnimDuration, [this, onEnd = std::move(onEnd)] {
            m_ChatPanel.Get()->GetGameObject().SetActive(false);
            if (onEnd)
                onEnd();
        });
}

void UIMultiplayerChatPanel::OnChatItemClickHandler(int id)
{
    if (!m_ChatButton.Get()->GetIsInteractable())
        return;  // the tray is still closing after the picture before
    MLManager::Instance().GetEvents().RaiseEvent(MLEventCodes::kChatMessage, { { PictureKey, id } });
    // The blocked button is also the sign that a picture is on its way, which PutAway and the
    // check above read.
    m_ChatButton.Get()->SetIsInteractable(false);
    CloseTray([this, id] { OnSent(id); });
}

void UIMultiplayerChatPanel::OnSent(int id)
{
    // The window starts with the first picture that is counted, and later ones don't extend it.
    if (m_ChatCounter == 0)
        m_SecondsOfWindow = SecondsOfWholeWindow;
    const bool isLocked = ++m_ChatCounter >= PicturesInWindow;
    m_ChatButton.Get()->SetIsInteractable(!isLocked);
    // Keeps what is left of the window as the full length of the timer. With pictures counted at
    // 0, 1.5 and 3 seconds, the third one locks the button with 2 seconds left, and a second later
    // the timer is filled to 1 / 2.
    if (isLocked)
        m_SecondsWhenLocked = m_SecondsOfWindow;

    const MatchSeats&   seats    = MLManager::Instance().GetSeats();
    // May be null, and the message is then reported with an empty user.
    const SeatedPlayer* opponent = seats.GetHomePlayer(seats.GetOtherSide());
    AnalyticsEvent::Instance().OnMultiplayerMessageSend(opponent ? opponent->user : "", seats.GetOwnUser(), id);
}

// Also runs when a window ends without a lock: two pictures in five seconds are forgotten, and the
// next one starts a new window.
void UIMultiplayerChatPanel::ResetChatCounter()
{
    m_ChatCounter       = 0;
    m_SecondsOfWindow   = 0;
    m_SecondsWhenLocked = 0;
    m_ChatButton.Get()->SetIsInteractable(true);
    m_EmojiTimer.Get()->SetFillAmount(0);
}

void UIMultiplayerChatPanel::OnFrame()
{
    const float seconds = Clock::Get().GetFrameSeconds();  // a pause stops the lock, but not the pictures
    if (m_SecondsOfWindow > 0)
    {
        m_SecondsOfWindow -= seconds;
        // Without a lock the timer stays empty, and the check keeps the division from having a
        // zero below it. The last frame may overshoot, for example from 0.01 to -0.02, so the fill
        // is held at 0.
        if (m_SecondsWhenLocked > 0)
            m_EmojiTimer.Get()->SetFillAmount(std::max(m_SecondsOfWindow / m_SecondsWhenLocked, 0.0f));
        if (m_SecondsOfWindow <= 0)
            ResetChatCounter();
    }
    // The first test stops the countdown once it has run out, so that the bubble is told to hide
    // once and not in each later frame.
    if (m_FeedbackSeconds > 0 && (m_FeedbackSeconds -= Clock::Get().GetUnscaledFrameSeconds()) <= 0)
        HideFeedback();
}

void UIMultiplayerChatPanel::OnEvent(const RoomEvent& event)
{
    // A payload that isn't a table, or has no 32-bit integer under the key, leaves the id null and
    // the event is ignored.
    const Table* data = std::get_if<Table>(&event.payload);
    const auto*  id   = data ? data->Find<std::int32_t>(PictureKey) : nullptr;
    // Text messages have the same event code, but other keys.
    if (event.code == MLEventCodes::kChatMessage && id && event.sender != MLManager::Instance().GetClient().GetRoom().ownNumber)
        ShowFeedback(*id);
}

void UIMultiplayerChatPanel::ShowFeedback(int id)
{
    // The id comes from another player's game, so it may lie outside this list. With six pictures,
    // 0 to 5 are shown as sent, while -1 or 6 shows the first. The list must therefore not be
    // empty.
    const bool isKnown = id >= 0 && id < std::ssize(m_ChatItemSprites);
    m_ChatFeedbackImage.Get()->SetIcon(m_ChatItemSprites[isKnown ? static_cast<std::size_t>(id) : 0]);
    UiRect& bubble = *m_ChatFeedbackObj.Get();
    bubble.GetGameObject().SetActive(true);
    bubble.SetPosition(*m_FeedbackHome + FeedbackIsHidden);
    Tweens::Get().Stop(m_FeedbackSlide);
    m_FeedbackSlide   = Slide(bubble, *m_FeedbackHome, FeedbackAnimDuration, {});
    // Counted from the start of the slide: 0.75 + 3 = 3.75 seconds until HideFeedback. Another
    // picture in the meantime starts the time again.
    m_FeedbackSeconds = FeedbackAnimDuration + FeedbackStay;
}

void UIMultiplayerChatPanel::HideFeedback()
{
    // The bubble is switched off when it has left the view. If a picture arrives before that,
    // ShowFeedback stops this slide and brings the bubble back.
    m_FeedbackSlide = Slide(*m_ChatFeedbackObj.Get(), *m_FeedbackHome + FeedbackIsHidden, FeedbackAnimDuration,
                            [this] { m_ChatFeedbackObj.Get()->GetGameObject().SetActive(false); });
}
