#include "setup/teams/PlayerPreview.h"

#include "core/defines/Constants.h"
#include "core/defines/MatchDefines.h"
#include "data/tables/PlayerDetails.h"
#include "data/tables/TeamInfo.h"
#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/RawImage.h"
#include "match/cast/PlayerLook.h"
#include "match/gameplay/MatchSetup.h"
#include "user/manager/GameManager.h"

#include <map>

REFLECT(PlayerPreview)
{
    FIELD(m_Models);
}

void PlayerPreview::Show(int model, int team)
{
    m_Teams[model] = team;
    if (m_Picture.GetModels())
        DressModel(model, team);
}

void PlayerPreview::OnEnable()
{
    GetComponent<RawImage>()->SetEnabled(false);
}

// Not in OnEnable: a scene enables all its screens once, and most of them are hidden again before they are visible.
void PlayerPreview::OnLateFrame()
{
    if (m_Teams.empty())
        return;
    if (m_Picture.GetModels())
        return m_Picture.Show(*GetComponent<RawImage>());
    if (m_Picture.Open(m_Models))
        for (const auto& [model, team] : m_Teams)
            DressModel(model, team);
}

void PlayerPreview::OnDisable()
{
    m_Picture.Close();
}

void PlayerPreview::DressModel(int model, int team)
{
    const GameManager&         game  = *GameManager::Instance();
    const TeamInfo*            info  = game.GetTeamInfo(team);
    std::vector<PlayerDetails> squad = GetSquad(game.GetMatchTerms(), team, false);
    if (!info || squad.empty())
        return;
    squad.resize(std::min<std::size_t>(squad.size(), Defines::MAX_PLAYERS_SQUAD));

    // Each role has materials of its own, so two models can wear different kits.
    const TeamLook::Role role   = model == 0 ? TeamLook::Role::Batting : TeamLook::Role::Bowling;
    const bool           isTest = game.GetMatchType() == Defines::MatchType::TEST_MATCH;
    GameObject&          player = *m_Picture.GetModels()->FindPath("Players")->GetChild(static_cast<std::size_t>(model));
    Dress(player, *std::ranges::min_element(squad, {}, &PlayerDetails::CaptainPriority), TeamLook::Make(*info, role, isTest));
    if (const GameObject* ball = isTest ? player.FindBelow("Ball") : nullptr)
        ball->Get<Drawable>()->SetSharedMaterial(Resources::Get().Load<Material>("Materials/Cast/RedBall"));
}
