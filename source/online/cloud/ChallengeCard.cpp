#include "core/defines/SceneDefines.h"
#include "modes/challenges/ChallengeStart.h"
#include "modes/challenges/UserChallengePrefs.h"
#include "online/backend/Backend.h"
#include "online/cloud/EnergySync.h"
#include "user/home/ModeEntry.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"

#include <fmt/format.h>

namespace
{
std::string DescribeStars()
{
    const int stars = LoadChallengePrefs().totalStarsEarned;
    return stars == 0 ? "" : fmt::format("{} {}", stars, stars == 1 ? "star" : "stars");
}

// The challenges come with the game, so they can also be played without a connection.
//
// If a server keeps the energy, the player needs an account. Without a server the energy is kept on the device, and guests can
// play too.
bool GetMustSignIn()
{
    const Account* user = Accounts::Instance().GetUser();
    return user && user->GetIsGuest() && !user->token.empty() && Backend::Instance().GetIsReachable();
}

void OpenChallenges(Orvel::UI::StateMachine& menu)
{
    // Other devices may have spent some energy. The game doesn't wait for the answer. If the server doesn't answer, guests can
    // enter with their next tap.
    EnergySync::Instance().Synchronise();
    if (GetMustSignIn())
        return AskToSignIn(menu, "GUEST USERS CAN NOT ACCESS THIS FEATURE. PLEASE LOGIN TO PLAY CHALLENGE MODE.");
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::UI_CHALLENGE_MODE);
}

std::string ChooseRibbon()
{
    if (GetMustSignIn())
        return "Sign in";
    for (int challenge = LoadChallengePrefs().maxChallengeReached; challenge > 0; --challenge)
        if (GetCanGoOn(challenge))
            return "Resume";
    return "";
}

const ModeEntry
    s_Challenges({ .card = "Challenges", .open = &OpenChallenges, .getNote = &DescribeStars, .getRibbon = &ChooseRibbon });
}
