#pragma once

#include "ui/framework/AbstractResuableUI.h"

class RankedCard;
class UIGenericButton;
struct RankedPlayerDatum;

// Shows all details of a player. For players of the team it also sells new contracts, for gems or a video.
class PlayerManagementPopup : public AbstractAnimatableResuableUI
{
    REFLECTED(PlayerManagementPopup);

public:
    static void Open(const RankedPlayerDatum& card, std::function<void()> onClosed = {});

protected:
    void OnInitialize() override;
    void OnHardwareBackClick() override { ClosePopup(); }

private:
    void Fill();
    void Buy(int contracts);
    void OnSpendGemsForSingleContract() { Buy(1); }
    void OnSpendGemsForFullContracts();
    void OnWatchAdForStamina();
    void ClosePopup();

    Handle<Text>              m_NameLabel;
    Handle<RankedCard>        m_Card;
    Handle<Text>              m_TypeLabel;
    Handle<Text>              m_CountryLabel;
    Handle<Text>              m_ContractsLabel;
    std::vector<Handle<Text>> m_Skills;  // batting, technique, timing, bowling, skill, movement, keeping or fielding
    Handle<Text>              m_KeepingSkillLabel;
    Handle<GameObject>        m_RestNote;
    Handle<GameObject>        m_Hint;
    Handle<GameObject>        m_CloseButton;
    Handle<UIGenericButton>   m_OkButton;
    Handle<UIGenericButton>   m_SingleContractButton;
    Handle<UIGenericButton>   m_FullContractButton;
    Handle<UIGenericButton>   m_WatchAdButton;

    const RankedPlayerDatum* m_Player = nullptr;
    std::function<void()>    m_OnClosed;
};
