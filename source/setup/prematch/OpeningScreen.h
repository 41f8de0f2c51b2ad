#pragma once

#include "engine/Handle.h"
#include "match/gameplay/Stages.h"
#include "ui/framework/AnimatableState.h"

#include <optional>

class TeamSign;
class Text;

// A screen that belongs to a stage of the match's opening, with the ground behind it. The player can't go back.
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
    virtual bool  GetIsDue() const = 0;  // false: the match skips this stage

    void Finish();  // continues the match; only the first call counts

private:
    Handle<TeamSign> m_UserSign;
    Handle<TeamSign> m_OpponentSign;
    Handle<Text>     m_GroundName;

    Handle<GameObject>    m_GroundView;  // a camera in the stands, active while the screen is open
    std::optional<Resume> m_Resume;      // set while the match waits
};
