#pragma once

#include "core/defines/ItemAttributes.h"
#include "engine/Handle.h"
#include "setup/options/MatchOptions.h"
#include "setup/options/SetUpFeatures.h"
#include "ui/framework/AnimatableState.h"

#include <functional>
#include <optional>
#include <vector>

class ChoiceRow;
class DifficultyPicker;
class GameObject;
class Icon;
class KitBagPanelView;
class LeaningSplit;
class PlayerPreview;
class TeamPicker;
class TeamSign;
class Text;
class UIGenericButton;
class UIRewardItem;

// What the player has chosen for a tournament.
struct TournamentChoice
{
    int           team = -1;
    MatchSettings settings;
    CampaignOvers campaignOvers;
};

// The conditions for entering a tournament on the match settings screen.
struct TournamentEntry
{
    std::vector<int>              teams;  // from which the player may choose
    std::optional<ItemAttributes> tickets;
    SetUpFeatures                 features{ .title           = "TOURNAMENT MATCH SETUP",
                                            .hasTeams        = false,
                                            .hasTwoOvers     = false,
                                            .hasKitBag       = false,
                                            .hasMatchButtons = false,
                                            .hasEntryVideo   = false,
                                            .grounds         = { .allowsRentForMoney = false } };

    std::function<void(const TournamentChoice&)> onEntered;  // called when everything is paid
    std::function<void()>                        onBack;
};

// The settings of a match: overs, difficulty and gear on the first page, the ground on the second. The player only pays when
// the match can start.
class UIMatchSettings : public Orvel::UI::AnimatableState, private GroundPicker::Host
{
    REFLECTED(UIMatchSettings);

public:
    // For a tournament, call it before the screen is shown. Without it, the screen sets up the single match of MenuController.
    void SetTournament(TournamentEntry entry);

    void OnClickBack() override;

    GroundPicker& GetGroundPicker() const { return *m_MatchSettingPart2.Get(); }

    // Where players set up their match together
    MatchChoices GetChoices() const;
    void         ShowLength(int overs, GameDifficulty difficulty);

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnRevealAnimationFinish() override;

private:
    // Laying it out (UIMatchSettings.cpp)
    SetUpFeatures GetFeatures() const;
    void          LayOut();
    void          ShowTeams();
    void          OfferTeams();
    void          ResetDifficulty();
    void          ShowPage(bool isGroundPage);
    void          ShowChoices();
    void          ShowRewards();
    void          ShowTourRewards();
    void          ShowEntryCost();
    void          OfferGuestStar();
    void          OnStoreButtonClick();
    void          OnSquadButtonClick();

    // Paying and starting (UIMatchSettings.Entry.cpp)
    CampaignOvers               GetCampaignOvers() const;
    std::vector<ItemAttributes> GetCosts(const std::optional<ItemAttributes>& rent) const;
    bool                        GetNeedsEntryVideo() const;
    void                        OnPlayOrEnergyButton();
    bool                        CheckCanPay(const std::optional<ItemAttributes>& rent) const;
    bool                        CheckCanStart(const std::optional<ItemAttributes>& rent) override;
    void                        Start(const std::optional<ItemAttributes>& rent, bool hidesAds) override;

    Handle<Text>         m_HeaderText;
    Handle<Text>         m_StepText;
    Handle<GameObject>   m_MatchSettingPart1;
    Handle<GroundPicker> m_MatchSettingPart2;

    Handle<GameObject>       m_OversPanel;
    Handle<ChoiceRow>        m_Overs;
    Handle<Text>             m_OversHint;
    Handle<GameObject>       m_TestPanel;
    Handle<GameObject>       m_CampaignPanel;
    Handle<ChoiceRow>        m_TestOvers;
    Handle<ChoiceRow>        m_ODIOvers;
    Handle<ChoiceRow>        m_T20Overs;
    Handle<DifficultyPicker> m_DifficultyPanel;
    Handle<KitBagPanelView>  m_KitBag;
    Handle<GameObject>       m_ProCamera;
    Handle<GameObject>       m_SingleMatchButtons;
    Handle<GameObject>       m_Stakes;  // what the match costs and brings
    Handle<GameObject>       m_Wallet;

    Handle<GameObject>    m_Versus;
    Handle<LeaningSplit>  m_Split;
    Handle<TeamSign>      m_UserSign;
    Handle<TeamSign>      m_OpponentSign;
    Handle<TeamPicker>    m_TeamWheel;  // a tournament's, in place of the two teams
    Handle<PlayerPreview> m_Captain;

    std::vector<Handle<UIRewardItem>> m_Rewards;
    Handle<Icon>                      m_BalanceIcon;
    Handle<Text>                      m_Balance;
    Handle<Text>                      m_EntryNote;
    Handle<UIGenericButton>           m_GenericNextBtn;

    SetUpFeatures                  m_Features;
    std::optional<TournamentEntry> m_Tournament;
    bool                           m_IsNewTournament      = false;  // its teams and overs aren't offered yet
    bool                           m_HasWatchedEntryVideo = false;  // still valid if the player goes back a page
    bool                           m_IsStarted            = false;
};
