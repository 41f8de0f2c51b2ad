#include "presentation/stadium/BigScreen.h"

#include "engine/drawing/Material.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Canvas.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/scoreboard/TeamSign.h"
#include "presentation/stadium/ScoreLayout.h"
#include "ui/Crest.h"

REFLECT(BigScreen)
{
    FIELD(m_Face);
    FIELD(m_ScorePanel);
    FIELD(m_Toss);
    FIELD(m_UserLogo);
    FIELD(m_OpponentLogo);
    FIELD(m_TestMatch);
    FIELD(m_ODIMatch);
}

void BigScreen::ShowToss(int userTeam, int opponentTeam)
{
    ShowCrest(m_UserLogo, userTeam);
    ShowCrest(m_OpponentLogo, opponentTeam);
    Show(m_Toss.Get());
}

void BigScreen::ShowScore(const MatchInfo& match)
{
    ScoreLayout* layout = (match.laws.isTest ? m_TestMatch : m_ODIMatch).Get();
    if (!layout)
        return;
    layout->Show(match);
    Show(&layout->GetGameObject());
}

void BigScreen::Show(const GameObject* page)
{
    constexpr int Width = 1024, Height = 512;

    Canvas* canvas = GetComponent<Canvas>();
    if (!canvas || !m_Face || !m_ScorePanel)
        return;
    for (GameObject* one : m_ScorePanel.Get()->GetChildren())
        one->SetActive(one == page);

    if (!m_Picture)
        m_Picture = std::make_shared<RenderTexture>(Width, Height, true);
    m_Face->SetTexture("_BaseMap", m_Picture);
    canvas->PaintOnto(m_Picture);
}
