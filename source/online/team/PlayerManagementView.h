#pragma once

#include "data/ranked/RankedUserModel.h"
#include "online/ranked/RankedPlayerPicker.h"
#include "ui/framework/AnimatableState.h"

class Control;
class RankedCard;
class Text;
class Toggle;
class UIGenericButton;

// The eleven over all cards of the team. A card that is chosen can be taken in or out, lead the team, or get new contracts; one of the
// eleven and then another card change places.
class PlayerManagementView : public Orvel::UI::AnimatableState
{
    REFLECTED(PlayerManagementView);

public:
    void OnClickBack() override;  // keeps the eleven, and tells what it lacks

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    enum class Filter { All, Batsmen, Bowlers, AllRounders, Keepers };

    void Fill();
    void ShowCard(RankedCard& view, const RankedPlayerDatum& card, bool marksEleven);
    void ShowActions();
    void OnCard(const RankedPlayerDatum* card);
    void AddOrRemove();
    void OnClickAppointCaptainBtn();
    void OnRenewContracts();
    void OnAutoSelectPlayers();
    void OnDiscard();
    void ShowRules();
    bool GetIsInEleven(const RankedPlayerDatum* card) const;

    std::vector<Handle<RankedCard>> m_ElevenCards;
    Handle<RankedCard>              m_SampleCard;
    std::vector<Handle<RankedCard>> m_Cards;  // copies of it
    Handle<GameObject>              m_Grid;
    std::vector<Handle<Toggle>>     m_Roles;  // by Filter
    Handle<GameObject>              m_Actions;
    Handle<Text>                    m_ChosenName;
    Handle<Text>                    m_ChosenText;
    Handle<Text>                    m_AddText;
    Handle<Control>                 m_CaptainButton;
    Handle<UIGenericButton>         m_RenewButton;

    RankedTeamType           m_Type = RankedTeamType::RankedDefaultTeam;
    RankedCards              m_Eleven;
    const RankedPlayerDatum* m_Chosen = nullptr;
    Filter                   m_Filter = Filter::All;
};
