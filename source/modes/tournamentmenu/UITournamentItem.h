#pragma once

#include "core/defines/TournamentType.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Button;
class GameObject;
class Image;
class Text;
class UIGenericButton;
struct ItemAttributes;
struct TournamentData;
struct TournamentProgressionData;

// The card of a tournament: picture, trophy, prizes, and one button to unlock, enter, continue or replay it.
class UITournamentItem : public Component
{
    REFLECTED(UITournamentItem);

public:
    void InIt(TournamentType type);

    TournamentType GetType() const { return m_Type; }
    bool           GetIsPlayable() const { return m_Action == Action::Enter || m_Action == Action::Continue; }
    Button*        GetButton() const;  // to unlock or to play

    static bool GetIsUnlocked(const TournamentData& row);

protected:
    void OnCreate() override;

private:
    // What the button does
    enum class Action { WatchVideo, Unlock, Enter, Continue };

    const TournamentData&      GetRow() const;
    TournamentProgressionData& GetRecord() const;

    void UpdateButtonUI();
    void ShowUnlockButton(const ItemAttributes& condition);
    void OnButtonClicked();
    void OnRewardButtonClicked();

    void UnlockWith(const ItemAttributes& condition);
    void BuyWithMoney(const ItemAttributes& condition);
    void OnVideoWatched();
    void OnPurchaseSuccess(const std::string& unlockedBy, const std::vector<ItemAttributes>& costs);

    void OnEnterButtonClicked();
    void GotoTournament();

    Handle<Image>           m_IconImage;
    Handle<Image>           m_Trophy;
    Handle<Text>            m_TitleText;
    Handle<Text>            m_FormatText;
    Handle<GameObject>      m_WhatsHotBadge;
    Handle<GameObject>      m_ExclaimationMark;
    Handle<GameObject>      m_LastPlayedBadge;
    Handle<GameObject>      m_EntryFee;  // of a locked cup: players should know it before they pay for the cup
    Handle<Text>            m_EntryFeeText;
    Handle<UIGenericButton> m_RewardsButton;
    Handle<UIGenericButton> m_UnlockConditionButton;

    TournamentType m_Type   = TournamentType::NONE;
    Action         m_Action = Action::Enter;
};
