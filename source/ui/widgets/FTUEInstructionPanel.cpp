#include "ui/widgets/FTUEInstructionPanel.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Text.h"

REFLECT_ENUM(FTUEInstructionAnchor, BottomLeft, BottomRight, BottomCenter)

REFLECT(FTUEInstructionPanel)
{
    FIELD(m_Text);
    FIELD(m_BgPanelTransform);
    FIELD(m_Guide);
    FIELD(m_HiddenDepth);
    METHOD(Reset);
}

namespace
{
constexpr float InSeconds  = 0.35f;
constexpr float OutSeconds = 0.15f;

// The free space to the left and right of the panel, on a screen with a width of 1920.
struct Margins
{
    float left, right;
};
constexpr Margins MarginsOf[]{
    { 96, 984 },   // BottomLeft: doesn't cover the first cards of the home screen
    { 864, 96 },   // BottomRight
    { 480, 480 },  // BottomCenter
};

Tween MakeMove(UiRect& panel, Vector2 goal, float seconds, Ease ease)
{
    return Tween([&panel] { return panel.GetPosition(); }, goal, seconds, [&panel](Vector2 place) { panel.SetPosition(place); },
                 { .ease = ease });
}
}

void FTUEInstructionPanel::OnCreate()
{
    m_Home = UiRect::Of(GetGameObject()).GetPosition();
    Reset();
}

void FTUEInstructionPanel::UpdateText(std::string_view term)
{
    if (Text* text = m_Text.Get())
        text->SetTerm(term);
}

void FTUEInstructionPanel::UpdatePosition(FTUEInstructionAnchor anchor, bool showsGuide)
{
    const auto place = [this, anchor, showsGuide] {
        const Margins margins = MarginsOf[static_cast<std::size_t>(anchor)];
        if (UiRect* back = m_BgPanelTransform.Get())
            back->SetOffsets({ margins.left, back->GetOffsetMin().y }, { -margins.right, back->GetOffsetMax().y });
        if (GameObject* guide = m_Guide.Get())
            guide->SetActive(showsGuide);
    };

    UiRect&       panel = UiRect::Of(GetGameObject());
    TweenSequence moves;
    if (panel.GetPosition() != GetHidden())
        moves.Append(MakeMove(panel, GetHidden(), OutSeconds, Ease::InQuad));
    moves.AppendCall(place).Append(MakeMove(panel, m_Home, InSeconds, Ease::OutBack));
    Tweens::Get().StopGroup(this);
    Tweens::Get().Start(moves.ToTween({ .target = this, .group = this }));
}

void FTUEInstructionPanel::Reset()
{
    Tweens::Get().StopGroup(this);
    UiRect::Of(GetGameObject()).SetPosition(GetHidden());
}
