#include "online/four/CoopSelectionView.h"

#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Reflect.h"
#include "online/four/CoopMatchUpRandomView.h"
#include "online/friends/MultiplayerFriendsPanel.h"
#include "online/tours/EntryFees.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"

#include <fmt/format.h>

using Defines::MatchType;
using Orvel::UI::PopupBuilder;

REFLECT(CoopSelectionView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Fee);
    METHOD(OnPlayWithFriends);
    METHOD(OnPlayWithRandomPlayers);
}

void CoopSelectionView::OnShow()
{
    SetWords(m_Fee, fmt::format("COST {} MP", GetEntryFee(MatchType::COOP)));
}

bool CoopSelectionView::CheckFee() const
{
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    if (team && team->mp >= GetEntryFee(MatchType::COOP))
        return true;
    PopupBuilder::Reset()
        .SetTitle("INSUFFICIENT CURRENCY")
        .SetDescription("You don't have enough MP for this match. Win some in ranked matches, or exchange MC for them.")
        .SetButton("OK")
        .Show();
    return false;
}

void CoopSelectionView::OnPlayWithFriends()
{
    if (CheckFee())
        MultiplayerFriendsPanel::Open(*GetStateMachine(), { .type = MatchType::COOP, .overs = CoopMatchUpRandomView::Overs });
}

void CoopSelectionView::OnPlayWithRandomPlayers()
{
    if (CheckFee())
        TeamMatchUpView::Open(*GetStateMachine(), { .type = MatchType::COOP, .overs = CoopMatchUpRandomView::Overs });
}
