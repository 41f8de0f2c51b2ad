#pragma once

#include "match/gameplay/Stages.h"
#include "setup/prematch/OpeningScreen.h"

// Announces the super over that decides a tied match.
class SuperOverIntro : public OpeningScreen
{
    REFLECTED(SuperOverIntro);

protected:
    Stage GetStage() const override { return Stage::InningsEnd; }
    bool  GetIsDue() const override;
};
