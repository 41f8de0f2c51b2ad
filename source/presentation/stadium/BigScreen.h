#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <memory>
#include <optional>
#include <vector>

class Camera;
class Crest;
class MatchInfo;
class Material;
class RenderTexture;
class ScoreLayout;

// The big screens of a stadium. Their canvas is rendered to a texture only when it has changed, not in every frame.
class BigScreen : public Component
{
    REFLECTED(BigScreen);

public:
    void ShowToss(int userTeam, int opponentTeam);
    void ShowScore(const MatchInfo& match);

    // Replaces the score, until it is hidden or the next ball comes. Replay shows the picture of the match's current camera.
    enum class Notice { Replay, DecisionPending, Out, NotOut, TimeOut };
    void ShowNotice(Notice notice);
    void HideNotice();

protected:
    void OnLateFrame() override;

private:
    void Show(const GameObject* page);
    void Paint();

    std::shared_ptr<Material>      m_Face;  // of all screens of the ground
    std::shared_ptr<RenderTexture> m_Picture;

    Handle<GameObject>  m_ScorePanel;
    Handle<GameObject>  m_Toss;
    Handle<Crest>       m_UserLogo;
    Handle<Crest>       m_OpponentLogo;
    Handle<ScoreLayout> m_TestMatch;
    Handle<ScoreLayout> m_ODIMatch;

    std::optional<Notice>           m_Notice;
    std::vector<Handle<GameObject>> m_NoticePages;  // in the order of Notice
    Handle<Camera>                  m_FeedCamera;
};
