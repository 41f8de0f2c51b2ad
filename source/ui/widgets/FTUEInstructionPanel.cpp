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
constexpr float InSeconds  = 0.5f;
constexpr float OutSeconds = 0.15f;

// Where the panel begins and ends, from the left edge of the screen (anchor 0), its middle or the right edge. It is no wider on
// wide screens, or it would cover the cards that it tells about.
struct Span
{
    float anchor, left, right;
};
constexpr Span SpanOf[]{
    { 0, 96, 936 },       // BottomLeft: doesn't cover the first cards of the home screen
    { 1, -1056, -96 },    // BottomRight
    { 0.5f, -480, 480 },  // BottomCenter
};

Tween MakeMove(UiRect& panel, Vector2 goal, float seconds)
{
    return Tween([&panel] { return panel.GetPosition(); }, goal, seconds, [&panel](Vector2 place) { panel.SetPosition(place); },
                 { .ease = Ease::OutBounce });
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
        const Span span = SpanOf[static_cast<std::size_t>(anchor)];
        if (UiRect* back = m_BgPanelTransform.Get())
        {
            const float bottom = back->GetOffsetMin().y, top = back->GetOffsetMax().y;
            back->SetAnchors({ span.anchor, back->GetAnchorMin().y }, { span.anchor, back->GetAnchorMax().y });
            back->SetOffsets({ span.left, bottom }, { span.right, top });
        }
        if (GameObject* guide = m_Guide.Get())
            guide->SetActive(showsGuide);
    };

    UiRect&       panel = UiRect::Of(GetGameObject());
    TweenSequence moves;
    if (panel.GetPosition() != GetHidden())
        moves.Append(MakeMove(panel, GetHidden(), OutSeconds));
    moves.AppendCall(place).Append(MakeMove(panel, m_Home, InSeconds));
    Tweens::Get().StopGroup(this);
    Tweens::Get().Start(moves.ToTween({ .target = this, .group = this }));
}

void FTUEInstructionPanel::Reset()
{
    Tweens::Get().StopGroup(this);
    UiRect::Of(GetGameObject()).SetPosition(GetHidden());
}
