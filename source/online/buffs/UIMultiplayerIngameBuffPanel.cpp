#include "online/buffs/UIMultiplayerIngameBuffPanel.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "engine/ui/UiRect.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchVisibility.h"
#include "online/buffs/BuffLooks.h"
#include "online/buffs/MatchBuffs.h"
#include "ui/SceneParts.h"

#include <array>

REFLECT(UIMultiplayerBuffItem)
{
    FIELD(m_Button);
    FIELD(m_BuffIcon);
    FIELD(m_BuffIconBg);
    FIELD(m_StatusText);
    METHOD(OnButtonClick);
}

REFLECT(UIMultiplayerIngameBuffPanel)
{
    Base<AbstractResuableUI>();
    FIELD(m_BuffItems);
    FIELD(m_BuffParent);
    FIELD(m_BuffFeedBackObject);
    FIELD(m_BuffFeedbackText);
}

namespace
{
// The icons are white, so an unavailable one is transparent instead of grey.
constexpr Color Lit{ 1, 1, 1, 1 }, Unlit{ 1, 1, 1, 0.3f };
constexpr Color UsedNow{ 0.18f, 0.72f, 0.45f, 1 };
constexpr Color UsedUp{ 0.78f, 0.21f, 0.18f, 1 };

// The message about a buff slides in from the right, stays, and leaves.
constexpr float SlideTime = 0.5f, StayTime = 2;
constexpr float AwayX = 700, ThereX = -96;

// While the bowler aims, the focus stays on the OK button, so keys and gamepads need another way to a buff. The hints in the
// scene name the same ones.
struct BuffKey
{
    Key       key;
    PadButton button;

    // While the players' talk is open, a gamepad's directions move through its buttons.
    bool GetWentDown() const
    {
        return Input::Get().GetWentDown(key) || (Input::Get().GetWentDown(button) && !Ui::Get().focus.GetTakesArrows());
    }
};
constexpr std::array<BuffKey, 4> BuffKeys{ { { Key::Digit1, PadButton::Up },
                                             { Key::Digit2, PadButton::Down },
                                             { Key::Digit3, PadButton::Left },
                                             { Key::Digit4, PadButton::Right } } };

// Called on both devices: this buff lets the ball pitch where it usually can't.
void LimitLength(const MultiplayerBuffItem& buff)
{
    if (BowlerController* bowler = GamePlayController::Instance()->GetBowlerController())
        bowler->LimitLength(buff.m_PitchPointRectMin_buff, buff.m_PitchPointRectMax_buff);
}

float GetNewsPlace(float seconds)
{
    const float in  = std::clamp(seconds / SlideTime, 0.0f, 1.0f);
    const float out = std::clamp((seconds - SlideTime - StayTime) / SlideTime, 0.0f, 1.0f);
    return AwayX + (ThereX - AwayX) * (in - out);
}
}

void UIMultiplayerBuffItem::Init(MultiplayerBuffItemID buff)
{
    m_Item = GameDataReader::Instance().GetMultipleyrBuffItem(buff);
    m_BuffIcon.Get()->SetIcon(GetBuffIcon(buff));
    SetWords(m_StatusText, m_Item->productName);  // the colours show its state
    SetState(m_Item->buffActivationType == MultiplayerBuffItemActivationType::Passive ? BuffState::Active : BuffState::Disable);
}

void UIMultiplayerBuffItem::Update(bool canBeUsed)
{
    if (m_State == BuffState::Inprogress || m_State == BuffState::Consume ||
        m_Item->buffActivationType != MultiplayerBuffItemActivationType::ActiveOnCondtion)
        return;
    const BowlerController* bowler      = GamePlayController::Instance()->GetBowlerController();
    const bool              isItsStep   = bowler && static_cast<int>(bowler->GetDeliveryState()) == m_Item->buffActivationState;
    const bool              suitsBowler = !GetNeedsFastBowler(m_Item->productID) || (bowler && bowler->IsFastBowler());
    SetState(canBeUsed && isItsStep && suitsBowler ? BuffState::Active : BuffState::Disable);
}

bool UIMultiplayerBuffItem::GetIsLeft() const
{
    return m_State == BuffState::Disable || m_State == BuffState::Active;
}

void UIMultiplayerBuffItem::UpdateStateOnReset(bool hasBallCounted)
{
    if (m_State == BuffState::Inprogress)
        SetState(hasBallCounted ? BuffState::Consume : BuffState::Disable);
}

void UIMultiplayerBuffItem::OnButtonClick()
{
    if (m_State != BuffState::Active)
        return;
    SetState(BuffState::Inprogress);
    onUsed.Call(*m_Item);
}

void UIMultiplayerBuffItem::SetState(BuffState state)
{
    if (std::exchange(m_State, state) == state)
        return;
    const bool isLit = state == BuffState::Active || state == BuffState::Inprogress;
    m_Button.Get()->SetIsInteractable(state == BuffState::Active);
    m_BuffIcon.Get()->SetColor(isLit ? Lit : Unlit);
    m_StatusText.Get()->SetColor(isLit ? Lit : Unlit);
    SetShown(&m_BuffIconBg.Get()->GetGameObject(), state == BuffState::Inprogress || state == BuffState::Consume);
    m_BuffIconBg.Get()->SetColor(state == BuffState::Consume ? UsedUp : UsedNow);
}

void UIMultiplayerIngameBuffPanel::OnInitialize()
{
    for (const Handle<UIMultiplayerBuffItem>& item : m_BuffItems)
        item.Get()->onUsed.Add(this, &UIMultiplayerIngameBuffPanel::OnUsed);
    MatchBuffs::Instance().onUsedByOpponent.Add(this, &UIMultiplayerIngameBuffPanel::OnUsedByOpponent);
    MatchEvents& events = MatchEvents::Get();
    events.onActorsPlaced.Add(this, &UIMultiplayerIngameBuffPanel::OnBallBegun);
    events.onRunUp.Add(*this, [this] {
        if (m_IsMultiplayerBuffInProgress)
            SaveLeft();
    });
    events.onBallScored.Add(*this, [this](const BallScored&) { EndUse(true); });
    m_BuffFeedBackObject.Get()->SetPivot({ 1, 0.5f });
    SetBuffItem();
}

void UIMultiplayerIngameBuffPanel::SetBuffItem()
{
    const MatchBuffs::List& equipped = MatchBuffs::Instance().GetEquipped();
    for (std::size_t i = 0; i < m_BuffItems.size(); ++i)
    {
        m_BuffItems[i].Get()->GetGameObject().SetActive(i < equipped.size());
        if (i < equipped.size())
            m_BuffItems[i].Get()->Init(equipped[i]);
    }
}

void UIMultiplayerIngameBuffPanel::OnUsed(const MultiplayerBuffItem& buff)
{
    m_IsMultiplayerBuffInProgress = true;
    LimitLength(buff);
    MatchBuffs::Instance().Use(buff.productID);
    ShowZone(buff);
}

void UIMultiplayerIngameBuffPanel::OnUsedByOpponent(MultiplayerBuffItemID buff)
{
    const GamePlayController* play = GamePlayController::Instance();
    if (!play || play->GetDrivers().bowler != Driver::Remote)
        return;
    LimitLength(*GameDataReader::Instance().GetMultipleyrBuffItem(buff));
    ShowFeedBack(buff);
}

// If the last ball was never scored, a player has started his game again, and everybody makes his choices anew.
void UIMultiplayerIngameBuffPanel::OnBallBegun()
{
    if (!m_IsMultiplayerBuffInProgress || GamePlayController::Instance()->GetIsReplay())
        return;
    EndUse(false);
    SaveLeft();
}

void UIMultiplayerIngameBuffPanel::EndUse(bool hasBallCounted)
{
    m_IsMultiplayerBuffInProgress = false;
    for (const Handle<UIMultiplayerBuffItem>& item : m_BuffItems)
        item.Get()->UpdateStateOnReset(hasBallCounted);
}

void UIMultiplayerIngameBuffPanel::SaveLeft() const
{
    const MatchBuffs::List& equipped = MatchBuffs::Instance().GetEquipped();
    MatchBuffs::List        left;
    for (std::size_t i = 0; i < std::min(m_BuffItems.size(), equipped.size()); ++i)
        if (m_BuffItems[i].Get()->GetIsLeft())
            left.push_back(equipped[i]);
    MatchBuffs::Instance().SaveLeft(std::move(left));
}

void UIMultiplayerIngameBuffPanel::ShowZone(const MultiplayerBuffItem& buff)
{
    constexpr float HalfPitch = 1.5f, AbovePitch = 0.02f;
    constexpr Color ZoneColor{ 0.18f, 0.72f, 0.45f, 0.45f };

    const float middle = (buff.m_PitchPointRectMin_buff + buff.m_PitchPointRectMax_buff) / 2;
    const float length = buff.m_PitchPointRectMax_buff - buff.m_PitchPointRectMin_buff;
    if (!m_Zone)
        m_Zone = &GameObject::Create("BuffZone");
    LineRenderer& zone = m_Zone.Get()->GetOrAdd<LineRenderer>();
    zone.SetPlaces({ { -HalfPitch, AbovePitch, middle }, { HalfPitch, AbovePitch, middle } });
    zone.SetWidth(length, length);
    zone.SetColors(ZoneColor, ZoneColor);
}

void UIMultiplayerIngameBuffPanel::OnFrame()
{
    if (!GamePlayController::Instance())
        return;
    const GamePlayController& play   = *GamePlayController::Instance();
    const BowlerController*   bowler = play.GetBowlerController();
    // After aiming, the speed bar appears behind these buttons, so they are hidden.
    const bool isBowling = bowler && play.GetDrivers().bowler == Driver::Local && bowler->GetInput().GetIsBegun() &&
                           !bowler->GetInput().GetHasAimed() && !bowler->GetIsBowlingStarted() && !play.GetIsGamePaused() &&
                           !play.GetVisibility().GetIsHidden(Sight::Controls | Sight::Panels);
    SetShown(m_BuffParent, isBowling);
    for (std::size_t i = 0; i < std::min(m_BuffItems.size(), MatchBuffs::Instance().GetEquipped().size()); ++i)
    {
        m_BuffItems[i].Get()->Update(isBowling && !m_IsMultiplayerBuffInProgress);
        if (i < BuffKeys.size() && BuffKeys[i].GetWentDown())
            m_BuffItems[i].Get()->OnButtonClick();
    }
    SetShown(m_Zone, isBowling && m_IsMultiplayerBuffInProgress);  // a pause only hides it

    SetShown(&m_BuffFeedBackObject.Get()->GetGameObject(), m_FeedBackSeconds > 0);
    if (m_FeedBackSeconds <= 0)
        return;
    m_FeedBackSeconds += Clock::Get().GetUnscaledFrameSeconds();
    m_BuffFeedBackObject.Get()->SetPosition({ GetNewsPlace(m_FeedBackSeconds), m_BuffFeedBackObject.Get()->GetPosition().y });
    if (m_FeedBackSeconds > 2 * SlideTime + StayTime)
        m_FeedBackSeconds = 0;
}

void UIMultiplayerIngameBuffPanel::ShowFeedBack(MultiplayerBuffItemID buff)
{
    SetWords(m_BuffFeedbackText, std::string(GetBuffTitle(buff)) + " is activated");
    m_FeedBackSeconds = Clock::Get().GetUnscaledFrameSeconds();
}
