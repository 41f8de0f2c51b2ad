#pragma once

#include "data/ranked/RankedUserModel.h"
#include "engine/Listeners.h"
#include "engine/Math.h"
#include "online/ranked/RankedPlayerPicker.h"
#include "ui/framework/AnimatableState.h"

#include <string>

class Button;
class DropDown;
class LongList;
class RankedCard;
class Text;
class UIGenericButton;

// The screen for the eleven of one kind of team, with all cards below. A tap on a card shows the player; holding it adds him to
// the eleven, in place of the selected player, or removes him. Each change is saved.
class PlayerManagementView : public Orvel::UI::AnimatableState
{
    REFLECTED(PlayerManagementView);

public:
    static void Open(IUIStateMachine& menu, RankedTeamType type = RankedTeamType::RankedDefaultTeam);

    void OnClickBack() override;

    // Called by the cards
    void ShowPlayer(const RankedPlayerDatum& card);
    void PlayerClickHandler(const RankedPlayerDatum& card);

    // For the cheats over the screen
    RankedTeamType GetTeamType() const { return m_Type; }
    void           ResetSelection();

    // For the guide
    enum class Event {
        Shown,
        RulesClosed,
        PlayerOpened,
        PlayerClosed,
        PlayerAdded,
        PlayerRemoved,
        AutoSelected,
        PlayerSelected,
        CaptainAppointed,
        RenewalOffered,
        RenewalChosen,
        WentBack,
        Hidden
    };
    Listeners<Event> onEvent;
    void             ChooseAnew();  // empties the eleven, and opens the rules
    bool             GetIsCaptain(std::size_t place) const;

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnHide() override;
    void OnDispose() override;

private:
    enum class InventoryFilterMode { All, AllRounder, Batsman, Bowler, WicketKeeper };  // in the order of the list of choices
    enum class Order { AsTheyCame, Batting, Bowling };
    enum class Sweep { Added, Removed, Appointed };

    // The eleven
    void                     AddPlayer(const RankedPlayerDatum& card);
    void                     RemovePlayer(const RankedPlayerDatum& card);
    void                     Select(int place);
    void                     SetCaptain(int uid);
    int                      GetCaptain() const;
    void                     OnClickAppointCaptainBtn();
    void                     OnDiscardPlayerButtonCLicked();
    void                     OnAutoSelectPlayers();
    void                     OnClickAutoUpdatePlayers();
    void                     OnElevenChanged();
    void                     ShowSweep(std::size_t place, Sweep sweep);  // highlights a place that changes
    const RankedPlayerDatum* GetSelected() const;
    bool GetIsInEleven(const RankedPlayerDatum& card) const { return std::ranges::count(m_Eleven, &card) > 0; }

    // Display
    void        Fill();
    void        FillEleven();
    void        FillList(bool isNew);
    void        FillRow(GameObject& row, int index);
    void        FillFoot();
    RankedCards FindShown() const;
    void        SortBy(Order order);
    void        SortPlayersBasedOnBatting() { SortBy(Order::Batting); }
    void        SortPlayersBasedOnBowling() { SortBy(Order::Bowling); }
    void        ShowNewPlayers();
    Routine     ScrollToTheEnd();
    void        OpenRules();
    void        CloseRules();
    void        OpenDuplicates();
    void        OpenHiring();

    // Contracts (PlayerManagementView.Contracts.cpp)
    void FillContracts();
    void OnClickRenewContractsOfAllPlayingXI();
    void OnClickRefillSingleContractsForAllPlayingXI() { Refill(false); }
    void OnClickRefillFullContractsForAllPlayingXI() { Refill(true); }
    void Refill(bool isForAll);
    void OnRenewOneContractOnADWatchForSinglePlayerClick();
    void OnRenewAllContractSinglePlayerClick();

    Handle<Text>                    m_HeaderText;
    Handle<Button>                  m_AutoSelect;
    std::vector<Handle<RankedCard>> m_ElevenCards;
    Handle<GameObject>              m_Duplicates;  // opens the screen for surplus cards, if there are any
    Handle<DropDown>                m_RoleFilter;
    Handle<LongList>                m_List;
    std::vector<Handle<Text>>       m_TierCounts;  // legends, gold, silver, bronze
    Handle<Text>                    m_Points;
    Handle<GameObject>              m_Summary;
    Handle<Text>                    m_Composition;
    Handle<Text>                    m_Total;
    Handle<UIGenericButton>         m_RenewElevenButton;
    Handle<GameObject>              m_Actions;
    Handle<Text>                    m_SelectedName;
    Handle<Button>                  m_CaptainButton;
    Handle<UIGenericButton>         m_VideoButton;
    Handle<UIGenericButton>         m_FullButton;
    Handle<GameObject>              m_RulesPanel;
    Handle<Text>                    m_RulesText;

    RankedTeamType      m_Type = RankedTeamType::RankedDefaultTeam;
    RankedCards         m_Eleven;
    RankedCards         m_Shown;               // in the list
    int                 m_Selected   = -1;     // an index in the eleven
    bool                m_IsLeaving  = false;  // who was removed is still seen, until the sweep has passed over his card
    bool                m_IsRenewing = false;  // contracts of the whole eleven, for which gems may be missing
    InventoryFilterMode m_Filter     = InventoryFilterMode::All;
    Order               m_Order      = Order::AsTheyCame;
};
