/*
 * Shows the entry fee for a cooperative match and leads to either the friends panel or the search
 * for a random partner. Both ways pass the same fee check first and carry the same match type.
 */
#include "online/four/CoopSelectionView.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "online/four/TeamMatchUpView.h"
#include "online/friends/MultiplayerFriendsPanel.h"
#include "online/tours/EntryFees.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

using Defines::MatchType;

REFLECT(CoopSelectionView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Fee);
    METHOD(OnPlayWithFriends);
    METHOD(OnPlayWithRandomPlayers);
}

namespace
{
bool CheckFee()
{
    return CheckEntryFee(MatchType::COOP, "You don't have enough MP for this match.");
}
}

void CoopSelectionView::OnShow()
{
    SetWords(m_Fee, fmt::format("COST {} MP", GetEntryFee(MatchType::COOP)));
}

void CoopSelectionView::OnPlayWithFriends()
{
    // A failed check leaves the player on this screen, with nothing opened.
    if (CheckFee())
        MultiplayerFriendsPanel::Open(*GetStateMachine(), { .type = MatchType::COOP });
}

void CoopSelectionView::OnPlayWithRandomPlayers()
{
    if (CheckFee())
        TeamMatchUpView::Open(*GetStateMachine(), { .type = MatchType::COOP });
}
