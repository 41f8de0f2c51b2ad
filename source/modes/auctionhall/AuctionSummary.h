/*
 * Declares a table of teams in which the screen only hands out the teams and each row writes its
 * own texts from the book.
 */
#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class AuctionBook;
class GameObject;
class TeamSign;
class Text;

// A team's purse, squad and cards.
class AuctionTeamRow : public Component
{
    REFLECTED(AuctionTeamRow);

public:
    void Show(const AuctionBook& book, int team);

private:
    Handle<TeamSign> m_Sign;
    Handle<Text>     m_FundsRemainingText;
    Handle<Text>     m_OverseasPlayerText;
    Handle<Text>     m_TotalPlayersText;
    Handle<Text>     m_RTMremainingText;
};

// The figures are those of the moment at which the screen is shown; it has no update of its own.
class AuctionSummary : public Orvel::UI::AnimatableState
{
    REFLECTED(AuctionSummary);

protected:
    void OnShow() override;

private:
    // Each object that gets a team must have an AuctionTeamRow.
    std::vector<Handle<GameObject>> m_Rows;
};
