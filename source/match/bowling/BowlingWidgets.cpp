#include "match/bowling/BowlingWidgets.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "match/bowling/DeliveryKind.h"
#include "match/bowling/SpeedLine.h"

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
}

REFLECT(BowlerSpeedBar)
{
    FIELD(m_SelectionLine);
    FIELD(m_PerfectArea);
}

namespace
{
constexpr float MostShownMovement = 3.2f;  // of the best bowler with the best ball

void SetMirrored(Component& component, bool isMirrored)
{
    component.GetTransform().SetLocalScale({ isMirrored ? -1 : 1, 1, 1 });
}
}

void ChangeBowlerSideUI::UpdateBowlingSideChangeHighlight(bool isLeftButton)
{
    if (Image* left = m_LeftSideButton.Get())
        left->SetLook(isLeftButton ? "RoundGreen" : "RoundGlass");
    if (Image* right = m_RightSideButton.Get())
        right->SetLook(isLeftButton ? "RoundGlass" : "RoundGreen");
}

void SelectBowlingDeliveryUI::Show(std::span<const Defines::BowlingDeliveryType> deliveries, bool isLeftArm)
{
    m_Deliveries.assign(deliveries.begin(), deliveries.end());
    for (std::size_t i = 0; i < m_Buttons.size(); ++i)
    {
        Button* button = m_Buttons[i].Get();
        if (!button)
            continue;
        button->GetGameObject().SetActive(i < deliveries.size());
        if (i >= deliveries.size())
            continue;

        const DeliveryKind& kind = GetDeliveryKind(deliveries[i]);
        if (Icon* icon = button->GetGameObject().GetBelow<Icon>(true))
        {
            icon->SetIcon(kind.icon);
            SetMirrored(*icon, (kind.direction > 0) != (isLeftArm && kind.direction != 0));
        }
        if (Text* name = button->GetGameObject().GetBelow<Text>(true))
            name->SetText(std::string(kind.name));
    }
}

Button* SelectBowlingDeliveryUI::GetButton(std::size_t place) const
{
    return place < m_Buttons.size() ? m_Buttons[place].Get() : nullptr;
}

void SelectBowlingDeliveryUI::OnButtonClick(int place)
{
    if (const auto chosen = static_cast<std::size_t>(place); chosen < m_Deliveries.size())
        onChosen.Call(static_cast<int>(m_Deliveries[chosen]));
}

void SwingOrSpinBGUI::Show(Defines::BowlingDeliveryType type, float movement, bool isAdjusted)
{
    if (Text* name = m_NameText.Get())
        name->SetText(std::string(GetDeliveryKind(type).name));
    if (Text* hint = m_SpinText.Get())
        hint->GetGameObject().SetActive(isAdjusted && movement != 0);
    if (UiRect* arrow = m_Arrow.Get())
    {
        const float end = 0.5f + movement / MostShownMovement / 2;
        arrow->SetAnchors({ std::min(end, 0.5f), arrow->GetAnchorMin().y }, { std::max(end, 0.5f), arrow->GetAnchorMax().y });
        arrow->GetGameObject().SetActive(movement != 0);
    }
    if (Icon* head = m_ArrowHead.Get())
    {
        UiRect& place = UiRect::Of(head->GetGameObject());
        place.SetAnchors({ movement > 0 ? 1 : 0, 0.5f }, { movement > 0 ? 1 : 0, 0.5f });
        SetMirrored(*head, movement < 0);
    }
}

void BowlerSpeedBar::Show(const SpeedLine& line)
{
    if (UiRect* selection = m_SelectionLine.Get())
        selection->SetAnchors({ 0, line.GetPlace() }, { 1, line.GetPlace() });
    if (UiRect* perfect = m_PerfectArea.Get())
    {
        const auto [middle, width] = line.GetPerfectBand();
        perfect->SetAnchors({ 0, middle - width / 2 }, { 1, middle + width / 2 });
        perfect->GetGameObject().SetActive(width > 0);
    }
}
