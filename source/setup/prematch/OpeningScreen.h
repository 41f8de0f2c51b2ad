#pragma once

#include "engine/Handle.h"
#include "match/gameplay/Stages.h"
#include "ui/framework/AnimatableState.h"

#include <optional>

class TeamSign;
class Text;

// A screen that holds the match up at one of its stages, with the ground in view behind it. There is no way back from it.
class OpeningScreen : public Orvel::UI::AnimatableState
{
    REFLECTED(OpeningScreen);

public:
    void OnClickBack() override;

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnHide() override;

    virtual Stage GetStage() const = 0;
    virtual bool  GetIsDue() const = 0;  // else the match passes the stage at once

    void Finish();  // the match goes on; only the first call counts

private:
    Handle<TeamSign> m_UserSign;
    Handle<TeamSign> m_OpponentSign;
    Handle<Text>     m_GroundName;

    Handle<GameObject>    m_GroundView;  // a camera in the stands, while the screen is shown
    std::optional<Resume> m_Resume;      // while the match waits
};
