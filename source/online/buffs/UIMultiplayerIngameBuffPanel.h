#pragma once

#include "core/defines/KitBagItems.h"
#include "engine/Handle.h"
#include "engine/time/Tweens.h"
#include "ui/framework/AbstractResuableUI.h"

#include <vector>

class Button;
class Icon;
class Image;
class UiRect;
struct MultiplayerBuffItem;

// The bowler's button for one buff.
class UIMultiplayerBuffItem : public Component
{
    REFLECTED(UIMultiplayerBuffItem);

public:
    enum class BuffState { None, Disable, Active, Inprogress, Consume };

    Listeners<const MultiplayerBuffItem&> onUsed;

    void Init(MultiplayerBuffItemID buff);
    void Update(bool canBeUsed);                   // by the rules of the match
    void UpdateStateOnReset(bool hasBallCounted);  // a ball that is bowled again doesn't use the buff up
    void OnButtonClick();                          // does nothing while the buff can't be used
    bool GetIsLeft() const;                        // not used yet

private:
    void SetState(BuffState state);

    Handle<Button> m_Button;
    Handle<Icon>   m_BuffIcon;
    Handle<Image>  m_BuffIconBg;
    Handle<Text>   m_StatusText;

    const MultiplayerBuffItem* m_Item  = nullptr;  // points into the tables, which outlive every screen
    BuffState                  m_State = BuffState::None;
};

// The buttons for the bowling player's buffs, one for each ball. The batting player reads which buff was used.
class UIMultiplayerIngameBuffPanel : public AbstractResuableUI
{
    REFLECTED(UIMultiplayerIngameBuffPanel);

protected:
    void OnInitialize() override;
    void OnFrame() override;

private:
    void SetBuffItem();
    void OnUsed(const MultiplayerBuffItem& buff);
    void OnBallBegun();
    void EndUse(bool hasBallCounted);
    void SaveLeft() const;
    void ShowZone(const MultiplayerBuffItem& buff);
    void OnUsedByOpponent(MultiplayerBuffItemID buff);
    void ShowFeedBack(MultiplayerBuffItemID buff);

    std::vector<Handle<UIMultiplayerBuffItem>> m_BuffItems;
    Handle<GameObject>                         m_BuffParent;
    Handle<UiRect>                             m_BuffFeedBackObject;
    Handle<Text>                               m_BuffFeedbackText;

    Handle<GameObject> m_Zone;  // on the pitch, where the ball has to land
    bool               m_IsMultiplayerBuffInProgress = false;
    float              m_FeedBackSeconds             = 0;  // since the message began to slide in; 0: no message
};
