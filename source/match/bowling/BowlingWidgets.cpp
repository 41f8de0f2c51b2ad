/*
 * Turns the bowler's current choices into buttons, an arrow and a speed line, and reports which
 * delivery was picked. The callers pass in the values to show; what is remembered between calls is
 * the list of deliveries in button order. SelectBowlingDeliveryUI::Show fills that list, and
 * clicks, digit keys and GetButton all use it, so Show has to come first. A handle that leads to
 * nothing just leaves its part out.
 */
#include "match/bowling/BowlingWidgets.h"

#include "engine/Log.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "match/ball/DeliveryKind.h"
#include "match/bowling/SpeedLine.h"

#include <fmt/format.h>

REFLECT(ChangeBowlerSideUI)
{
    FIELD(m_LeftSideButton);
    FIELD(m_RightSideButton);
}

REFLECT(SelectBowlingDeliveryUI)
{
    FIELD(m_Buttons);
    METHOD(OnButtonClick);
}

REFLECT(SwingOrSpinBGUI)
{
    FIELD(m_NameText);
    FIELD(m_SpinText);
    FIELD(m_Arrow);
    FIELD(m_ArrowHead);
    FIELD(m_Leather);
    FIELD(m_Dust);
}

REFLECT(BowlerSpeedBar)
{
    FIELD(m_IsLying);
    FIELD(m_SelectionLine);
    FIELD(m_PerfectArea);
}

namespace
{
// Sets the scale of the arrow: this much movement to one side fills half of the width.
constexpr float MostShownMovement = 3.2f;  // the best bowler's, with the best ball

// In the order of BallLook::Leather, whose value is the index. A new leather needs a colour here
// at the same place.
constexpr std::array LeatherColors{ Color{ 1, 1, 1, 1 }, Color{ 0.85f, 0.25f, 0.18f, 1 }, Color{ 1, 0.42f, 0.62f, 1 } };
constexpr Color      DustOfOldBall{ 0.55f, 0.45f, 0.33f, 0.75f };

void ShowSide(Image* button, bool isOver, bool isChosen)
{
    if (!button)
        return;
    button->SetLook(isChosen ? "RoundGreen" : "RoundGlass");
    if (Text* label = button->GetGameObject().GetBelow<Text>(true))
        label->SetText(isOver ? "Over wicket" : "Round wicket");
}

void SetMirrored(Component& component, bool isMirrored)
{
    component.GetTransform().SetLocalScale({ isMirrored ? -1 : 1, 1, 1 });
}
}

// The buttons stand for places on the screen, so their labels depend on the arm. A right-arm
// bowler over the wicket runs in left of the stumps: the left button reads "Over wicket" and is
// lit. For a left-arm bowler the two labels change places.
void ChangeBowlerSideUI::UpdateBowlingSideChangeHighlight(BowlerArmAndSide armAndSide)
{
    ShowSide(m_LeftSideButton.Get(), !GetIsLeftArm(armAndSide), !GetIsRightOfStumps(armAndSide));
    ShowSide(m_RightSideButton.Get(), GetIsLeftArm(armAndSide), GetIsRightOfStumps(armAndSide));
}

void SelectBowlingDeliveryUI::Show(std::span<const Defines::BowlingDeliveryType> deliveries, bool isLeftArm,
                                   Defines::BatsmanHand striker)
{
    if (deliveries.size() > m_Buttons.size())
        Log::Error(fmt::format("This bowler has {} deliveries, but there are only {} buttons: the last ones can't be chosen.",
                               deliveries.size(), m_Buttons.size()));
    const auto getSeen = [&](Defines::BowlingDeliveryType type) { return GetDeliveryForStriker(type, isLeftArm, striker); };
    m_Deliveries.assign(deliveries.begin(), deliveries.end());
    // The sort key is the delivery as the striker sees it, but the list keeps the bowler's own
    // types, which are what a click reports.
    std::ranges::sort(m_Deliveries, {}, getSeen);  // so that the out-swinger has the same button for every striker
    for (std::size_t i = 0; i < m_Buttons.size(); ++i)
    {
        Button* button = m_Buttons[i].Get();
        if (!button)
            continue;
        button->GetGameObject().SetActive(i < deliveries.size());
        if (i >= deliveries.size())
            continue;

        const DeliveryKind& kind = GetDeliveryKind(m_Deliveries[i]);
        if (Icon* icon = button->GetGameObject().GetBelow<Icon>(true))
        {
            icon->SetIcon(kind.icon);
            // The picture follows the real direction on the screen. For a right-arm bowler it is
            // mirrored when the direction is above 0, and for a left-arm bowler when it is below
            // 0. A direction of 0 is not mirrored for either.
            SetMirrored(*icon, (kind.direction > 0) != (isLeftArm && kind.direction != 0));
        }
        // Unlike the picture, the name depends on the striker too.
        if (Text* name = button->GetGameObject().GetBelow<Text>(true))
            name->SetText(std::string(GetDeliveryKind(getSeen(kind.type)).name));
    }
}

Button* SelectBowlingDeliveryUI::GetButton(Defines::BowlingDeliveryType type) const
{
    const auto found = std::ranges::find(m_Deliveries, type);
    // An unknown type falls back to place 0. The result is null if there is no button at the
    // place.
    const auto place = static_cast<std::size_t>(found == m_Deliveries.end() ? 0 : found - m_Deliveries.begin());
    return place < m_Buttons.size() ? m_Buttons[place].Get() : nullptr;
}

void SelectBowlingDeliveryUI::OnFrame()
{
    // Key 1 stands for the first button, and so on. This relies on the digit keys having
    // consecutive numbers.
    for (int place = 0; place < static_cast<int>(m_Deliveries.size()); ++place)
        if (Input::Get().GetWentDown(static_cast<Key>(static_cast<int>(Key::Digit1) + place)))
            OnButtonClick(place);
}

void SelectBowlingDeliveryUI::OnButtonClick(int place)
{
    // A negative place turns into a huge unsigned number, so this one comparison refuses it too.
    if (const auto chosen = static_cast<std::size_t>(place); chosen < m_Deliveries.size())
        onChosen.Call(static_cast<int>(m_Deliveries[chosen]));
}

void SwingOrSpinBGUI::Show(std::string_view name, float movement, bool isAdjusted, const BallLook& ball)
{
    if (Text* title = m_NameText.Get())
        title->SetText(std::string(name));
    if (Icon* leather = m_Leather.Get())
        leather->SetColor(LeatherColors[static_cast<std::size_t>(ball.leather)]);
    if (Image* dust = m_Dust.Get())
    {
        Color color = DustOfOldBall;
        // Wear thins or thickens the dust: 0 makes it invisible, 0.5 gives an alpha of 0.375 and 1
        // gives the full 0.75.
        color.alpha *= ball.wear;
        dust->SetColor(color);
    }
    if (Text* hint = m_SpinText.Get())
    {
        const bool isPointed = Input::Get().GetLastDevice() == InputDevice::Pointer;
        hint->SetText(isPointed ? "Swipe to adjust" : "Left or right to adjust");
        // A movement of 0 can't be adjusted, so the hint would mislead.
        hint->GetGameObject().SetActive(isAdjusted && movement != 0);
    }
    if (UiRect* arrow = m_Arrow.Get())
    {
        // The middle is 0.5. A movement of 1.6 ends at 0.75, so the arrow covers 0.5 to 0.75; -3.2
        // ends at 0 and covers 0 to 0.5. The smaller value must be the first anchor, hence min and
        // max below.
        const float end = 0.5f + movement / MostShownMovement / 2;
        arrow->SetAnchors({ std::min(end, 0.5f), arrow->GetAnchorMin().y }, { std::max(end, 0.5f), arrow->GetAnchorMax().y });
        arrow->GetGameObject().SetActive(movement != 0);
    }
    if (Icon* head = m_ArrowHead.Get())
    {
        UiRect& place = UiRect::Of(head->GetGameObject());
        // The head sits on the edge away from the middle: the right one for a movement above 0,
        // otherwise the left one.
        place.SetAnchors({ movement > 0 ? 1 : 0, 0.5f }, { movement > 0 ? 1 : 0, 0.5f });
        SetMirrored(*head, movement < 0);
    }
}

void BowlerSpeedBar::Stretch(UiRect& part, float from, float to) const
{
    // The part fills the bar's whole thickness and runs between the two shares of its length,
    // sideways or upwards.
    m_IsLying ? part.SetAnchors({ from, 0 }, { to, 1 }) : part.SetAnchors({ 0, from }, { 1, to });
}

void BowlerSpeedBar::Show(const SpeedLine& line)
{
    if (UiRect* selection = m_SelectionLine.Get())
        Stretch(*selection, line.GetPlace(), line.GetPlace());
    if (UiRect* perfect = m_PerfectArea.Get())
    {
        const auto [middle, width] = line.GetPerfectBand();
        // A band near the start would reach below the bar: a middle of 0.05 and a width of 0.2
        // give 0 to 0.15 instead of -0.05 to 0.15.
        Stretch(*perfect, std::max(middle - width / 2, 0.0f), middle + width / 2);
        perfect->GetGameObject().SetActive(width > 0);
    }
}
