/*
 * Fades a button in and out and takes presses only between the two fades. OnInitialize makes it
 * invisible, OnShow opens it for input when the fade has ended, and OnHide closes it before the
 * fade begins. UpdateView sets the label and colours and adds an action.
 */
#include "ui/notices/SwitchStateButton.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Text.h"

REFLECT(Orvel::UI::SwitchStateButton)
{
    Base<AbstractResuableUI>();
    FIELD(m_ButtonName);
    FIELD(m_Button);
    FIELD(m_PinkImage);
    FIELD(m_Colors);
}

namespace Orvel::UI
{
namespace
{
constexpr float FadeSeconds = 0.25f;
}

void SwitchStateButton::OnInitialize()
{
    OpacityGroup& group = GetGameObject().GetOrAdd<OpacityGroup>();
    group.SetAlpha(0);
    group.SetTakesInput(false);
}

void SwitchStateButton::OnShow()
{
    FadeTo(1, [this] { GetComponent<OpacityGroup>()->SetTakesInput(true); });
}

void SwitchStateButton::OnHide()
{
    // The button is reused, so the actions of one use must not remain for the next.
    if (Button* button = m_Button.Get())
        button->onClick.Clear();
    GetComponent<OpacityGroup>()->SetTakesInput(false);
    // The object is switched off only at the end, or the fade wouldn't be seen.
    FadeTo(0, [this] { GetGameObject().SetActive(false); });
}

void SwitchStateButton::FadeTo(float alpha, std::function<void()> onEnd)
{
    // Ends a fade that is still under way. If the button is hidden while it appears, two tweens
    // would otherwise pull the alpha in opposite directions.
    Tweens::Get().StopGroup(this);
    Tweens::Get().Start({ *GetComponent<OpacityGroup>(),
                          &OpacityGroup::GetAlpha,
                          &OpacityGroup::SetAlpha,
                          alpha,
                          FadeSeconds,
                          { .group = this, .onEnd = std::move(onEnd) } });
}

void SwitchStateButton::UpdateView(const std::string& name, std::function<void()> onClickButton, Style buttonStyle)
{
    const bool isHighlighted = buttonStyle == Style::BlueHighlight;
    if (Text* label = m_ButtonName.Get())
    {
        label->SetText(name);
        // Normal uses colour 1 for the label and 0 for the face, the highlight 2 and 1. The list
        // therefore needs three entries; at() throws if it is shorter.
        label->SetColor(m_Colors.at(isHighlighted ? 2 : 1));
    }
    if (Button* button = m_Button.Get())
    {
        button->onClick.Add(*this, std::move(onClickButton));
        if (Image* face = button->GetComponent<Image>())
            face->SetColor(m_Colors.at(isHighlighted ? 1 : 0));
    }
    if (GameObject* mark = m_PinkImage.Get())
        mark->SetActive(isHighlighted);
}

}
