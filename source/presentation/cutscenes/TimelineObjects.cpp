#include "presentation/cutscenes/TimelineObjects.h"

#include "data/tables/TeamInfo.h"
#include "engine/animation/Director.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/SkinnedMeshRenderer.h"
#include "engine/drawing/Texture.h"
#include "engine/reflection/Type.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "match/ball/Ball.h"
#include "match/cast/MatchTeams.h"
#include "match/cast/ResourcesUtil.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "user/manager/GameManager.h"

namespace
{
template <class T>
T* FindOnProp(const Director& director, std::string_view prop, std::string_view child)
{
    const GameObject* object = director.GetBound(prop);
    const GameObject* part   = object ? object->FindBelow(child) : nullptr;
    return part ? part->Get<T>() : nullptr;
}

void WriteOnProp(const Director& director, std::string_view prop, std::string_view child, const std::string& words)
{
    if (Text* text = FindOnProp<Text>(director, prop, child))
        text->SetPlainText(words);
}

template <class Renderer>
void CopyMaterial(Renderer* to, const GameObject* from)
{
    if (const Renderer* original = to && from ? from->GetBelow<Renderer>(true) : nullptr)
        to->SetSharedMaterial(original->GetSharedMaterial());
}

void DressCup(const Director& director)
{
    MeshRenderer*      cup  = FindOnProp<MeshRenderer>(director, "cup", "Trophy");
    const GameManager* game = GameManager::Instance();
    if (!cup || !game)
        return;
    const std::string path = "Models/Props/Cups/" + ToText(game->GetMatchKind().tournamentType);
    if (Resources::Get().GetExists(path + ".mesh"))
        cup->SetMesh(Resources::Get().Load<Mesh>(path));
}

// Prints the crest in the middle of the cloth, which is wider than high.
void PrintCrest(Material& cloth, const TeamInfo& team)
{
    constexpr Vector2 ClothSize(1.6f, 1);
    constexpr float   CrestSize = 0.7f;

    const Vector2 scale = ClothSize / CrestSize;
    if (team.m_LogoFileName.empty())
        return cloth.SetTexture("_BaseMap", nullptr);  // a ranked team has no flag, only its colours
    cloth.SetTexture("_BaseMap", Resources::Get().Load<Texture>(ResourcesUtil::GetTeamLogo(team.m_LogoFileName)));
    cloth.SetTextureScale("_BaseMap", scale);
    cloth.SetTextureOffset("_BaseMap", (1.0f - scale) / 2.0f);
}

void DressTeamProps(const Director& director, const MatchInfo& match)
{
    const bool isUserBatting = match.GetIsUserBatting();
    for (const auto& [isUsers, flag, line] :
         { std::tuple(isUserBatting, "flagTeamA", "FirstName"), std::tuple(!isUserBatting, "flagTeamB", "SecondName") })
    {
        const std::optional<TeamInfo> team = FindTeam(isUsers ? match.userTeam : match.opponentTeam);
        if (!team)
            continue;
        WriteOnProp(director, "teams", line, team->m_DisplayName);
        if (MeshRenderer* cloth = FindOnProp<MeshRenderer>(director, flag, "Cloth"))
            cloth->GetMaterial()->SetColor("_BaseColor", team->GetTeamColor());
        if (MeshRenderer* emblem = FindOnProp<MeshRenderer>(director, flag, "Emblem"))
            PrintCrest(*emblem->GetMaterial(), *team);
    }
}
}

void DressProps(const Director& director, const GamePlayController& play, int subjectId)
{
    const Ball*       ball    = play.GetBallController();
    const GameObject* striker = director.GetBound("striker");
    CopyMaterial(FindOnProp<MeshRenderer>(director, "ball", "Leather"), ball ? &ball->GetGameObject() : nullptr);
    CopyMaterial(FindOnProp<SkinnedMeshRenderer>(director, "helmet", "Shell"),
                 striker ? striker->FindBelow("Batsman_Helmet") : nullptr);
    DressCup(director);

    const MatchInfo* match = play.GetMatchInfo();
    if (!match)
        return;
    DressTeamProps(director, *match);
    for (const int slot : { 0, 1 })
        if (const BatsmanStats* opener = match->GetCurrentBatsman(slot))
            WriteOnProp(director, "names", slot == 0 ? "FirstName" : "SecondName", Utf8::ToUpper(opener->name));
    for (const std::vector<PlayerDetails>* eleven : { &match->userPlayerDetails, &match->opponentPlayerDetails })
        if (const auto found = std::ranges::find(*eleven, subjectId, &PlayerDetails::ID); found != eleven->end())
            WriteOnProp(director, "cheque", "PlayerName", found->Name);
}

void ShowCoinFace(const Director& director, int face)
{
    const GameObject* coin = director.GetBound("coin");
    for (const auto& [name, index] : { std::pair("Heads", 0), std::pair("Tails", 1) })
        if (GameObject* side = coin ? coin->FindBelow(name) : nullptr)
            side->SetActive(face == index);
}
