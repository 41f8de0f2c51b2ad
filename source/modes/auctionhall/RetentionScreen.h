#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "modes/auction/AuctionBook.h"
#include "ui/framework/AnimatableState.h"

#include <optional>
#include <vector>

class GameObject;
class PlayerPortrait;
class TeamSign;
class Text;
class Toggle;

// One of the three places for players that the user keeps.
class RetentionSlot : public Component
{
    REFLECTED(RetentionSlot);

public:
    void Show(const AuctionManager::PlayerInAuction* player, int price);  // null: the place is free

private:
    Handle<GameObject>     m_Empty;
    Handle<GameObject>     m_Filled;
    Handle<PlayerPortrait> m_Face;
    Handle<Text>           m_CurrentPlayerNameText;
    Handle<Text>           m_CostText;
    Handle<Text>           m_CapText;
};

// The players that a team has kept, and the money and places that are left.
class TeamRetentionPanel : public Component
{
    REFLECTED(TeamRetentionPanel);

public:
    void Show(const AuctionBook& book, int team);

private:
    Handle<TeamSign> m_Sign;
    Handle<Text>     m_WalletAmountText;
    Handle<Text>     m_Players;
    Handle<Text>     m_RTMText;
};

// Before the first bid every team may keep up to three of last season's players. There are five panels in a row: the rules, how
// the other teams decide, whether the user keeps anybody, which players, and what all teams have kept.
class RetentionScreen : public Orvel::UI::AnimatableState
{
    REFLECTED(RetentionScreen);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;

private:
    enum class Panel { Rules, Opponents, User, List, Summary };

    void ShowPanel(Panel panel);
    void ShowList(std::optional<int> released = {});  // the player whom the user has just let go
    void ShowSummary();

    void OnRulesRead();
    void OnOpponentsConfirmed();
    void OnRetain();
    void OnRetainNobody();
    void OnRemove(int place);
    void OnListConfirmed();
    void OnFinish();

    void confirmAiRetention();
    void addPlayerToRetentionList(int player);

    std::vector<Handle<GameObject>> m_Panels;    // by Panel
    std::vector<Handle<Toggle>>     m_Policies;  // by AiRetentionType
    Handle<GameObject>              m_CandidateSample;
    std::vector<Handle<GameObject>> m_Slots;
    Handle<Text>                    m_WalletBalance;
    std::vector<Handle<GameObject>> m_Teams;

    Panel            m_Panel = Panel::Rules;
    std::vector<int> m_PlayersSetToRetain;
};
