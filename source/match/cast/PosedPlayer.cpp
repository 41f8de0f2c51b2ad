/*
 * Restarts a picture with a player who is dressed as soon as the picture hands over its studio.
 */
#include "match/cast/PosedPlayer.h"

#include "data/tables/PlayerDetails.h"
#include "data/tables/TeamInfo.h"
#include "engine/scenes/GameObject.h"
#include "match/cast/PlayerLook.h"
#include "ui/ModelPicture.h"

void PosePlayer(ModelPicture& picture, std::string_view models, const PlayerDetails& player, const TeamInfo& team,
                bool isInWhites)
{
    picture.GetGameObject().SetActive(false);
    // The captures are copies, so this doesn't depend on the caller's arguments, however late it
    // runs.
    picture.SetModels(std::string(models), [player, team, isInWhites](GameObject& studio) {
        GameObject& wearer = *studio.FindPath("Wearer");
        Dress(wearer, player, TeamLook::MakeOwn(team, isInWhites));
        if (!team.batMaterial.empty())
            ChangeBats(wearer, team.batMaterial);
    });
    picture.GetGameObject().SetActive(true);
}
