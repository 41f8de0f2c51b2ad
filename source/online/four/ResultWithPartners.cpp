/*
 * Chooses what follows a match with partners: the cooperative result, the result of two against
 * two, or a notice when there is no summary. The notice has a single button, which drops the
 * connection and leaves the match.
 */
#include "online/four/ResultWithPartners.h"

#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "online/four/Multiplayer2PVs2PMatchResult.h"
#include "online/four/MultiplayerCoOpMatchResult.h"
#include "online/session/MLManager.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"

namespace
{
void LeaveWithoutResult()
{
    MLManager::Instance().Disconnect();
    // The session is ended even if no gameplay controller exists any more.
    if (GamePlayController* play = GamePlayController::Instance())
        play->GetFlow().LeaveMatch();
}
}

void ShowResultWithPartners(const OnlineSummary* summary)
{
    if (!summary)
        Orvel::UI::PopupBuilder::Reset()
            .SetTitle("FAILED TO FETCH RESULTS")
            .SetDescription("YOUR REWARDS, IF ANY, WILL BE AUTOMATICALLY ADDED")
            .SetButton("OK", &LeaveWithoutResult)
            .SubscribeToHardwareBackBtn(false)  // there is no screen to return to
            .Show();
    else if (Has(GameManager::Instance()->GetMatchType(), Defines::MatchType::COOP))
        ResuableUIContainer::Show<MultiplayerCoOpMatchResult>()->UpdateView(*summary);
    else
        ResuableUIContainer::Show<Multiplayer2PVs2PMatchResult>()->UpdateView(*summary);
}
