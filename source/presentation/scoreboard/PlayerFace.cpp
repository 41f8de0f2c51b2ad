#include "presentation/scoreboard/PlayerFace.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/cast/PlayerPortrait.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/Crest.h"

REFLECT(PlayerFace)
{
    FIELD(m_Crest);
    FIELD(m_Portrait);
}

namespace
{
const PlayerDetails* FindInEleven(int team, int playerId)
{
    const GamePlayController* play  = GamePlayController::Instance();
    const MatchInfo*          match = play ? play->GetMatchInfo() : nullptr;
    if (!match)
        return nullptr;
    const std::vector<PlayerDetails>& eleven =
        team == match->userTeam ? match->userPlayerDetails : match->opponentPlayerDetails;
    const auto player = std::ranges::find(eleven, playerId, &PlayerDetails::ID);
    return player != eleven.end() ? &*player : nullptr;
}
}

void PlayerFace::Show(int team, int playerId)
{
    if (!m_Crest || !m_Portrait)
        return;
    const PlayerDetails* player = FindInEleven(team, playerId);
    m_Crest.Get()->GetGameObject().SetActive(!player);
    m_Portrait.Get()->GetGameObject().SetActive(player != nullptr);
    if (player)
        m_Portrait.Get()->Show(*player, team);
    else
        ShowCrest(m_Crest, team);
}
