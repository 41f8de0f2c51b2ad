#pragma once

#include "ui/framework/AnimatableState.h"

struct MLEventData;
class Text;

// A match is under way in which this player is missed: his game was closed. He plays on or gives it up.
class UnRankedExistingGameView : public Orvel::UI::AnimatableState
{
    REFLECTED(UnRankedExistingGameView);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void OnPlay();
    void OnCancel();
    void Return(std::string_view status);
    void OnMLEvent(const MLEventData& news);
    void EnterMatch();
    void LeaveFor(std::string_view message);

    Handle<GameObject> m_PlayBtn;
    Handle<GameObject> m_CancelBtn;
    Handle<Text>       m_Status;

    bool m_IsGivingUp = false;
};
