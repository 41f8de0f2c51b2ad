/*
 * Keeps one material, shared by the screens, supplied with the right picture. Score and toss pages
 * are children of one panel and a notice takes the panel's place; each change ends in Paint, which
 * renders the canvas once into a texture. A replay is the exception: the material then gets the
 * target of a feed camera, which OnLateFrame keeps on the pose of the current replay camera.
 */
#include "presentation/stadium/BigScreen.h"

#include "engine/animation/VirtualCamera.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Canvas.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/cameras/ReplayCameraController.h"
#include "presentation/scoreboard/TeamSign.h"
#include "presentation/stadium/ScoreLayout.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"

REFLECT(BigScreen)
{
    HookOrder(1000);  // after the cameras have moved
    FIELD(m_Face);
    FIELD(m_ScorePanel);
    FIELD(m_Toss);
    FIELD(m_UserLogo);
    FIELD(m_OpponentLogo);
    FIELD(m_TestMatch);
    FIELD(m_ODIMatch);
    FIELD(m_NoticePages);
    FIELD(m_FeedCamera);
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
    if (!m_ScorePanel)
        return;
    // The page has to be a direct child of the panel: the children are switched so that only it is
    // active.
    for (GameObject* one : m_ScorePanel.Get()->GetChildren())
        one->SetActive(one == page);
    Paint();
}

void BigScreen::ShowNotice(Notice notice)
{
    m_Notice = notice;
    Paint();
}

void BigScreen::HideNotice()
{
    // Takes the old notice out and paints only if there was one, so hiding twice costs nothing.
    if (std::exchange(m_Notice, std::nullopt))
        Paint();
}

void BigScreen::Paint()
{
    constexpr int Width = 1024, Height = 512;

    Canvas* canvas = GetComponent<Canvas>();
    Camera* feed   = m_FeedCamera.Get();
    if (!canvas || !m_Face || !feed)
        return;
    SetShown(m_ScorePanel, !m_Notice);
    // The position in the list is compared with the notice's value, so the pages must keep the
    // order of the enum. Without a notice no page matches, and all of them are hidden.
    for (std::size_t page = 0; page < m_NoticePages.size(); ++page)
        SetShown(m_NoticePages[page], m_Notice == static_cast<Notice>(page));

    if (m_Notice == Notice::Replay)
    {
        // The target is made at the first replay and kept for later ones. The canvas isn't painted
        // in this case.
        if (!feed->GetTarget())
            feed->SetTarget(std::make_shared<RenderTexture>(Width, Height));
        return m_Face->SetTexture("_BaseMap", feed->GetTarget());
    }
    if (!m_Picture)
        m_Picture = std::make_shared<RenderTexture>(Width, Height, true);
    // Set at each painting, because a replay may have put the feed's texture on the material.
    m_Face->SetTexture("_BaseMap", m_Picture);
    canvas->PaintOnto(m_Picture);
}

void BigScreen::OnLateFrame()
{
    const ReplayCameraController* cameras = ReplayCameraController::Instance();
    const VirtualCamera*          view    = cameras ? cameras->CurrentCamera() : nullptr;
    Camera*                       feed    = m_FeedCamera.Get();
    if (m_Notice != Notice::Replay || !view || !feed)
        return;
    // The field of view is copied along with the pose, or the screen would show a different crop
    // from the replay.
    feed->GetTransform().SetPose(view->GetTransform().GetPosition(), view->GetTransform().GetRotation());
    feed->SetFieldOfView(view->GetFieldOfView());
}
